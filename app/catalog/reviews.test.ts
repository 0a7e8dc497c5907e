import { expect, test } from 'vitest';
import { navigateToSection } from '../navigation/actions';
import { openApp, type OpenApp } from '../testing/openApp';
import { signIn } from '../testing/usedPhone';
import { fetchBook, openRating, openReview } from './actions';
import {
  catalogSetReviewState,
  catalogSliceFromHistory,
  catalogSetSelectedBook,
  catalogSetSelectedCategory,
} from './creators';
import { loadCategory } from './pages/loading';
import { openPage } from './pages/opening';
import { addToWishlist, fetchReview, rateBook, removeFromWishlist, reviewBook } from './requests';

async function openAsMara(): Promise<OpenApp> {
  const app = await openApp();
  await app.do(signIn());
  await app.advance(1000);
  return app;
}

async function openBook(app: OpenApp, id: number) {
  await app.do(catalogSetSelectedBook(id, 'A book'));
  await app.do(openPage('BOOK_DETAIL', [fetchBook(id)]));
}

test('stars that come late reach their book, and leave the one that is rated now', async () => {
  const app = await openAsMara();
  const release = await app.shop.rule('/Rate/3', { hold: true });
  await app.do(openRating(3, 'PLAYER'), rateBook(3, 'story', 2, 'PLAYER'));
  await openBook(app, 17);
  await app.do(openRating(17, 'CATALOG'));
  await release();
  await app.advance(0);
  expect(app.state.catalog.rating).toEqual({ bookId: 17, section: 'CATALOG' });
  expect(app.state.library.books.find(({ Id }) => Id === 3)?.UserStoryRating).toBe(2);

  await app.do(openPage('RATING', []));
  await app.do(rateBook(17, 'performance', 3, 'CATALOG'));
  // the way back knows for which book and from where its stars were opened
  await openBook(app, 11);
  await app.do(openRating(3, 'PLAYER'), navigateToSection('PLAYER'));
  await app.do(catalogSliceFromHistory());
  expect(app.state.catalog.rating).toEqual({ bookId: 17, section: 'CATALOG' });
  await app.do(catalogSliceFromHistory());
  expect(app.state.catalog.selectedBook).toMatchObject({
    Id: 17,
    UserPerformanceRating: 3,
    TotalPerformanceRatingCount: 55,
  });
});

test('a book stays in sight when asking for it anew fails', async () => {
  const app = await openAsMara();
  await openBook(app, 17);
  await app.shop.rule('/Book/17', { status: 500 });
  await app.do(rateBook(17, 'overall', 4, 'CATALOG'));
  expect([app.state.catalog.errors, app.state.catalog.fetching]).toEqual([{}, {}]);

  await app.shop.rule('/Book/17', { status: 500 });
  const release = await app.shop.rule('/Rate/17', { hold: true });
  await app.do(rateBook(17, 'overall', 5, 'CATALOG'));
  await openBook(app, 11);
  await release();
  await app.advance(0);
  await app.do(catalogSliceFromHistory());
  expect([app.state.catalog.selectedBook.Id, app.state.catalog.errors]).toEqual([17, {}]);

  await app.shop.rule('/Book/17', { status: 500 });
  await openBook(app, 11);
  await openBook(app, 17);
  expect(app.state.catalog.errors).toEqual({ Book17: true });
});

test('the answer to a review changes the form of its own book only', async () => {
  const app = await openAsMara();
  const open = (id: number) => app.do(openReview(id, 'LIBRARY'), fetchReview(id));
  const review = { Nick: 'Mara', Title: 'Good', Overall: 5, Performance: 5, Story: 5 };
  await open(16);
  const release = await app.shop.rule('/AddReview/16', { hold: true });
  await app.do(reviewBook(16, { ...review, Title: '' }));
  await open(3);
  await app.do(catalogSetReviewState('Title', 'Fog'));
  await release();
  await app.advance(0);
  expect(app.state.catalog.review).toMatchObject({ bookId: 3, Title: 'Fog', success: false, errors: null });

  await app.do(reviewBook(3, { ...review, Detail: 'Good.' }));
  expect(app.state.catalog.review).toMatchObject({ success: false, errors: { DetailTooShort: true } });
  await app.do(reviewBook(3, review));
  expect(app.state.catalog.review).toMatchObject({ success: true, errors: null });
  await open(3);
  expect(app.state.catalog.review).toMatchObject({ success: false, AlreadyRated: true });
});

test('what was typed for a book stays until the store has it, and a failure says so', async () => {
  const app = await openAsMara();
  const open = (id: number) => app.do(openReview(id, 'LIBRARY'), fetchReview(id));
  const notice = () => app.state.notification.current?.translation;
  const words = { Title: 'Fog', Detail: 'Thick. '.repeat(30), Nick: 'Mara' };
  await open(16);
  await app.do(catalogSetReviewState('Title', words.Title), catalogSetReviewState('Detail', words.Detail));
  await app.do(catalogSetReviewState('Rates', { story: 4 }));
  await open(3);
  expect(app.state.catalog.review.Title).not.toBe('Fog');
  await app.do(rateBook(16, 'overall', 5, 'LIBRARY'));
  await open(16);
  expect(app.state.catalog.review).toMatchObject({ ...words, Rates: { overall: 5, story: 4 } });

  const review = { ...words, Overall: 5, Performance: 3, Story: 4 };
  await app.shop.rule('/AddReview/16', { status: 503 });
  await app.do(reviewBook(16, review));
  expect(notice()).toBe('accountFailureUnknownError');
  await open(16);
  expect(app.state.catalog.review).toMatchObject(words);
  await app.do(reviewBook(16, review));
  expect(app.state.catalog.review.success).toBe(true);
  const book = app.state.library.books.find(({ Id }) => Id === 16);
  expect(book).toMatchObject({ HasUserReview: true, UserPerformanceRating: 3 });
  expect(app.state.catalog.drafts).toEqual({});
});

test('a wishlist on the way back has each title once', async () => {
  const app = await openAsMara();
  await app.do(catalogSetSelectedCategory(1, 'Wishlist', '/Wishlist', 'Wishlist'));
  await app.do(openPage('WISHLIST', [loadCategory(app.state)]));
  const titles = () => app.state.catalog.selectedCategory.Books?.Items.map(({ Id }) => Id);
  const before = titles();
  expect(before).toContain(22);
  await openBook(app, 22);
  await app.do(removeFromWishlist(22));
  await app.do(addToWishlist(22));
  await app.do(addToWishlist(22));
  expect(app.state.catalog.addedToWishlist).toBe(true);
  await app.do(catalogSliceFromHistory());
  expect(titles()).toEqual([22, ...before!.filter((id) => id !== 22)]);
  await app.do(removeFromWishlist(22)); // from elsewhere, with the list in sight
  expect(titles()).not.toContain(22);
});
