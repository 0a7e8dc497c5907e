/*
 * Lists the books whose files take up room on the device and lets the user delete one, all plus
 * books, or all of them. The books come from the store, getStoredBooks splits them into two
 * groups, and each entry and bulk button gets its handlers from one shared helper. That helper
 * works on a single piece of local state naming the armed button, so arming one disarms another.
 * Deletions leave as dispatched library commands, and the list shrinks when the store's books
 * change.
 */
import './storage.css';
import { memo, useState } from 'react';
import { calculateStorageUsed, MB } from '../../library/books/lengths';
import { libraryCommandDeleteBooks, libraryCommandDeleteBook } from '../../library/creators';
import { getFirstPerson } from '../../library/queries';
import type { BookRecord } from '../../library/types';
import { BookImage } from '../../ui/BookImage';
import { Button, type ButtonProps } from '../../ui/Button';
import { EmptyFace } from '../../ui/EmptyFace';
import { Label } from '../../ui/Label';
import { Heading } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { useAccountHeader } from '../account/useAccountHeader';
import { getStoredBooks } from './lists';

const MANY = 3; // books from which on all can be deleted at once

/** The books that take space on the phone. Deleting takes two taps; the first arms its button and no other. */
export function AccountUserStorage() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const books = useAppSelector(({ library }) => library.books);
  // Holds a book's Id or one of two words for the bulk buttons; a number can't collide with a
  // string, so one state serves them all. Null means that nothing is armed.
  const [armed, setArmed] = useState<number | 'ALL' | 'PLUS' | null>(null);

  useAccountHeader(texts.subSectionStorage);

  const { plus, others } = getStoredBooks(books);
  // The others come first here, while the page shows the plus books first. The order has no effect
  // on the screen, as this list only serves for counting and for the ids of the bulk deletion.
  const all = [...others, ...plus];
  const idsOf = (books: readonly BookRecord[]) => books.map(({ Id }) => Id);
  // Builds the props that make a button two-tap. With book 7 armed, a tap on book 8 moves the
  // arming to 8 and deletes nothing; a second tap on 8 disarms it and runs its command.
  const deletion = (what: NonNullable<typeof armed>, run: () => void) => ({
    isArmed: armed === what,
    onClick() {
      setArmed(armed === what ? null : what);
      // Setting the state doesn't change `armed` within this call: it keeps the value of the
      // render that made the handler, so the comparison still holds after the line above.
      if (armed === what) run();
    },
  });
  const entry = (book: BookRecord) => (
    <article key={book.Id} className="storage-entry">
      <AccountStorageBook book={book} />
      <DeleteButton
        {...deletion(book.Id, () => dispatch(libraryCommandDeleteBook(book.Id)))}
        style="RED"
        icon="fas fa-trash"
        title={texts.accountStorageDelete}
      />
    </article>
  );

  if (!all.length) return <EmptyFace text={texts.accountStorageNoBooks} />;
  // One plus book is enough for its bulk button, whereas deleting all needs three books of either
  // kind: two others and one plus book bring up both buttons, two others alone bring up neither.
  return (
    <div className="storage">
      {(plus.length > 0 || all.length >= MANY) && (
        <div>
          {plus.length > 0 && (
            <DeleteButton
              {...deletion('PLUS', () => dispatch(libraryCommandDeleteBooks(idsOf(plus))))}
              icon="fas fa-trash-list"
              title={texts.accountStorageDeletePlus}
            />
          )}
          {all.length >= MANY && (
            <DeleteButton
              {...deletion('ALL', () => dispatch(libraryCommandDeleteBooks(idsOf(all))))}
              icon="fas fa-trash-alt"
              title={texts.accountStorageDeleteAll}
            />
          )}
        </div>
      )}
      {plus.length > 0 && (
        <section className="storage-books">
          {others.length > 0 && <Heading icon="fas fa-circle-plus" title={texts.accountStorageHeadingPlus} />}
          {plus.map(entry)}
        </section>
      )}
      {others.length > 0 && (
        <section className="storage-books">
          {plus.length > 0 && <Heading icon="fas fa-books" title={texts.accountStorageHeadingOther} />}
          {others.map(entry)}
        </section>
      )}
    </div>
  );
}

interface DeleteButtonProps extends Pick<ButtonProps, 'style' | 'icon' | 'onClick'> {
  readonly title: string;
  readonly isArmed: boolean;
}

/**
 * The spread stands first so that the type, style and title chosen from `isArmed` have the last
 * word. An armed button swaps its own title for the question to confirm.
 */
function DeleteButton({ isArmed, style, title, ...button }: DeleteButtonProps) {
  const { accountStorageDeleteConfirm } = useTranslations();
  return (
    <Button
      {...button}
      type={isArmed ? 'FULL' : 'WHITE'}
      style={isArmed ? 'DARK-RED' : style}
      title={isArmed ? accountStorageDeleteConfirm : title}
      extraClass={isArmed ? 'armed' : undefined}
    />
  );
}

/** A book with the space that it takes. */
const AccountStorageBook = memo(function AccountStorageBook({ book }: { readonly book: BookRecord }) {
  const { Name, Authors, Narrators, ImageLocalPath, ImageUrl } = book;
  return (
    <div className="storage-book">
      {(ImageLocalPath || ImageUrl) && <BookImage book={book} rounded />}
      <div className="storage-words">
        <Label type="LARGER" padding="NONE" truncate>
          {Name}
        </Label>
        {Authors?.length ? (
          <Label type="BOLD" padding="NONE" truncate>
            {getFirstPerson(Authors)}
          </Label>
        ) : null}
        {Narrators?.length ? <Label padding="NONE">{getFirstPerson(Narrators)}</Label> : null}
        <Label type="BOLD" padding="NONE" extraClass="storage-size">
          {calculateStorageUsed([book])} {MB}
        </Label>
      </div>
    </div>
  );
});
