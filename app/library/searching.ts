import { removeDiacritics } from '../words/strings';
import { isPodcast } from './filtering';
import type { BookRecord, ContributorRecord, LibraryItem, PodcastRecord } from './types';

const plain = (text: string | undefined) => removeDiacritics(text).toLowerCase();

const peopleText = (people: readonly ContributorRecord[] | undefined) =>
  (people ?? []).map(({ First, Last }) => `${First ?? ''} ${Last ?? ''}`).join(' ');

/** Stands between two fields: no query runs across it. */
const END = '\0';

interface Prepared {
  readonly made: readonly unknown[]; // the fields from which the text was made
  readonly text: string;
}

const texts = new WeakMap<LibraryItem, string>();
/** By the list of authors, which a book keeps when its record is replaced. */
const prepared = new WeakMap<object, Prepared>();

function prepare(item: LibraryItem): string {
  const { Name, Info } = item;
  const [authors, narrators] = isPodcast(item) ? [] : [item.Authors, item.Narrators];
  const made = [Name, Info, authors, narrators];
  const known = authors && prepared.get(authors);
  if (known?.made.every((field, place) => field === made[place])) return known.text;
  const people = isPodcast(item) ? [item.Author] : [peopleText(authors), peopleText(narrators)];
  const text = [Name, ...people, Info].map(plain).join(END);
  if (authors) prepared.set(authors, { made, text });
  return text;
}

/** All that a search looks through, in plain small letters; made once. */
export function searchText(item: LibraryItem): string {
  let text = texts.get(item);
  if (text === undefined) texts.set(item, (text = prepare(item)));
  return text;
}

/** Tests that tell whether a book or a podcast has the query in its title, its people or its description. */
export function getMatchingFns(query: string): {
  readonly matchingBook: (book: BookRecord) => boolean;
  readonly matchingPodcast: (podcast: PodcastRecord) => boolean;
} {
  const wanted = plain(query);
  const matching = (item: LibraryItem) => searchText(item).includes(wanted);
  return { matchingBook: matching, matchingPodcast: matching };
}
