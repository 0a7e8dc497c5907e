/*
 * Shows the reader reviews of the selected book, and lends its review layout to other screens
 * through CatalogTeamReview. The page asks for the reviews by the book's Id and cuts the list into
 * large parts, which are cut again into small ones once they come near the window. Only the small
 * parts draw reviews, so a long list costs little until it is scrolled. Votes are dispatched to
 * the store, and the counts shown are those of the review record.
 */
import './CatalogReviews.css';
import { use, useMemo, useRef, useState } from 'react';
import { fetchUserReviews, voteOnBookReview } from '../../catalog/requests';
import { isSignedIn } from '../../server/headers';
import type { CatalogReviewRecord } from '../../server/types';
import { BookRating } from '../../ui/catalog/BookRating';
import { getRatings, reviewRatings } from '../../ui/catalog/rating';
import { CatalogFailure, CatalogLoader } from '../../ui/catalog/states';
import { TitleLevel } from '../../ui/headings';
import { Icon } from '../../ui/icons/Icon';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useIsNear } from '../../ui/useIsNear';
import { useTranslations } from '../../ui/useTranslations';
import { formatDateToLocal } from '../../words/dates';
import { useCatalogPage } from '../catalog/useCatalogPage';
import { useCatalogSetHeader } from '../catalog/useCatalogSetHeader';

interface OfReview {
  readonly review: CatalogReviewRecord;
}

/** The text; when it may give the plot away, only on request. */
function Detail({ review: { Detail, SpoilerAlert } }: OfReview) {
  // The field Detail hides the component's own name in here. A text without a spoiler flag is
  // shown at once, and opening a hidden one cannot be undone from here. The choice lives in this
  // component, so a review that is unmounted and drawn again starts hidden.
  const { catalogReviewSpoilerStart, catalogReviewSpoilerLink, catalogReviewSpoilerEnd } = useTranslations();
  const [expanded, setExpanded] = useState(false);
  if (!SpoilerAlert || expanded) return <p className="review-text">{Detail}</p>;
  return (
    <p className="review-spoiler">
      {catalogReviewSpoilerStart}{' '}
      <button type="button" className="inline-link" aria-expanded={false} onClick={() => setExpanded(true)}>
        {catalogReviewSpoilerLink}
      </button>
      {catalogReviewSpoilerEnd}
    </p>
  );
}

/** A review by the store's team, or what all reviews begin with. */
export function CatalogTeamReview({ review }: OfReview) {
  const texts = useTranslations();
  const language = useAppSelector((state) => state.language.language);
  // Date is the review's own field here and hides the global Date within this function.
  const { Title, Nick, Date } = review;
  // The heading follows the level set around it: CatalogReviews provides 2, which gives h2, and
  // any other level gives h3.
  const Heading = use(TitleLevel) === 2 ? 'h2' : 'h3';
  return (
    <>
      <Heading className="review-title">{Title}</Heading>
      <p className="review-by">
        <i>{Nick}</i> – {formatDateToLocal(Date, language, false, true).date}
      </p>
      <BookRating ratings={getRatings(reviewRatings, review, texts)} />
      <Detail review={review} />
    </>
  );
}

interface VotingButtonProps {
  readonly type: 'UPVOTE' | 'DOWNVOTE';
  readonly votes?: number;
  readonly onVote: () => void;
}

/**
 * The aria-label replaces the button's content for a screen reader, so the count has to be
 * repeated in it. A review without votes shows 0.
 */
function VotingButton({ type, votes = 0, onVote }: VotingButtonProps) {
  const { catalogReviewUsefulYes, catalogReviewUsefulNo } = useTranslations();
  const isUp = type === 'UPVOTE';
  return (
    <button
      type="button"
      aria-label={`${isUp ? catalogReviewUsefulYes : catalogReviewUsefulNo} ${votes}`}
      onClick={onVote}
    >
      <Icon icon={isUp ? 'fal fa-thumbs-up' : 'fal fa-thumbs-down'} />
      {votes}
    </button>
  );
}

/** What a reader says, and whether that was of use. */
function CatalogReview({ review }: OfReview) {
  const { Id, UpVotes, DownVotes } = review;
  const dispatch = useAppDispatch();
  const { catalogReviewUseful } = useTranslations();
  // The vote buttons are drawn for signed-in users only; others still read the whole review.
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  return (
    <article className="review">
      <CatalogTeamReview review={review} />
      {signedIn && (
        <div className="votes">
          <span>{catalogReviewUseful}</span>
          <VotingButton type="UPVOTE" votes={UpVotes} onVote={() => dispatch(voteOnBookReview(Id, true))} />
          <VotingButton
            type="DOWNVOTE"
            votes={DownVotes}
            onVote={() => dispatch(voteOnBookReview(Id, false))}
          />
        </div>
      )}
    </article>
  );
}

const PART = 2; // reviews that are drawn together
const LARGE_PART = 30; // with hundreds of small ones the browser would have much to watch

/**
 * `size` is the most that a part may hold, not what it does hold: the last part of a list can be
 * shorter. It also tells Part whether to draw reviews or to divide further.
 */
interface PartProps {
  readonly reviews: readonly CatalogReviewRecord[];
  readonly size: number;
}

/** A part of a long list; until it comes near the window it only takes the room. */
function Part({ reviews, size }: PartProps) {
  // The div is drawn in either case because useIsNear needs an element to watch. While it is far
  // away it gets an estimated height of 21rem a review, so a full large part takes 30 * 21 =
  // 630rem; without that the parts would collapse and all lie near the window at once.
  const part = useRef<HTMLDivElement>(null);
  const isNear = useIsNear(part);
  return (
    <div
      ref={part}
      className="reviews reviews-part"
      style={isNear ? undefined : { height: `${reviews.length * 21}rem` }}
    >
      {isNear && size === PART && reviews.map((review) => <CatalogReview key={review.Id} review={review} />)}
      {isNear && size > PART && <Parts reviews={reviews} size={PART} />}
    </div>
  );
}

function Parts({ reviews, size }: PartProps) {
  // With 65 reviews and a size of 30, ceil gives 3 parts of 30, 30 and 5; the last is then cut by
  // 2 into 2, 2 and 1. No part is ever empty, which is why part[0] can be used for the key. An
  // empty list gives no parts.
  const parts = useMemo(
    () =>
      Array.from({ length: Math.ceil(reviews.length / size) }, (_, index) =>
        reviews.slice(index * size, (index + 1) * size),
      ),
    [reviews, size],
  );
  return parts.map((part) => <Part key={part[0]!.Id} reviews={part} size={size} />);
}

/**
 * One shared array, so that a book without reviews does not pass a new list on each render and
 * undo the useMemo in Parts.
 */
const none: readonly never[] = [];

export function CatalogReviews() {
  const { Id, Name = '', UserReviews } = useAppSelector(({ catalog }) => catalog.selectedBook);
  // Without an Id there is nothing to ask for, so the list of requests is empty.
  const { hasFailed, isWaiting, retry } = useCatalogPage('BOOK_REVIEWS', {
    load: () => (Id ? [fetchUserReviews(Id)] : []),
  });
  useCatalogSetHeader(Name);

  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  return (
    <div className="reviews reviews-page">
      <TitleLevel value={2}>
        <Parts reviews={UserReviews?.Ratings ?? none} size={LARGE_PART} />
      </TitleLevel>
    </div>
  );
}
