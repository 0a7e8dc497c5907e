import { remembered } from '../../core/remembered';
import { getObjectWithoutProperties, isSame } from '../../core/records';
import type { FileRecord } from '../../server/types';
import { parseDate } from '../../words/dates';
import { withFields } from '../books/changes';
import { withDates } from '../books/dates';
import { excludedAuthorProps } from '../books/fieldNames';
import { withLengths, withLengthsAndType, withRemaining } from '../books/lengths';
import type { BookFlagAnswer, BookRecord, ContributorRecord, LibraryState } from '../types';
import { getChecksum, isToldAgain } from './toldTracks';
import { mergeFiles, type MergedFiles } from './tracks';

/** What decides about each single book, beside what is known and told of it. */
export type BookInput = Pick<
  LibraryState,
  'delayedFiles' | 'archivedBooks' | 'listenedBooks' | 'archivedSinceSync' | 'listenedSinceSync'
> & { readonly mergeArchived: boolean };

/** Nothing more: what is remembered of a book holds as long as these say the same. */
export const getBookInput = ({
  delayedFiles,
  archivedBooks,
  listenedBooks,
  archivedSinceSync,
  listenedSinceSync,
  mergeArchived,
}: BookInput): BookInput => ({
  delayedFiles,
  archivedBooks,
  listenedBooks,
  archivedSinceSync,
  listenedSinceSync,
  mergeArchived,
});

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

const countedFields = ['FileCount', 'TotalLength', 'TotalSize', 'DownloadedLength'] as const;

/** Whether the book says of its tracks what their list says. The list knows better: a kill may have kept only it. */
function isCounted(book: BookRecord, Files: readonly FileRecord[]): boolean {
  const counted = withLengthsAndType({ ...book, Files });
  return countedFields.every((field) => book[field] === counted[field]);
}

/** As it is with nearly every book of nearly every synchronization. */
function isAsTold(book: BookRecord, told: BookRecord, files: MergedFiles | null): boolean {
  if (!book.Type || book.RemovedFromLibrary || book.ArchivedDate || book.ListenedDate) return false;
  if (files && !files.sameFiles) return false;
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

function mergeBook(book: BookRecord, told: BookRecord, files: MergedFiles | null, input: BookInput) {
  if (isAsTold(book, told, files)) return book;
  const { Files: _files, ...fields } = told;
  const { archivedBooks, archivedSinceSync, listenedBooks, listenedSinceSync } = input;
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
  return withFields(book, merged.Files ? mergeLengths(merged) : withDates(merged, ['PurchaseDate']));
}

/** A list that was found on the phone while the book itself was lost, else that of the store. */
function newBook(told: BookRecord, { files, sameFiles }: MergedFiles): BookRecord {
  const ResaveFiles = Boolean(told.Files) || !sameFiles || undefined;
  return mergeLengths({ ...told, Files: files, ResaveFiles });
}

/** What becomes of one book that the store tells. */
interface Merged {
  readonly book: BookRecord;
  readonly files: MergedFiles | null; // null: its tracks stay as they are
}

const mergeTold = remembered((told: BookRecord, known: BookRecord | undefined, input: BookInput): Merged => {
  if (!known) {
    const found = input.delayedFiles[told.Id];
    const files = mergeFiles(found, told.Files ?? found, told.Id);
    return { book: newBook(told, files), files: found ? files : null };
  }
  // of an archived book the store tells no tracks, which does not mean that it has none
  const mergesFiles =
    told.Files && (!told.Archived || input.mergeArchived) && (known.Files || !isToldAgain(known, told));
  if (!mergesFiles) return { book: mergeBook(known, told, null, input), files: null };
  const merged = mergeFiles(known.Files, told.Files, known.Id);
  // tracks that the book has not counted are taken over like others than before
  const files = { ...merged, sameFiles: merged.sameFiles && isCounted(known, merged.files) };
  const ToldTracks = files.sameFiles ? getChecksum(told.Files!) : undefined;
  return { book: withFields(mergeBook(known, told, files, input), { ToldTracks }), files };
});

export const mergeOne = (known: BookRecord | undefined, told: BookRecord, input: BookInput) =>
  mergeTold(told, known, getBookInput(input));
