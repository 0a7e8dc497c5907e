import type { FileRecord } from '../../server/types';
import {
  LIBRARY_TYPE_BOOK,
  LIBRARY_TYPE_PODCAST,
  type BookRecord,
  type DownloadRange,
  type PodcastRecord,
} from '../types';
import { withDates } from './dates';

export const MB = 'MB';
export const GB = 'GB';
export type StorageUnit = typeof MB | typeof GB;

/** Seconds before its end at which a book counts as heard. */
export const HEARD_TO_THE_END = 5;

const sum = (files: readonly FileRecord[], field: 'Size' | 'Length') =>
  files.reduce((total, file) => total + (file[field] || 0), 0);

const downloaded = (files: readonly FileRecord[]) => files.filter((file) => file.Downloaded);

/** The tracks with what lies before and after each of them. */
export function addSizeAndLengthToFiles(files: readonly FileRecord[] = []): FileRecord[] {
  let RunningSize = 0;
  let RunningLength = 0;
  let RemainingSize = sum(files, 'Size');
  let RemainingLength = sum(files, 'Length');
  return files.map((file) => {
    const { Size = 0, Length = 0 } = file;
    RunningSize += Size;
    RunningLength += Length;
    const counted = { ...file, RunningSize, RunningLength, RemainingSize, RemainingLength };
    RemainingSize -= Size;
    RemainingLength -= Length;
    return counted;
  });
}

/** The stretches of the timeline that are on the phone, and each track that is just being fetched. */
export function calculateDownloadRanges(files: readonly FileRecord[] = []): DownloadRange[] {
  const ranges: DownloadRange[] = [];
  let open: DownloadRange | undefined;
  for (const { Downloaded, Downloading, Length, RunningLength: end = 0 } of files) {
    if (Downloaded) {
      const start: number = open?.start ?? end - Length;
      open = { start, end, total: end - start };
      continue;
    }
    if (open) ranges.push(open);
    open = undefined;
    if (Downloading) ranges.push({ start: end - Length, end, total: Length, current: true });
  }
  if (open) ranges.push(open);
  return ranges;
}

/** Whether everything from the track heard last to the end is on the phone. */
export function isBookDownloadedForListen({ Files = [], LastListenedFile }: BookRecord): boolean {
  if (!Files.length) return false;
  const last = Files.findIndex((file) => file.Id === LastListenedFile);
  return Files.slice(Math.max(last, 0)).every((file) => file.Downloaded);
}

export function downloadedSums({ Files = [] }: BookRecord) {
  const onPhone = downloaded(Files);
  return { DownloadedSize: sum(onPhone, 'Size'), DownloadedLength: sum(onPhone, 'Length') };
}

export function withLengthsAndType(book: BookRecord): BookRecord {
  const { Files = [] } = book;
  return {
    ...withDates(book, ['LastDownloaded', 'PurchaseDate']),
    Type: LIBRARY_TYPE_BOOK,
    TotalSize: sum(Files, 'Size'),
    TotalLength: sum(Files, 'Length'),
    ...downloadedSums(book),
    DownloadedRanges: calculateDownloadRanges(Files),
    DownloadedForListen: isBookDownloadedForListen(book),
    FileCount: Files.length,
  };
}

/** A remaining length of 0 means "not known yet" only while nothing has been heard. */
const remainingLength = ({ RemainingLength, ListenedLength, TotalLength }: BookRecord) =>
  RemainingLength || (RemainingLength === 0 && ListenedLength ? 0 : TotalLength);

export const withRemaining = (book: BookRecord): BookRecord => ({
  ...book,
  RemainingSize: book.RemainingSize || book.TotalSize,
  RemainingLength: remainingLength(book),
});

export const listenedLength = ({ TotalLength = 0, RemainingLength = 0 }: BookRecord) =>
  TotalLength - RemainingLength;

/** How much can be heard from this place on without a gap. */
export function downloadedAhead(ranges: readonly DownloadRange[] = [], place = 0): number {
  const range = ranges.find(({ start, end }) => start <= place && place <= end);
  return range ? range.end - place : 0;
}

export function withLengths(book: BookRecord): BookRecord {
  const listened = listenedLength(book);
  return {
    ...book,
    ListenedLength: listened,
    RemainingDownloadedLength: downloadedAhead(book.DownloadedRanges, listened),
  };
}

export function withRangesAndLengths(book: BookRecord): BookRecord {
  const { Files = [] } = book;
  return {
    ...book,
    TotalLength: sum(Files, 'Length'),
    DownloadedRanges: calculateDownloadRanges(Files),
    DownloadedLength: sum(downloaded(Files), 'Length'),
    RemainingLength: remainingLength(book),
  };
}

export const updateBookProgress = (book: BookRecord): BookRecord => withLengths(withRangesAndLengths(book));

export const withoutDownloadRequested = (book: BookRecord): BookRecord => ({
  ...book,
  DownloadRequested: false,
});

/** Books of an older version. One whose tracks cannot be read keeps the lengths with which it was saved. */
export const rehydrateBooks = (books: readonly BookRecord[] = []): BookRecord[] =>
  books
    .map(withoutDownloadRequested)
    .map((book) => (book.Files ? withLengths(withRemaining(withLengthsAndType(book))) : book));

export const withDatesAndType = (podcast: PodcastRecord): PodcastRecord => ({
  ...withDates(podcast, ['PurchaseDate']),
  Type: LIBRARY_TYPE_PODCAST,
});

export const rehydratePodcasts = (podcasts: readonly PodcastRecord[] = []): PodcastRecord[] =>
  podcasts.map(withDatesAndType);

export const addFileCountToBooks = (books: readonly BookRecord[] = []): BookRecord[] =>
  books.map((book) => ({ ...book, FileCount: book.Files?.length ?? book.FileCount ?? 0 }));

/** The track in which the listener stands; -1 beyond the last one, nothing without tracks. */
export const getLastListenedFileIndex = ({ Files, ListenedLength = 0 }: BookRecord): number | undefined =>
  Files?.length ? Files.findIndex(({ RunningLength = 0 }) => RunningLength >= ListenedLength) : undefined;

/** Whole MB, or GB to two decimals, both rounded up. */
const inUnit = (bytes: number, unit: StorageUnit) =>
  unit === GB ? Math.ceil((bytes / 1024 ** 3) * 100) / 100 : Math.ceil(bytes / 1024 ** 2);

export const calculateStorageUsed = (
  books: readonly BookRecord[] | undefined,
  unit: StorageUnit = MB,
): number | undefined =>
  Array.isArray(books)
    ? inUnit(
        books.reduce((total: number, book: BookRecord) => total + (book.DownloadedSize || 0), 0),
        unit,
      )
    : undefined;

export const calculateFilesSize = (
  files: readonly FileRecord[] | undefined,
  unit: StorageUnit = MB,
): number | undefined => (files?.length ? inUnit(sum(files, 'Size'), unit) : undefined);

/** MB that deleting the heard tracks before this one sets free. */
export const calculateStorageUsedListened = (book: BookRecord | undefined, index = 0): number =>
  inUnit(
    sum(
      downloaded(book?.Files?.slice(0, Math.max(index, 0)) ?? []).filter((file) => file.Listened),
      'Size',
    ),
    MB,
  );
