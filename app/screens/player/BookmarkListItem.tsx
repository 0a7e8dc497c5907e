/*
 * Draws one bookmark as a radio button with its time, track and note; the owner decides which one
 * is selected and learns of a click through onSelect and the bookmark's Uid.
 */
import { getFileName } from '../../bookmarks/queries';
import type { BookmarkRecord } from '../../bookmarks/types';
import type { BookRecord } from '../../library/types';
import { getFile } from '../../library/queries';
import { Icon } from '../../ui/icons/Icon';
import { useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { secondsToTime } from '../../words/dates';

export interface BookmarkListItemProps {
  readonly bookmark: BookmarkRecord;
  readonly book: BookRecord;
  readonly isSelected: boolean;
  readonly onSelect: (uid: string) => void;
}

export function BookmarkListItem({ bookmark, book, isSelected, onSelect }: BookmarkListItemProps) {
  const texts = useTranslations();
  const { Uid, BookId, FileId, Position, Note } = bookmark;
  // The name from the library state comes first; the given book is asked only when that is null or
  // undefined, and track may still end up undefined.
  const track = useAppSelector(
    ({ library }) => getFileName(BookId, FileId, library) ?? getFile(book, FileId)?.Name,
  );
  const time = secondsToTime(Position, true);
  const { playerBookmarkNoText: noNote } = texts;
  // An aria-label replaces the words inside the button for a screen reader, so they are repeated
  // here. A missing track or note drops its lead-in too: with neither, only the first label and
  // the time are left.
  const label = [
    texts.playerBookmarkSelectLabel1,
    time,
    ...(track ? [texts.playerBookmarkSelectLabel2, track] : []),
    ...(Note ? [texts.playerBookmarkSelectLabel3, Note] : []),
  ].join(' ');
  return (
    <button
      type="button"
      className="bookmark"
      role="radio"
      aria-checked={isSelected}
      aria-label={label}
      onClick={() => onSelect(Uid)}
    >
      <Icon icon={isSelected ? 'far fa-dot-circle' : 'far fa-circle'} />
      <span className="bookmark-text">
        <span className="bookmark-where">
          {time} {track}
        </span>
        <span className={Note && Note !== noNote ? 'bookmark-note' : 'bookmark-note none'}>
          {Note || noNote}
        </span>
      </span>
    </button>
  );
}
