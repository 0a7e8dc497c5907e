import type { FunctionAction } from '../../core/actions';
import { createNotes } from '../../core/remembered';
import { removeDiacritics } from '../../words/strings';
import type { BookRecord, ContributorRecord, LibraryItem, PodcastRecord } from '../types';
import { isPodcast } from './filtering';

const plain = (text: string | undefined) => removeDiacritics(text).toLowerCase();

const peopleText = (people: readonly ContributorRecord[] | undefined) =>
  (people ?? []).map(({ First, Last }) => `${First ?? ''} ${Last ?? ''}`).join(' ');

/** Stands between two fields: no query runs across it. */
const END = '\0';

/** A text and, apart from the authors, the fields from which it was made. */
interface Prepared {
  readonly name: unknown;
  readonly info: unknown;
  readonly narrators: unknown;
  readonly text: string;
}
/** By the list of authors, which a book keeps when its record is replaced. */
const prepared = createNotes<Prepared>();

/** All that a search looks through, in plain small letters; made once. */
export function searchText(item: LibraryItem): string {
  const { Name: name, Info: info } = item;
  const [authors, narrators] = isPodcast(item) ? [] : [item.Authors, item.Narrators];
  const known = prepared.get(authors ?? item);
  if (known && known.name === name && known.info === info && known.narrators === narrators) return known.text;
  const people = isPodcast(item) ? [item.Author] : [peopleText(authors), peopleText(narrators)];
  const text = [name, ...people, info].map(plain).join(END);
  prepared.set(authors ?? item, { name, info, narrators, text });
  return text;
}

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
      for (const item of items.slice(first, first + PORTION)) searchText(item);
      if (first + PORTION < items.length) clock.after(PAUSE, () => prepareFrom(first + PORTION));
    };
    clock.after(DELAY, () => prepareFrom(0));
  };

/** Tests that tell whether a book or a podcast has the query in its title, its people or its description. */
export function getMatchingFns(query: string): {
  readonly matchingBook: (book: BookRecord) => boolean;
  readonly matchingPodcast: (podcast: PodcastRecord) => boolean;
} {
  const wanted = plain(query);
  const matching = (item: LibraryItem) => searchText(item).includes(wanted);
  return { matchingBook: matching, matchingPodcast: matching };
}

interface Found {
  readonly books: readonly BookRecord[];
  readonly podcasts: readonly PodcastRecord[];
}
interface Searches {
  readonly podcasts: Found['podcasts'];
  readonly found: Map<string, Found>; // by what was looked for, in plain letters
}
const searches = new WeakMap<Found['books'], Searches>();

/** What matches. A longer query looks among what its beginning has found, and a shorter one is known already. */
export function findMatching(whole: Found, query: string): Found {
  if (!query) return { books: [], podcasts: [] };
  const known = searches.get(whole.books);
  const earlier = known?.podcasts === whole.podcasts ? [...known.found] : [];
  const wanted = plain(query);
  const related = new Map(earlier.filter(([text]) => wanted.startsWith(text) || text.startsWith(wanted)));
  searches.set(whole.books, { podcasts: whole.podcasts, found: related });
  const before = related.get(wanted);
  if (before) return before;
  const beginning = [...related.keys()].findLast((text) => wanted.startsWith(text));
  const { books, podcasts } = beginning === undefined ? whole : related.get(beginning)!;
  const { matchingBook, matchingPodcast } = getMatchingFns(query);
  const found = { books: books.filter(matchingBook), podcasts: podcasts.filter(matchingPodcast) };
  related.set(wanted, found);
  return found;
}

/** What was found stays found when books change, but for their texts. */
export function keepSearches(before: Found['books'], after: Found['books'], places: readonly number[]): void {
  const known = searches.get(before);
  if (known && places.every((place) => searchText(before[place]!) === searchText(after[place]!)))
    searches.set(after, known);
}
