/*
 * Holds the tables of filters and sort orders for the lists of books, of podcasts and of search
 * results. Each row joins a short type, which the state keeps as the choice, with the key of its
 * label and the word for the request. The loaders look up the current row and send its `value`, so
 * a type can stay the same while the word sent changes.
 */
import type { FilterSortOption } from '../library/lists/options';

export type CatalogFilterType = 'A' | 'C' | 'S' | 'E' | 'D';
export type CatalogSortType = 'P' | 'N' | 'D' | 'L' | 'R' | 'RK';
export type PodcastSortType = 'LI' | 'N' | 'ED' | 'E' | 'R';
export type SearchSortType = 'P' | 'PR' | 'N' | 'D' | 'L' | 'R' | 'RK';

/**
 * Binds each row to the letters of its union, but does not demand a row for each letter: a letter
 * added to the union alone still compiles.
 */
type Options<Type extends string> = readonly (FilterSortOption<Type> & { readonly value: string })[];

// The first of each table is the default, `value` what the store is sent.

export const catalogFilterOptions: Options<CatalogFilterType> = [
  { type: 'A', translation: 'catalogFilteringA', value: '' },
  { type: 'C', translation: 'catalogFilteringC', value: 'cs' },
  { type: 'S', translation: 'catalogFilteringS', value: 'sk' },
  { type: 'E', translation: 'catalogFilteringE', value: 'en' },
  { type: 'D', translation: 'catalogFilteringD', value: 'de' },
];

/**
 * The order of rows matters, as the first is the default: moving 'N' to the top would make name
 * the default order.
 */
export const catalogSortOptions: Options<CatalogSortType> = [
  { type: 'P', translation: 'catalogSortingP', value: 'popularity' },
  { type: 'N', translation: 'catalogSortingN', value: 'name' },
  { type: 'D', translation: 'catalogSortingD', value: 'date' },
  { type: 'L', translation: 'catalogSortingL', value: 'length' },
  { type: 'R', translation: 'catalogSortingR', value: 'rating' },
  { type: 'RK', translation: 'catalogSortingRK', value: 'ranking' },
];

export const podcastSortOptions: Options<PodcastSortType> = [
  { type: 'LI', translation: 'catalogSortingLI', value: 'listenCount' },
  { type: 'N', translation: 'catalogSortingN', value: 'name' },
  { type: 'ED', translation: 'catalogSortingED', value: 'episodeDate' },
  { type: 'E', translation: 'catalogSortingE', value: 'episodeCount' },
  { type: 'R', translation: 'catalogSortingR', value: 'rating' },
];

/**
 * These values are capitalized, unlike those of catalogSortOptions, so the two tables cannot be
 * merged by type: 'N' sends 'Name' here and 'name' there.
 */
export const searchSortOptions: Options<SearchSortType> = [
  { type: 'P', translation: 'catalogSortingP', value: 'Popularity' },
  { type: 'PR', translation: 'catalogSortingPR', value: 'Price' },
  { type: 'N', translation: 'catalogSortingN', value: 'Name' },
  { type: 'D', translation: 'catalogSortingD', value: 'Date' },
  { type: 'L', translation: 'catalogSortingL', value: 'Length' },
  { type: 'R', translation: 'catalogSortingR', value: 'Rating' },
  { type: 'RK', translation: 'catalogSortingRK', value: 'Ranking' },
];
