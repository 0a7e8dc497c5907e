/*
 * Shapes a stored book into what the app receives: an entry of the library, a small card for
 * lists, or the full page of the catalogue. The three share helpers for length, cover and stars,
 * so a title shows the same figures wherever it appears. The view passed along carries the state,
 * the language and the account, if one is signed in, and what depends on the listener falls back
 * to false or 0 without one. The route at the end serves the full page.
 */
import { Hono } from 'hono';
import { extrasOf } from './data/extras.ts';
import type { Book, Owned, Shelf, Stars, StoredTrack } from './state.ts';
import { absolute, refuse, say, view, type Env, type View } from './store.ts';
import { soundSize } from './sound.ts';
import type { BookCard, LibraryBook, Named, Person, Review, Track } from './types.ts';

/**
 * Starts from 0, so an empty list gives 0 instead of an error.
 */
const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0);

/**
 * In minutes, while tracks count in seconds: tracks of 1000 and 2000 seconds make 50. A Length set
 * on the book itself wins, even when it disagrees with the tracks.
 */
export const lengthOf = (book: Book) =>
  book.Length ?? Math.round(sum(book.tracks.map(({ Length }) => Length)) / 60);

/**
 * Without a sample of its own, a book lends its first track; a book with no tracks gives an empty
 * list.
 */
export const sampleTracks = (book: Book) => book.sample ?? book.tracks.slice(0, 1);

/** The tracks that an owner of the book may load. */
export const tracksFor = (book: Book, owned: Owned) => (owned.IsSample ? sampleTracks(book) : book.tracks);

/**
 * The sound behind a track may be shorter or longer than its stated Length. Size follows the
 * sound, while the Length sent to the app stays as stated.
 */
export const soundSeconds = (track: StoredTrack) => track.sounds ?? track.Length;

const toTrack = (track: StoredTrack): Track => ({
  Id: track.Id,
  Name: track.Name,
  Size: soundSize(soundSeconds(track)),
  Length: track.Length,
});
/**
 * A withdrawn track vanishes from the list but stays in the state, so clearing the mark brings it
 * back.
 */
const toTracks = (tracks: StoredTrack[]) => tracks.filter((track) => !track.withdrawn).map(toTrack);

/**
 * A cover address set on the book wins over the default one made from its id.
 */
const coverOf = (book: Book, view: View) => absolute(book.ImageUrl ?? `/media/covers/${book.Id}.jpg`, view);
const webPage = (book: Book, view: View) => absolute(`/${view.language}/Audiobook/${book.Id}`, view);

/**
 * Library entries carry names only; the cards of the catalogue add the rest of the person and a
 * link.
 */
const bare = (people: Person[]) => people.map(({ First, Last }) => ({ First, Last }));

/**
 * Combines the book with what this owner has of it. Attachments are numbered from 1 and the field
 * is absent when there are none. Files appear only on request, and for a sample they are just the
 * sample tracks.
 */
export function libraryBook(book: Book, owned: Owned, withFiles: boolean, view: View): LibraryBook {
  return {
    Id: book.Id,
    Name: book.Name,
    Info: book.Info,
    Length: lengthOf(book),
    Authors: bare(book.Authors),
    Narrators: bare(book.Narrators),
    ImageUrl: coverOf(book, view),
    WebUrl: webPage(book, view),
    PurchaseDate: owned.PurchaseDate,
    IsSample: owned.IsSample,
    IsPlus: owned.IsPlus,
    ForSubscription: book.ForSubscription,
    ChildSuitable: book.ChildSuitable,
    Listened: owned.Listened,
    Archived: owned.Archived,
    ...(book.attachments > 0 && {
      Attachments: Array.from({ length: book.attachments }, (_, index) =>
        absolute(`/media/attachments/${book.Id}-${index + 1}.pdf`, view),
      ),
    }),
    ...(withFiles && { Files: toTracks(tracksFor(book, owned)) }),
  };
}

/** Average and count of all stars of one kind, the accounts' own ones included. */
function stars(book: Book, kind: 0 | 1 | 2, { state }: View): { average: number; count: number } {
  // The position in this list must match the order of book.ratings: 0 is Overall, 1 Performance, 2
  // Story.
  const field = (['Overall', 'Performance', 'Story'] as const)[kind];
  // A kind that an account has not rated counts as 0 and is dropped, so it lowers neither the
  // average nor raises the count.
  const own = state.accounts.map(({ ratings }) => ratings.get(book.Id)?.[field] ?? 0).filter(Boolean);
  const others: Stars = book.ratings[kind];
  const count = others.count + own.length;
  // Rounded to two places: 10 stored votes with a sum of 40 and one own vote of 5 make 45 / 11,
  // shown as 4.09. Without votes the average is 0 rather than NaN.
  return { count, average: count ? Math.round(((others.sum + sum(own)) / count) * 100) / 100 : 0 };
}

export const ratingOf = (book: Book, view: View) => stars(book, 0, view).average;

/**
 * A sample or a title heard through Plus is in the library too, but does not count as bought.
 */
const isBought = (book: Book, { account }: View) => {
  const owned = account?.library.get(book.Id);
  return !!owned && !owned.IsSample && !owned.IsPlus;
};

const linked = (people: Person[], kind: string) =>
  people.map((person) => ({ ...person, Url: `/${kind}/${person.Id}` }));

/**
 * The average and count shown are those of the Overall stars. Only a cover of exactly false leaves
 * out the ImageUrl; an unset one still gets the default address.
 */
export function bookCard(book: Book, view: View): BookCard {
  const { average, count } = stars(book, 0, view);
  return {
    Id: book.Id,
    Name: book.Name,
    ...(book.cover !== false && { ImageUrl: coverOf(book, view) }),
    Authors: linked(book.Authors, 'Author'),
    Narrators: linked(book.Narrators, 'Narrator'),
    ShortInfo: book.ShortInfo,
    Rating: average,
    RatingCount: count,
    Purchased: isBought(book, view),
    ForPlus: book.ForPlus,
    ForSubscription: book.ForSubscription,
  };
}

/**
 * All characters are replaced in a single pass, so the & of a fresh &lt; is not escaped again. The
 * double quote is the one match missing from the table and takes the fallback.
 */
const escaped = (text: string) =>
  text.replace(/[&<>"]/g, (char) => ({ '&': '&amp;', '<': '&lt;', '>': '&gt;' })[char] ?? '&quot;');

/** The book that can be seen by everyone, or none once it is withdrawn. */
export const listed = ({ state }: Pick<View, 'state'>, id: number): Book | undefined => {
  const book = state.books[id];
  return book && !book.withdrawn ? book : undefined;
};

/** All books that the catalogue's lists and its search can show. */
export const catalogueBooks = ({ state }: Pick<View, 'state'>): Book[] =>
  Object.values(state.books).filter(({ withdrawn, unlisted }) => !withdrawn && !unlisted);

/** Other books of the same genres. */
export function alike(book: Book, { state }: View): Book[] {
  // The set keeps a book that shares several genres from appearing twice. The order is that of the
  // genres, then of the books within them.
  const ids = new Set(
    state.genres.filter(({ books }) => books.includes(book.Id)).flatMap(({ books }) => books),
  );
  // Genres must name only books that exist: the exclamation mark checks nothing, and an unknown id
  // would fail on withdrawn.
  return [...ids].map((id) => state.books[id]!).filter((other) => other !== book && !other.withdrawn);
}

/** Reviews by listeners, or those that the shop wrote itself. */
export const reviewsOf = (bookId: number, { state }: View, team = false): Review[] =>
  state.reviews
    .filter((review) => review.BookId === bookId && !!review.team === team)
    .map(({ by: _by, team: _team, ...review }) => review);

/**
 * Builds on the card and adds the shelves, tracks, reviews and the listener's own stars. The
 * spreads at the end come last on purpose: extras set on the book replace any field of the same
 * name, which is how a control can alter the page.
 */
function catalogBook(book: Book, view: View) {
  const { state, account } = view;
  const owned = account?.library.get(book.Id);
  const own = account?.ratings.get(book.Id);
  // Finds the shelves that hold this book. Series reuse it, so their indexOf below always finds
  // the book and Index starts at 1.
  const named = (shelves: Shelf[], kind: string): Named[] =>
    shelves
      .filter((shelf) => shelf.books.includes(book.Id))
      .map(({ id, name }) => ({ Id: id, Name: say(name, view), Url: `/${kind}/${id}` }));
  const [overall, performance, story] = ([0, 1, 2] as const).map((kind) => stars(book, kind, view));
  return {
    ...bookCard(book, view),
    Type: 'Book',
    Language: book.Language,
    Length: lengthOf(book),
    Detail: book.Detail,
    Info: escaped(book.Info),
    ...(book.Abridged !== undefined && { Abridged: book.Abridged }),
    IssueYear: book.IssueYear,
    Publishers: named(state.publishers, 'Publisher'),
    Genres: named(state.genres, 'Genre'),
    Tags: named(state.tags, 'Tag'),
    Series: named(state.series, 'Serie').map((serie) => ({
      ...serie,
      Index: 1 + state.series.find(({ id }) => id === serie.Id)!.books.indexOf(book.Id),
    })),
    Files: toTracks(book.tracks),
    SampleFileCount: book.streamed ? 1 : 0,
    ...(book.streamed && { SampleUrl: absolute(`/media/streams/sample-${book.Id}.mp3`, view) }),
    WebUrl: webPage(book, view),
    Price: book.Price,
    IsSample: owned?.IsSample ?? false,
    CanBeSample: book.streamed,
    IsPlus: owned?.IsPlus ?? false,
    InWishlist: account?.wishlist.includes(book.Id) ?? false,
    Badges: [],
    Rankings: [],
    Rewards: [],
    Books: alike(book, view)
      .slice(0, 10)
      .map((other) => bookCard(other, view)),
    TeamReviews: reviewsOf(book.Id, view, true),
    UserReviewCount: reviewsOf(book.Id, view).length,
    HasUserReview:
      !!account && state.reviews.some(({ BookId, by }) => BookId === book.Id && by === account.Id),
    TotalOverallRating: overall!.average,
    TotalPerformanceRating: performance!.average,
    TotalStoryRating: story!.average,
    TotalOverallRatingCount: overall!.count,
    TotalPerformanceRatingCount: performance!.count,
    TotalStoryRatingCount: story!.count,
    UserOverallRating: own?.Overall ?? 0,
    UserPerformanceRating: own?.Performance ?? 0,
    UserStoryRating: own?.Story ?? 0,
    ...extrasOf(book.Id, view),
    ...book.extras,
  };
}

/**
 * The pattern lets only digits through, so Number cannot give NaN here. A withdrawn book answers
 * like one that never existed.
 */
export const books = new Hono<Env>().get('/Book/:id{\\d+}', (c) => {
  const book = listed(c.env.store, Number(c.req.param('id')));
  if (!book) throw refuse(404, 'There is no such book.');
  return c.json(catalogBook(book, view(c)));
});
