import { librarySortType } from './constants';
import { isPodcast } from './filtering';
import type { LibrarySortType } from './options';
import type { BookRecord, ContributorRecord, LibraryItem, PodcastRecord } from './types';

const { NAME, AUTHOR, NARRATOR, REMAINING_LENGTH, LENGTH, PURCHASE } = librarySortType;

type Key = string | number;

/** Texts compare without regard to case; what has none stands first, under a blank heading. */
const textKey = (text: string | undefined): string => text?.toUpperCase() || ' ';

const personKey = (
  item: LibraryItem,
  people: (book: BookRecord) => readonly ContributorRecord[] | undefined,
) => textKey(isPodcast(item) ? item.Author : people(item)?.[0]?.Last);

/** Newest first; what was never bought stands before all. In negative ms since 1970. */
export function purchaseKey({ PurchaseDate }: LibraryItem): number {
  const time = PurchaseDate?.getTime() ?? Number.NaN;
  return Number.isNaN(time) ? -Infinity : -time;
}

const keys: Readonly<Record<LibrarySortType, (item: LibraryItem) => Key>> = {
  [NAME]: ({ Name }) => textKey(Name),
  [AUTHOR]: (item) => personKey(item, ({ Authors }) => Authors),
  [NARRATOR]: (item) => personKey(item, ({ Narrators }) => Narrators),
  [PURCHASE]: purchaseKey,
  [REMAINING_LENGTH]: ({ RemainingLength }) => RemainingLength ?? Infinity,
  [LENGTH]: (item) => (isPodcast(item) ? undefined : item.TotalLength) ?? Infinity,
};

/** That by which an item is sorted, and from which its heading follows. */
export const getSortKey = (item: LibraryItem, type: LibrarySortType): Key => keys[type](item);

const inOrder = (one: Key, other: Key) => (one < other ? -1 : one > other ? 1 : 0);

export const getSortingFunction = (type: LibrarySortType) => (one: LibraryItem, other: LibraryItem) =>
  inOrder(keys[type](one), keys[type](other));

function sortItems(items: readonly LibraryItem[], type: LibrarySortType): readonly LibraryItem[] {
  const key = keys[type];
  return items
    .map((item) => ({ item, key: key(item) }))
    .sort((one, other) => inOrder(one.key, other.key))
    .map(({ item }) => item);
}

interface Order {
  readonly podcasts: readonly PodcastRecord[];
  readonly items: readonly LibraryItem[];
}
const orders = new WeakMap<readonly BookRecord[], Map<LibrarySortType, Order>>();

/** The whole library in one order, sorted once: filters, counts and the search walk along it. */
export function getSortedLibrary(
  books: readonly BookRecord[],
  podcasts: readonly PodcastRecord[],
  type: LibrarySortType,
): readonly LibraryItem[] {
  let known = orders.get(books);
  if (!known) orders.set(books, (known = new Map()));
  const order = known.get(type);
  if (order?.podcasts === podcasts) return order.items;
  const items = sortItems([...books, ...podcasts], type);
  known.set(type, { podcasts, items });
  return items;
}
