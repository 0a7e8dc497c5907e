/*
 * Lets a listener give stars to a book, one control for each kind of rating. useReviewedBook finds
 * the book from catalog.rating and sets up the header and the way back; while it yields no book,
 * nothing is drawn. The chosen star is not kept here: it is dispatched, and the stars drawn come
 * from the book record.
 */
import './Rating.css';
import { rateBook } from '../../catalog/requests';
import type { ScreenInputs } from '../../frame/types';
import { getRatings, userRatings } from '../../ui/catalog/rating';
import { RatingButtons } from '../../ui/catalog/RatingButtons';
import { Control } from '../../ui/Form';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { useReviewedBook } from './useReviewedBook';

/** Stars for a book: each tap goes to the store, and shows when the book comes back with it. */
export function Rating({ scrollTop }: Pick<ScreenInputs, 'scrollTop'>) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const rating = useAppSelector(({ catalog }) => catalog.rating);
  // The section in `rating` tells where the stars were opened from. It decides where the book is
  // looked up, and goes along with each vote.
  const book = useReviewedBook('RATING', rating, scrollTop);
  if (!book) return null;
  return (
    <div className="rates">
      {getRatings(userRatings, book, texts).map((kind) => (
        <Control key={kind.type} title={kind.title} description={kind.hint}>
          <RatingButtons
            rating={kind}
            onVote={(star) => dispatch(rateBook(book.Id, kind.type, star, rating.section))}
          />
        </Control>
      ))}
    </div>
  );
}
