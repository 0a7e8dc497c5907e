import type { Subsection } from '../navigation/types';

type Subsections = Readonly<Record<string, Subsection>>;

/** The page that lists the books of each type of category. */
export const categoryTypeToSubsection: Subsections = {
  Category: 'GENRE',
  Serie: 'SERIE',
  Tag: 'TAG',
  Wishlist: 'WISHLIST',
  Suggestions: 'SUGGESTIONS',
  Author: 'AUTHOR',
  Narrator: 'NARRATOR',
  Publisher: 'PUBLISHER',
};

/** The page that lists the categories of each collection. */
export const collectionTypeToSubsection: Subsections = {
  genres: 'GENRES_LIST',
  series: 'SERIES_LIST',
  tags: 'TAGS_LIST',
  PodcastCategories: 'PODCASTS_LIST',
};
