import './BookRating.css';
import '../icons/Icon.css';
import { classNames } from '../helpers';
import { findDrawing } from '../icons/lookup';
import { useTranslations } from '../useTranslations';
import { getRatingLabel, getStarIcon, STAR_COUNT, type RatingRecord } from './rating';

const stars = Array.from({ length: STAR_COUNT }, (_, index) => index + 1);
const STEP = 272; // from star to star; each drawing is 256 wide

/** The stars of one kind, to be read. They are one drawing, since long lists are full of them. */
export function RatingItem({ rating }: { readonly rating: RatingRecord }) {
  const texts = useTranslations();
  const rate = rating.rate || 0;
  return (
    <span
      className={classNames('stars', !rate && 'unrated')}
      role="img"
      aria-label={getRatingLabel(rating, texts)}
    >
      <svg className="icon" viewBox={`0 0 ${STAR_COUNT * STEP - 16} 256`} aria-hidden="true">
        {stars.map((star) => {
          const drawing = findDrawing(getStarIcon(star, rate));
          return (
            <path
              key={star}
              className={drawing?.isLine ? 'icon-line' : undefined}
              transform={`translate(${(star - 1) * STEP})`}
              d={drawing?.path}
            />
          );
        })}
      </svg>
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
