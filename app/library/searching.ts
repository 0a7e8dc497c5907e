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

/** By the list of authors, which a record keeps when it is replaced. */
const prepared = new WeakMap<object, Prepared>();

const searchedFields = (item: LibraryItem): readonly unknown[] =>
  isPodcast(item)
    ? [item.Name, item.Author, item.Info]
    : [item.Name, item.Authors, item.Narrators, item.Info];

/** All that a search looks through, in plain small letters; made once. */
export function searchText(item: LibraryItem): string {
  const key = (!isPodcast(item) && item.Authors) || item;
  const made = searchedFields(item);
  const known = prepared.get(key);
  if (known?.made.every((field, place) => field === made[place])) return known.text;
  const people = isPodcast(item) ? [item.Author] : [peopleText(item.Authors), peopleText(item.Narrators)];
  const text = [item.Name, ...people, item.Info].map(plain).join(END);
  prepared.set(key, { made, text });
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
