import { remembered } from '../../core/remembered';
import { isWhole } from '../../core/reading';
import { getObjectWithoutProperties, isSame } from '../../core/records';
import { parseDate } from '../../words/dates';
import { followBooks, withFields } from '../books/changes';
import { withBookDates } from '../books/dates';
import {
  downloadedSums,
  withDatesAndType,
  withLengths,
  withLengthsAndType,
  withRemaining,
} from '../books/lengths';
import { excludedAuthorProps } from '../books/fieldNames';
import type {
  BookFlagAnswer,
  BookRecord,
  ContributorRecord,
  LibraryState,
  PodcastRecord,
  RemovedBookRecord,
  RemovedFilesRecord,
} from '../types';
import { mergeFiles, type MergedFiles } from './tracks';
import { getChecksum, isToldAgain } from './toldTracks';

/** The phone's library, and what the store has told of it. */
export type MergeInput = Pick<
  LibraryState,
  | 'books'
  | 'podcasts'
  | 'serverBooks'
  | 'serverPodcasts'
  | 'delayedFiles'
  | 'archivedBooks'
  | 'listenedBooks'
  | 'archivedSinceSync'
  | 'listenedSinceSync'
  | 'booksPosition'
> & { readonly mergeArchived: boolean };

export interface MergeResult {
  readonly books: readonly BookRecord[];
  readonly podcasts: readonly PodcastRecord[];
  readonly removedBooks: readonly RemovedBookRecord[];
  readonly removedFilesFromBooks: readonly RemovedFilesRecord[];
  readonly updateBooksLengths: readonly number[]; // their lengths follow from the history
  readonly purchasedBookIds: readonly number[]; // samples that have been bought
}

type People = readonly ContributorRecord[] | undefined;

const savedNames = (person: ContributorRecord) => getObjectWithoutProperties(person, excludedAuthorProps);

/** The same people stay as they are, with or without the names that are not saved. */
function keepPeople(people: People, told: People = []): People {
  const isSamePerson = (one: ContributorRecord, other: ContributorRecord | undefined) =>
    one.First === other?.First && one.Last === other?.Last && isSame(savedNames(one), savedNames(other!));
  return people?.length === told.length && people.every((person, index) => isSamePerson(person, told[index]))
    ? people
    : told;
}

const mergeLengths = (book: BookRecord) => withLengths(withRemaining(withLengthsAndType(book)));

/**
 * One mark of a book. What the listener has set since the store was asked goes before its answer, and so does
 * what the store has not confirmed.
 */
function mergeMark<Mark extends 'Archived' | 'Listened'>(
  mark: Mark,
  book: BookRecord,
  told: BookRecord,
  answers: readonly BookFlagAnswer[],
  since: readonly number[],
): Partial<BookRecord> {
  const date = `${mark}Date` as const;
  const isNewer = since.includes(book.Id);
  const isConfirmed = answers.some(({ Id, Synced }) => Id === book.Id && Synced);
  if (isNewer || (book[date] && !isConfirmed)) return { [mark]: book[mark] };
  return { [mark]: told[mark] ?? book[mark], ...(book[date] ? { [date]: null } : {}) };
}

/** As it is with nearly every book of nearly every synchronization. */
function isAsTold(book: BookRecord, told: BookRecord, files: MergedFiles | null): boolean {
  if (!book.Type || book.RemovedFromLibrary || book.ArchivedDate || book.ListenedDate) return false;
  if (files && !files.sameFiles) return false;
  // the list of tracks knows better, when it could not be read at the last merge
  if (files && downloadedSums({ ...book, Files: files.files }).DownloadedLength !== book.DownloadedLength)
    return false;
  // left out by the store, these are no longer so
  if ((book.IsSample && !told.IsSample) || (book.IsPlus && !told.IsPlus)) return false;
  if (book.Attachments && !told.Attachments) return false;
  for (const field in told) {
    if (field === 'Files' || field === 'Authors' || field === 'Narrators') continue;
    const [known, now] = [book[field as keyof BookRecord], told[field as keyof BookRecord]];
    if (known !== now && !isSame(known, known instanceof Date ? parseDate(now) : now)) return false;
  }
  return (
    keepPeople(book.Authors, told.Authors) === book.Authors &&
    keepPeople(book.Narrators, told.Narrators) === book.Narrators
  );
}

function mergeBook(book: BookRecord, told: BookRecord, files: MergedFiles | null, marks: Marks) {
  if (isAsTold(book, told, files)) return book;
  const { Files: _files, ...fields } = told;
  const { archivedBooks, archivedSinceSync, listenedBooks, listenedSinceSync } = marks;
  const merged: BookRecord = {
    ...book,
    ...fields,
    ...(told.ImageUrl !== undefined && told.ImageUrl !== book.ImageUrl && { ImagePath: null, Color: null }),
    ...(book.IsSample && { IsSample: told.IsSample }),
    ...(book.IsPlus && { IsPlus: told.IsPlus }),
    RemovedFromLibrary: undefined,
    ...mergeMark('Archived', book, told, archivedBooks, archivedSinceSync),
    ...mergeMark('Listened', book, told, listenedBooks, listenedSinceSync),
    Attachments: told.Attachments,
    Authors: keepPeople(book.Authors, told.Authors),
    Narrators: keepPeople(book.Narrators, told.Narrators),
    ...(files && { Files: files.files }),
    ...(files && !files.sameFiles && { ResaveFiles: true }),
  };
  // without its tracks the lengths are those of the last time
  return withFields(book, merged.Files ? mergeLengths(merged) : withBookDates(merged));
}

/** A list that was found on the phone while the book itself was lost, else that of the store. */
function newBook(told: BookRecord, { files, sameFiles }: MergedFiles): BookRecord {
  const ResaveFiles = Boolean(told.Files) || !sameFiles || undefined;
  return mergeLengths({ ...told, Files: files, ResaveFiles });
}

function mergePodcast(podcast: PodcastRecord | undefined, told: PodcastRecord): PodcastRecord {
  const hasOtherCover = podcast && told.ImageUrl !== undefined && told.ImageUrl !== podcast.ImageUrl;
  const merged = withDatesAndType({
    ...podcast,
    NewEpisodeCount: 0,
    RemainingLength: 0,
    ...told,
    ...(hasOtherCover && { ImagePath: null }),
    Subscribed: true,
  });
  return podcast && isSame(podcast, merged) ? podcast : merged;
}

const byId = <T extends { readonly Id: number }>(records: readonly T[]) =>
  new Map(records.map((record) => [record.Id, record]));

const downloadsOf = ({ Files = [] }: BookRecord) =>
  Files.filter(({ Downloaded }) => Downloaded).map(({ Id }) => ({ id: Id }));

/** What becomes of one book that the store tells. */
interface Merged {
  readonly book: BookRecord;
  readonly files: MergedFiles | null; // null: its tracks stay as they are
}

/** What decides about each single book, beside what is known and told of it. */
const marksOf = ({
  delayedFiles,
  archivedBooks,
  listenedBooks,
  archivedSinceSync,
  listenedSinceSync,
  mergeArchived,
}: MergeInput) => ({
  delayedFiles,
  archivedBooks,
  listenedBooks,
  archivedSinceSync,
  listenedSinceSync,
  mergeArchived,
});
type Marks = ReturnType<typeof marksOf>;

const mergeTold = remembered((told: BookRecord, known: BookRecord | undefined, marks: Marks): Merged => {
  if (!known) {
    const found = marks.delayedFiles[told.Id];
    const files = mergeFiles(found, told.Files ?? found, told.Id);
    return { book: newBook(told, files), files: found ? files : null };
  }
  // of an archived book the store tells no tracks, which does not mean that it has none
  const mergesFiles =
    told.Files && (!told.Archived || marks.mergeArchived) && (known.Files || !isToldAgain(known, told));
  if (!mergesFiles) return { book: mergeBook(known, told, null, marks), files: null };
  const files = mergeFiles(known.Files, told.Files, known.Id);
  const ToldTracks = files.sameFiles ? getChecksum(told.Files!) : undefined;
  return { book: withFields(mergeBook(known, told, files, marks), { ToldTracks }), files };
});

export const mergeOne = (known: BookRecord | undefined, told: BookRecord, input: MergeInput) =>
  mergeTold(told, known, marksOf(input));

function mergeAll(input: MergeInput): MergeResult {
  const { books, podcasts, serverBooks, serverPodcasts } = input;
  const [known, told] = [byId(books), byId(serverBooks)];
  const changedFiles: number[] = [];
  const removedFilesFromBooks: RemovedFilesRecord[] = [];
  const merge = (book: BookRecord | undefined, now: BookRecord) => {
    const merged = mergeOne(book, now, input);
    removedFilesFromBooks.push(...(merged.files?.removedBookFiles ?? []));
    if (merged.files?.sameFiles === false) changedFiles.push(now.Id);
    return merged.book;
  };

  const isWithdrawn = ({ Id }: BookRecord) => !told.has(Id) && isWhole(serverBooks);
  const kept = books.flatMap((book) => {
    const now = told.get(book.Id);
    if (now) return [merge(book, now)];
    return isWithdrawn(book) ? [] : [book];
  });
  const heard = new Set(input.booksPosition.map(({ BookId }) => BookId));
  const added = [...told.values()].filter(({ Id }) => !known.has(Id));
  const newBooks = added.map((book) => merge(undefined, book));

  const knownPodcasts = byId(podcasts);
  const toldPodcasts = serverPodcasts && byId(serverPodcasts);
  return {
    books: followBooks(books, [...kept, ...newBooks]),
    podcasts: toldPodcasts
      ? [
          ...podcasts.filter(({ Id }) => toldPodcasts.has(Id) || !isWhole(serverPodcasts)),
          ...[...toldPodcasts.values()].filter(({ Id }) => !knownPodcasts.has(Id)),
        ].map((podcast) =>
          mergePodcast(knownPodcasts.get(podcast.Id), toldPodcasts.get(podcast.Id) ?? podcast),
        )
      : podcasts,
    removedBooks: books.filter(isWithdrawn).map((book) => ({
      id: book.Id,
      downloadedImage: Boolean(book.ImagePath),
      downloadedFiles: downloadsOf(book),
    })),
    removedFilesFromBooks,
    updateBooksLengths: [...changedFiles, ...added.filter(({ Id }) => heard.has(Id)).map(({ Id }) => Id)],
    purchasedBookIds: kept
      .filter(({ Id, IsSample }) => !IsSample && known.get(Id)?.IsSample)
      .map(({ Id }) => Id),
  };
}

const merge = remembered((_told: MergeInput['serverBooks'], input: MergeInput) => mergeAll(input));

/** The store decides what belongs to the listener, the phone what is downloaded and where they stand. */
export function mergeBooksAndPodcasts(input: MergeInput): MergeResult {
  const { books, podcasts, serverBooks, serverPodcasts, booksPosition } = input;
  const lists = { books, podcasts, serverBooks, serverPodcasts, booksPosition };
  return merge(serverBooks, { ...marksOf(input), ...lists });
}
