import type { Subsection } from '../../navigation/types';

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

/** What the entries of each collection are. */
export const collectionTypeToCategoryType: Readonly<Record<string, string>> = {
  genres: 'Category',
  series: 'Serie',
  tags: 'Tag',
};

/** A listener has one wishlist and one list of suggestions, whatever their ids. */
export const isSameCategory = (
  type: string | undefined,
  id: number | undefined,
  otherType: string | undefined,
  otherId: number | undefined,
): boolean => type === otherType && (type === 'Wishlist' || type === 'Suggestions' || id === otherId);
