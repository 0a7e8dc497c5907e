import type { Folder, Person, Position, Price, Review, Target, When, Words } from './types.ts';

/** Everything that the store knows: one plain record, made by a scenario. */
export interface State {
  accounts: Account[];
  books: Record<number, Book>;
  podcasts: Record<number, Podcast>;
  genres: Shelf[];
  series: Shelf[];
  tags: Shelf[];
  publishers: Shelf[];
  podcastCategories: Shelf[];
  reviews: StoredReview[];
  votes: Map<string, boolean>; // voter and review to "up"
  payments: Map<string, { login: string; bookId: number }>; // begun ones
  devices: Map<string, string>; // installation to the device name it last told
  registrations: Map<string, Registration>; // push
  tokens: Map<string, { login: string; until: number }>; // for signing on to a web page, good for one use
  resets: Map<string, string>; // key of a password mail's link to the login
  external: Map<string, string>; // installation to the login that was given on the sign-in page
  cards: Map<string, number>; // redeemed gift cards and their accounts
  count: number; // of things made since the reset, source of codes and ids
}

export interface StoredTrack {
  Id: number;
  Name: string;
  Length: number;
  sounds?: number; // seconds of real sound where they differ from Length
  withdrawn?: boolean;
}

export interface Book {
  Id: number;
  Name: string;
  Authors: Person[];
  Narrators: Person[];
  Language: string;
  tracks: StoredTrack[];
  sample?: StoredTrack[]; // what the library holds of a sample, unless it is the first track
  Info: string;
  Detail: string;
  ShortInfo: string;
  Length?: number; // minutes, unless the tracks say it
  ImageUrl?: string;
  cover?: false; // has no picture
  withdrawn?: boolean;
  unlisted?: boolean; // in its owners' libraries, but in none of the catalogue's lists
  ForSubscription: boolean;
  ForPlus: boolean;
  ChildSuitable: boolean;
  attachments: number;
  Price: Price | null;
  streamed: boolean; // has a sample to listen to
  IssueYear: number;
  issued: number; // moment of publication
  Abridged?: boolean;
  popularity: number;
  ratings: [overall: Stars, performance: Stars, story: Stars]; // of others than the accounts
  extras?: Record<string, unknown>; // further fields of the catalogue's record
}
export interface Stars {
  sum: number;
  count: number;
}

export interface StoredReview extends Review {
  by?: number; // account
  team?: boolean; // written by the shop
}

export interface Shelf {
  id: number;
  name: Words;
  detail?: Words;
  books: number[];
}

export interface Podcast {
  Id: number;
  Name: string;
  Author: string;
  Info?: string;
  episodes: StoredEpisode[]; // newest first
  popularity: number;
  rating: number;
}
export interface StoredEpisode {
  id: number;
  name: string;
  info: string;
  published: number;
  duration: number;
}

export interface Owned {
  PurchaseDate: When;
  IsSample: boolean;
  IsPlus: boolean;
  Archived: boolean;
  Listened: boolean;
}
export interface StoredRecord {
  Uid: string;
  BookId: number;
  FileId: number;
  StartPosition: number;
  StopPosition: number;
  Start: string;
  Stop: string;
  Plus: boolean;
  startedAt: number; // real moment, the phone's zone taken out
}
export interface StoredPeriod {
  id: number;
  from: number;
  to: number;
  seconds: number; // what the scenario starts with
  told: number; // highest total that a phone has sent
}
export interface StoredBookmark {
  Uid: string;
  BookId: number;
  Deleted?: string;
  Synced: true;
}
export interface StoredMessage {
  Id: number;
  Headline: Words;
  Message: Words;
  Date?: When;
  LinkUrl?: string;
  LinkText?: Words;
  CatalogDetail?: Omit<Target, 'Name'> & { Name: Words };
  ReadDate?: When;
  CatalogDate?: When;
  BrowserDate?: When;
}
export interface OwnRating {
  Overall: number;
  Performance: number;
  Story: number;
}
export interface Account {
  Id: number;
  Login: string;
  Name: string;
  password: string;
  Confirmed: boolean;
  Credits: number;
  ReferralId: string;
  confirmCode: string;
  IsNewer: boolean; // the app is told that there is a newer one
  library: Map<number, Owned>;
  podcasts: Map<number, When | undefined>; // subscribed since
  episodes: Map<number, { position?: number }>; // heard or started
  positions: Map<number, Position & { at: number }>;
  records: Map<string, StoredRecord>;
  periods: StoredPeriod[];
  bookmarks: Map<string, StoredBookmark>;
  folders: Folder[];
  messages: StoredMessage[];
  wishlist: number[];
  ratings: Map<number, OwnRating>;
}
export interface Registration {
  enabled: boolean;
  login?: string;
  language: string;
}
