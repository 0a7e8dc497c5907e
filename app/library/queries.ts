import type { RootState } from '../core/state';
import type { HistoryRecord } from '../history/types';
import type { EpisodeRecord, FileRecord } from '../server/types';
import type { AppSettings } from '../settings/types';
import { formatDate } from '../words/dates';
import type {
  BookFlagChange,
  BookPositionRecord,
  BookRecord,
  ContributorRecord,
  LibraryState,
  PodcastRecord,
} from './types';

type ModalSlot = RootState['modal'] | RootState['modal']['waiting'][number];

type Translations = Readonly<Record<string, string>>;

type Books = Pick<LibraryState, 'books'>;

export const findBook = (
  { books }: Books,
  bookId: number | string | null | undefined,
): BookRecord | undefined => (bookId ? books.find(({ Id }) => Id === bookId) : undefined);

/** Bought, not merely held as a preview or through the subscription. */
export const isOwn = ({ Purchased, IsSample, IsPlus }: BookRecord): boolean =>
  Boolean(Purchased || (!IsSample && !IsPlus));

export const getFile = (
  book: BookRecord | undefined,
  fileId: number | null | undefined,
): FileRecord | undefined => book?.Files?.find(({ Id }) => Id === fileId);

/** The first of a book's authors or narrators, by the whole name; empty when there is none. */
export const getFirstPerson = ([person]: readonly ContributorRecord[] = []): string =>
  [person?.First, person?.Last].filter(Boolean).join(' ');

/** Where a book goes on by what this phone remembers; `fileId` is empty while the tracks are not in memory. */
export function getBookPosition(
  bookId: number,
  library: Books,
  history: HistoryRecord,
): { readonly bookId: number; readonly fileId: number | null; readonly position: number } {
  const [first] = findBook(library, bookId)?.Files ?? [];
  if (!first) return { bookId, fileId: null, position: 0 };
  const last = history.books[bookId]?.last;
  return last?.fileId
    ? { bookId, fileId: last.fileId, position: last.position || 0 }
    : { bookId, fileId: first.Id, position: 0 };
}

/** The book that was heard last on any device. */
export function findLastBookId(positions: readonly BookPositionRecord[] = []): number | null {
  let latest = 0;
  let bookId: number | null = null;
  for (const { BookId, Date: date } of positions) {
    if (!date || date.getTime() <= latest) continue;
    latest = date.getTime();
    bookId = BookId;
  }
  return bookId;
}

/** Whether the dialog on screen works with the book's tracks. */
const isTrackDialogOf = (bookId: number, { currentModal, data }: ModalSlot): boolean =>
  (currentModal === 'MODAL_PLAYER_BOOKMARK' && data.book.Id === bookId) ||
  ((currentModal === 'MODAL_OPEN_FILES' ||
    currentModal === 'MODAL_DOWNLOAD_FILE' ||
    currentModal === 'MODAL_PLAYER_CONTINUE') &&
    data.bookId === bookId);

/** Whether nothing needs a book's tracks in memory. */
export function canDeleteBookFiles(
  bookId: number,
  { downloader, library, modal, player }: RootState,
): boolean {
  const isBook = (entry: { readonly bookId: number | null }) => entry.bookId === bookId;
  return !(
    downloader.bookQueue.some(isBook) ||
    isBook(downloader) ||
    isBook(player) ||
    library.displayedBookId === bookId ||
    library.merging ||
    library.rescanning ||
    library.deleteQueue.some(isBook) ||
    [modal, ...modal.waiting].some((dialog) => isTrackDialogOf(bookId, dialog))
  );
}

const isDownloaded = ({ DownloadedLength, TotalLength }: BookRecord) =>
  Boolean(DownloadedLength) && DownloadedLength === TotalLength;

/** What a book's tile offers. */
export function getBookState(
  book: BookRecord | undefined,
  { enableSharing }: Pick<AppSettings, 'enableSharing'>,
  playing: boolean,
  playerBookId: number | null,
  menuOpen: boolean,
  menuItemId: number | string | null,
) {
  const hasTracks = Boolean(book?.FileCount);
  const inPlayer = book !== undefined && playerBookId === book.Id;
  const downloaded = book !== undefined && isDownloaded(book);
  const canStopDownload = Boolean(book?.DownloadRequested);
  const canDownload = hasTracks && !downloaded && !canStopDownload;
  const displaySharing = Boolean(book?.WebUrl) && enableSharing;
  return {
    downloaded,
    canPlay: hasTracks && inPlayer && !playing,
    canResume: hasTracks && !inPlayer,
    canPause: inPlayer && playing,
    canDownload,
    canStopDownload,
    displaySharing,
    canDisplayMenu: canDownload || canStopDownload || displaySharing,
    isBookMenuOpen: book !== undefined && menuOpen && menuItemId === book.Id,
  };
}

/** The request for a page of a podcast's episodes, counted from 0. */
export const episodesKey = (podcastId: number, page = 0) => `Episodes${podcastId}/${page}`;

/** The episodes before the newest one that was begun; nothing: none was. */
export function countNewEpisodes(episodes: readonly EpisodeRecord[] = []): number | undefined {
  const begun = episodes.findIndex(({ Listened, LastPosition }) => Listened || LastPosition);
  return begun < 0 ? undefined : begun;
}

/** Without a count it is worked out from the episodes. */
export function updateNewEpisodeCount(
  podcast: PodcastRecord,
  podcastId: number,
  newEpisodeCount?: number,
): PodcastRecord {
  if (podcast.Id !== podcastId) return podcast;
  const count = newEpisodeCount ?? countNewEpisodes(podcast.Episodes);
  return count === undefined ? podcast : { ...podcast, NewEpisodeCount: count };
}

export const isChildSuitableBook = (book: BookRecord): boolean =>
  isDownloaded(book) && !book.IsSample && Boolean(book.ChildSuitable);

export const filterBooksForKidsMode = (books: readonly BookRecord[] = []): BookRecord[] =>
  books.filter(isChildSuitableBook);

const pendingMarks = (
  books: readonly BookRecord[],
  mark: 'Listened' | 'Archived',
  since: 'ListenedDate' | 'ArchivedDate',
): BookFlagChange[] =>
  books
    .filter((book) => book[since])
    .map((book) => ({ Id: book.Id, Set: Boolean(book[mark]), Date: formatDate(book[since]) }));

/** The marks that the store has not confirmed yet. */
export const getListenedBooks = (books: readonly BookRecord[] = []) =>
  pendingMarks(books, 'Listened', 'ListenedDate');
export const getArchivedBooks = (books: readonly BookRecord[] = []) =>
  pendingMarks(books, 'Archived', 'ArchivedDate');

export function getBadgeTitle(book: BookRecord | undefined, translations: Translations): string | undefined {
  if (!book) return undefined;
  const { IsPlus, IsSample } = book;
  const kind = IsPlus ? 'Plus' : IsSample ? 'Sample' : 'Audiobook';
  return translations[`library${kind}BadgeTitle`];
}

export function getNameByCount(count: number, translations: Translations, name: string): string | undefined {
  const form = count === 1 ? 'One' : count > 1 && count < 5 ? 'Few' : 'Many';
  return translations[`${name}${form}`];
}

// Nobody calls these at present: whether two books look the same.

interface BookView {
  readonly book: BookRecord & {
    readonly AuthorNames?: readonly string[];
    readonly NarratorNames?: readonly string[];
  };
}
type SameView = (previous: BookView, next: BookView) => boolean;

const samePerson = (one?: ContributorRecord, other?: ContributorRecord) =>
  !one || !other || (one.First === other.First && one.Last === other.Last);
const sameName = (one?: string, other?: string) => one === undefined || other === undefined || one === other;

export const sameProp = <T>(field: keyof T, previous: readonly T[], next: readonly T[]): boolean =>
  previous.every((entry, index) => entry[field] === next[index]?.[field]);

export const sameAuthors: SameView = ({ book }, next) =>
  samePerson(book.Authors?.[0], next.book.Authors?.[0]);
export const sameNarrators: SameView = ({ book }, next) =>
  samePerson(book.Narrators?.[0], next.book.Narrators?.[0]);
export const sameAuthorNames: SameView = ({ book }, next) =>
  sameName(book.AuthorNames?.[0], next.book.AuthorNames?.[0]);
export const sameNarratorNames: SameView = ({ book }, next) =>
  sameName(book.NarratorNames?.[0], next.book.NarratorNames?.[0]);
export const sameFilesLength: SameView = ({ book }, next) =>
  !book.Files || !next.book.Files || book.Files.length === next.book.Files.length;
export const sameFiles: SameView = (previous, next) => {
  const [before, after] = [previous.book.Files, next.book.Files];
  if (!before?.length || !after?.length) return true;
  return before.length === after.length && sameProp<FileRecord>('Downloaded', before, after);
};
