/*
 * Shows either a form for reviewing a book, the review already written, or thanks for one just
 * sent. useReviewedBook supplies the book, while the listener's own review is loaded into
 * catalog.review and decides which of the three is drawn. The form keeps no state of its own: each
 * change is dispatched into catalog.review and comes back as a prop. On sending, getReviewData
 * joins those answers with the stars the book already had.
 */
import './Review.css';
import { useEffect, type ReactNode } from 'react';
import { catalogSetReviewState, catalogAbortFetchRequest } from '../../catalog/creators';
import { catalogKeys } from '../../catalog/pages/keys';
import { fetchReview, reviewBook, type SentReview } from '../../catalog/requests';
import type { OwnReview } from '../../catalog/types';
import type { ScreenInputs } from '../../frame/types';
import type { BookRecord } from '../../library/types';
import type { CatalogBookRecord } from '../../server/types';
import { Button } from '../../ui/Button';
import { CheckBox } from '../../ui/CheckBox';
import { Control } from '../../ui/Form';
import { Label } from '../../ui/Label';
import { TextArea } from '../../ui/TextArea';
import { TextBox } from '../../ui/TextBox';
import { RatingItem } from '../../ui/catalog/BookRating';
import { RatingButtons } from '../../ui/catalog/RatingButtons';
import { getRatings, userRatings, type RatingRecord } from '../../ui/catalog/rating';
import { CatalogFailure, CatalogLoader } from '../../ui/catalog/states';
import { Icon } from '../../ui/icons/Icon';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { useMissingPart } from '../catalog/useMissingPart';
import { useReviewedBook } from './useReviewedBook';

/** A listener writes one review of a book, and later finds it here to read. */
export function Review({ scrollTop }: Pick<ScreenInputs, 'scrollTop'>) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const review = useAppSelector(({ catalog }) => catalog.review);
  const book = useReviewedBook('REVIEW', review, scrollTop);
  const bookId = book?.Id;
  // One key ties together the request, its error and its abort, so all three have to use the same
  // one.
  const key = catalogKeys.ownReview(bookId);
  const hasFailed = useAppSelector(({ catalog }) => Boolean(catalog.errors[key]));
  // BookId is the sign that the listener's review has arrived; an empty form and one not yet
  // loaded could not be told apart by their texts.
  const isLoaded = review.BookId !== undefined;
  // The condition asks for a bookId, on which the `!` in the callback relies.
  useMissingPart(key, Boolean(bookId) && !isLoaded, () => fetchReview(bookId!));
  // The effect does nothing when it starts and only returns a cleanup. That aborts the request
  // when the screen goes away, and also when the key changes to another book.
  useEffect(() => () => void dispatch(catalogAbortFetchRequest([key])), [dispatch, key]);

  if (!book) return null;
  // Failure is checked before loading, because after a failed request BookId may still be
  // undefined and the loader would hide the retry.
  if (hasFailed) return <CatalogFailure onClick={() => dispatch(fetchReview(book.Id))} />;
  if (!isLoaded) return <CatalogLoader />;
  // Success is checked before AlreadyRated, so thanks take precedence over the read-only view if
  // both are set.
  if (review.success)
    return (
      <Answer headline={texts.catalogReviewSuccessHeadline} message={texts.catalogReviewSuccessMessage} />
    );
  const ratings = getRatings(userRatings, book, texts);
  return review.AlreadyRated ? (
    <WrittenReview review={review} ratings={ratings} />
  ) : (
    <ReviewForm review={review} ratings={ratings} book={book} />
  );
}

const Answer = ({ headline, message }: { readonly headline: string; readonly message: string }) => (
  <div className="review-answer" role="status">
    <Icon icon="fal fa-check" />
    <Label type="LARGER">{headline}</Label>
    <Label>{message}</Label>
  </div>
);

/**
 * `review` holds the listener's own answers from catalog.review, while `ratings` is made from the
 * book record: the kinds of stars with their titles and the rate the book carries.
 */
interface ReviewProps {
  readonly review: OwnReview;
  readonly ratings: readonly RatingRecord[];
}

/**
 * A titled section for reading only; unlike Control in the form it has no hint or validation.
 */
const Part = ({ title, children }: { readonly title?: string; readonly children: ReactNode }) => (
  <section className="field">
    <h2 className="field-title">{title}</h2>
    {children}
  </section>
);

/** What the store has of the listener already. */
function WrittenReview({ review, ratings }: ReviewProps) {
  // The ratings lend only their titles and types here. Their `rate` is replaced by the one in the
  // written review, so stars missing from that review are passed as undefined rather than filled
  // in from the book.
  const texts = useTranslations();
  return (
    <div className="rates">
      <Answer headline={texts.catalogReviewReadOnlyHeadline} message={texts.catalogReviewReadOnlyMessage} />
      <Part title={texts.catalogReviewNick}>
        <p>{review.Nick}</p>
      </Part>
      {ratings.map((rating) => (
        <Part key={rating.type} title={rating.title}>
          <RatingItem rating={{ ...rating, rate: review.Rates?.[rating.type] }} />
        </Part>
      ))}
      <Part title={texts.catalogReviewTitle}>
        <p>{review.Title}</p>
      </Part>
      {review.Detail && (
        <Part title={texts.catalogReviewDetail}>
          <p className="review-text">{review.Detail}</p>
        </Part>
      )}
      <Part title={texts.catalogReviewSpoilerAlert}>
        <p>{review.SpoilerAlert ? texts.catalogReviewSpoilerAlertYes : texts.catalogReviewSpoilerAlertNo}</p>
      </Part>
    </div>
  );
}

/** What goes to the store: stars that were not touched are those given before. */
function getReviewData(review: OwnReview, ratings: readonly RatingRecord[]): SentReview {
  // The stars are taken by position, so `ratings` has to come in the order overall, performance,
  // story; another order would send stars under the wrong name.
  const { Nick, Title, Detail, SpoilerAlert, Rates = {} } = review;
  // A star from the form wins over the book's, and 0 counts as not given. With Rates { story: 4 }
  // and book rates of 5, 0 and 3, the result is Overall 5, Performance undefined and Story 4.
  const [Overall, Performance, Story] = ratings.map(({ type, rate }) => Rates[type] || rate || undefined);
  return { Nick, Title, Overall, Performance, Story, Detail, SpoilerAlert };
}

/**
 * Links each kind of star to the store's error flag and to the key of its message. `as const`
 * keeps the keys literal, so that the lookup in `texts` can be type-checked. A new kind of rating
 * needs an entry here, or the form fails when it reads its flag.
 */
const starErrors = {
  overall: { flag: 'InvalidOverall', text: 'catalogReviewErrorOverall' },
  performance: { flag: 'InvalidPerformance', text: 'catalogReviewErrorPerformance' },
  story: { flag: 'InvalidStory', text: 'catalogReviewErrorStory' },
} as const;

/** The store looks the answers over and names those that will not do. */
function ReviewForm({
  review,
  ratings,
  book,
}: ReviewProps & { readonly book: CatalogBookRecord | BookRecord }) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // True while the sent review is under way. The button is disabled for that time, which keeps a
  // second tap from sending the review again.
  const reviewInProgress = useAppSelector(({ catalog }) =>
    Boolean(catalog.fetching[catalogKeys.sentReview(book.Id)]),
  );
  const { Nick = '', Title = '', Detail = '', SpoilerAlert = false, Rates = {} } = review;
  // Maps the store's error flags to the present answers, and a flag is dropped once its answer is
  // truthy. If the store named MissingNick and DetailTooShort, typing "Ann" as nick clears the
  // first. The second has no entry here, so it stays until review.errors itself changes. A nick of
  // spaces is trimmed to nothing and clears no flag, and neither does a star that only the book
  // has.
  const answers: Readonly<Record<string, unknown>> = {
    MissingNick: Nick.trim(),
    MissingTitle: Title.trim(),
    InvalidOverall: Rates.overall,
    InvalidPerformance: Rates.performance,
    InvalidStory: Rates.story,
  };
  // what the store has missed may have been given since
  const errors = Object.fromEntries(Object.entries(review.errors ?? {}).filter(([flag]) => !answers[flag]));
  // Errors do not disable the button; the store judges the answers anew each time they are sent.
  // The status element is drawn even when empty, so that a screen reader can announce the message
  // when it appears in it.
  return (
    <div className="rates">
      <Control
        title={texts.catalogReviewNick}
        description={texts.catalogReviewNickHint}
        isValid={!errors.MissingNick}
        validationMessage={texts.catalogReviewErrorNick}
      >
        <TextBox
          type="TEXT"
          value={Nick}
          onChange={(text) => dispatch(catalogSetReviewState('Nick', text))}
        />
      </Control>
      {ratings.map((rating) => (
        <Control
          key={rating.type}
          title={rating.title}
          description={rating.hint}
          isValid={!errors[starErrors[rating.type].flag]}
          validationMessage={texts[starErrors[rating.type].text]}
        >
          <RatingButtons
            rating={rating}
            reviewValue={Rates[rating.type]}
            onVote={(star) => dispatch(catalogSetReviewState('Rates', { [rating.type]: star }))}
          />
        </Control>
      ))}
      <Control
        title={texts.catalogReviewTitle}
        description={texts.catalogReviewTitleHint}
        isValid={!errors.MissingTitle}
        validationMessage={texts.catalogReviewErrorTitle}
      >
        <TextBox
          type="TEXT"
          value={Title}
          onChange={(text) => dispatch(catalogSetReviewState('Title', text))}
        />
      </Control>
      <Control
        title={texts.catalogReviewDetail}
        description={texts.catalogReviewDetailHint}
        isValid={!errors.DetailTooShort}
        validationMessage={texts.catalogReviewErrorDetail}
      >
        <TextArea
          size={5}
          value={Detail}
          onChange={(text) => dispatch(catalogSetReviewState('Detail', text))}
        />
      </Control>
      <Control title={texts.catalogReviewSpoilerAlert} description={texts.catalogReviewSpoilerAlertHint}>
        <CheckBox
          title={texts.catalogReviewSpoilerAlertCheck}
          isChecked={SpoilerAlert}
          onChange={(isChecked) => dispatch(catalogSetReviewState('SpoilerAlert', isChecked))}
        />
      </Control>
      <div className="review-send">
        <div role="status">
          {Object.keys(errors).length > 0 && <Label style="RED">{texts.catalogReviewErrorAny}</Label>}
        </div>
        <Button
          type="FULL"
          style="BLUE"
          icon="fas fa-pencil"
          title={texts.catalogReviewButton}
          disabled={reviewInProgress}
          busy={reviewInProgress}
          onClick={() => dispatch(reviewBook(book.Id, getReviewData(review, ratings)))}
        />
        <Label type="SMALL" extraClass="review-note">
          {texts.catalogReviewWarning}
        </Label>
      </div>
    </div>
  );
}
