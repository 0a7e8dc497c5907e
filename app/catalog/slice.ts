import { slice } from '../core/slice';
import type { CatalogState } from './types';

const initial: CatalogState = { selectedBook: {}, selectedCategory: {} };

export const catalog = slice<CatalogState>(initial, {
  CATALOG_SET_SELECTED_BOOK: (catalog, { payload: { bookId, name } }) => ({
    ...catalog,
    selectedBook: { Id: bookId, Name: name, Type: 'Book' },
  }),
  CATALOG_SET_SELECTED_CATEGORY: (catalog, { payload: { id, name, url, type } }) => ({
    ...catalog,
    selectedCategory: { Id: id, Name: name, Url: url, Type: type },
  }),
  USER_PRE_LOGOUT_COMPLETED: () => initial,
});
