import type { ModalType } from '../dialogs/types';
import type { EpisodeRecord, FileRecord } from '../library/soundTypes';
import type { Subsection } from '../navigation/types';
import type { CatalogFilterType, CatalogSortType, PodcastSortType, SearchSortType } from './options';

// The store's records are kept whole: fields that are not named here stay in them unread.

/** A page of the catalog to which a message, banner or link leads. */
export interface CatalogLinkTarget {
  readonly Id: number;
  readonly Name: string;
  readonly Url?: string;
  readonly Type: string;
  readonly OriginalUrl?: string; // the address as the store's text holds it
}

/** Whatever a list of the store can be opened by. */
export interface CatalogNamedRecord {
  readonly Id: number;
  readonly Name?: string;
  readonly Url?: string;
}

/** An author or a narrator; with name and address there is a list of their books. */
export interface CatalogContributorRecord {
  readonly Id?: number;
  readonly First?: string;
  readonly Last?: string;
  readonly FullName?: string; // instead of both
  readonly Name?: string;
  readonly Url?: string;
}

/** 0 is a price: free. */
interface CatalogPriceRecord {
  readonly Amount?: number;
  readonly DiscountedAmount?: number; // to be paid
  readonly Currency?: string;
}

/** A review by a reader or by the store's team. */
export interface CatalogReviewRecord {
  readonly Id: number;
  readonly BookId?: number;
  readonly Title?: string;
  readonly Nick?: string;
  readonly Date?: string;
  readonly Detail?: string;
  readonly Overall?: number; // stars, 1 to 5, like the next two
  readonly Performance?: number;
  readonly Story?: number;
  readonly SpoilerAlert?: boolean;
  readonly UpVotes?: number;
  readonly DownVotes?: number;
}

/** A review quoted from the press; its link shows only with both address and host. */
export interface ExternalReviewRecord {
  readonly Detail?: string;
  readonly Url?: string;
  readonly Host?: string;
}

/** A book as the catalog shows it: a card of a list holds some of the fields, its own page all. */
export interface CatalogBookRecord {
  readonly Id: number;
  readonly Type?: string; // 'Book' once it is selected
  readonly Name?: string;
  readonly ImageUrl?: string;
  readonly Authors?: readonly CatalogContributorRecord[];
  readonly Narrators?: readonly CatalogContributorRecord[];
  readonly AuthorNames?: readonly string[]; // hits of the instant search have names ready to show
  readonly NarratorNames?: readonly string[];
  readonly ShortInfo?: string;
  readonly Rating?: number; // one average of all stars
  readonly RatingCount?: number; // 0: not rated
  readonly SerieIndex?: number; // in the list of a series; 0: none

  readonly Purchased?: boolean;
  readonly IsSample?: boolean; // the listener holds its preview
  readonly CanBeSample?: boolean;
  readonly IsPlus?: boolean; // taken through the subscription
  readonly ForPlus?: boolean;
  readonly ForSubscription?: boolean; // can be had for a credit
  readonly InWishlist?: boolean;
  readonly Price?: CatalogPriceRecord | null;
  readonly WebUrl?: string;

  readonly Language?: string;
  readonly Length?: number; // minutes
  readonly Abridged?: boolean;
  readonly IssueYear?: number;
  readonly Detail?: string; // HTML
  readonly Info?: string; // with markup, a paragraph a line
  readonly Publishers?: readonly CatalogNamedRecord[];
  readonly Genres?: readonly CatalogNamedRecord[];
  readonly Tags?: readonly CatalogNamedRecord[];
  readonly Series?: readonly (CatalogNamedRecord & { readonly Index?: number })[];
  readonly Files?: readonly FileRecord[];
  readonly SampleFileCount?: number; // so many of the first tracks are the preview
  readonly SampleUrl?: string;
  readonly Books?: readonly CatalogBookRecord[]; // related ones
  readonly Badges?: readonly { readonly Title?: string; readonly Class?: string }[];
  readonly Rankings?: readonly { readonly Position?: number; readonly Genre?: CatalogNamedRecord }[];
  readonly Rewards?: readonly { readonly Title?: string }[];
  readonly Blogshow?: string;
  readonly BlogshowInfo?: string; // HTML
  readonly BlogshowInfoUrlDetails?: readonly CatalogLinkTarget[];
  readonly ExtraAction?: {
    readonly Detail?: string; // HTML
    readonly Icon?: string;
    readonly Title?: string;
    readonly CatalogDetail?: CatalogLinkTarget;
    readonly Url?: string;
  };

  readonly TeamReviews?: readonly CatalogReviewRecord[];
  readonly HasUserReview?: boolean; // the listener has written one
  readonly UserReviewCount?: number;
  readonly TotalOverallRating?: number; // averages
  readonly TotalPerformanceRating?: number;
  readonly TotalStoryRating?: number;
  readonly TotalOverallRatingCount?: number;
  readonly TotalPerformanceRatingCount?: number;
  readonly TotalStoryRatingCount?: number;
  readonly UserOverallRating?: number; // the listener's own stars, 0: none
  readonly UserPerformanceRating?: number;
  readonly UserStoryRating?: number;

  // what the app adds
  readonly SampleLength?: number; // minutes
  readonly ExternalReviews?: readonly ExternalReviewRecord[];
  readonly UserReviews?: { readonly Ratings?: readonly CatalogReviewRecord[] };
}

export interface CatalogBannerRecord {
  readonly Id?: number;
  readonly ImageUrl?: string;
  readonly CatalogDetail?: CatalogLinkTarget;
}

export interface CatalogLinkRecord {
  readonly Name?: string;
  readonly CatalogDetail?: CatalogLinkTarget;
}

/** One block of a page: by its type banners, links, or a shelf of books or podcasts. */
export interface CatalogBlockRecord {
  readonly Type?: string;
  readonly Id?: number;
  readonly Name?: string;
  readonly Url?: string; // of the whole list; none: there is no such list
  readonly Books?: readonly CatalogBookRecord[];
  readonly Podcasts?: readonly CatalogPodcastRecord[];
  readonly Banners?: readonly CatalogBannerRecord[];
  readonly Interval?: number; // seconds from banner to banner
  readonly Links?: readonly CatalogLinkRecord[];
}

/** The part of a longer list that has been loaded. */
export interface CatalogPagedList<T> {
  readonly Items: readonly T[];
  readonly StartIndex: number; // of the page that came last
  readonly PageSize: number;
  readonly TotalCount: number;
}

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

/** A podcast: a card of a list holds name, author and cover only. */
export interface CatalogPodcastRecord {
  readonly Id: number;
  readonly Type?: string;
  readonly Name?: string;
  readonly Author?: string;
  readonly ImageUrl?: string;
  readonly Url?: string; // there once the podcast's page has been loaded
  readonly Info?: string;
  readonly Subscribed?: boolean;
  readonly NewEpisodeCount?: number;
  readonly PodcastCategories?: readonly CatalogNamedRecord[];
  readonly Category?: CatalogBlockRecord;
  readonly Episodes?: CatalogPagedList<EpisodeRecord>;
  readonly CurrentPage?: number; // of episodes, from 0; kept by the app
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
  readonly results: AdvancedSearchResults;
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
  readonly search: { readonly query: string; readonly results: InstantSearchResultRecord };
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
