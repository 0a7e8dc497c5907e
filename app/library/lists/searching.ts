import type { FunctionAction } from '../../core/tools';
import { ofEach, prepare, remembered } from '../../core/remembered';
import { removeDiacritics } from '../../words/strings';
import type { BookRecord, ContributorRecord, LibraryItem, PodcastRecord } from '../types';
import { isPodcast } from './filtering';

const plain = (text: string | undefined) => removeDiacritics(text).toLowerCase();

type Field = string | readonly ContributorRecord[] | undefined;

const fieldText = (field: Field = '') =>
  typeof field === 'string'
    ? field
    : field.map(({ First, Last }) => `${First ?? ''} ${Last ?? ''}`).join(' ');

/** Stands between two fields: no query runs across it. */
const END = '\0';

const plainText = remembered((_keptBeside: object, ...fields: readonly Field[]) =>
  fields.map((field) => plain(fieldText(field))).join(END),
);

/** All that a search looks through, in plain small letters. */
export const searchText = (item: LibraryItem): string =>
  isPodcast(item)
    ? plainText(item, item.Name, item.Author, item.Info)
    : // the authors stay when the book's record is replaced
      plainText(item.Authors ?? item, item.Name, item.Authors, item.Narrators, item.Info);

const DELAY = 1000; // ms after the library has come, so that it is shown first
const PAUSE = 20; // ms between two portions
const PORTION = 200; // items

/** Makes the texts ready in small portions, so that the first letter of a search does not wait for them. */
export const prepareSearch =
  (): FunctionAction =>
  (_dispatch, getState, { phone: { clock } }) => {
    const { books, podcasts } = getState().library;
    const items = [...books, ...podcasts];
    const prepareFrom = (first: number) => {
      for (const item of items.slice(first, first + PORTION)) prepare(searchText, item);
      if (first + PORTION < items.length) clock.after(PAUSE, () => prepareFrom(first + PORTION));
    };
    clock.after(DELAY, () => prepareFrom(0));
  };

const textsOf = ofEach(searchText);
/** Where among these texts the matches stand, by what was looked for in plain letters. */
const searches = remembered((_texts: readonly string[]) => new Map<string, readonly number[]>());

/** What matches in a list. A longer query looks among what its beginning has found, and a shorter one is known already. */
function search<Item extends LibraryItem>(items: readonly Item[], query: string): readonly Item[] {
  const texts = textsOf(items);
  const found = searches(texts);
  const wanted = plain(query);
  for (const text of found.keys())
    if (!wanted.startsWith(text) && !text.startsWith(wanted)) found.delete(text);
  let indexes = found.get(wanted);
  if (!indexes) {
    const beginning = [...found.keys()].findLast((text) => wanted.startsWith(text));
    const among = beginning === undefined ? texts.keys() : found.get(beginning)!;
    indexes = [...among].filter((index) => texts[index]!.includes(wanted));
    found.set(wanted, indexes);
  }
  return indexes.map((index) => items[index]!);
}

interface Found {
  readonly books: readonly BookRecord[];
  readonly podcasts: readonly PodcastRecord[];
}

/** The books and podcasts that have the query in their title, their people or their description. */
export const findMatching = ({ books, podcasts }: Found, query: string): Found =>
  query ? { books: search(books, query), podcasts: search(podcasts, query) } : { books: [], podcasts: [] };

// Nobody calls this at present: whether a book or a podcast has the query.
export function getMatchingFns(query: string) {
  const matching = (item: LibraryItem) => searchText(item).includes(plain(query));
  return { matchingBook: matching, matchingPodcast: matching };
}
