/*
 * Offers two searches over the catalogue: a quick one by words, which also covers podcasts and
 * episodes, and an advanced one by filters, for books only. The facets table is the centre of the
 * advanced search: its GET route lists each facet's choices, and its POST route takes Param and
 * Value pairs back and asks the same facet whether a book holds them. The values that items hands
 * out must therefore be ones that holds understands.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { bookCard, catalogueBooks, lengthOf } from './books.ts';
import { inOrder, priceOf } from './lists.ts';
import { page } from './paging.ts';
import { podcastCard, toEpisode } from './podcasts.ts';
import type { Book } from './state.ts';
import { read, say, view, type Env, type View } from './store.ts';
import type { Words } from './types.ts';

const MOST = 10; // hits of each kind

/**
 * Splits letters from their accents and drops the accents, so 'Café' and 'cafe' compare as equal.
 * Both the query and the texts have to go through this.
 */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

const nameOf = ({ First, Last }: { First: string; Last: string }) => `${First} ${Last}`;

interface Facet {
  name: Words;
  items(seen: View): { name: Words; value: string | number }[];
  holds(book: Book, value: string, seen: View): boolean;
}

/**
 * Gives a facet whose choices are fixed its items function; the view is not needed for that.
 */
const steps = (names: [value: string, name: Words][]) => () =>
  names.map(([value, name]) => ({ name, value }));
/**
 * The lower end belongs to the range, the upper one does not: 60 falls into '60-300', not '0-60'.
 * '300-' leaves an empty upper part, which means no limit.
 */
const within = (amount: number, value: string) => {
  const [from, to] = value.split('-');
  return amount >= Number(from) && (!to || amount < Number(to));
};

const facets: Record<string, Facet> = {
  genre: {
    name: 'Genre',
    items: ({ state }) => state.genres.map(({ id, name }) => ({ name, value: id })),
    // Values arrive as text, so the genre's id is turned into text for the comparison. An unknown
    // genre holds no book.
    holds: (book, value, { state }) =>
      !!state.genres.find(({ id }) => String(id) === value)?.books.includes(book.Id),
  },
  language: {
    name: { de: 'Sprache', en: 'Language' },
    items: steps([
      ['de', { de: 'Deutsch', en: 'German' }],
      ['en', { de: 'Englisch', en: 'English' }],
      ['fr', { de: 'Französisch', en: 'French' }],
    ]),
    holds: (book, value) => book.Language === value,
  },
  length: {
    name: { de: 'Dauer', en: 'Length' },
    items: steps([
      ['0-60', { de: 'bis 1 Stunde', en: 'up to 1 hour' }],
      ['60-300', { de: '1 bis 5 Stunden', en: '1 to 5 hours' }],
      ['300-', { de: 'über 5 Stunden', en: 'over 5 hours' }],
    ]),
    holds: (book, value) => within(lengthOf(book), value),
  },
  price: {
    name: { de: 'Preis', en: 'Price' },
    items: steps([
      ['0-0.01', { de: 'kostenlos', en: 'free' }],
      ['0.01-10', { de: 'bis 10 €', en: 'up to €10' }],
      ['10-1000', { de: 'ab 10 €', en: '€10 and more' }],
    ]),
    // With prices in whole cents '0-0.01' matches just 0; 9.99 is in the middle range and 10 in
    // the last.
    holds: (book, value) => within(priceOf(book), value),
  },
  narrator: {
    name: { de: 'Gelesen von', en: 'Read by' },
    // Built from the books this view can see, each name once. The full name is also the value, so
    // holds has to put names together in the same way.
    items: (seen) =>
      [...new Set(catalogueBooks(seen).flatMap(({ Narrators }) => Narrators.map(nameOf)))]
        .sort((a, b) => a.localeCompare(b, 'de'))
        .map((name) => ({ name, value: name })),
    holds: (book, value) => book.Narrators.some((person) => nameOf(person) === value),
  },
};

/**
 * Each param must be a key of facets, since the GET route looks it up without a check.
 */
const groups: [name: Words, params: string[]][] = [
  [{ de: 'Inhalt', en: 'Content' }, ['genre', 'language']],
  [{ de: 'Umfang und Preis', en: 'Length and price' }, ['length', 'price']],
  [{ de: 'Stimme', en: 'Voice' }, ['narrator']],
];

/**
 * Items has to be there, though it may be empty. Values may be numbers because genre ids are sent
 * out as such.
 */
const request = z.object({
  Start: z.number().int().min(0).default(0),
  SortBy: z.string().default('Popularity'),
  Items: z.array(z.object({ Param: z.string(), Value: z.union([z.string(), z.number()]) })),
});

export const search = new Hono<Env>()
  .get('/InstantSearch', (c) => {
    const seen = view(c);
    const Query = c.req.query('query') ?? '';
    const words = plain(Query).split(/\s+/).filter(Boolean);
    // Every word must occur somewhere in the joined texts, in any order and also inside a word:
    // 'mul anna' finds Anna Müller. The length check is needed because every is true for an empty
    // list, and an empty query would find everything.
    const fits = (...texts: string[]) => {
      const text = plain(texts.join(' '));
      return words.length > 0 && words.every((word) => text.includes(word));
    };
    const books = catalogueBooks(seen).filter(({ Name, Authors, Narrators }) =>
      fits(Name, ...[...Authors, ...Narrators].map(nameOf)),
    );
    // Podcasts and episodes are cut to the first ten hits in stored order; only the books are
    // sorted first.
    const podcasts = Object.values(seen.state.podcasts);
    return c.json({
      Query,
      Books: inOrder(books, 'popularity', seen)
        .slice(0, MOST)
        .map((book) => ({
          ...bookCard(book, seen),
          AuthorNames: book.Authors.map(nameOf),
          NarratorNames: book.Narrators.map(nameOf),
        })),
      Podcasts: podcasts
        .filter(({ Name, Author }) => fits(Name, Author))
        .slice(0, MOST)
        .map((podcast) => podcastCard(podcast, seen)),
      Episodes: podcasts
        .flatMap((podcast) => podcast.episodes.map((episode) => ({ podcast, episode })))
        .filter(({ episode }) => fits(episode.name))
        .slice(0, MOST)
        .map(({ podcast, episode }) => toEpisode(podcast, episode, seen)),
    });
  })

  .get('/AdvancedSearch', (c) => {
    const seen = view(c);
    return c.json(
      groups.map(([name, params]) => ({
        Name: say(name, seen),
        Categories: params.map((ParamName) => ({
          Name: say(facets[ParamName]!.name, seen),
          ParamName,
          Items: facets[ParamName]!.items(seen).map((item) => ({
            Name: say(item.name, seen),
            Value: item.value,
          })),
        })),
      })),
    );
  })

  .post('/AdvancedSearch', async (c) => {
    const seen = view(c);
    const { Start, SortBy, Items } = await read(c, request);
    // Values of one param are alternatives, while different params must all hold: genre 3, genre 5
    // and language de find German books in either genre. Without items every book fits; a param
    // that facets does not know lets none through.
    const params = [...new Set(Items.map(({ Param }) => Param))];
    const found = catalogueBooks(seen).filter((book) =>
      params.every((param) =>
        Items.some(({ Param, Value }) => Param === param && facets[param]?.holds(book, String(Value), seen)),
      ),
    );
    // Sorted before it is cut into pages, so that Start counts within the whole ordered result.
    return c.json({ Books: page(inOrder(found, SortBy, seen), Start, (book) => bookCard(book, seen)) });
  });
