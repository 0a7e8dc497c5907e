import { aList, aNumber, aRecord, aText } from '../core/reading';
import { aBlock, aBookCard, aPodcastCard, aTarget, bookFields } from '../server/blocks';
import { aPage } from '../server/pages';
import type { CatalogBookRecord, CatalogNamedRecord, CatalogReviewRecord, FileRecord } from '../server/types';
import type {
  CatalogCategoryRecord,
  CatalogCollectionRecord,
  CatalogPodcastCategoryRecord,
  CategoryDisplayInfo,
} from './types';

// What the store's pages are made of.

export const aNamed = aRecord<CatalogNamedRecord>({ Id: aNumber }, { Name: aText, Url: aText });
const aSeries = aRecord<CatalogNamedRecord & { readonly Index?: number }>(
  { Id: aNumber },
  { Name: aText, Url: aText, Index: aNumber },
);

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
