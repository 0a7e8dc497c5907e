import type { BookmarkRecord } from '../bookmarks/types';
import type { CompletedConfig } from '../core/edition';
import type { FolderRecord } from '../folders/types';
import type { HistoryRecord } from '../history/types';
import type { SavedKidsMode } from '../kids/types';
import type { BookRecord, PodcastRecord, SavedLibrary } from '../library/types';
import type { MessageRecord } from '../messages/types';
import type { ListenRecord, PlaybackContext, SavedPlace } from '../playback/types';
import type { SavedCredentials } from '../session/types';
import type { UserSettings } from '../settings/types';
import type { SavedPlus } from '../subscription/types';
import type { FileRecord } from '../server/types';

/** Everything that the start has gathered: the edition and the content of the saved files, dates still as texts. */
export interface Configurations {
  config: CompletedConfig;
  failedToLoad: Record<string, string>; // file name to message
  settings: Partial<UserSettings>;
  migrations: Record<string, true>;
  books: readonly BookRecord[];
  delayedFiles: Readonly<Record<string, readonly FileRecord[]>>; // read ahead when the book list was missing
  instanceId: string;
  isUserConfirmed?: boolean;
  history: Partial<HistoryRecord>;
  credentials: Partial<SavedCredentials>;
  messages: readonly MessageRecord[];
  bookmarks: readonly BookmarkRecord[];
  podcasts: readonly PodcastRecord[];
  listen: readonly ListenRecord[];
  episodes: readonly SavedPlace[];
  plus: Partial<SavedPlus>;
  library: Partial<SavedLibrary>;
  folders: readonly FolderRecord[];
  playback: Partial<PlaybackContext>;
  kidsMode: Partial<SavedKidsMode>;
}
