import './Banners.css';
import { useCallback, useEffect, useState, type PointerEvent } from 'react';
import type { Clock, Stop } from '../../../phone';
import { resumeBannerAutoSlide, stopBannerAutoSlide } from '../../catalog/creators';
import { openTarget } from '../../catalog/pages/navigations';
import type { CatalogBannerRecord } from '../../server/types';
import { classNames } from '../helpers';
import { replaceJpgWithAvif, replaceJpgWithWebp, stopWhenGone } from '../images';
import { lookUp } from '../names';
import { useAppDispatch, useTools } from '../tools';
import {
  dragImages,
  getNextArrived,
  getValuesAfterTouchEnd,
  isHeldByKeyboard,
  keepProgressBarBackground,
  removeTransitionFromImages,
  resetActiveProgressBar,
  setImagesStyleBeforeSliding,
  slideImages,
} from './bannerSlides';

const TO_DRAW = 50; // ms until the next banner stands where its way begins
const TO_SETTLE = 500; // ms that a banner is on its way
const CLICK = 8; // px that a mouse may move within a click

type Id = number | string;

/** Moves the banners of one strip, one after the other or with a finger. `show` hears which one is present. */
function createSlides(id: Id, clock: Clock, show: (counter: number) => void) {
  let counter = 0;
  let touch: { readonly x: number; readonly width: number; delta?: number } | null = null;
  let stop: Stop = () => {};
  const later = (ms: number, run: () => void) => {
    stop();
    stop = clock.after(ms, run);
  };
  const settle = () => later(TO_SETTLE, () => removeTransitionFromImages(id));
  const change = (nextCounter: number) => {
    counter = nextCounter;
    show(counter);
  };
  return {
    next() {
      if (isHeldByKeyboard(id)) return;
      const from = counter;
      const to = getNextArrived(from, id);
      if (to === from) return;
      setImagesStyleBeforeSliding(from, to, 'next', id);
      later(TO_DRAW, () => {
        slideImages(from, to, 'next', id);
        settle();
      });
      change(to);
    },
    touch(x: number, width: number) {
      touch = { x, width };
      keepProgressBarBackground(id);
    },
    /** Tells how far the finger is from where it came down. */
    drag(x: number): number {
      if (!touch) return 0;
      stop();
      touch.delta = touch.x - x;
      dragImages(counter, touch.delta, touch.width, id);
      return Math.abs(touch.delta);
    },
    /** Tells whether there was a finger. */
    release(): boolean {
      if (!touch) return false;
      const { delta, width } = touch;
      touch = null;
      if (delta !== undefined) {
        const { canSwipeToNext, nextCounter } = getValuesAfterTouchEnd(counter, delta, width, id);
        if (canSwipeToNext) change(nextCounter);
        settle();
      }
      resetActiveProgressBar(id);
      return true;
    },
    stop: () => stop(),
  };
}

export interface BannersProps {
  readonly id: Id; // of all strips on the page only this one has it
  readonly banners?: readonly CatalogBannerRecord[];
  readonly interval?: number; // seconds that each banner stays; without it only a finger moves them
  readonly onClick?: (id: number, type: string) => void; // before the banner's target opens
}

function Strip({
  id,
  banners,
  interval = 0,
  onClick,
}: BannersProps & Required<Pick<BannersProps, 'banners'>>) {
  const dispatch = useAppDispatch();
  const { clock } = useTools().phone;
  const [counter, setCounter] = useState(0);
  const [slides] = useState(() => createSlides(id, clock, setCounter));
  const [isLoaded, setIsLoaded] = useState(false); // one of the pictures
  const areSeveral = banners.length > 1;
  const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches; // then only a finger moves them
  const isMoving = areSeveral && isLoaded && interval > 0 && !isCalm;

  const resume = useCallback(
    () => void dispatch(resumeBannerAutoSlide(slides.next, id, interval)),
    [dispatch, slides, id, interval],
  );
  useEffect(() => {
    if (!isMoving) return undefined;
    resume();
    return () => void dispatch(stopBannerAutoSlide(id));
  }, [dispatch, id, isMoving, resume]);
  useEffect(() => () => slides.stop(), [slides]);

  const release = () => {
    if (slides.release() && isMoving) resume();
  };
  const touchHandlers = areSeveral && {
    onPointerDown({ currentTarget, clientX, isPrimary, button }: PointerEvent) {
      if (!isPrimary || button) return;
      if (isMoving) dispatch(stopBannerAutoSlide(id));
      slides.touch(clientX, currentTarget.clientWidth);
    },
    onPointerMove({ currentTarget, clientX, isPrimary, pointerId }: PointerEvent) {
      // what the strip has caught is no click on a banner
      if (isPrimary && slides.drag(clientX) > CLICK) currentTarget.setPointerCapture(pointerId);
    },
    onPointerUp: release,
    onPointerCancel: release, // the browser scrolls the page
    onPointerLeave: release,
  };

  const onPicture = (image: HTMLImageElement, isMissing: boolean) => {
    image.classList.toggle('missing', isMissing);
    setIsLoaded(true);
  };

  return (
    <div className={`banners ${lookUp.bannerContainer}-${id}`}>
      <div className="banner-strip" {...touchHandlers}>
        {banners.map(({ Id, ImageUrl, CatalogDetail: target }, index) => (
          <div
            key={Id ?? index}
            className={classNames(lookUp.carouselItem, 'banner-slide', index === counter && 'active')}
            inert={index !== counter}
          >
            <button
              type="button"
              className="banner"
              aria-label={target?.Name}
              onClick={() => {
                if (!target) return;
                onClick?.(target.Id, target.Type);
                openTarget(target, dispatch);
              }}
            >
              <picture ref={stopWhenGone}>
                <source type="image/avif" srcSet={replaceJpgWithAvif(ImageUrl)} />
                <source type="image/webp" srcSet={replaceJpgWithWebp(ImageUrl)} />
                <img
                  src={ImageUrl}
                  alt=""
                  fetchPriority="low"
                  draggable={false}
                  onLoad={({ currentTarget }) => onPicture(currentTarget, false)}
                  onError={({ currentTarget }) => onPicture(currentTarget, true)}
                />
              </picture>
              <span className="banner-name">{target?.Name}</span>
            </button>
          </div>
        ))}
      </div>
      {areSeveral && (
        <div className={classNames('banner-bars', !isLoaded && 'waiting')} aria-hidden="true">
          {banners.map(({ Id }, index) => (
            <span key={Id ?? index}>
              {isMoving && index === counter && (
                <i className={lookUp.loadBar} style={{ animationDuration: `${interval}s` }} />
              )}
            </span>
          ))}
        </div>
      )}
    </div>
  );
}

/** The store's banners, one in sight. */
export const Banners = ({ banners, ...props }: BannersProps) =>
  banners?.length ? <Strip key={`${props.id} ${banners.length}`} banners={banners} {...props} /> : null;
