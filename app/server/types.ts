// What the store's pages are made of. Its records are kept whole: fields that are not named here stay in them unread.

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

/** One track of a book. Lengths are seconds, sizes bytes. */
export interface FileRecord {
  readonly Id: number;
  readonly Name?: string;
  readonly Size: number;
  readonly Length: number;
  readonly Listened?: boolean;
  readonly RunningSize?: number; // up to and with this track
  readonly RunningLength?: number;
  readonly RemainingSize?: number; // from this track on
  readonly RemainingLength?: number;
  readonly LocalPath?: string | null;
  readonly Downloaded?: boolean;
  readonly IsOnSdCard?: boolean;
  readonly Downloading?: boolean;
}

export interface EpisodeRecord {
  readonly Id: number;
  readonly Name?: string;
  readonly Info?: string; // with markup
  readonly Published?: string;
  readonly Duration?: number; // seconds
  readonly ImageUrl?: string;
  readonly Listened?: boolean;
  readonly LastPosition?: number; // seconds
  readonly PodcastId?: number;
  readonly Podcast?: string;
  readonly Author?: string;
}
