/*
 * Gives the next library state for an action: the function under the action's name takes the
 * present state, the action and, where dates count, the time, and returns a copy with a few fields
 * replaced. Filtering, sorting and searching are handed to listing.ts, which rebuilds the groups.
 * The way back rests on two fields that move together: history, whose last item is the newest
 * screen, and currentItem, which repeats that item.
 */
import type { Cases } from '../../core/slice';
import { libraryFilterType, librarySortType, type LibraryNavItem, type LibraryState } from '../types';
import { findBooks, updateFilterSortGroups } from './listing';

/** The way back with the place to which its newest screen returns. */
const withScrollTop = (history: readonly LibraryNavItem[], scrollTop: number | undefined) =>
  history.length && typeof scrollTop === 'number'
    ? [...history.slice(0, -1), { ...history.at(-1), scrollTop }]
    : history;

/** What the library shows, and the way back through its screens. */
export const listCases: Cases<LibraryState> = {
  // Without a type this falls back to ALL; handing on undefined would instead keep the present
  // filter.
  LIBRARY_FILTER_CHANGE: (library, { payload: { type } }, now) =>
    updateFilterSortGroups(library, now, type || libraryFilterType.ALL),
  // The undefined in the filter's place brings in the default parameter, so the present filter
  // stays.
  LIBRARY_SORT_CHANGE: (library, { payload: { type } }, now) =>
    updateFilterSortGroups(library, now, undefined, type || librarySortType.NAME),
  LIBRARY_UPDATE_FILTER_SORT_GROUPS: (library, _action, now) => updateFilterSortGroups(library, now),
  LIBRARY_SET_FOUND_BOOKS: (library, { payload: { query } }, now) => findBooks(library, query, now),
  // Only the results go. Groups and counts stay as last made, so LIBRARY_UPDATE_FILTER_SORT_GROUPS
  // has to follow to count the whole library again.
  LIBRARY_CLEAR_FOUND_BOOKS: (library) => ({
    ...library,
    foundQuery: '',
    foundBooks: [],
    foundPodcasts: [],
    foundGroups: [],
  }),

  LIBRARY_SET_VIEW: (library, { payload: { type } }) => ({ ...library, view: type }),
  LIBRARY_SET_SEARCH_QUERY: (library, { payload: { query } }) => ({ ...library, search: { query } }),
  LIBRARY_CLEAR_SEARCH_QUERY: (library) => ({ ...library, search: { query: '' }, foundQuery: '' }),
  LIBRARY_SET_IS_REFRESHING: (library, { payload: { isRefreshing } }) => ({ ...library, isRefreshing }),
  LIBRARY_SET_ACTIVE_TAB: (library, { payload: { tabType } }) => ({ ...library, activeTab: tabType }),

  LIBRARY_SET_DISPLAYED_BOOK_ID: (library, { payload: { bookId } }) => ({
    ...library,
    displayedBookId: bookId,
  }),
  LIBRARY_SET_DISPLAYED_PODCAST_ID: (library, { payload: { podcastId } }) => ({
    ...library,
    displayedPodcastId: podcastId,
  }),
  LIBRARY_SET_DISPLAYED_EPISODE_ID: (library, { payload: { episodeId } }) => ({
    ...library,
    displayedEpisodeId: episodeId,
  }),
  LIBRARY_CLEAR_DISPLAYED_BOOK_ID: (library) => ({ ...library, displayedBookId: null }),
  LIBRARY_CLEAR_DISPLAYED_EPISODE_ID: (library) => ({ ...library, displayedEpisodeId: null }),

  // The scrollTop is that of the screen being left, so it goes to the former last item: from [one]
  // at 120 comes [one with 120, new].
  LIBRARY_ADD_TO_HISTORY: (library, { payload: { scrollTop, subsection, id } }) => {
    const item = { subsection, id };
    return {
      ...library,
      history: [...withScrollTop(library.history, scrollTop), item],
      currentItem: item,
    };
  },
  LIBRARY_REMOVE_FROM_HISTORY: (library) => {
    const history = library.history.slice(0, -1);
    const currentItem = history.at(-1) ?? null;
    // Null for another kind of screen, so that the ?? below keeps the id displayed before. Going
    // back to BOOK_DETAIL with id 5 sets displayedBookId to 5 and leaves the podcast's alone.
    const shown = (subsection: string) =>
      currentItem?.subsection === subsection ? (currentItem.id as number) : null;
    return {
      ...library,
      history,
      currentItem,
      displayedBookId: shown('BOOK_DETAIL') ?? library.displayedBookId,
      displayedPodcastId: shown('PODCAST_DETAIL') ?? library.displayedPodcastId,
    };
  },
  LIBRARY_CLEAR_HISTORY: (library) => ({ ...library, history: [], currentItem: null }),
  // Both copies take the position, because a later step back reads currentItem out of history.
  LIBRARY_SET_SCROLL_POSITION: (library, { payload: { scrollTop } }) => ({
    ...library,
    currentItem: { ...library.currentItem, scrollTop },
    history: withScrollTop(library.history, scrollTop),
  }),

  FETCH_EMPTY_LIBRARY_DATA_START: (library) => ({ ...library, fetchingEmptyLibrary: true }),
  FETCH_EMPTY_LIBRARY_DATA_SUCCESS: (library, { payload }) => ({
    ...library,
    emptyLibrary: payload,
    fetchingEmptyLibrary: false,
  }),
  // An emptyLibrary fetched earlier stays.
  FETCH_EMPTY_LIBRARY_DATA_FAILURE: (library) => ({ ...library, fetchingEmptyLibrary: false }),
};
