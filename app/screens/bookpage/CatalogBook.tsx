import './CatalogBook.css';
import { memo, useRef, useState, type Ref } from 'react';
import { isOwned } from '../../catalog/buying/queries';
import { getCoverColor, useCoverLight, useFloatingHeader } from '../../frame/titlePage';
import type { ScreenInputs } from '../../frame/types';
import { findBook, getFirstPerson } from '../../library/queries';
import type { CatalogBookRecord } from '../../server/types';
import { BookImage } from '../../ui/BookImage';
import { BookWords } from '../../ui/BookWords';
import { CatalogBookIcons } from '../../ui/catalog/CatalogBookIcons';
import { lookUp } from '../../ui/names';
import { useAppSelector, useTools } from '../../ui/tools';
import { SamplePlayer } from './SamplePlayer';

export interface CatalogBookProps extends Pick<ScreenInputs, 'imgContainerRef' | 'nameRef'> {
  readonly book: CatalogBookRecord;
}

/** The title page: the cover with what else the book can be had for, its name and what it is about. */
export const CatalogBook = memo(({ book, imgContainerRef, nameRef }: CatalogBookProps) => {
  const { Id, Name, ShortInfo, Authors, Narrators, ImageUrl, ForSubscription, ForPlus, SampleUrl } = book;
  const hasOffers = useAppSelector((state) =>
    Boolean(
      state.settings.app?.enableCatalogClubPlusSection && (ForSubscription || ForPlus) && !isOwned(state, Id),
    ),
  );
  const knownColor = useAppSelector(({ library }) => findBook(library, Id)?.Color);
  const [color, setColor] = useState<string>();
  const tools = useTools();
  const image = useRef<HTMLImageElement>(null);
  useFloatingHeader();
  useCoverLight(knownColor ?? color);

  return (
    <div className={`book-top ${lookUp.detailBackground}`}>
      {ImageUrl && (
        <div
          ref={imgContainerRef as Ref<HTMLDivElement>}
          className="book-cover offer-cover"
          onLoadCapture={async () => setColor(await getCoverColor(image.current, tools))}
        >
          <BookImage book={book} size="LARGE" rounded={!hasOffers} roundedTop={hasOffers} imgRef={image} />
          <CatalogBookIcons book={book} displayClubAndPlus={hasOffers} />
        </div>
      )}
      <BookWords
        name={Name}
        author={ShortInfo ? undefined : getFirstPerson(Authors) || undefined}
        narrator={ShortInfo ? undefined : getFirstPerson(Narrators) || undefined}
        look="PAGE"
        heading="h1"
        nameRef={nameRef as Ref<HTMLHeadingElement>}
      >
        {ShortInfo && <p className="offer-info">{ShortInfo}</p>}
      </BookWords>
      {SampleUrl && <SamplePlayer bookId={Id} sampleUrl={SampleUrl} />}
    </div>
  );
});
