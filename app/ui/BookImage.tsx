import './BookImage.css';
import type { Ref } from 'react';
import type { Clock } from '../../phone';
import { getPathUsingFileProtocol } from '../core/paths';
import { asButton } from './buttons';
import { classNames } from './helpers';
import { isServerBookImage, replaceJpgWithAvif, replaceJpgWithWebp, stopWhenGone } from './images';
import { useAppSelector, useTools } from './tools';
import type { BookImageSize } from './types';

export interface BookImageProps {
  readonly book: {
    readonly ImageLocalPath?: string | null;
    readonly ImageUrl?: string | null;
    readonly Purchased?: boolean;
  };
  readonly size?: BookImageSize;
  readonly imgSrc?: string; // instead of the book's own
  readonly rounded?: boolean;
  readonly roundedTop?: boolean;
  readonly purchasedOverlay?: boolean; // dims what the listener owns already
  readonly shadow?: boolean;
  readonly label?: string;
  readonly onClick?: () => void;
  readonly handleLoad?: () => void; // of any cover but the store's own
  readonly imgRef?: Ref<HTMLImageElement>;
}

const AGAIN = 5000; // ms until a cover that has failed is asked for again, each time four times as long
const MOST = 3;
const tries = new WeakMap<HTMLImageElement, number>();

function askAgainLater(image: HTMLImageElement, clock: Clock): void {
  const count = tries.get(image) ?? 0;
  const { src } = image;
  if (!src || count === MOST) return;
  tries.set(image, count + 1);
  clock.after(AGAIN * 4 ** count, () => {
    if (image.isConnected && image.src === src) image.src = src;
  });
}

/** The cover of a book, a podcast or an episode. */
export function BookImage(props: BookImageProps) {
  const { book, size = 'THUMBNAIL', imgSrc, rounded, roundedTop, purchasedOverlay, shadow } = props;
  const { label, onClick, handleLoad, imgRef } = props;
  const { addresses, clock } = useTools().phone;
  const settings = useAppSelector(({ settings }) => settings);
  const source =
    imgSrc ||
    getPathUsingFileProtocol(settings, book.ImageLocalPath, addresses) ||
    book.ImageUrl ||
    undefined;
  const fromServer = isServerBookImage(source, addresses.marker);
  const isCopy = source?.includes(addresses.marker);

  const image = (
    <img
      ref={imgRef}
      src={source}
      alt=""
      decoding="async"
      loading="lazy"
      fetchPriority="low" // the store's answers come first
      draggable={false}
      onLoad={({ currentTarget }) => {
        currentTarget.classList.remove('missing');
        if (!fromServer) handleLoad?.();
      }}
      onError={({ currentTarget }) => {
        currentTarget.classList.add('missing');
        askAgainLater(currentTarget, clock);
      }}
    />
  );
  return (
    <span
      className={classNames(
        'cover',
        `cover-${size.toLowerCase()}`,
        rounded && 'cover-rounded',
        roundedTop && 'cover-rounded-top',
        shadow && !fromServer && 'cover-shadow',
        purchasedOverlay && book.Purchased && 'cover-owned',
      )}
      {...(onClick
        ? asButton(onClick, label)
        : { role: label && 'img', 'aria-label': label, 'aria-hidden': !label || undefined })}
    >
      <picture ref={stopWhenGone}>
        {/* they stay for the phone's own copy: as each of them goes, WebKit loads the next one's picture */}
        {(fromServer || isCopy) && (
          <>
            <source type="image/avif" srcSet={isCopy ? source : replaceJpgWithAvif(source)} />
            <source type="image/webp" srcSet={isCopy ? source : replaceJpgWithWebp(source)} />
          </>
        )}
        {image}
      </picture>
    </span>
  );
}
