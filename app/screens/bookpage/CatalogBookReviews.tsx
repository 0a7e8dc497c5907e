import './CatalogBookReviews.css';
import { openRating, openReview } from '../../catalog/actions';
import { catalogKeys } from '../../catalog/pages/keys';
import { isOwned } from '../../catalog/buying/queries';
import { fetchExternalReviews } from '../../catalog/requests';
import { navigateToSubsection } from '../../navigation/actions';
import { isSignedIn } from '../../server/headers';
import type { CatalogBookRecord, ExternalReviewRecord } from '../../server/types';
import { Button } from '../../ui/Button';
import { BookRating } from '../../ui/catalog/BookRating';
import { CatalogBookButton } from '../../ui/catalog/CatalogBookButton';
import { getRatings, totalRatings } from '../../ui/catalog/rating';
import { CatalogFailure } from '../../ui/catalog/states';
import { useAppDispatch, useAppSelector, useOpener } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { openUrlInWebBrowser } from '../../web/actions';
import { CatalogTeamReview } from './CatalogReviews';

interface OfBook {
  readonly book: CatalogBookRecord;
}

/** Words of the press, with the way to the whole article. */
function PressReview({ review: { Detail, Url, Host } }: { readonly review: ExternalReviewRecord }) {
  const dispatch = useAppDispatch();
  const { catalogOpenReviewInWeb } = useTranslations();
  return (
    <figure className="press">
      <blockquote>{Detail}</blockquote>
      {Url && Host && (
        <figcaption>
          {catalogOpenReviewInWeb}{' '}
          <CatalogBookButton
            label={Host}
            index={0}
            itemLength={1}
            onClick={() => dispatch(openUrlInWebBrowser(Url, true))}
          />
        </figcaption>
      )}
    </figure>
  );
}

function PressReviews({ book: { Id, ExternalReviews = [] } }: OfBook) {
  const dispatch = useAppDispatch();
  const { catalogRatingsAndReviews } = useTranslations();
  const hasFailed = useAppSelector(({ catalog }) => catalog.errors[catalogKeys.externalReviews(Id)]);
  if (hasFailed) return <CatalogFailure onClick={() => dispatch(fetchExternalReviews(Id))} />;
  if (!ExternalReviews.length) return null;
  return (
    <section className="book-reviews-part">
      <h2 className="shelf-title">{catalogRatingsAndReviews}</h2>
      {ExternalReviews.map((review, index) => (
        <PressReview key={index} review={review} />
      ))}
    </section>
  );
}

/** What others think of the book, and the ways to say so oneself. */
export function CatalogBookReviews({ book }: OfBook) {
  const { Id, TeamReviews = [], HasUserReview, UserReviewCount = 0 } = book;
  const dispatch = useAppDispatch();
  const open = useOpener();
  const texts = useTranslations();
  const hasReviews = useAppSelector(({ settings }) => settings.app?.enableReviews);
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  const isBought = useAppSelector((state) => isOwned(state, Id));
  if (!hasReviews) return null;
  return (
    <div className="book-reviews">
      {TeamReviews.length > 0 && (
        <section className="book-reviews-part">
          <h2 className="shelf-title">{texts.catalogTeamReviews}</h2>
          {TeamReviews.map((review) => (
            <article key={review.Id} className="review">
              <CatalogTeamReview review={review} />
            </article>
          ))}
        </section>
      )}
      <PressReviews book={book} />
      <BookRating book={book} ratings={getRatings(totalRatings, book, texts)} displayCount />
      <div className="book-reviews-ways">
        {signedIn && (
          <Button
            icon="fas fa-star"
            title={texts.catalogRateBook}
            onClick={() => open(() => dispatch(openRating(Id, 'CATALOG')))}
          />
        )}
        {signedIn && isBought && !HasUserReview && (
          <Button
            type="LINK"
            style="BLUE"
            icon="fal fa-pencil"
            title={texts.catalogReviewBook}
            onClick={() => open(() => dispatch(openReview(Id, 'CATALOG')))}
          />
        )}
        {UserReviewCount > 0 && (
          <Button
            type="LINK"
            style="BLUE"
            icon="fal fa-comment"
            title={texts.catalogReadReviews}
            onClick={() => open(() => dispatch(navigateToSubsection('CATALOG', 'BOOK_REVIEWS')))}
          />
        )}
      </div>
    </div>
  );
}
