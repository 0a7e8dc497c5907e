/*
 * Fills the player's menu for the book that is playing. It takes the book from the store, hands
 * its name, first author, first narrator and length to the shared frame, and adds entries for
 * rating, library, catalog and files. Each entry hides the menu before it opens its target, and so
 * does a choice of setting.
 */
import { openRating } from '../../catalog/actions';
import { catalogSetSelectedBook } from '../../catalog/creators';
import { hideModal } from '../../dialogs/actions';
import { openBookFiles } from '../../dialogs/creators';
import { librarySetDisplayedBookId } from '../../library/actions';
import { getFirstPerson } from '../../library/queries';
import { Button } from '../../ui/Button';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { CloseDialog } from '../../frame/dialogData';
import { MenuEntry, PlayerMenu, useClearWayInLibrary, useLengthText } from './PlayerMenu';
import { getPlayingBook } from './playing';

export function PlayerMenuModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const book = useAppSelector(getPlayingBook);
  const hasReviews = useAppSelector(({ settings }) => settings.app?.enableReviews);
  // A hook, so it is called before it is known whether there is a book; a missing book or length
  // counts as 0. The helper expects whole minutes: 125.6 is rounded to 126 and reads as 2 hours
  // and 6 minutes.
  const length = useLengthText(Math.round(book?.Length ?? 0));
  const clearWay = useClearWayInLibrary();
  // Covers a book that is no longer playing while the menu is open; nothing below can do without
  // it.
  if (!book) return <CloseDialog />;

  const { Id, Name = '', Authors, Narrators, Files } = book;
  // Shared by the entries and by onChoose, so the menu also goes when a seek or time type is
  // picked.
  const hide = () => dispatch(hideModal());
  return (
    <PlayerMenu
      title={Name}
      lines={[getFirstPerson(Authors), getFirstPerson(Narrators), length]}
      canSkipTracks
      onChoose={hide}
    >
      {hasReviews && (
        <Button
          type="FULL"
          style="BLUE"
          icon="fas fa-star"
          title={texts.libraryRateBook}
          onClick={() => {
            hide();
            // Names the player as the place the rating was opened from.
            dispatch(openRating(Id, 'PLAYER'));
          }}
        />
      )}
      <MenuEntry
        icon="fas fa-books"
        title={texts.playerMenuShowInLibrary}
        onClick={() => {
          // Has to come before the book is displayed: clearing the history afterwards could take
          // away the step that this entry adds.
          clearWay();
          hide();
          dispatch(librarySetDisplayedBookId(Id));
        }}
      />
      <MenuEntry
        icon="fas fa-album-collection"
        title={texts.playerMenuShowInCatalog}
        onClick={() => {
          hide();
          // Here the catalog's history is left alone, unlike in the dialog at the end of a book.
          dispatch(catalogSetSelectedBook(Id, Name));
        }}
      />
      {Boolean(Files?.length) && (
        <MenuEntry
          icon="fas fa-list"
          title={texts.playerMenuOpenBookFiles}
          onClick={() => {
            hide();
            dispatch(openBookFiles(Id, true, false));
          }}
        />
      )}
    </PlayerMenu>
  );
}
