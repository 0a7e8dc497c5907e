import { describe, expect, it } from 'vitest';
import type { Dispatchable } from '../core/tools';
import type { RootState } from '../core/state';
import type { LibraryNavItem } from '../library/types';
import type { HeaderVisibility } from '../navigation/types';
import { footerTap } from './footerTaps';
import { headerLook } from './measures';

describe('above a book page the header', () => {
  const header = { headerBottom: 60, innerHeaderTop: 8 };
  const below = { imageTop: 60, nameBottom: 400 };
  const coverGone = { imageTop: 0, nameBottom: 340 };
  const nameGone = { imageTop: -340, nameBottom: 60 };
  const noCover = { nameBottom: 60 };

  it.each<[now: keyof HeaderVisibility, measures: object, next: keyof HeaderVisibility | undefined]>([
    ['isTransparent', below, undefined],
    ['isTransparent', coverGone, 'isSemiTransparent'],
    ['isTransparent', nameGone, 'isFull'],
    ['isSemiTransparent', nameGone, 'isFull'],
    ['isFull', nameGone, undefined],
    ['isFull', coverGone, 'isSemiTransparent'],
    ['isFull', below, 'isTransparent'],
    ['isSemiTransparent', below, 'isTransparent'],
    ['isTransparent', noCover, 'isFull'],
  ])('that is %s is, over %o, %s', (now, measures, next) => {
    expect(headerLook({ [now]: true }, header, measures)).toBe(next);
  });
});

describe('a tap on a section', () => {
  const book: LibraryNavItem = { subsection: 'BOOK_DETAIL', id: 7 };
  const types = (actions: readonly Dispatchable[]) =>
    actions.map((action) => 'type' in action && action.type);
  const state = (section: string, currentItem: LibraryNavItem | null, catalog = {}) =>
    ({
      navigation: { section },
      library: { currentItem },
      catalog: { catalogHistory: [], search: { query: '' }, advancedSearch: { filterItems: [] }, ...catalog },
    }) as unknown as RootState;

  it.each([
    [
      'leads back to the book',
      'LIBRARY',
      state('PLAYER', book),
      ['LIBRARY_SET_DISPLAYED_BOOK_ID', 'SCROLL_BACK_TO'],
    ],
    [
      'leads from the book to the list',
      'LIBRARY',
      state('LIBRARY', book),
      ['NAVIGATE_TO_SECTION', 'SCROLL_TO_TOP'],
    ],
    [
      'leads from the stars of a book of the library to the list',
      'LIBRARY',
      {
        ...state('CATALOG', { subsection: 'RATING', id: 7 }, { rating: { section: 'LIBRARY', bookId: 7 } }),
        navigation: { section: 'CATALOG', subsection: 'RATING' },
      } as RootState,
      ['NAVIGATE_TO_SECTION', 'SCROLL_TO_TOP'],
    ],
    ['leads the list to its top', 'LIBRARY', state('LIBRARY', { scrollTop: 9 }), ['SCROLL_TO_TOP']],
    [
      'loads the open catalog again without the search',
      'CATALOG',
      state('CATALOG', null, { search: { query: 'Tang' } }),
      ['NAVIGATE_TO_SECTION', 'SCROLL_TO_TOP', 'FETCH_CATALOG', 'CATALOG_CLEAR_SEARCH_QUERY'],
    ],
    [
      'leaves the catalog at its home',
      'ACCOUNT',
      state('CATALOG', null, { catalogHistory: [{}], advancedSearch: { filterItems: [{}] } }),
      ['NAVIGATE_TO_SECTION', 'SCROLL_BACK_TO', 'CATALOG_CLEAR_HISTORY', 'CATALOG_RESET_ADVANCED_SEARCH'],
    ],
  ] as const)('%s', (_what, section, given, expected) => {
    expect(types(footerTap(section, given))).toEqual(expected);
  });
});
