import type { ModalType } from '../dialogs/types';
import type { Subsection } from '../navigation/types';
import type {
  CatalogLinkTarget,
  CatalogNamedRecord,
  CatalogBookRecord,
  CatalogBlockRecord,
  CatalogPagedList,
  CatalogPodcastRecord,
  EpisodeRecord,
} from '../server/types';
import type { CatalogFilterType, CatalogSortType, PodcastSortType, SearchSortType } from './options';

// The store's records are kept whole: fields that are not named here stay in them unread.

/** Which block stands after which item of a list, counted from 1. */
export interface CategoryDisplayInfo {
  readonly After: number;
  readonly CategoryId: number;
}

/** A list of books: of a genre, a series, an author, … */
export interface CatalogCategoryRecord {
  readonly Id?: number;
  readonly Type?: string;
  readonly Name?: string;
  readonly Url?: string;
  readonly Detail?: string; // HTML
  readonly DetailUrlDetails?: readonly CatalogLinkTarget[];
  readonly Books?: CatalogPagedList<CatalogBookRecord>;
  readonly Categories?: readonly CatalogBlockRecord[];
  readonly CategoryDisplayInfo?: readonly CategoryDisplayInfo[];
  readonly isTextOpen?: boolean; // a long `Detail`, as the listener has left it
}

/** An overview of all genres, series or tags, or of the podcasts. */
export interface CatalogCollectionRecord {
  readonly Type?: string;
  readonly Name?: string;
  readonly MainCategories?: readonly CatalogBlockRecord[];
  readonly Categories?: readonly (CatalogNamedRecord & { readonly Type?: string })[];
  readonly TopCategory?: CatalogBlockRecord;
}

export interface CatalogPodcastCategoryRecord {
  readonly Id?: number;
  readonly Type?: string;
  readonly Name?: string;
  readonly Url?: string;
  readonly Podcasts?: CatalogPagedList<CatalogPodcastRecord>;
  readonly Categories?: readonly CatalogBlockRecord[];
  readonly CategoryDisplayInfo?: readonly CategoryDisplayInfo[];
}

/** The information page of the subscription or of the club. */
export interface PlanDetailRecord {
  readonly Name?: string;
  readonly Detail?: string; // HTML
  readonly Action?: { readonly Icon?: string; readonly Title?: string; readonly Url?: string };
  readonly Categories?: readonly CatalogBlockRecord[];
}

/** What the store has found for a text; an empty record: no answer is held. */
export interface InstantSearchResultRecord {
  readonly Query?: string;
  readonly Books?: readonly CatalogBookRecord[];
  readonly Podcasts?: readonly CatalogPodcastRecord[];
  readonly Episodes?: readonly EpisodeRecord[];
}

export interface SearchFacetRecord {
  readonly Name?: string;
  readonly ParamName?: string;
  readonly Items?: readonly { readonly Name?: string; readonly Value: string | number }[];
}

/** A group of what can be ticked; its name tells it from the others. */
export interface SearchFacetGroupRecord {
  readonly Name: string;
  readonly Categories?: readonly SearchFacetRecord[];
  readonly isOpen?: boolean;
  readonly isActive?: boolean; // something of it is ticked
}

/** Something that is ticked. */
export interface ActiveFilterItemRecord {
  readonly name: string;
  readonly param: string;
  readonly value: string | number;
  readonly categoryName?: string; // shown before the name
  readonly mainCategoryName: string; // of its group
}

export interface AdvancedSearchResults {
  readonly Books?: CatalogPagedList<CatalogBookRecord>;
}

export interface AdvancedSearch {
  readonly filterItems: readonly SearchFacetGroupRecord[];
  readonly activeFilterItems: readonly ActiveFilterItemRecord[];
  readonly results: AdvancedSearchResults; // for this choice in this order; an empty record: not found yet
}

/** Where rating or review was opened, and where the way back leads. */
export type RatingOrigin = 'CATALOG' | 'LIBRARY' | 'PLAYER' | Extract<ModalType, 'MODAL_PLAYER_LISTENED'>;
export type ReviewOrigin = Exclude<RatingOrigin, 'PLAYER'>;

export type RatingKind = 'overall' | 'performance' | 'story';
export type Rates = { readonly [Kind in RatingKind]?: number };

/** The review being written, laid over what the store knows of an earlier one. */
export interface OwnReview {
  readonly bookId?: number;
  readonly section: ReviewOrigin | null;
  readonly success: boolean; // the store has taken it
  readonly errors: Readonly<Record<string, unknown>> | null;
  readonly BookId?: number; // there once the store has answered
  readonly Nick?: string;
  readonly Title?: string;
  readonly Detail?: string;
  readonly SpoilerAlert?: boolean;
  readonly Overall?: number;
  readonly Performance?: number;
  readonly Story?: number;
  readonly AlreadyRated?: boolean;
  readonly Rates?: Rates;
}

/** What the listener has typed for a review. */
export type ReviewDraft = Pick<OwnReview, 'Nick' | 'Title' | 'Detail' | 'SpoilerAlert' | 'Rates'>;

/** How far a purchase is whose end is not known yet. */
export type PurchaseStage =
  | 'ORDERED' // nothing can be charged before its payment page opens
  | 'PAYING' // by card, or with a credit that is being exchanged
  | 'UNCLEAR' // nobody knows how it has ended
  | 'ASKED' // a synchronization that began since will tell
  | 'TOLD'; // it has, and the library is about to take it over

export interface PurchaseRecord {
  readonly road: 'CARD' | 'CREDIT';
  readonly stage: PurchaseStage;
}

/** An order to be paid by card. */
export interface MobilePurchase {
  readonly success?: boolean;
  readonly startUrl?: string;
  readonly successUrl?: string; // in small letters, like the next one
  readonly failureUrl?: string;
}

/** What a list was filtered and sorted by. */
export type CatalogListSettings = Partial<
  Pick<CatalogState, 'filter' | 'sort' | 'podcastSort' | 'searchSort'>
>;

/** One page on the catalog's own way back. */
export interface CatalogHistoryEntry {
  readonly subsection: Subsection | null; // none: the catalog's home
  readonly data?: unknown; // the page's record: the slice's field that its subsection shows
  readonly meta?: CatalogListSettings; // to be restored with the page
}

type Marks = Readonly<Record<string, boolean>>;

export interface CatalogState {
  readonly catalogHistory: readonly CatalogHistoryEntry[]; // the newest last
  readonly currentItem: CatalogHistoryEntry | null; // the newest

  // the pages; a record holds what the way to its page has told until the page is loaded
  readonly categories: readonly CatalogBlockRecord[]; // the home
  readonly selectedBook: Partial<CatalogBookRecord>;
  readonly selectedCategory: CatalogCategoryRecord;
  readonly selectedCollection: CatalogCollectionRecord;
  readonly podcasts: CatalogCollectionRecord;
  readonly selectedPodcastCategory: CatalogPodcastCategoryRecord;
  readonly selectedPodcast: Partial<CatalogPodcastRecord>;
  readonly selectedEpisode: Partial<EpisodeRecord> & Pick<CatalogCategoryRecord, 'isTextOpen'>;
  readonly clubDetail: PlanDetailRecord;
  readonly plusDetail: PlanDetailRecord;
  readonly search: {
    readonly query: string;
    readonly results: InstantSearchResultRecord; // of an earlier text until the store answers
    readonly awaited?: { readonly query: string }; // the newest search since the last letter, until it ends
    readonly hasFailed?: boolean; // the last one that has ended, since that letter too
  };
  readonly advancedSearch: AdvancedSearch;

  // the chosen types; `queries.ts` makes what a sheet offers of them
  readonly filter: CatalogFilterType;
  readonly sort: CatalogSortType;
  readonly podcastSort: PodcastSortType;
  readonly searchSort: SearchSortType;

  readonly rating: { readonly bookId: number | null; readonly section: RatingOrigin | null };
  readonly review: OwnReview;
  readonly drafts: Readonly<Record<string, ReviewDraft>>; // not sent yet, by the key under which they will be
  // what became of the last of each
  readonly exchangedForCredit?: boolean | null; // null: nobody knows yet; none: nobody waits for it
  readonly addedToWishlist?: boolean;
  readonly sampleAdded?: boolean;
  readonly mobilePurchase: MobilePurchase;
  readonly purchasedBookId?: number | null; // of that order
  readonly purchasing: Readonly<Record<string, PurchaseRecord>>; // by book id, from the tap to the known end
  readonly purchased: Readonly<Record<string, true>>; // bought in this run: older answers still sell them

  // requests by their key
  readonly fetching: Marks;
  readonly loadingMore: Marks; // for more, or anew, of a page that stays in sight
  readonly errors: Marks;
  readonly abortControllers: Readonly<Record<string, AbortController>>;
}

declare module '../core/state' {
  interface RootState {
    readonly catalog: CatalogState;
  }
}
