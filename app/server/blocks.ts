import { aList, aNumber, aRecord, aText } from '../core/reading';
import type {
  CatalogBannerRecord,
  CatalogBlockRecord,
  CatalogBookRecord,
  CatalogContributorRecord,
  CatalogLinkRecord,
  CatalogLinkTarget,
  CatalogPodcastRecord,
} from './types';

// Books, podcasts, banners and links as the store sends them for any page: catalog, empty library, finished book.

export const aTarget = aRecord<CatalogLinkTarget>(
  { Id: aNumber, Name: aText, Type: aText },
  { Url: aText, OriginalUrl: aText },
);
const people = aList(
  aRecord<CatalogContributorRecord>(
    {},
    { First: aText, Last: aText, FullName: aText, Name: aText, Url: aText },
  ),
);

export const bookFields = {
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
