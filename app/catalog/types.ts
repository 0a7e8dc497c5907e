import type { FileRecord } from '../library/types';
import type { Subsection } from '../navigation/types';

/** The page that lists the books of each type of category. */
export const categoryTypeToSubsection: Readonly<Record<string, Subsection>> = {
  Category: 'GENRE',
  Serie: 'SERIE',
  Tag: 'TAG',
  Wishlist: 'WISHLIST',
  Suggestions: 'SUGGESTIONS',
  Author: 'AUTHOR',
  Narrator: 'NARRATOR',
  Publisher: 'PUBLISHER',
};

/** A book as the catalog shows it; until its page is loaded only what the way to it has told. */
export interface CatalogBookRecord {
  readonly Id?: number;
  readonly Name?: string;
  readonly Type?: 'Book';
  readonly WebUrl?: string;
  readonly Files?: readonly FileRecord[];
  readonly Info?: string; // with markup, a paragraph a line
  readonly UserOverallRating?: number;
  readonly UserPerformanceRating?: number;
  readonly UserStoryRating?: number;
  readonly HasUserReview?: boolean;
  readonly InWishlist?: boolean;
  readonly Purchased?: boolean;
  readonly ForPlus?: boolean;
}

export interface CatalogCategoryRecord {
  readonly Id?: number;
  readonly Name?: string;
  readonly Url?: string;
  readonly Type?: string;
}

/** One page on the catalog's own way back. */
export interface CatalogHistoryEntry {
  readonly subsection: Subsection | null; // none: the catalog's home
  readonly data?: unknown; // the page's record
}

export interface CatalogState {
  readonly catalogHistory: readonly CatalogHistoryEntry[]; // the newest last
  readonly currentItem: CatalogHistoryEntry | null; // the newest
  readonly search: { readonly query: string };
  readonly advancedSearch: { readonly filterItems: readonly unknown[] };
  readonly selectedBook: CatalogBookRecord;
  readonly selectedCategory: CatalogCategoryRecord;
}

declare module '../core/state' {
  interface RootState {
    readonly catalog: CatalogState;
  }
}
