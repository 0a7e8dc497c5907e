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
}

export interface CatalogCategoryRecord {
  readonly Id?: number;
  readonly Name?: string;
  readonly Url?: string;
  readonly Type?: string;
}

export interface CatalogState {
  readonly selectedBook: CatalogBookRecord;
  readonly selectedCategory: CatalogCategoryRecord;
}

declare module '../core/state' {
  interface RootState {
    readonly catalog: CatalogState;
  }
}
