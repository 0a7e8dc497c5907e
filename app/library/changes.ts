import type { BookRecord, LibraryState, PodcastRecord } from './types';

/** The list with one record changed; without that record the very same list. */
export function change<T>(
  list: readonly T[],
  isIt: (entry: T) => boolean,
  changed: (entry: T) => T,
): readonly T[] {
  const place = list.findIndex(isIt);
  return place < 0 ? list : list.with(place, changed(list[place]!));
}

export const changeBook = (
  library: LibraryState,
  bookId: number | undefined,
  changed: (book: BookRecord) => Partial<BookRecord>,
): LibraryState => ({
  ...library,
  books: change(
    library.books,
    ({ Id }) => Id === bookId,
    (book) => ({ ...book, ...changed(book) }),
  ),
});

export const changePodcast = (
  library: LibraryState,
  podcastId: number,
  changed: (podcast: PodcastRecord) => Partial<PodcastRecord>,
): LibraryState => ({
  ...library,
  podcasts: change(
    library.podcasts,
    ({ Id }) => Id === podcastId,
    (podcast) => ({ ...podcast, ...changed(podcast) }),
  ),
});
