/*
 * Serves the press reviews and listeners' ratings of a book and takes in votes, stars and written
 * reviews. The number in the address is a book id except when voting, where POST on Rating expects
 * a review id. Stars alone are kept in account.ratings, while written reviews stand in
 * state.reviews and copy their stars into account.ratings as well. The form for a new review is
 * filled from both.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { listed, reviewsOf } from './books.ts';
import { pressReviews } from './data/reviews.ts';
import type { OwnRating } from './state.ts';
import { absolute, iso, read, refuse, signedIn, view, type Ctx, type Env } from './store.ts';

const SHORTEST = 200; // characters of a review's text, when there is one

/**
 * 0 and a missing value both pass, so that AddReview can name them in its own list of errors.
 */
const star = z.number().int().min(0).max(5).optional();
const written = z.object({
  Nick: z.string().default(''),
  Title: z.string().default(''),
  Detail: z.string().default(''),
  Overall: star,
  Performance: star,
  Story: star,
  SpoilerAlert: z.boolean().default(false),
});

function wantedBook(c: Ctx) {
  const book = listed(c.env.store, Number(c.req.param('id')));
  if (!book) throw refuse(404, 'There is no such book.');
  return book.Id;
}

const wantedId = '/:id{\\d+}';
const NONE: OwnRating = { Overall: 0, Performance: 0, Story: 0 };

export const reviews = new Hono<Env>()
  .get(`/Review${wantedId}`, (c) =>
    c.json(
      (pressReviews[wantedBook(c)] ?? []).map((review) => ({
        ...review,
        ...(review.Url && { Url: absolute(review.Url, view(c)) }),
      })),
    ),
  )

  .get(`/Rating${wantedId}`, (c) => c.json({ Ratings: reviewsOf(wantedBook(c), view(c)) }))

  .post(`/Rating${wantedId}`, (c) => {
    const { state, account } = view(c);
    const review = state.reviews.find(({ Id }) => Id === Number(c.req.param('id')));
    if (!review) throw refuse(404, 'There is no such review.');
    // One vote counts per voter and review. Account 7 on review 31 gives 'account 7: 31'; without
    // an account the instance header takes the place of the account.
    const voter = `${account ? `account ${account.Id}` : c.req.header('x-ksv-instance')}: ${review.Id}`;
    const up = c.req.query('up') === 'true';
    const before = state.votes.get(voter);
    // The same vote again changes nothing. Turning up into down adds one to DownVotes and takes
    // one from UpVotes; a first vote has nothing to take back.
    if (before !== up) {
      review[up ? 'UpVotes' : 'DownVotes']++;
      if (before !== undefined) review[before ? 'UpVotes' : 'DownVotes']--;
      state.votes.set(voter, up);
    }
    return c.json(reviewsOf(review.BookId, view(c), review.team).find(({ Id }) => Id === review.Id));
  })

  .post(`/Rate${wantedId}`, (c) => {
    const { ratings } = signedIn(c);
    const bookId = wantedBook(c);
    // Keeps only the sections with a number other than 0: overall=4 gives one pair, Overall and 4.
    const given = (['Overall', 'Performance', 'Story'] as const).flatMap((section) => {
      const stars = Number(c.req.query(section.toLowerCase()) || 0);
      return stars ? [[section, stars] as const] : [];
    });
    if (given.length !== 1 || ![1, 2, 3, 4, 5].includes(given[0]![1]))
      throw refuse(400, 'Exactly one section takes 1 to 5 stars.');
    // Later parts win: zeros first, then the earlier stars, then the new one. With Overall 4 on
    // record, story=5 leaves Overall 4, Performance 0 and Story 5.
    ratings.set(bookId, { ...NONE, ...ratings.get(bookId), ...Object.fromEntries(given) });
    return c.json({});
  })

  .get(`/AddReview${wantedId}`, (c) => {
    const account = signedIn(c);
    const BookId = wantedBook(c);
    const { reviews: all } = view(c).state;
    const own = all.filter(({ by }) => by === account.Id);
    // An existing review is sent back whole, so that the form opens with it for editing.
    const known = own.find((review) => review.BookId === BookId);
    if (known) {
      const { Nick, Title, Detail, SpoilerAlert, Overall, Performance, Story } = known;
      return c.json({ BookId, Nick, Title, Detail, SpoilerAlert, Overall, Performance, Story });
    }
    // Without a review the form still gets the stars given through Rate, leaving out sections at
    // 0. The nick comes from the account's latest entry in the list.
    const stars = Object.entries(account.ratings.get(BookId) ?? {}).filter(([, count]) => count > 0);
    const Nick = own.at(-1)?.Nick;
    return c.json({ BookId, ...(Nick && { Nick }), ...Object.fromEntries(stars) });
  })

  .post(`/AddReview${wantedId}`, async (c) => {
    const account = signedIn(c);
    const BookId = wantedBook(c);
    const { store } = c.env;
    const {
      Nick,
      Title,
      Detail,
      SpoilerAlert,
      Overall = 0,
      Performance = 0,
      Story = 0,
    } = await read(c, written);
    // The text may be empty, but once begun it needs 200 characters: 199 are too short. Stars of 0
    // count as not given.
    const wrong = {
      MissingNick: !Nick.trim(),
      MissingTitle: !Title.trim(),
      DetailTooShort: Detail.length > 0 && Detail.length < SHORTEST,
      InvalidOverall: !Overall,
      InvalidPerformance: !Performance,
      InvalidStory: !Story,
    };
    const Errors = Object.fromEntries(Object.entries(wrong).filter(([, holds]) => holds));
    // Errors go out as a normal reply and before anything is stored, so a rejected form leaves
    // stars and reviews untouched.
    if (Object.keys(Errors).length) return c.json({ Errors });

    const stars = { Overall, Performance, Story };
    account.ratings.set(BookId, stars);
    // An account has one review per book. Sending it again replaces text and stars in place, while
    // Id, Date and the votes stay.
    const known = store.state.reviews.find((review) => review.by === account.Id && review.BookId === BookId);
    const text = { Nick, Title, Detail, SpoilerAlert, ...stars };
    if (known) Object.assign(known, text);
    else
      store.state.reviews.push({
        Id: ++store.state.count,
        by: account.Id,
        BookId,
        Date: iso(store.now()),
        UpVotes: 0,
        DownVotes: 0,
        ...text,
      });
    return c.json({});
  });
