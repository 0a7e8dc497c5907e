/*
 * Answers with lists of books, one page at a time: shelves, people, the wishlist and suggestions.
 * A request is first resolved to a shelf or to plain books, which are then filtered by language,
 * sorted, cut to a page and turned into cards. Shelves hold only book ids, and looking these up
 * drops the ones not listed for the viewer. Author and narrator shelves are not stored but
 * gathered from the catalogue on each request.
 */
import { Hono } from 'hono';
import { bookCard, catalogueBooks, lengthOf, listed, ratingOf } from './books.ts';
import { newsIn } from './home.ts';
import { page, pageStart } from './paging.ts';
import type { Book, Shelf } from './state.ts';
import { refuse, say, view, type Ctx, type Env, type View } from './store.ts';
import type { Person, Target } from './types.ts';

/** How each kind of list is called in addresses, and in records. */
const kinds = {
  Genre: 'Category',
  Serie: 'Serie',
  Tag: 'Tag',
  Publisher: 'Publisher',
  Author: 'Author',
  Narrator: 'Narrator',
} as const;
/**
 * The keys double as the words in addresses, so a new kind also has to be added to the route's
 * pattern and to findShelf.
 */
type Kind = keyof typeof kinds;

/**
 * The keys are in lower case because inOrder lowers the name it is given. Popularity, date, rating
 * and ranking put the highest first; name, length and price go upwards.
 */
const orders: Record<string, (a: Book, b: Book, seen: View) => number> = {
  popularity: (a, b) => b.popularity - a.popularity,
  name: (a, b) => a.Name.localeCompare(b.Name, 'de'),
  date: (a, b) => b.issued - a.issued,
  length: (a, b) => lengthOf(a) - lengthOf(b),
  // For two books without a price this is Infinity minus Infinity, which is NaN. NaN is falsy, so
  // inOrder falls through to the Id.
  price: (a, b) => priceOf(a) - priceOf(b),
  rating: (a, b, seen) => ratingOf(b, seen) - ratingOf(a, seen),
  // Needs at least one entry in each book's ratings.
  ranking: (a, b) => b.ratings[0].count - a.ratings[0].count,
};

/**
 * Infinity puts books without a price behind all those that have one.
 */
export const priceOf = ({ Price }: Book) => Price?.DiscountedAmount ?? Infinity;

export function inOrder(books: Book[], by: string | undefined, seen: View): Book[] {
  // "Price" and "price" choose the same order; without a name, popularity is used.
  const order = orders[by?.toLowerCase() ?? ''] ?? orders.popularity!;
  // Sorting a copy leaves shelves and other callers' arrays untouched. The Id settles ties, so
  // equal books keep their places from one page request to the next and none is shown twice or
  // skipped.
  return [...books].sort((a, b) => order(a, b, seen) || a.Id - b.Id);
}

/**
 * Keeps the order of the ids; an id that is not listed simply falls out.
 */
export const booksOf = (ids: number[], seen: View) =>
  ids.flatMap((bookId) => {
    const book = listed(seen, bookId);
    return book ? [book] : [];
  });

/** The people of all books, by the role that the kind of list names. */
function byPerson(kind: 'Author' | 'Narrator', wanted: number, seen: View): Shelf | undefined {
  const people = (book: Book): Person[] => (kind === 'Author' ? book.Authors : book.Narrators);
  // The name comes from the first matching book. If nobody in the catalogue has this id, the
  // result is undefined and the route answers 404.
  const books = catalogueBooks(seen).filter((book) => people(book).some(({ Id }) => Id === wanted));
  const name = books.flatMap(people).find(({ Id }) => Id === wanted)?.Name;
  return name === undefined ? undefined : { id: wanted, name, books: books.map(({ Id }) => Id) };
}

function findShelf(kind: Kind, wanted: number, seen: View): Shelf | undefined {
  if (kind === 'Author' || kind === 'Narrator') return byPerson(kind, wanted, seen);
  const { genres, series, tags, publishers } = seen.state;
  // Persons have returned above, so the four stored kinds are all that can be left here.
  const shelves = { Genre: genres, Serie: series, Tag: tags, Publisher: publishers }[kind];
  return shelves.find(({ id }) => id === wanted);
}

/**
 * Filtering comes before paging, so the total counts only books in the wanted language. "numbered"
 * is the full shelf of a series, so SerieIndex survives filtering and sorting: in [7, 3, 9], book
 * 9 has index 3 even if book 3 is filtered out.
 */
function pageOf(c: Ctx, books: Book[], seen: View, numbered?: number[]) {
  const language = c.req.query('language');
  const found = books.filter((book) => !language || book.Language === language);
  return page(inOrder(found, c.req.query('sortby'), seen), pageStart(c), (book) => ({
    ...bookCard(book, seen),
    ...(numbered && { SerieIndex: numbered.indexOf(book.Id) + 1 }),
  }));
}

/** The first genre tells about itself, and has news between its books. */
function about(shelf: Shelf, start: number, seen: View) {
  // An empty object adds no fields when the route spreads it into its answer.
  if (!shelf.detail) return {};
  const details: Target[] = [
    { Id: 3, Type: 'Book', Name: 'Nebel über Brackenfleet', OriginalUrl: '/de/Audiobook/3' },
    { Id: 2, Type: 'Serie', Name: 'Brackenfleet ermittelt', Url: '/Serie/2', OriginalUrl: '/de/Serie/2' },
  ];
  return { Detail: say(shelf.detail, seen), DetailUrlDetails: details, ...newsIn(start, seen) };
}

/** The lists that belong to a listener: wishlist and suggestions. */
function ownList(c: Ctx, Type: 'Wishlist' | 'Suggestions') {
  const seen = view(c);
  // Without an account both lists are empty rather than refused.
  const books = Type === 'Wishlist' ? booksOf(seen.account?.wishlist ?? [], seen) : suggestionsFor(seen);
  const names = {
    Wishlist: { de: 'Merkliste', en: 'Wishlist' },
    Suggestions: { de: 'Für dich', en: 'For you' },
  };
  return c.json({
    Id: 1,
    Type,
    Name: say(names[Type], seen),
    Url: Type === 'Wishlist' ? '/Wishlist' : '/Recommended',
    Books: pageOf(c, books, seen),
  });
}

/** Books that others like, and that the listener does not have yet. */
export function suggestionsFor(seen: View): Book[] {
  const { account } = seen;
  if (!account) return [];
  const fresh = catalogueBooks(seen).filter(({ Id }) => !account.library.has(Id));
  // The rating decides which thirty books are chosen, not how they are shown: pageOf sorts them
  // again, by popularity unless the request says otherwise.
  return inOrder(fresh, 'rating', seen).slice(0, 30);
}

export const lists = new Hono<Env>()
  .get('/:paged{Paged(Genre|Serie|Tag|Publisher|Author|Narrator)}/:id{\\d+}', (c) => {
    const seen = view(c);
    // The route's pattern admits only the six kinds, which is what makes the cast hold:
    // "PagedSerie" becomes "Serie".
    const kind = c.req.param('paged').slice('Paged'.length) as Kind;
    const shelf = findShelf(kind, Number(c.req.param('id')), seen);
    if (!shelf) throw refuse(404, 'There is no such list.');
    return c.json({
      Id: shelf.id,
      Type: kinds[kind],
      Name: say(shelf.name, seen),
      Url: `/${kind}/${shelf.id}`,
      ...about(shelf, pageStart(c), seen),
      Books: pageOf(c, booksOf(shelf.books, seen), seen, kind === 'Serie' ? shelf.books : undefined),
    });
  })
  .get('/PagedWishlist', (c) => ownList(c, 'Wishlist'))
  .get('/PagedRecommended', (c) => ownList(c, 'Suggestions'));
