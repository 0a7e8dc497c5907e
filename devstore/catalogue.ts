/*
 * Puts together the shop's front page, the overviews of genres, series and moods, and the pages
 * for Plus and Club. Books reach the app as carousels: a list is filtered and sorted first, then
 * cut and turned into cards. The signed-in account adds blocks of its own to the front page.
 */
import { Hono } from 'hono';
import { bookCard, catalogueBooks } from './books.ts';
import { homeBanners, homeLinks } from './home.ts';
import { booksOf, inOrder, suggestionsFor } from './lists.ts';
import type { Book, Shelf } from './state.ts';
import { absolute, refuse, say, view, type Ctx, type Env, type View } from './store.ts';
import type { Block, Words } from './types.ts';

/**
 * Shows at most 12 books, so the list must be in its final order before it gets here. Without a
 * Url the field is left out, and the block leads nowhere.
 */
const carousel = (Type: string, Id: number, name: Words, books: Book[], seen: View, Url?: string): Block => ({
  Type,
  Id,
  Name: say(name, seen),
  ...(Url && { Url }),
  Books: books.slice(0, 12).map((book) => bookCard(book, seen)),
});

/**
 * The type says how the block is shown and the kind where it leads, which differ for genres:
 * Category and /Genre/.
 */
const shelfCarousel = (Type: string, kind: string, shelf: Shelf, seen: View) =>
  carousel(Type, shelf.id, shelf.name, booksOf(shelf.books, seen), seen, `/${kind}/${shelf.id}`);

const newest = (seen: View) => inOrder(catalogueBooks(seen), 'date', seen);

/**
 * The keys are what the app may ask for as type. The field names the list in the state, so it has
 * to match a list of shelves there.
 */
const overviews = {
  genres: { field: 'genres', kind: 'Genre', type: 'Category', name: 'Genres' },
  series: { field: 'series', kind: 'Serie', type: 'Serie', name: { de: 'Reihen', en: 'Series' } },
  tags: { field: 'tags', kind: 'Tag', type: 'Tag', name: { de: 'Stimmungen', en: 'Moods' } },
} as const;

/**
 * The name of a plan is also the last part of its address under Info.
 */
const plans = {
  Plus: {
    detail: {
      de: '<p>Mit Plus hörst du so viel, wie in deinen Monat passt. Jeder Titel mit dem Plus gehört dazu.</p><p>Du kannst jederzeit aufhören.</p>',
      en: '<p>With Plus you hear as much as fits into your month. Every title with the plus is included.</p><p>You can stop at any time.</p>',
    },
    icon: 'fas fa-plus',
    title: { de: 'Plus kennenlernen', en: 'Get to know Plus' },
    // Decides which books the page of the plan offers.
    fits: ({ ForPlus }: Book) => ForPlus,
  },
  Club: {
    detail: {
      de: '<p>Jeden Monat ein Guthaben, jedes Guthaben ein Hörbuch, das dir bleibt.</p>',
      en: '<p>A credit each month, and for each credit an audiobook to keep.</p>',
    },
    icon: 'fas fa-star',
    title: { de: 'In den Club', en: 'Join the club' },
    fits: ({ ForSubscription }: Book) => ForSubscription,
  },
};

/**
 * Sorts all fitting books by popularity before the carousel cuts them to 12; cutting first would
 * show the most popular of the newest instead.
 */
function planPage(c: Ctx, name: 'Plus' | 'Club') {
  const seen = view(c);
  const plan = plans[name];
  const books = inOrder(newest(seen).filter(plan.fits), 'popularity', seen);
  return c.json({
    Name: name,
    Detail: say(plan.detail, seen),
    Action: {
      Icon: plan.icon,
      Title: say(plan.title, seen),
      Url: absolute(`/${seen.language}/Info/${name}`, seen),
    },
    Categories: [carousel('Category', 1, { de: 'Zum Anfangen', en: 'To begin with' }, books, seen)],
  });
}

export const catalogue = new Hono<Env>()
  .get('/Catalog', (c) => {
    const seen = view(c);
    // The front page takes the first genre, the first series and the third tag. Each scenario must
    // have them, as the exclamation marks check nothing and a missing shelf would fail on its id.
    const { genres, series, tags } = seen.state;
    const wishes = booksOf(seen.account?.wishlist ?? [], seen);
    // The app gets the blocks in this order. Without an account the last two are missing
    // altogether instead of being sent empty; with one, an empty wishlist is still sent.
    return c.json([
      homeBanners(seen),
      homeLinks(seen),
      carousel('Category', 103, { de: 'Neu im Laden', en: 'New in the shop' }, newest(seen), seen),
      shelfCarousel('Category', 'Genre', genres[0]!, seen),
      shelfCarousel('Serie', 'Serie', series[0]!, seen),
      shelfCarousel('Tag', 'Tag', tags[2]!, seen),
      ...(seen.account
        ? [
            carousel(
              'Wishlist',
              1,
              { de: 'Deine Merkliste', en: 'Your wishlist' },
              wishes,
              seen,
              '/Wishlist',
            ),
            carousel(
              'Suggestions',
              1,
              { de: 'Für dich', en: 'For you' },
              suggestionsFor(seen),
              seen,
              '/Recommended',
            ),
          ]
        : []),
    ]);
  })

  .get('/Collection', (c) => {
    const seen = view(c);
    const wanted = c.req.query('type');
    // Comparing with the three names also narrows the type, so the lookup below cannot miss.
    if (wanted !== 'genres' && wanted !== 'series' && wanted !== 'tags')
      throw refuse(404, 'There is no such overview.');
    const { field, kind, type, name } = overviews[wanted];
    const shelves = seen.state[field];
    // The first three shelves come with their books, and then all shelves, these three included,
    // follow as plain links.
    return c.json({
      Name: say(name, seen),
      TopCategory: homeBanners(seen),
      MainCategories: shelves.slice(0, 3).map((shelf) => shelfCarousel(type, kind, shelf, seen)),
      Categories: shelves.map((shelf) => ({
        Id: shelf.id,
        Name: say(shelf.name, seen),
        Url: `/${kind}/${shelf.id}`,
        Type: type,
      })),
    });
  })

  .get('/Plus', (c) => planPage(c, 'Plus'))
  .get('/Club', (c) => planPage(c, 'Club'));
