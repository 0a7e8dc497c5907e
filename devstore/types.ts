/** The records that go over the line. `When` is an ISO moment or the text that a phone once sent. */
export type When = string;
/**
 * Either a single text or a German and an English one; code has to tell the two apart, for
 * instance with typeof, before it reads `de` or `en`.
 */
export type Words = string | { de: string; en: string };

/**
 * The type does not tie the length of Items to PageSize or TotalCount, so whoever fills a page has
 * to keep the numbers in step with the list.
 */
export interface Page<T> {
  Items: T[];
  StartIndex: number;
  PageSize: number;
  TotalCount: number;
}
export interface Person {
  First: string;
  Last: string;
  Id?: number;
  Name?: string;
  Url?: string;
}
export interface Track {
  Id: number;
  Name: string;
  Size: number;
  Length: number;
}
export interface LibraryBook {
  Id: number;
  Name: string;
  Info: string;
  Length: number; // minutes of the full book
  Authors: Person[];
  Narrators: Person[];
  ImageUrl: string;
  WebUrl: string;
  PurchaseDate: When;
  IsSample: boolean;
  IsPlus: boolean;
  ForSubscription: boolean;
  ChildSuitable: boolean;
  Listened: boolean;
  Archived: boolean;
  Attachments?: string[];
  /**
   * May be absent altogether, which is not the same as an empty list, so readers have to allow for
   * undefined.
   */
  Files?: Track[];
}
export interface LibraryPodcast {
  Id: number;
  Name: string;
  Author: string;
  ImageUrl: string;
  PurchaseDate?: When;
  Info?: string;
  NewEpisodeCount: number;
}
export interface Position {
  BookId: number;
  FileIndex: number; // a track's Id
  FilePosition: number;
  Date: When;
  Device: string;
}
export interface Period {
  Id: number;
  ValidFrom: When;
  ValidTo: When;
  ListenedSeconds: number;
}
/**
 * IsRunning does not narrow the periods for the compiler: even when it is true, both still need
 * their own null check.
 */
export interface PlusInfo {
  IsRunning: boolean;
  CurrentPeriod: Period | null;
  NextPeriod: Period | null;
}
export interface Folder {
  Uid: string;
  Name: string;
  BookIds: number[];
}
/**
 * Type is an open string, so a lookup by it has to cope with values that nobody has planned for.
 */
export interface Target {
  Id: number;
  Name: string;
  Type: string;
  Url?: string;
  OriginalUrl?: string;
}
export interface Message {
  Id: number;
  Headline: string;
  Message: string;
  Date?: When;
  LinkUrl?: string;
  LinkText?: string;
  CatalogDetail?: Target;
  /**
   * The phone reports it together with the Id, in the form 2031-05-14 12:00, which is why a When
   * need not be an ISO moment.
   */
  ReadDate?: When;
  CatalogDate?: When;
  BrowserDate?: When;
  Synced: boolean;
}
export interface Named {
  Id: number;
  Name: string;
  Url: string;
}
export interface Price {
  Amount: number;
  DiscountedAmount: number;
  Currency: string;
}
export interface BookCard {
  Id: number;
  Name: string;
  ImageUrl?: string;
  Authors: Person[];
  Narrators: Person[];
  AuthorNames?: string[];
  NarratorNames?: string[];
  ShortInfo?: string;
  Rating?: number;
  RatingCount?: number;
  SerieIndex?: number;
  Purchased: boolean;
  ForPlus: boolean;
  ForSubscription: boolean;
}
export interface PodcastCard {
  Id: number;
  Name: string;
  Author: string;
  ImageUrl: string;
}
export interface Episode {
  Id: number;
  Name: string;
  Info: string;
  Published: When;
  ImageUrl: string;
  Duration: number;
  PodcastId: number;
  Podcast: string;
  Author: string;
  Listened: boolean;
  /**
   * Absent and 0 are two different values here, and a plain truthiness test would merge them.
   */
  LastPosition?: number;
}
export interface Review {
  Id: number;
  BookId: number;
  Title: string;
  Nick: string;
  Date: When;
  Detail: string;
  Overall: number;
  Performance: number;
  Story: number;
  SpoilerAlert: boolean;
  UpVotes: number;
  DownVotes: number;
}
/**
 * Only Type is required. The compiler does not link its value to the optional lists, so each list
 * has to be checked before use.
 */
export interface Block {
  Type: string;
  Id?: number;
  Name?: string;
  Url?: string;
  Books?: BookCard[];
  Podcasts?: PodcastCard[];
  Banners?: { Id: number; ImageUrl: string; CatalogDetail: Target }[];
  Interval?: number;
  Links?: { Name: string; CatalogDetail: Target }[];
}
