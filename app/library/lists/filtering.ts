/*
 * Decides which filters a book or podcast passes, from one table that has a rule for books and one
 * for podcasts under each filter. passesFilter asks a single rule, and getPassed packs all answers
 * for an item into one number, by which listing.ts counts and filters. The books of a folder go
 * through the same table.
 */
import { ofEach } from '../../core/remembered';
import { HEARD_TO_THE_END } from '../books/lengths';
import { libraryFilterType } from '../constants';
import { isChildSuitableBook } from '../queries';
import {
  LIBRARY_TYPE_BOOK,
  LIBRARY_TYPE_PODCAST,
  type BookRecord,
  type LibraryGroup,
  type LibraryItem,
  type PodcastRecord,
} from '../types';
import type { LibraryFilterType } from './options';

const { FULL, LISTENED, ALL, FINISHED, DOWNLOADED, ARCHIVED, SAMPLES, PLUS, KIDS } = libraryFilterType;

/**
 * A rule may answer with a count, a length or undefined, as only its truth matters.
 */
interface Rule {
  readonly book: (book: BookRecord) => unknown;
  readonly podcast: (podcast: PodcastRecord) => unknown;
}

const never = () => false;

/**
 * Needs a known length, some of it heard, and at least HEARD_TO_THE_END left, where a missing
 * RemainingLength counts as 0.
 */
const isBegun = ({ RemainingLength, TotalLength }: BookRecord) =>
  TotalLength && RemainingLength !== TotalLength && (RemainingLength ?? 0) >= HEARD_TO_THE_END;

const rules: Readonly<Record<LibraryFilterType, Rule>> = {
  [FULL]: { book: () => true, podcast: () => true },
  [ALL]: {
    book: ({ Archived, Listened }) => !Archived && !Listened,
    podcast: ({ NewEpisodeCount }) => NewEpisodeCount,
  },
  [LISTENED]: {
    book: (book) => !book.Listened && !book.Archived && isBegun(book),
    // An unknown count passes here, but neither under ALL nor under FINISHED.
    podcast: ({ NewEpisodeCount }) => NewEpisodeCount !== 0,
  },
  [FINISHED]: {
    book: ({ Archived, Listened }) => Listened && !Archived,
    podcast: ({ NewEpisodeCount }) => NewEpisodeCount === 0,
  },
  [DOWNLOADED]: { book: ({ Archived, DownloadedLength }) => DownloadedLength && !Archived, podcast: never },
  [ARCHIVED]: { book: ({ Archived }) => Archived, podcast: never },
  [SAMPLES]: { book: ({ IsSample }) => IsSample, podcast: never },
  [PLUS]: { book: ({ IsPlus }) => IsPlus, podcast: never },
  [KIDS]: { book: isChildSuitableBook, podcast: never },
};

/**
 * The place in this array is the bit in getPassed: FULL is 1 and ALL is 2, so a book that passes
 * just these two has 3. Whoever tests a bit must take its place from here, not from the order of
 * the options.
 */
export const filterTypes = Object.keys(rules) as readonly LibraryFilterType[];

const isFilterType = (type: string): type is LibraryFilterType => Object.hasOwn(rules, type);

export const isPodcast = (item: LibraryItem): item is PodcastRecord => item.Type === LIBRARY_TYPE_PODCAST;

/**
 * Boolean matters to getPassed: a raw NewEpisodeCount of 3 would set the next filter's bit as
 * well.
 */
export const passesFilter = (item: LibraryItem, type: LibraryFilterType): boolean =>
  Boolean(isPodcast(item) ? rules[type].podcast(item) : rules[type].book(item));

/** How the items of a list are named in its groups. */
export const getRefs = ofEach(
  ({ Id, Type = LIBRARY_TYPE_BOOK }: LibraryItem): LibraryGroup['items'][number] => ({
    id: Id,
    type: Type,
  }),
);

/** The filters that each of them passes: a bit for each of `filterTypes`. */
export const getPassed = ofEach((item: LibraryItem) =>
  filterTypes.reduce((bits, type, bit) => bits | (Number(passesFilter(item, type)) << bit), 0),
);

/** Which books a folder shows. An empty set stands for no filter; an unknown one lets all pass. */
export function getBookIdSetByFilterType(books: readonly BookRecord[] = [], type = ''): ReadonlySet<number> {
  if (type === FULL) return new Set();
  const passing = isFilterType(type) ? books.filter((book) => passesFilter(book, type)) : books;
  return new Set(passing.map(({ Id }) => Id));
}
