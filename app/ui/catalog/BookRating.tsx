import './BookRating.css';
import { Icon } from '../icons/Icon';
import { classNames } from '../helpers';
import { useTranslations } from '../useTranslations';
import { getRatingLabel, getStarIcon, STAR_COUNT, type RatingRecord } from './rating';

const stars = Array.from({ length: STAR_COUNT }, (_, index) => index + 1);

/** The stars of one kind, to be read. */
export function RatingItem({ rating }: { readonly rating: RatingRecord }) {
  const texts = useTranslations();
  const rate = rating.rate || 0;
  return (
    <span
      className={classNames('stars', !rate && 'unrated')}
      role="img"
      aria-label={getRatingLabel(rating, texts)}
    >
      {stars.map((star) => (
        <Icon key={star} icon={getStarIcon(star, rate)} />
      ))}
    </span>
  );
}

export interface BookRatingProps {
  readonly book?: object; // has the numbers of votes
  readonly ratings: readonly RatingRecord[];
  readonly displayTitle?: boolean;
  readonly displayCount?: boolean;
}

/** A row of stars for each kind of rating. */
export function BookRating({ book = {}, ratings, displayTitle = true, displayCount }: BookRatingProps) {
  if (!displayTitle) return ratings.map((rating) => <RatingItem key={rating.type} rating={rating} />);
  const counts = book as Readonly<Record<string, number | undefined>>;
  return (
    <dl className="ratings">
      {ratings.map((rating) => (
        <div key={rating.type}>
          <dt>
            {rating.title}
            {displayCount && ` (${counts[`${rating.propName}Count`] ?? 0})`}:
          </dt>
          <dd>
            <RatingItem rating={rating} />
          </dd>
        </div>
      ))}
    </dl>
  );
}
