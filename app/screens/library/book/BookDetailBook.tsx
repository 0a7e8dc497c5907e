import { useRef, type Ref } from 'react';
import { getCoverColor } from '../../../frame/titlePage';
import { librarySetBookState } from '../../../library/creators';
import { getBadgeTitle, getFirstPerson } from '../../../library/queries';
import type { BookRecord } from '../../../library/types';
import { BookImage } from '../../../ui/BookImage';
import { BookVisualProgress } from '../../../ui/BookVisualProgress';
import { BookWords } from '../../../ui/BookWords';
import { Icon } from '../../../ui/icons/Icon';
import { Badge } from '../../../ui/layout';
import { lookUp } from '../../../ui/names';
import { useAppDispatch, useTools } from '../../../ui/tools';
import { useTranslations } from '../../../ui/useTranslations';
import { minutesToHours, minutesToMinutes } from '../../../words/dates';
import type { TranslationTable } from '../../../words/types';
import { BookTextProgress } from '../BookTextProgress';

/** "5 h 23 min" */
function getLength(length: number | undefined, { timeHours, timeMinutes }: TranslationTable): string {
  const [hours, minutes] = [minutesToHours(length), minutesToMinutes(length)];
  return [hours && `${hours} ${timeHours}`, minutes && `${minutes} ${timeMinutes}`].filter(Boolean).join(' ');
}

function Marks({ Listened, Archived }: BookRecord) {
  const { libraryListened, libraryArchived } = useTranslations();
  if (!Listened && !Archived) return null;
  return (
    <p className="book-marks">
      {Listened && <Badge fontWeight="font-weight-light">{libraryListened}</Badge>}
      {Listened && Archived && <Icon icon="fas fa-circle-small" />}
      {Archived && <Badge fontWeight="font-weight-light">{libraryArchived}</Badge>}
    </p>
  );
}

export interface BookDetailBookProps {
  readonly book: BookRecord;
  readonly bookImgContainerRef: Ref<HTMLElement>;
  readonly bookNameRef: Ref<HTMLElement>;
}

/** The title page of a book: its cover, what it is called, who made it, and how far the listener has got. */
export function BookDetailBook({ book, bookImgContainerRef, bookNameRef }: BookDetailBookProps) {
  const { Id, Name, Color, TotalLength, ListenedLength, DownloadedLength } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const tools = useTools();
  const image = useRef<HTMLImageElement>(null);
  const isDownloaded = Boolean(DownloadedLength) && DownloadedLength === TotalLength;
  const isPartlyDownloaded = Boolean(DownloadedLength) && !isDownloaded;
  const [author, narrator, length] = [
    getFirstPerson(book.Authors),
    getFirstPerson(book.Narrators),
    getLength(book.Length, texts),
  ];

  async function setColorFromImage() {
    const color = Color ? undefined : await getCoverColor(image.current, tools);
    if (color) dispatch(librarySetBookState(Id, { Color: color }));
  }
  return (
    <div className={`book-top ${lookUp.detailBackground}`}>
      {(book.ImageLocalPath || book.ImageUrl) && (
        <div className="book-cover" ref={bookImgContainerRef as Ref<HTMLDivElement>}>
          <BookImage book={book} size="LARGE" rounded shadow imgRef={image} handleLoad={setColorFromImage} />
        </div>
      )}
      <BookWords
        kind={getBadgeTitle(book, texts)}
        name={Name}
        author={author || undefined}
        narrator={narrator || undefined}
        look="PAGE"
        heading="h1"
        nameRef={bookNameRef as Ref<HTMLHeadingElement>}
      />
      {length && <p className="book-length">{length}</p>}
      <Marks {...book} />
      <BookTextProgress
        BookId={Id}
        Listened={book.Listened}
        ListenedLength={ListenedLength}
        DownloadedLength={DownloadedLength}
        RemainingDownloadedLength={book.RemainingDownloadedLength}
        RemainingLength={book.RemainingLength}
        TotalLength={TotalLength}
      />
      <div className="book-bar">
        {(Boolean(ListenedLength) || isPartlyDownloaded) && (
          <BookVisualProgress
            RemainingLength={book.RemainingLength}
            TotalLength={TotalLength}
            DownloadedRanges={book.DownloadedRanges}
            hideDownloadProgress={!isPartlyDownloaded}
            useThinProgress
            useColoredProgress
          />
        )}
      </div>
    </div>
  );
}
