import { ofEach, remembered } from '../../core/remembered';
import { librarySortType } from '../constants';
import type { BookRecord, ContributorRecord, LibraryItem, LibraryState } from '../types';
import { isPodcast } from './filtering';
import type { LibrarySortType } from './options';

const { NAME, AUTHOR, NARRATOR, REMAINING_LENGTH, LENGTH, PURCHASE } = librarySortType;

/** That by which an item is sorted, and from which its heading follows. */
export type SortKey = string | number;

/** Texts compare without regard to case; what has none stands first, under a blank heading. */
const textKey = (text: string | undefined): string => text?.toUpperCase() || ' ';

const personKey = (
  item: LibraryItem,
  people: (book: BookRecord) => readonly ContributorRecord[] | undefined,
) => textKey(isPodcast(item) ? item.Author : people(item)?.[0]?.Last);

/** Newest first, in negative ms since 1970; what was never bought stands before all. */
function purchaseKey({ PurchaseDate }: LibraryItem): number {
  const time = PurchaseDate?.getTime() ?? Number.NaN;
  return Number.isNaN(time) ? -Infinity : -time;
}

export const inOrder = (one: SortKey, other: SortKey) => (one < other ? -1 : one > other ? 1 : 0);

/** Numbers compare much faster than texts, and the first three characters mostly decide. */
function rankOf(key: SortKey): number {
  if (typeof key === 'number') return key;
  const code = (index: number) => (index < key.length ? key.charCodeAt(index) : 0);
  return (code(0) * 2 ** 16 + code(1)) * 2 ** 16 + code(2);
}

const keysOf: Readonly<Record<LibrarySortType, (items: readonly LibraryItem[]) => readonly SortKey[]>> = {
  [NAME]: ofEach(({ Name }) => textKey(Name)),
  [AUTHOR]: ofEach((item) => personKey(item, ({ Authors }) => Authors)),
  [NARRATOR]: ofEach((item) => personKey(item, ({ Narrators }) => Narrators)),
  [PURCHASE]: ofEach(purchaseKey),
  [REMAINING_LENGTH]: ofEach(({ RemainingLength }) => RemainingLength ?? Infinity),
  [LENGTH]: ofEach((item) => (isPodcast(item) ? undefined : item.TotalLength) ?? Infinity),
};

function sortIndexes(indexes: Iterable<number>, keys: readonly SortKey[]): readonly number[] {
  const ranks = keys.map(rankOf);
  return [...indexes].sort((one, other) =>
    ranks[one] === ranks[other] ? inOrder(keys[one]!, keys[other]!) : ranks[one]! - ranks[other]!,
  );
}

/** Where the items with these keys stand, in order. */
const sorted = remembered((keys: readonly SortKey[]) => sortIndexes(keys.keys(), keys));

/** Books and podcasts in one order, from that of the books: what is nearly sorted is quickly done. */
const sortedTogether = remembered((ofBooks: readonly SortKey[], ofPodcasts: readonly SortKey[]) => {
  const keys = [...ofBooks, ...ofPodcasts];
  const podcasts = [...keys.keys()].slice(ofBooks.length);
  return { keys, indexes: sortIndexes([...sorted(ofBooks), ...podcasts], keys) };
});

export const getSortedBooks = (books: readonly BookRecord[], type: LibrarySortType): readonly BookRecord[] =>
  sorted(keysOf[type](books)).map((index) => books[index]!);

/** Where the items of the whole library stand when it is sorted, the podcasts behind the books, and their keys. */
export const getSortedLibrary = (
  { books, podcasts }: Pick<LibraryState, 'books' | 'podcasts'>,
  type: LibrarySortType,
) => sortedTogether(keysOf[type](books), keysOf[type](podcasts));
