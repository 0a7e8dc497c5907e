import { aList, aNumber, aRecord, aText, type Reader } from '../core/reading';
import type { FileRecord } from '../library/soundTypes';
import type {
  CatalogBannerRecord,
  CatalogBlockRecord,
  CatalogBookRecord,
  CatalogCategoryRecord,
  CatalogCollectionRecord,
  CatalogContributorRecord,
  CatalogLinkRecord,
  CatalogLinkTarget,
  CatalogNamedRecord,
  CatalogPagedList,
  CatalogPodcastCategoryRecord,
  CatalogPodcastRecord,
  CatalogReviewRecord,
  CategoryDisplayInfo,
} from './types';

// What the store's pages are made of.

export const aNamed = aRecord<CatalogNamedRecord>({ Id: aNumber }, { Name: aText, Url: aText });
const aSeries = aRecord<CatalogNamedRecord & { readonly Index?: number }>(
  { Id: aNumber },
  { Name: aText, Url: aText, Index: aNumber },
);
const aTarget = aRecord<CatalogLinkTarget>(
  { Id: aNumber, Name: aText, Type: aText },
  { Url: aText, OriginalUrl: aText },
);
const people = aList(
  aRecord<CatalogContributorRecord>(
    {},
    { First: aText, Last: aText, FullName: aText, Name: aText, Url: aText },
  ),
);

const bookFields = {
  Name: aText,
  ImageUrl: aText,
  ShortInfo: aText,
  Authors: people,
  Narrators: people,
  AuthorNames: aList(aText),
  NarratorNames: aList(aText),
  Rating: aNumber,
  RatingCount: aNumber,
  SerieIndex: aNumber,
};
/** A book in a list; its own page tells more. */
export const aBookCard = aRecord<CatalogBookRecord>({ Id: aNumber }, bookFields);

export const aPodcastCard = aRecord<CatalogPodcastRecord>(
  { Id: aNumber },
  { Name: aText, Author: aText, ImageUrl: aText },
);

export const aBlock = aRecord<CatalogBlockRecord>(
  {},
  {
    Type: aText,
    Id: aNumber,
    Name: aText,
    Url: aText,
    Books: aList(aBookCard),
    Podcasts: aList(aPodcastCard),
    Banners: aList(aRecord<CatalogBannerRecord>({}, { ImageUrl: aText, CatalogDetail: aTarget })),
    Interval: aNumber,
    Links: aList(aRecord<CatalogLinkRecord>({}, { Name: aText, CatalogDetail: aTarget })),
  },
);

/** A part of a list; without figures it is all there is. */
export function aPage<T>(item: Reader<T>): Reader<CatalogPagedList<T>> {
  const read = aRecord<Pick<CatalogPagedList<T>, 'Items'> & Partial<CatalogPagedList<T>>>(
    { Items: aList(item) },
    { StartIndex: aNumber, PageSize: aNumber, TotalCount: aNumber },
  );
  return (value) => {
    const page = read(value);
    return page && { StartIndex: 0, PageSize: 0, TotalCount: 0, ...page };
  };
}

const blocksOfList = {
  Categories: aList(aBlock),
  CategoryDisplayInfo: aList(aRecord<CategoryDisplayInfo>({ After: aNumber, CategoryId: aNumber })),
};

export const aCategory = aRecord<CatalogCategoryRecord>(
  { Type: aText },
  {
    Id: aNumber,
    Name: aText,
    Url: aText,
    Detail: aText,
    DetailUrlDetails: aList(aTarget),
    Books: aPage(aBookCard),
    ...blocksOfList,
  },
);

export const aPodcastCategory = aRecord<CatalogPodcastCategoryRecord>(
  { Id: aNumber },
  { Type: aText, Name: aText, Url: aText, Podcasts: aPage(aPodcastCard), ...blocksOfList },
);

export const aCollection = aRecord<CatalogCollectionRecord>(
  {},
  {
    Name: aText,
    MainCategories: aList(aBlock),
    Categories: aList(aRecord<CatalogNamedRecord & { Type?: string }>({ Id: aNumber }, { Name: aText })),
    TopCategory: aBlock,
  },
);

/** A review by a reader or by the store's team. */
export const aReview = aRecord<CatalogReviewRecord>(
  { Id: aNumber },
  {
    Title: aText,
    Nick: aText,
    Detail: aText,
    Date: aText,
    Overall: aNumber,
    Performance: aNumber,
    Story: aNumber,
    UpVotes: aNumber,
    DownVotes: aNumber,
  },
);

/** All that the store tells about a book. */
export const aBook = aRecord<CatalogBookRecord>(
  { Id: aNumber },
  {
    ...bookFields,
    Detail: aText,
    Info: aText,
    Language: aText,
    Length: aNumber,
    IssueYear: aNumber,
    SampleUrl: aText,
    WebUrl: aText,
    Publishers: aList(aNamed),
    Genres: aList(aNamed),
    Tags: aList(aNamed),
    Series: aList(aSeries),
    Files: aList(aRecord<FileRecord>({ Id: aNumber }, { Size: aNumber, Length: aNumber, Name: aText })),
    Books: aList(aBookCard),
    Badges: aList(aRecord({}, { Title: aText, Class: aText })),
    Rankings: aList(aRecord({}, { Position: aNumber, Genre: aNamed })),
    Rewards: aList(aRecord({}, { Title: aText })),
    BlogshowInfo: aText,
    BlogshowInfoUrlDetails: aList(aTarget),
    ExtraAction: aRecord(
      {},
      { Detail: aText, Icon: aText, Title: aText, Url: aText, CatalogDetail: aTarget },
    ),
    TeamReviews: aList(aReview),
  },
);
