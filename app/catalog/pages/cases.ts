/*
 * Computes the next catalog state for the way back, the selections and the answers to requests for
 * books, reviews, collections and categories. A selection is first set with little more than its
 * id or type, and the answer then fills it in. A request passes through its start and then its
 * success or failure, whose marks come from the shared helpers. What a page shows is held twice,
 * in its own field and in the history with currentItem, so the cases that fill a page update both.
 * Answers for a selection that has changed meanwhile only end their request.
 */
import type { Cases } from '../../core/slice';
import { joinPages } from '../../server/pages';
import { calculateSampleLength } from '../books';
import { catalogKeys } from './keys';
import { categoryTypeToSubsection, collectionTypeToSubsection, isSameCategory } from './kinds';
import { joinBlocks } from './joining';
import { failed, getStartProps, getSuccessProps, isAwaited, started } from './marks';
import { getField } from './pages';
import type { CatalogState } from '../types';
import { changeBook, getBooks, getHistoryAndCurrentItem, pushPage, stepBack } from './wayBack';

/** Whether no page waits for this book: those that show it have it, or it was asked for from elsewhere. */
const isAskedAnew = (catalog: CatalogState, key: string | undefined) =>
  getBooks(catalog).every(({ Id, Language }) => Language || key !== catalogKeys.book(Id));

/** The way back, what is selected, and the answers that fill the pages of books and their lists. */
export const pageCases: Cases<CatalogState> = {
  CATALOG_PUSH_TO_HISTORY: (catalog, { payload }) => pushPage(catalog, payload),
  CATALOG_SLICE_FROM_HISTORY: stepBack,
  // Both go together, since currentItem is the page in sight on that way.
  CATALOG_CLEAR_HISTORY: (catalog) => ({ ...catalog, catalogHistory: [], currentItem: null }),

  // Replaces the book instead of merging, so no detail of the one selected before stays under the
  // new id.
  CATALOG_SET_SELECTED_BOOK: (catalog, { payload: { bookId, name } }) => ({
    ...catalog,
    selectedBook: { Id: bookId, Name: name, Type: 'Book' },
  }),
  CATALOG_SET_SELECTED_COLLECTION: (catalog, { payload: { type, name } }) => ({
    ...catalog,
    selectedCollection: { Type: type, Name: name },
  }),
  CATALOG_SET_SELECTED_CATEGORY: (catalog, { payload: { id, name, url, type } }) => ({
    ...catalog,
    selectedCategory: { Id: id, Name: name, Url: url, Type: type },
  }),

  CATALOG_SET_TEXT_OPEN(catalog, { payload: { isOpen } }) {
    const { subsection } = catalog.currentItem ?? {};
    const field = subsection && getField(subsection);
    // Without a current page, or for one that has no field of its own, the state stays the same
    // object.
    if (!field) return catalog;
    const page = { ...catalog[field], isTextOpen: isOpen };
    // The same new page goes into its field and into the history, so a step back finds the text as
    // it was left.
    return { ...catalog, [field]: page, ...getHistoryAndCurrentItem(catalog, subsection, page) };
  },

  CATALOG_RESET_CATEGORIES: (catalog) => ({ ...catalog, categories: [] }),
  CATALOG_RESET_BOOK: (catalog) => ({ ...catalog, selectedBook: {} }),
  CATALOG_RESET_COLLECTION: (catalog, { payload: { type } }) =>
    catalog.selectedCollection.Type === type ? { ...catalog, selectedCollection: {} } : catalog,
  CATALOG_RESET_CATEGORY(catalog, { payload: { id, type } }) {
    const { Type, Id } = catalog.selectedCategory;
    return isSameCategory(Type, Id, type, id) ? { ...catalog, selectedCategory: {} } : catalog;
  },
  CATALOG_RESET_CATEGORY_BOOKS(catalog, { payload: { id, type } }) {
    const { Type, Id, Books } = catalog.selectedCategory;
    if (!Books || !isSameCategory(Type, Id, type, id)) return catalog;
    // Empties only the items; the category and the paging data of its books stay.
    return { ...catalog, selectedCategory: { ...catalog.selectedCategory, Books: { ...Books, Items: [] } } };
  },

  CATALOG_FILTER_CHANGE: (catalog, { payload: { type } }) => ({ ...catalog, filter: type }),
  CATALOG_SORT_CHANGE: (catalog, { payload: { type } }) => ({ ...catalog, sort: type }),

  FETCH_CATALOG_START: started,
  FETCH_CATALOG_SUCCESS: (catalog, action) => ({
    ...catalog,
    ...getSuccessProps(catalog, action),
    ...getHistoryAndCurrentItem(catalog, null, action.payload),
    categories: action.payload,
  }),
  FETCH_CATALOG_FAILURE: failed,

  // a book that is asked for anew, such as after a rating, stays in sight whatever comes of it
  FETCH_BOOK_START: (catalog, action) => ({
    ...catalog,
    ...getStartProps(catalog, action, isAskedAnew(catalog, action.meta?.key)),
  }),
  FETCH_BOOK_SUCCESS(catalog, action) {
    const { payload: book } = action;
    const SampleLength = calculateSampleLength(book);
    return {
      ...changeBook(catalog, book.Id, { ...book, SampleLength }),
      ...getSuccessProps(catalog, action),
    };
  },
  // When the key is marked in loadingMore, the failure ends like a success, so the book already
  // shown is not replaced by an error. Other failures are marked as such.
  FETCH_BOOK_FAILURE: (catalog, action) =>
    catalog.loadingMore[action.meta?.key ?? '']
      ? { ...catalog, ...getSuccessProps(catalog, action) }
      : failed(catalog, action),

  FETCH_EXTERNAL_REVIEWS_START: started,
  // The answer holds only reviews, so the book they belong to is taken from the request's body.
  FETCH_EXTERNAL_REVIEWS_SUCCESS: (catalog, action) => ({
    ...changeBook(catalog, action.meta?.body?.bookId, { ExternalReviews: action.payload }),
    ...getSuccessProps(catalog, action),
  }),
  FETCH_EXTERNAL_REVIEWS_FAILURE: failed,

  FETCH_USER_REVIEWS_START: started,
  FETCH_USER_REVIEWS_SUCCESS: (catalog, action) => ({
    ...changeBook(catalog, action.meta?.body?.bookId, { UserReviews: action.payload }),
    ...getSuccessProps(catalog, action),
  }),
  FETCH_USER_REVIEWS_FAILURE: failed,

  FETCH_COLLECTION_START: started,
  FETCH_COLLECTION_SUCCESS(catalog, action) {
    const ended = { ...catalog, ...getSuccessProps(catalog, action) };
    const { Type = '' } = catalog.selectedCollection;
    // If 'genres' was asked for and 'series' is selected by now, the request ends but its entries
    // are dropped.
    if (Type !== action.meta?.body?.type) return ended;
    // Type comes last so that the answer cannot change what later answers are compared with.
    const selectedCollection = { ...catalog.selectedCollection, ...action.payload, Type };
    return {
      ...ended,
      selectedCollection,
      ...getHistoryAndCurrentItem(catalog, collectionTypeToSubsection[Type], selectedCollection),
    };
  },
  FETCH_COLLECTION_FAILURE: failed,

  FETCH_CATEGORY_START: (catalog, action) => ({
    ...catalog,
    ...getStartProps(catalog, action, action.meta?.body?.loadingMore),
  }),
  FETCH_CATEGORY_SUCCESS(catalog, action) {
    const ended = { ...catalog, ...getSuccessProps(catalog, action) };
    const { payload: told, meta } = action;
    const { selectedCategory: held } = catalog;
    const { Id, Type = '' } = held;
    // Undefined when the answer has no books or its page cannot be joined to those held; the
    // selection then stays as it is.
    const Books = told.Books && joinPages(held.Books, told.Books);
    if (!isAwaited(catalog, action)) return ended;
    if (!Books || !isSameCategory(Type, Id, meta?.body?.type, meta?.body?.id)) return ended;
    // A start index of 0 means a first page, which replaces the blocks; 50 lets them be added to.
    const blocks = joinBlocks(held, told, !Books.StartIndex);
    // The order counts: the joined books and blocks have to win over the single page in the
    // answer, and Id and Type stay those selected.
    const selectedCategory = { ...held, ...told, ...blocks, Books, Id, Type };
    return {
      ...ended,
      selectedCategory,
      ...getHistoryAndCurrentItem(catalog, categoryTypeToSubsection[Type], selectedCategory),
    };
  },
  FETCH_CATEGORY_FAILURE: failed,
};
