/*
 * State changes for podcasts and for the lists of pending library work, as a table from action
 * type to a function that returns a new library. Queues and id lists are replaced, not altered in
 * place, so older states stay as they were. Requests come as start, success and failure; the start
 * sets a mark or flag and both outcomes settle it, so a missing outcome would leave a podcast or a
 * page of episodes marked as busy.
 */
import type { Cases } from '../core/slice';
import { getPageNumber, joinPages } from '../server/pages';
import { change, changePodcast } from './books/changes';
import { updateNewEpisodeCount } from './queries';
import type { LibraryState } from './types';

/** A book stands in a queue once; asked for again it keeps its place. */
const queued = <T extends { readonly bookId: number }>(queue: readonly T[], item: T): readonly T[] =>
  queue.some(({ bookId }) => bookId === item.bookId)
    ? queue.map((entry) => (entry.bookId === item.bookId ? item : entry))
    : [...queue, item];

/**
 * Gives a new array even if the book was not in the queue.
 */
const withoutBook = <T extends { readonly bookId: number }>(queue: readonly T[], bookId: number) =>
  queue.filter((entry) => entry.bookId !== bookId);

/**
 * Copies the set before changing it, since the former state still holds the old one. Without a
 * mark the copy has the same content, so an action that lacks its meta data does no harm; marking
 * twice equals marking once.
 */
function marked<T>(marks: ReadonlySet<T>, mark: T | undefined, isOn: boolean): ReadonlySet<T> {
  const changed = new Set(marks);
  if (mark !== undefined) changed[isOn ? 'add' : 'delete'](mark);
  return changed;
}
const unsubscribing = (library: LibraryState, podcastId: number | undefined, isOn: boolean) => ({
  ...library,
  unsubscribing: marked(library.unsubscribing, podcastId, isOn),
});
const fetchingEpisodes = (library: LibraryState, key: string | undefined, isOn: boolean) => ({
  ...library,
  fetchingEpisodes: marked(library.fetchingEpisodes, key, isOn),
});

/** What happens to the podcasts and to the lists of what is still to be done. */
export const listCases: Cases<LibraryState> = {
  // The payload itself is the entry. With books 1 and 2 waiting, asking for 1 again puts the new
  // entry in first place and leaves 2 behind it.
  LIBRARY_DELETE_QUEUE_ADD_BOOK: (library, { payload }) => ({
    ...library,
    deleteQueue: queued(library.deleteQueue, payload),
  }),
  LIBRARY_DELETE_QUEUE_REMOVE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    deleteQueue: withoutBook(library.deleteQueue, bookId),
  }),
  // Follows the same rule as the deletions, but in a queue of its own: a book can wait in both.
  LIBRARY_RESCAN_QUEUE_ADD_BOOK: (library, { payload }) => ({
    ...library,
    rescanQueue: queued(library.rescanQueue, payload),
  }),
  LIBRARY_RESCAN_QUEUE_REMOVE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    rescanQueue: withoutBook(library.rescanQueue, bookId),
  }),
  // Success and failure both clear this flag, so it tells only that a scan is running and not how
  // the last one ended.
  LIBRARY_RESCAN_LIBRARY_START: (library) => ({ ...library, rescanning: true }),
  LIBRARY_RESCAN_LIBRARY_SUCCESS: (library) => ({ ...library, rescanning: false }),
  LIBRARY_RESCAN_LIBRARY_FAILURE: (library) => ({ ...library, rescanning: false }),
  // Fields named in `update` replace the old ones; the others stay.
  LIBRARY_REMOVED_BOOKS_UPDATE_BOOK: (library, { payload: { bookId, update } }) => ({
    ...library,
    removedBooks: change(
      library.removedBooks,
      ({ id }) => id === bookId,
      (book) => ({ ...book, ...update }),
    ),
  }),
  LIBRARY_REMOVED_BOOKS_DELETE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    removedBooks: library.removedBooks.filter(({ id }) => id !== bookId),
  }),
  // `remainingFiles` takes the place of the whole list, so it must name every file still to be
  // removed. This case does not drop the entry when the list is empty;
  // LIBRARY_REMOVED_FILES_DELETE_BOOK does that.
  LIBRARY_REMOVED_FILES_UPDATE_BOOK: (library, { payload: { bookId, remainingFiles } }) => ({
    ...library,
    removedFilesFromBooks: change(
      library.removedFilesFromBooks,
      (entry) => entry.bookId === bookId,
      (entry) => ({ ...entry, downloadedFiles: remainingFiles }),
    ),
  }),
  LIBRARY_REMOVED_FILES_DELETE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    removedFilesFromBooks: withoutBook(library.removedFilesFromBooks, bookId),
  }),
  // Does not look for the id first, so a book can stand here twice. The removal below takes out
  // every occurrence: [8, 7, 8] without 8 becomes [7].
  LIBRARY_UPDATE_BOOKS_LENGTHS_ADD_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    updateBooksLengths: [...library.updateBooksLengths, bookId],
  }),
  LIBRARY_UPDATE_BOOKS_LENGTHS_REMOVE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    updateBooksLengths: library.updateBooksLengths.filter((id) => id !== bookId),
  }),
  LIBRARY_RESET_PURCHASED_BOOK_IDS: (library) => ({ ...library, purchasedBookIds: [] }),

  LIBRARY_SET_PODCAST_STATE: (library, { payload: { podcastId, state } }) =>
    changePodcast(library, podcastId, () => state),
  // The id is taken from the body of the request, which all three stages carry in `meta`.
  PODCAST_UNSUBSCRIPTION_START: (library, { meta }) => unsubscribing(library, meta?.body?.podcastId, true),
  // The mark goes by the id of the request, the podcast by the id in the answer; both change in
  // one step, so no state shows the podcast unmarked but still listed.
  PODCAST_UNSUBSCRIPTION_SUCCESS: (library, { payload, meta }) => ({
    ...unsubscribing(library, meta?.body?.podcastId, false),
    podcasts: library.podcasts.filter(({ Id }) => Id !== payload.Id),
  }),
  PODCAST_UNSUBSCRIPTION_FAILURE: (library, { meta }) => unsubscribing(library, meta?.body?.podcastId, false),
  // Marks by request key and not by podcast id.
  GET_PODCAST_EPISODES_START: (library, { meta }) => fetchingEpisodes(library, meta?.key, true),
  GET_PODCAST_EPISODES_SUCCESS: (library, { payload: { Id, Episodes: page, NewEpisodeCount }, meta }) =>
    changePodcast(fetchingEpisodes(library, meta?.key, false), Id, (podcast) => {
      // Puts what the podcast holds into the shape of a page, so that the two can be joined. A
      // podcast without episodes counts as an empty page at 0.
      const held = {
        Items: podcast.Episodes ?? [],
        StartIndex: podcast.StartIndex ?? 0,
        PageSize: podcast.PageSize ?? 0,
        TotalCount: podcast.EpisodeCount ?? 0,
      };
      const joined = joinPages(held, page);
      // If the pages cannot be joined, the podcast keeps its fields, including its count of new
      // episodes; the fetching mark is cleared all the same.
      if (!joined) return {};
      const { Items, StartIndex, PageSize, TotalCount } = joined;
      // The reverse of the mapping above: `TotalCount` goes back to `EpisodeCount`, so the next
      // page is joined to these values.
      return {
        Episodes: Items,
        EpisodeCount: TotalCount,
        StartIndex,
        PageSize,
        CurrentPage: getPageNumber(joined),
        NewEpisodeCount,
      };
    }),
  GET_PODCAST_EPISODES_FAILURE: (library, { meta }) => fetchingEpisodes(library, meta?.key, false),
  // Clears the position along with the episodes. The next page then meets the defaults of 0
  // instead of being joined to a place that no longer exists. `NewEpisodeCount` is not touched.
  LIBRARY_RESET_PODCAST_EPISODES: (library, { payload: { podcastId } }) =>
    changePodcast(library, podcastId, () => ({
      Episodes: [],
      EpisodeCount: undefined,
      StartIndex: undefined,
      PageSize: undefined,
      CurrentPage: undefined,
    })),
  // A podcast whose episodes were never loaded is treated as having an empty list.
  LIBRARY_SET_PODCAST_EPISODE_LISTENED: (library, { payload: { podcastId, episodeId, listened } }) =>
    changePodcast(library, podcastId, ({ Episodes = [] }) => ({
      Episodes: change(
        Episodes,
        ({ Id }) => Id === episodeId,
        (episode) => ({ ...episode, Listened: listened }),
      ),
    })),
  // Every podcast is passed on with the wanted id; `updateNewEpisodeCount` decides which one
  // changes.
  LIBRARY_UPDATE_PODCAST_NEW_EPISODE_COUNT: (library, { payload: { podcastId, newEpisodeCount } }) => ({
    ...library,
    podcasts: library.podcasts.map((podcast) => updateNewEpisodeCount(podcast, podcastId, newEpisodeCount)),
  }),

  // Reset at the start, so that an earlier success is not taken for the outcome of this request.
  DELETE_SAMPLE_START: (library) => ({ ...library, deleteSampleSuccess: false }),
  // A request that went through may still answer without `Success`; a missing value becomes false.
  DELETE_SAMPLE_SUCCESS: (library, { payload: { Success } }) => ({
    ...library,
    deleteSampleSuccess: Boolean(Success),
  }),
  DELETE_SAMPLE_FAILURE: (library) => ({ ...library, deleteSampleSuccess: false }),
};
