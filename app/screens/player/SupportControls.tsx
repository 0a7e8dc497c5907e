/*
 * Draws the row of smaller buttons in the player: bookmarks, speed, timer, attachments and menu.
 * An episode id in the player decides the set, since bookmarks and attachments are for books only.
 * Each button subscribes to the little it shows, so that a change redraws that button and not the
 * row. Most taps open a dialog; attachments open directly or through a menu.
 */
import { useStore } from 'react-redux';
import { setBookmarkPosition } from '../../bookmarks/creators';
import { getBookmarks, getSortedBookmarks } from '../../bookmarks/queries';
import type { RootState } from '../../core/state';
import {
  openBookmarks,
  openPlayerMenu,
  openPlayerMenuPodcast,
  openSpeed,
  openTimer,
} from '../../dialogs/creators';
import { openMenu } from '../../sheets/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { openSupplementaryMaterial } from '../../web/actions';
import { numberWithDecimalPlaces } from '../../words/dates';
import { getBookAttachmentsMenuSections } from '../library/bookMenus';
import { useMenu } from '../menu/useMenu';
import { PlayerButton } from './PlayerButton';
import { getPlayingBook, getSleepTimeLeft } from './playing';

export function SupportControls() {
  // The same test on the episode id picks the menu in MenuButton, so the two have to agree on what
  // counts as a book.
  const isBook = useAppSelector(({ player }) => !player.episodeId);
  return (
    <div className="player-support">
      {isBook && <BookmarksButton />}
      <SpeedButton />
      <TimerButton />
      {isBook && <AttachmentsButton />}
      <MenuButton />
    </div>
  );
}

function BookmarksButton() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const texts = useTranslations();
  // Only the number is selected, so the button is drawn again when the count changes and not with
  // each move of the position.
  const count = useAppSelector(({ bookmark, player }) => getBookmarks(bookmark, player.bookId).length);

  // Takes the state at the tap, so that the position is the current one without a subscription to
  // it.
  function open() {
    const state = getState();
    const book = getPlayingBook(state);
    // Without a book in the library for the player's id there is nothing to list, and the tap does
    // nothing.
    if (!book) return;
    // Set before the dialog opens, so that it finds the place of the tap; a missing position
    // counts as the start.
    dispatch(setBookmarkPosition(state.player.position ?? 0));
    dispatch(openBookmarks(getSortedBookmarks(state.bookmark, book), book, false));
  }
  return (
    <PlayerButton
      type="SUPPORT"
      icon={count ? 'fas fa-bookmark' : 'fal fa-bookmark'}
      title={count || undefined}
      label={texts.playerBookmarksTitle}
      onClick={open}
    />
  );
}

function SpeedButton() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // At exactly 1 the icon is light and has no number; the label names the speed in any case.
  const speed = useAppSelector(({ settings }) => settings.user.speed);
  const shown = numberWithDecimalPlaces(speed, 1);
  return (
    <PlayerButton
      type="SUPPORT"
      icon={speed === 1 ? 'fal fa-bolt' : 'fas fa-bolt'}
      title={speed === 1 ? undefined : shown}
      label={`${texts.playerSpeedTitleStart} ${shown} ${texts.playerSpeedTitleEnd}`}
      onClick={() => dispatch(openSpeed())}
    />
  );
}

function TimerButton() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // A ready text, or undefined without a timer. While a timer by time runs it is the seconds left,
  // otherwise the time to the end of the tracks; the button is redrawn only when the text differs.
  const left = useAppSelector(getSleepTimeLeft);
  return (
    <PlayerButton
      type="SUPPORT"
      icon={left ? 'fas fa-stopwatch' : 'fal fa-stopwatch'}
      title={left}
      label={
        left
          ? `${texts.playerTimerTitleStart} ${left} ${texts.playerTimerTitleEnd}`
          : texts.playerTimerTitleInactive
      }
      onClick={() => dispatch(openTimer())}
    />
  );
}

function AttachmentsButton() {
  // Undefined both without a book and for a book without attachments; the next line treats these
  // and an empty list alike.
  const attachments = useAppSelector((state) => getPlayingBook(state)?.Attachments);
  if (!attachments?.length) return null;
  return attachments.length > 1 ? (
    <AttachmentsMenu attachments={attachments} />
  ) : (
    <OneAttachment address={attachments[0]} />
  );
}

/**
 * Drawn for exactly one attachment, which opens without a menu between. The address is optional
 * because it is taken by index.
 */
function OneAttachment({ address }: { readonly address?: string }) {
  const dispatch = useAppDispatch();
  const { playerSupplementaryMaterials } = useTranslations();
  return (
    <PlayerButton
      type="SUPPORT"
      icon="fas fa-paperclip"
      label={playerSupplementaryMaterials}
      onClick={() => dispatch(openSupplementaryMaterial(address))}
    />
  );
}

/** Several attachments are offered in the menu at the lower edge, which closes with the player. */
function AttachmentsMenu({ attachments }: { readonly attachments: readonly string[] }) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const bookId = useAppSelector(({ player }) => player.bookId);
  const bookName = useAppSelector(({ player }) => player.bookName);
  // The sections are registered under the player's book id, and the tap opens the menu with that
  // same id; the two must match for the menu to be filled.
  useMenu(bookId, () => getBookAttachmentsMenuSections(attachments, texts, dispatch).sections);
  return (
    <PlayerButton
      type="SUPPORT"
      icon="fas fa-paperclip"
      label={texts.playerSupplementaryMaterials}
      onClick={() => dispatch(openMenu(bookId ?? 0, bookName ?? ''))}
    />
  );
}

function MenuButton() {
  const dispatch = useAppDispatch();
  const { playerMenuOpen } = useTranslations();
  // Turned into a boolean, so that going from one episode to the next doesn't redraw the button.
  const isEpisode = useAppSelector(({ player }) => Boolean(player.episodeId));
  return (
    <PlayerButton
      type="SUPPORT"
      icon="fas fa-bars"
      label={playerMenuOpen}
      onClick={() => dispatch(isEpisode ? openPlayerMenuPodcast() : openPlayerMenu())}
    />
  );
}
