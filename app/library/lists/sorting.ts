import { librarySortType } from '../constants';
import type { BookRecord, ContributorRecord, LibraryItem, PodcastRecord } from '../types';
import { getListed, isPodcast, type Listed } from './filtering';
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

const keys: Readonly<Record<LibrarySortType, (item: LibraryItem) => SortKey>> = {
  [NAME]: ({ Name }) => textKey(Name),
  [AUTHOR]: (item) => personKey(item, ({ Authors }) => Authors),
  [NARRATOR]: (item) => personKey(item, ({ Narrators }) => Narrators),
  [PURCHASE]: purchaseKey,
  [REMAINING_LENGTH]: ({ RemainingLength }) => RemainingLength ?? Infinity,
  [LENGTH]: (item) => (isPodcast(item) ? undefined : item.TotalLength) ?? Infinity,
};

export const inOrder = (one: SortKey, other: SortKey) => (one < other ? -1 : one > other ? 1 : 0);

/** Numbers compare much faster than texts, and the first three characters mostly decide. */
function rankOf(key: SortKey): number {
  if (typeof key === 'number') return key;
  const code = (place: number) => (place < key.length ? key.charCodeAt(place) : 0);
  return (code(0) * 2 ** 16 + code(1)) * 2 ** 16 + code(2);
}

/** The whole library in one order: its items, and beside them how they are listed, and their keys. */
export interface Order {
  readonly items: readonly LibraryItem[];
  readonly listed: readonly Listed[];
  readonly keys: readonly SortKey[];
}

const sortByKey = <Item extends LibraryItem>(items: readonly Item[], type: LibrarySortType) =>
  items
    .map((item) => {
      const key = keys[type](item);
      return { item, key, rank: rankOf(key) };
    })
    .sort((one, other) => (one.rank === other.rank ? inOrder(one.key, other.key) : one.rank - other.rank));

function sortItems(items: readonly LibraryItem[], type: LibrarySortType): Order {
  const sorted = sortByKey(items, type);
  return {
    items: sorted.map(({ item }) => item),
    listed: sorted.map(({ item }) => getListed(item)),
    keys: sorted.map(({ key }) => key),
  };
}

type Books = readonly BookRecord[];
type Podcasts = readonly PodcastRecord[];

const orders = new WeakMap<Books, Map<LibrarySortType, Order & { readonly podcasts: Podcasts }>>();

const isSameList = (one: Podcasts, other: Podcasts) =>
  one.length === other.length && one.every((podcast, place) => podcast === other[place]);

/** Sorted once for each library and order: filters, counts and the search walk along it. */
export function getSortedLibrary(books: Books, podcasts: Podcasts, type: LibrarySortType): Order {
  let known = orders.get(books);
  if (!known) orders.set(books, (known = new Map()));
  let order = known.get(type);
  if (!order || !isSameList(order.podcasts, podcasts))
    known.set(type, (order = { ...sortItems([...books, ...podcasts], type), podcasts }));
  return order;
}

const sortedBooks = new WeakMap<Books, Map<LibrarySortType, Books>>();

/** The books alone, from the order of the whole library where it stands: sorting 10,000 takes its time. */
export function getSortedBooks(books: Books, type: LibrarySortType): Books {
  let known = sortedBooks.get(books);
  if (!known) sortedBooks.set(books, (known = new Map()));
  let sorted = known.get(type);
  if (!sorted) {
    const order = orders.get(books)?.get(type);
    sorted =
      order?.items.filter((item): item is BookRecord => !isPodcast(item)) ??
      sortByKey(books, type).map(({ item }) => item);
    known.set(type, sorted);
  }
  return sorted;
}

/** After the change of one book the orders stand in which it keeps its place. */
export function keepOrders(before: Books, after: Books, place: number): void {
  const known = orders.get(before);
  const [book, now] = [before[place]!, after[place]!];
  if (!known) return;
  const kept = [...known].flatMap(([type, order]) => {
    if (keys[type](book) !== keys[type](now)) return [];
    const at = order.items.indexOf(book);
    const [items, listed] = [order.items.with(at, now), order.listed.with(at, getListed(now))];
    return [[type, { ...order, items, listed }] as const];
  });
  orders.set(after, new Map(kept));
}

/** The same after a change of many, where none has another place. */
export function keepAllOrders(before: Books, after: Books): void {
  const known = orders.get(before);
  if (!known) return;
  const changed = new Map<LibraryItem, BookRecord>();
  after.forEach((book, place) => book !== before[place] && changed.set(before[place]!, book));
  const kept = [...known].filter(([type]) =>
    [...changed].every(([book, now]) => keys[type](book) === keys[type](now)),
  );
  const renewed = kept.map(([type, order]) => {
    const items = order.items.map((item) => changed.get(item) ?? item);
    const listed = items.map((item, at) => (item === order.items[at] ? order.listed[at]! : getListed(item)));
    return [type, { ...order, items, listed }] as const;
  });
  orders.set(after, new Map(renewed));
}
