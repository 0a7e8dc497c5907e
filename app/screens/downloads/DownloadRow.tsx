/*
 * Provides the row for a book in the downloads section and the bar that shows how much of it is
 * downloaded. The row knows nothing of the bar: whoever uses it passes the bar, or anything else,
 * as children, and supplies the menu and the optional start action. Both are plain views of a book
 * record, except that the row registers its menu and opens it through the store.
 */
import './DownloadRow.css';
import type { ReactNode } from 'react';
import { getDownloadProgress, progressRemainingDownloadedShort } from '../../library/books/progress';
import { getBadgeTitle, getFirstPerson } from '../../library/queries';
import type { BookRecord } from '../../library/types';
import { openMenu } from '../../sheets/actions';
import type { MenuSectionRecord } from '../../sheets/types';
import { BookImage } from '../../ui/BookImage';
import { BookVisualProgress } from '../../ui/BookVisualProgress';
import { BookWords } from '../../ui/BookWords';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { Icon } from '../../ui/icons/Icon';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { withBold } from '../library/Tile';
import { useMenu } from '../menu/useMenu';

/**
 * The two flags are independent: `isQueued` decides whether the current transfer is displayed,
 * `isCurrent` whether the bar is coloured.
 */
export interface DownloadProgressProps {
  readonly book: BookRecord;
  readonly isQueued?: boolean; // the track in transfer shows
  readonly isCurrent?: boolean; // it is this book's
}

/** How much of a book is on the phone. */
export function DownloadProgress({ book, isQueued, isCurrent }: DownloadProgressProps) {
  const texts = useTranslations();
  const user = useAppSelector(({ settings }) => settings.user);
  const { RemainingLength, TotalLength, DownloadedRanges } = book;
  // The non-breaking space stands in for an empty text so that the line keeps its height and the
  // bar doesn't jump when the text appears. The percentage is computed from the book alone, so the
  // flags have no influence on it.
  return (
    <div className="download-progress">
      <Label type="SMALL" padding="NONE" extraClass="download-length">
        {withBold(progressRemainingDownloadedShort(book, texts, user) || '\u00a0')}
      </Label>
      <BookVisualProgress
        {...{ RemainingLength, TotalLength, DownloadedRanges }}
        hideListenedProgress
        useThinProgress
        useColoredProgress={isCurrent}
        displayCurrentDownload={isQueued}
      />
      <span className="download-percent">{getDownloadProgress(book)}%</span>
    </div>
  );
}

/**
 * `startTitle` belongs with `onStart`: it goes into the label of the start button, which would
 * otherwise read "undefined" before the book's name. Without `onStart` there is no start button
 * and the title is ignored.
 */
export interface DownloadRowProps {
  readonly book: BookRecord;
  readonly hasNarrator?: boolean;
  readonly getMenu: () => { readonly sections: readonly MenuSectionRecord[] };
  readonly startTitle?: string; // of the tap anywhere on the row
  readonly onStart?: () => void;
  readonly children?: ReactNode; // below the names
}

/** One book of the downloads section, with a menu of its own. */
export function DownloadRow(props: DownloadRowProps) {
  const { book, hasNarrator, getMenu, startTitle, onStart, children } = props;
  const { Id, Name = '', Authors, Narrators, ImageLocalPath, ImageUrl } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // The menu is registered under the book's Id, the same key that the button below passes to
  // `openMenu`; the two must stay equal for the tap to find these sections.
  useMenu(Id, () => getMenu().sections);
  // The picture is left out when the book has neither a local nor a remote one. Both buttons carry
  // the book's name in their titles, since icons alone would sound the same in each row to a
  // screen reader.
  return (
    <article className="download">
      {(ImageLocalPath || ImageUrl) && <BookImage book={book} rounded />}
      <BookWords
        kind={getBadgeTitle(book, texts)}
        name={Name}
        author={getFirstPerson(Authors)}
        narrator={hasNarrator ? getFirstPerson(Narrators) : undefined}
      />
      {children}
      <Button
        type="ICON"
        icon="fas fa-ellipsis"
        title={`${texts.libraryBookMenuOpen} ${Name}`}
        extraClass="download-menu"
        onClick={() => dispatch(openMenu(Id, Name))}
      />
      {onStart && (
        <button
          type="button"
          className="download-start"
          aria-label={`${startTitle} ${Name}`}
          onClick={onStart}
        >
          <Icon icon="fas fa-arrow-down" />
        </button>
      )}
    </article>
  );
}
