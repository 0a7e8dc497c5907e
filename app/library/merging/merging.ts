/*
 * Works out a new library from the phone's records and the store's answer, without changing
 * either. mergeBooksAndPodcasts narrows its input to the fields that matter and hands it to a
 * remembered function, so that a merge prepared ahead can be used again when the reducer asks for
 * it. mergeAll then goes through known books, new books and podcasts, leaves each told book to
 * mergeOne, and gathers what has to be deleted or recounted on the way.
 */
import { remembered } from '../../core/remembered';
import { isWhole } from '../../core/reading';
import { isSame } from '../../core/records';
import { followBooks } from '../books/changes';
import { withDatesAndType } from '../books/lengths';
import type {
  BookRecord,
  LibraryState,
  PodcastRecord,
  RemovedBookRecord,
  RemovedFilesRecord,
} from '../types';
import { getBookInput, mergeOne, type BookInput } from './book';

/** The phone's library, and what the store has told of it. */
export type MergeInput = BookInput &
  Pick<LibraryState, 'books' | 'podcasts' | 'serverBooks' | 'serverPodcasts' | 'booksPosition'>;

export interface MergeResult {
  readonly books: readonly BookRecord[];
  readonly podcasts: readonly PodcastRecord[];
  /**
   * Carries the ids of downloaded tracks along, because the book's own record is gone after the
   * merge.
   */
  readonly removedBooks: readonly RemovedBookRecord[];
  readonly removedFilesFromBooks: readonly RemovedFilesRecord[];
  readonly updateBooksLengths: readonly number[]; // their lengths follow from the history
  readonly purchasedBookIds: readonly number[]; // samples that have been bought
}

/**
 * The order of the spreads decides: a known count of 2 falls back to 0 when the store tells none,
 * and a told 4 replaces that 0.
 */
function mergePodcast(podcast: PodcastRecord | undefined, told: PodcastRecord): PodcastRecord {
  // A cover the store leaves out is no other cover, so the saved picture stays.
  const hasOtherCover = podcast && told.ImageUrl !== undefined && told.ImageUrl !== podcast.ImageUrl;
  const merged = withDatesAndType({
    ...podcast,
    NewEpisodeCount: 0,
    RemainingLength: 0,
    ...told,
    ...(hasOtherCover && { ImagePath: null }),
    Subscribed: true,
  });
  // Returning the known object when nothing differs keeps its identity, by which others can tell
  // that it is unchanged.
  return podcast && isSame(podcast, merged) ? podcast : merged;
}

/**
 * If an id comes twice, the later record wins.
 */
const byId = <T extends { readonly Id: number }>(records: readonly T[]) =>
  new Map(records.map((record) => [record.Id, record]));

/**
 * A book without its tracks in memory yields an empty list here. That is why needTracks also wants
 * the books the store no longer tells.
 */
const downloadsOf = ({ Files = [] }: BookRecord) =>
  Files.filter(({ Downloaded }) => Downloaded).map(({ Id }) => ({ id: Id }));

function mergeAll(input: MergeInput): MergeResult {
  const { books, podcasts, serverBooks, serverPodcasts } = input;
  const [known, told] = [byId(books), byId(serverBooks)];
  const changedFiles: number[] = [];
  const removedFilesFromBooks: RemovedFilesRecord[] = [];
  // Besides returning the book it fills the two lists above, so it must run once per book. Null
  // files mean untouched tracks and add nothing.
  const merge = (book: BookRecord | undefined, now: BookRecord) => {
    const merged = mergeOne(book, now, input);
    removedFilesFromBooks.push(...(merged.files?.removedBookFiles ?? []));
    if (merged.files?.sameFiles === false) changedFiles.push(now.Id);
    return merged.book;
  };

  // Being absent counts only if isWhole accepts the answer; otherwise an unreadable entry could
  // cost the listener a book.
  const isWithdrawn = ({ Id }: BookRecord) => !told.has(Id) && isWhole(serverBooks);
  // Known books keep the phone's order, and new ones are appended after them.
  const kept = books.flatMap((book) => {
    const now = told.get(book.Id);
    if (now) return [merge(book, now)];
    return isWithdrawn(book) ? [] : [book];
  });
  // A new book with a known position needs its lengths worked out from there.
  const heard = new Set(input.booksPosition.map(({ BookId }) => BookId));
  const added = [...told.values()].filter(({ Id }) => !known.has(Id));
  const newBooks = added.map((book) => merge(undefined, book));

  const knownPodcasts = byId(podcasts);
  // Null means that the store told nothing of podcasts, and the known list is then returned as it
  // is.
  const toldPodcasts = serverPodcasts && byId(serverPodcasts);
  return {
    books: followBooks(books, [...kept, ...newBooks]),
    podcasts: toldPodcasts
      ? [
          ...podcasts.filter(({ Id }) => toldPodcasts.has(Id) || !isWhole(serverPodcasts)),
          ...[...toldPodcasts.values()].filter(({ Id }) => !knownPodcasts.has(Id)),
        ].map((podcast) =>
          mergePodcast(knownPodcasts.get(podcast.Id), toldPodcasts.get(podcast.Id) ?? podcast),
        )
      : podcasts,
    removedBooks: books.filter(isWithdrawn).map((book) => ({
      id: book.Id,
      downloadedImage: Boolean(book.ImagePath),
      downloadedFiles: downloadsOf(book),
    })),
    removedFilesFromBooks,
    updateBooksLengths: [...changedFiles, ...added.filter(({ Id }) => heard.has(Id)).map(({ Id }) => Id)],
    purchasedBookIds: kept
      .filter(({ Id, IsSample }) => !IsSample && known.get(Id)?.IsSample)
      .map(({ Id }) => Id),
  };
}

const merge = remembered((_told: MergeInput['serverBooks'], input: MergeInput) => mergeAll(input));

/** The store decides what belongs to the listener, the phone what is downloaded and where they stand. */
export function mergeBooksAndPodcasts(input: MergeInput): MergeResult {
  const { books, podcasts, serverBooks, serverPodcasts, booksPosition } = input;
  const lists = { books, podcasts, serverBooks, serverPodcasts, booksPosition };
  // The library holds many more fields; passing just these keeps unrelated changes out of what is
  // remembered.
  return merge(serverBooks, { ...getBookInput(input), ...lists });
}
