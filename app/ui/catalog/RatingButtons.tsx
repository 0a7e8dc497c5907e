import './RatingButtons.css';
import { useField } from '../fields';
import { classNames } from '../helpers';
import { Icon } from '../icons/Icon';
import { useTranslations } from '../useTranslations';
import { getVoteLabel, STAR_COUNT, type RatingRecord } from './rating';

const stars = Array.from({ length: STAR_COUNT }, (_, index) => index + 1);

export interface RatingButtonsProps {
  readonly rating: RatingRecord;
  readonly reviewValue?: number; // chosen, but not sent yet
  readonly onVote: (star: number) => void;
}

/** The stars of one kind, to be given. */
export function RatingButtons({ rating, reviewValue, onVote }: RatingButtonsProps) {
  const texts = useTranslations();
  const rate = reviewValue || rating.rate || 0;
  return (
    <div {...useField()} role="group" className={classNames('rating-buttons', !rate && 'unrated')}>
      {stars.map((star) => (
        <button
          key={star}
          type="button"
          aria-label={getVoteLabel(rating, star, texts)}
          onClick={() => onVote(star)}
        >
          <Icon icon={star <= rate ? 'fas fa-star' : 'fal fa-star'} />
        </button>
      ))}
    </div>
  );
}
