import type { Chance } from '../../phone';
import type { BookmarkRecord } from '../bookmarks/types';
import { uniqueId } from '../core/identifiers';
import { isRecord } from '../core/json';
import { aRecord, entriesOf } from '../core/reading';
import type { HistoryRecord } from '../history/types';
import { addSizeAndLengthToFiles, rehydrateBooks } from '../library/books/lengths';
import { aSavedBook, aSavedPodcast } from '../library/reading';
import type { BookRecord, PodcastRecord } from '../library/types';
import type { MessageRecord } from '../messages/types';
import type { UserSettings } from '../settings/types';
import { getObjectWithoutProperties } from '../core/records';

const excludedBookPropsByMigration = [
  'TotalOverallRating',
  'TotalPerformanceRating',
  'TotalStoryRating',
  'TotalOverallRatingCount',
  'TotalPerformanceRatingCount',
  'TotalStoryRatingCount',
  'Purchased',
  'PurchaseOrder',
  'Url',
  'SampleUrl',
  'SampleFileCount',
  'CanBeSample',
  'LastPlayed',
  'LastFileDownloaded',
  'NameWOD',
  'MainAuthor',
  'MainNarrator',
  'MainAuthorWOD',
  'MainNarratorWOD',
];
const excludedBookFilePropsByMigration = ['OrderCode', 'FileUrl'];
const excludedPodcastPropsByMigration = [
  'LastPlayed',
  'LastEpisodeId',
  'LastDownloaded',
  'DownloadedSize',
  'DownloadedLength',
  'DownloadedFiles',
  'TotalSize',
  'Subscribed',
  'PurchaseOrder',
  'IsPodcast',
  'IsSample',
  'Archived',
  'Listened',
];
const excludedSettingsPropsByMigration = ['timerMinutes', 'bookNavigation'];

/** A record without fields that nobody reads any more. */
const removeProps = <T extends object>(record: T, names: readonly string[]): T =>
  getObjectWithoutProperties(record, names) as T;

interface OldSettings extends Partial<UserSettings> {
  readonly bookNavigation?: 'SECONDS' | 'TRACKS';
  readonly sensitivityConverted?: true;
}

const seekTypes = { SECONDS: 'UNDO_REDO', TRACKS: 'PREV_NEXT' } as const;
const sensitivities = new Map<unknown, number>([
  [0, 2],
  [1, 8],
  [2, 15],
]);

/** The old and the new scale of the shake share a value, so the record itself tells which one it uses. */
export function prepareSettingsForMigration(settings: OldSettings): OldSettings {
  const { bookNavigation, timerResetSensitivity, sensitivityConverted } = settings;
  const seekType = seekTypes[bookNavigation!] ?? settings.seekType;
  const sensitivity = sensitivityConverted
    ? timerResetSensitivity
    : (sensitivities.get(timerResetSensitivity) ?? timerResetSensitivity);
  return {
    ...removeProps(settings, excludedSettingsPropsByMigration),
    ...(seekType && { seekType }),
    ...(sensitivity !== undefined && { timerResetSensitivity: sensitivity }),
    sensitivityConverted: true,
  };
}

/** An older version kept the bookmarks of each book in a record of their own. */
export function convertBookmarksFromObjToArr(
  bookmarks: unknown,
  now: Date,
  chance: Chance,
): readonly BookmarkRecord[] {
  if (Array.isArray(bookmarks)) return bookmarks;
  if (!isRecord(bookmarks)) return [];
  return Object.entries(bookmarks).flatMap(([book, marks]) =>
    (isRecord(marks) ? Object.values(marks) : []).filter(isRecord).flatMap(({ fileId, time, note }) => {
      const BookId = Number.parseInt(book, 10);
      if (!BookId || !fileId) return [];
      return {
        Uid: uniqueId(chance),
        BookId,
        FileId: fileId as number,
        Position: Math.floor(Number(time) || 0),
        Note: note as string,
        Created: now,
      };
    }),
  );
}

export const migrateBooks = (books: readonly BookRecord[]): BookRecord[] =>
  rehydrateBooks(
    entriesOf(aSavedBook, books).map((book) => {
      const kept = removeProps(book, excludedBookPropsByMigration);
      const { Files } = kept;
      return Files
        ? {
            ...kept,
            Files: addSizeAndLengthToFiles(
              Files.map((file) => removeProps(file, excludedBookFilePropsByMigration)),
            ),
          }
        : kept;
    }),
  );

export const removePodcastProps = (podcasts: readonly PodcastRecord[]): PodcastRecord[] =>
  entriesOf(aSavedPodcast, podcasts).map((podcast) => removeProps(podcast, excludedPodcastPropsByMigration));

export const removeHistoryProps = (history: Partial<HistoryRecord>): Partial<HistoryRecord> =>
  history?.books
    ? {
        ...history,
        version: 3,
        books: Object.fromEntries(Object.entries(history.books).filter(([, entry]) => entry?.last)),
      }
    : { version: 3 };

/** What was read under the old form is told to the store with today's date. */
export const removeMessageProps = (
  messages: readonly (MessageRecord & { readonly Read?: boolean })[],
  now: Date,
): MessageRecord[] =>
  entriesOf(aRecord<MessageRecord & { readonly Read?: boolean }>(), messages).map((message) => {
    const kept = removeProps(message, ['$$hashKey']);
    return kept.Read ? { ...removeProps(kept, ['Read']), ReadDate: now, Synced: false } : kept;
  });
