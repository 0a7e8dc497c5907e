import './SelectBook.css';
import { getBadgeTitle, getFirstPerson } from '../../library/queries';
import type { BookRecord } from '../../library/types';
import { BookImage } from '../../ui/BookImage';
import { BookWords } from '../../ui/BookWords';
import { Icon } from '../../ui/icons/Icon';
import { useTranslations } from '../../ui/useTranslations';

export interface SelectBookProps {
  readonly book?: BookRecord;
  readonly selected: boolean;
  readonly onSelect: () => void;
  readonly onUnSelect: () => void;
}

/** Whether a row is picked; the row around it takes the tap. */
export const PickMark = ({ selected }: { readonly selected: boolean }) =>
  selected ? (
    <span className="picked">
      <Icon icon="fas fa-check-circle" />
    </span>
  ) : (
    <span className="select-button" />
  );

/** A book in a list to pick from. */
export function SelectBook({ book, selected, onSelect, onUnSelect }: SelectBookProps) {
  const translations = useTranslations();
  if (!book) return null;
  const { selectBook, unselectBook } = translations;
  return (
    <button
      type="button"
      className="select-book"
      aria-label={`${selected ? unselectBook : selectBook} ${book.Name}`}
      aria-pressed={selected}
      onClick={selected ? onUnSelect : onSelect}
    >
      <BookImage book={book} size="SMALL" rounded />
      <BookWords
        kind={getBadgeTitle(book, translations)}
        name={book.Name}
        author={getFirstPerson(book.Authors)}
        narrator={getFirstPerson(book.Narrators)}
        heading="span"
      />
      <PickMark selected={selected} />
    </button>
  );
}
