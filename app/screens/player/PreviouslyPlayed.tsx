/*
 * Shows the begun books, or a way to the library when there are none. The list comes from the
 * library and the history and depends on kids mode, which also takes away the book menu and the
 * podcast section. One BookMenu serves all the books: it follows the id of the open menu and fills
 * it for that book.
 */
import './PreviouslyPlayed.css';
import { useMemo } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import { progressRemaining } from '../../library/books/progress';
import { findBook } from '../../library/queries';
import { navigateToSection } from '../../navigation/actions';
import { playerCommandStartPodcastPlaylist } from '../../playback/actions';
import { Button } from '../../ui/Button';
import { EmptyFace } from '../../ui/EmptyFace';
import { Label } from '../../ui/Label';
import { Heading } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { getPlayerBookMenuSections } from '../library/bookMenus';
import { useMenu, useOpenMenuId } from '../menu/useMenu';
import { getPreviouslyPlayed } from './played';
import { PlayerBook } from './PlayerBook';

/** The books that can be gone on with, and below them the new episodes of podcasts. */
export function PreviouslyPlayed() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const books = useAppSelector(({ library }) => library.books);
  const heard = useAppSelector(({ history }) => history.books);
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  // A yes or no instead of the episodes themselves, so a playlist that merely changes its content
  // doesn't redraw the books.
  const hasEpisodes = useAppSelector(({ player }) => player.podcastPlaylist.episodes.length > 0);
  // Filtering and sorting are repeated only when one of the three inputs changes, not at each
  // drawing.
  const played = useMemo(() => getPreviouslyPlayed(books, heard, isKidsMode), [books, heard, isKidsMode]);

  // This returns before the podcast section, so new episodes are offered here only beside at least
  // one book.
  if (!played.length)
    return (
      <EmptyFace text={texts.playerEmpty}>
        <Button
          type="FULL"
          style="GREEN"
          icon="fal fa-books"
          title={texts.goToLibrary}
          onClick={() => dispatch(navigateToSection('LIBRARY'))}
        />
      </EmptyFace>
    );
  return (
    <>
      <section className="played">
        <Heading title={texts.playerPreviouslyListenedTitle} />
        <ul className="played-books">
          {played.map((bookId) => (
            <li key={bookId}>
              <PlayerBook bookId={bookId} isKidsMode={isKidsMode} />
            </li>
          ))}
        </ul>
        {!isKidsMode && <BookMenu />}
      </section>
      {hasEpisodes && !isKidsMode && (
        <section className="played">
          <Heading title={texts.playerUnfinishedPodcasts} />
          <Label>{texts.playerUnfinishedPodcastsDetail}</Label>
          <Button
            type="FULL"
            style="BLUE"
            icon="fas fa-play-circle"
            title={texts.playNewPodcastEpisodes}
            onClick={() => dispatch(playerCommandStartPodcastPlaylist())}
          />
        </section>
      )}
    </>
  );
}

/** Fills the menu that a book of the list has opened. */
function BookMenu() {
  // A component of its own, so that opening a menu redraws this and not the whole list.
  const dispatch = useAppDispatch();
  // The store is read inside the callback instead of being subscribed to, so the sections are
  // built from the state at that moment and progress doesn't redraw this component.
  const { getState } = useStore<RootState>();
  const bookId = useOpenMenuId();
  useMenu(bookId, () => {
    const { library, language, settings } = getState();
    const book = findBook(library, bookId);
    // Covers an id without a book in the library, such as when no menu is open; there are no
    // sections then.
    if (!book) return undefined;
    const { translations: texts } = language;
    return getPlayerBookMenuSections(
      book.Id,
      Boolean(book.IsPlus),
      `${progressRemaining(book, texts, settings)}.`,
      texts,
      library.history.length,
      false,
      dispatch,
    ).sections;
  });
  // Nothing is drawn here; the component exists for its hooks.
  return null;
}
