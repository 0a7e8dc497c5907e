import type { FileRecord } from '../../server/types';
import type { BookRecord, ContributorRecord, PodcastRecord } from '../types';

const reversed = (keys: Readonly<Record<string, string>>): Readonly<Record<string, string>> =>
  Object.fromEntries(Object.entries(keys).map(([long, short]) => [short, long]));

/** The names under which books.json holds the fields of a book. */
export const bookPropsLongToShort = {
  Id: 'i',
  Name: 'n',
  Info: 'in',
  Length: 'l',
  IsSample: 'is',
  IsPlus: 'ipl',
  ForSubscription: 'fs',
  Authors: 'a',
  Narrators: 'nr',
  TotalSize: 'ts',
  TotalLength: 'tl',
  InWishlist: 'iw',
  ImageUrl: 'iu',
  ImagePath: 'ip',
  ImageLocalPath: 'ilp',
  PurchaseDate: 'pd',
  DownloadedForListen: 'dfl',
  DownloadedSize: 'ds',
  DownloadedLength: 'dl',
  DownloadedRanges: 'dr',
  DownloadRequested: 'drq',
  DownloadFromFile: 'dff',
  LastDownloaded: 'ld',
  Listened: 'ls',
  ListenedDate: 'lsd',
  ListenedLength: 'll',
  LastListenedFile: 'llf',
  RemainingSize: 'rs',
  RemainingLength: 'rl',
  RemainingDownloadedLength: 'rdl',
  WebUrl: 'w',
  Type: 't',
  FileCount: 'fc',
  Archived: 'ac',
  ArchivedDate: 'acd',
  Attachments: 'at',
  ChildSuitable: 'cs',
  ToldTracks: 'tt',
} satisfies Partial<Record<keyof BookRecord, string>>;
export const bookPropsShortToLong = reversed(bookPropsLongToShort);

/** The names under which a book's own file holds the fields of a track. */
export const filePropsLongToShort = {
  Id: 'i',
  Name: 'n',
  Size: 's',
  Length: 'l',
  Listened: 'ls',
  RunningSize: 'rus',
  RunningLength: 'rul',
  RemainingSize: 'res',
  RemainingLength: 'rel',
  LocalPath: 'lp',
  Downloaded: 'd',
  IsOnSdCard: 'sd',
  Downloading: 'dg',
} satisfies Record<keyof FileRecord, string>;
export const filePropsShortToLong = reversed(filePropsLongToShort);

export const excludedBookProps = [
  'Files',
  'Annotation',
  'UserOverallRating',
  'UserPerformanceRating',
  'UserStoryRating',
  'HasUserReview',
  'Purchased',
  'ResaveFiles',
  'ForPlus',
  'Color',
  'LastDownloadedFiles',
  'FilesToDownload',
  'DownloadProgress',
] as const satisfies readonly (keyof BookRecord)[];

export const excludedAuthorProps = ['Name', 'Type'] as const satisfies readonly (keyof ContributorRecord)[];

export const excludedPodcastProps = [
  'Episodes',
  'EpisodeCount',
  'Subscribed',
  'StartIndex',
  'PageSize',
  'CurrentPage',
] as const satisfies readonly (keyof PodcastRecord)[];
