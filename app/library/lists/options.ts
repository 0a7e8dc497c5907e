/*
 * Holds the tables of filters and sortings and builds the state in which one option is marked as
 * chosen. updateFilter and updateSort go the same way: copy the options with a new mark, take the
 * marked one as current, and lay both over the former state. The result is wrapped under the name
 * of its field, so that a caller can spread it straight into its own state. The tables themselves
 * are not changed.
 */
import { libraryFilterType, librarySortType } from '../constants';
import type { TextKey } from '../../words/types';

/**
 * The values, not the names, of the constant's members.
 */
export type LibraryFilterType = (typeof libraryFilterType)[keyof typeof libraryFilterType];
export type LibrarySortType = (typeof librarySortType)[keyof typeof librarySortType];

/** One way to filter or sort a list. */
export interface FilterSortOption<Type extends string = string> {
  readonly type: Type;
  readonly translation: TextKey;
  readonly value?: string; // as the store is told it
  /**
   * Absent or undefined, not false, on the others.
   */
  readonly isSelected?: true;
  readonly count?: number; // how many items it would show
}

export interface FilterState<Type extends string = string> {
  /**
   * One level deeper than the options of a sort; updateFilter fills a single section.
   */
  readonly sections: readonly { readonly options: readonly FilterSortOption<Type>[] }[];
  /**
   * The marked option, or undefined if the table lacks the type.
   */
  readonly current?: FilterSortOption<Type>;
}

export interface SortState<Type extends string = string> {
  readonly options: readonly FilterSortOption<Type>[];
  readonly current?: FilterSortOption<Type>;
}

const { FULL, LISTENED, ALL, FINISHED, DOWNLOADED, ARCHIVED, SAMPLES, PLUS, KIDS } = libraryFilterType;

/** The first of each table is the default. */
export const libraryFilterOptions: readonly FilterSortOption<LibraryFilterType>[] = [
  { type: FULL, translation: 'libraryFilteringU', isSelected: true },
  { type: LISTENED, translation: 'libraryFilteringL' },
  { type: ALL, translation: 'libraryFilteringA' },
  { type: FINISHED, translation: 'libraryFilteringF' },
  { type: DOWNLOADED, translation: 'libraryFilteringD' },
  { type: ARCHIVED, translation: 'libraryFilteringR' },
  { type: SAMPLES, translation: 'libraryFilteringS' },
  { type: PLUS, translation: 'libraryFilteringP' },
  { type: KIDS, translation: 'libraryFilteringK' },
];

const { NAME, PURCHASE, AUTHOR, NARRATOR, REMAINING_LENGTH, LENGTH } = librarySortType;

/**
 * The first row also catches a type that the table lacks: listing.ts falls back to it before the
 * state is built.
 */
export const librarySortOptions: readonly FilterSortOption<LibrarySortType>[] = [
  { type: NAME, translation: 'librarySortingN', isSelected: true },
  { type: PURCHASE, translation: 'librarySortingP' },
  { type: AUTHOR, translation: 'librarySortingA' },
  { type: NARRATOR, translation: 'librarySortingT' },
  { type: REMAINING_LENGTH, translation: 'librarySortingR' },
  { type: LENGTH, translation: 'librarySortingL' },
];

/** The options with the given one, and no other, marked as chosen. */
export const getUpdatedOptions = <Type extends string>(
  options: readonly FilterSortOption<Type>[],
  type: string,
): FilterSortOption<Type>[] =>
  options.map((option) => ({ ...option, isSelected: option.type === type || undefined }));

/**
 * The options come from the caller, not from filterState, so that the counts listing.ts has just
 * made get in. Former sections are replaced.
 */
export function updateFilter<Type extends string>(
  filterState: Partial<FilterState<Type>>,
  type: string,
  filterOptions: readonly FilterSortOption<Type>[],
): { filter: FilterState<Type> } {
  const options = getUpdatedOptions(filterOptions, type);
  // The same object as in options, count included.
  const current = options.find((option) => option.isSelected);
  return { filter: { ...filterState, sections: [{ options }], current } };
}

/** The new sort state under the name by which its slice keeps it. */
export function updateSort<Type extends string>(
  sortState: Partial<SortState<Type>>,
  type: string,
  sortOptions: readonly FilterSortOption<Type>[],
): { sort: SortState<Type> };
/**
 * For a sort state kept under another name: the given sortKey becomes the one key of the result.
 */
export function updateSort<Type extends string, Key extends string>(
  sortState: Partial<SortState<Type>>,
  type: string,
  sortOptions: readonly FilterSortOption<Type>[],
  sortKey: Key,
): Record<Key, SortState<Type>>;
/**
 * Callers see just the two signatures above; a computed key has the type string, hence the wide
 * Record here.
 */
export function updateSort<Type extends string>(
  sortState: Partial<SortState<Type>>,
  type: string,
  sortOptions: readonly FilterSortOption<Type>[],
  sortKey = 'sort',
): Record<string, SortState<Type>> {
  const options = getUpdatedOptions(sortOptions, type);
  const current = options.find((option) => option.isSelected);
  return { [sortKey]: { ...sortState, options, current } };
}
