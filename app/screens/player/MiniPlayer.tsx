/*
 * Shows a small bar with cover, title, time, buttons and progress while an episode or a book is in
 * the player. The bar itself subscribes only to whether something is there; its parts select their
 * own values, so a moving position does not render the whole bar again. Clicks bubble up to the
 * section, which opens the player unless a button has dealt with them. The title measures itself
 * and starts to scroll only when it does not fit.
 */
import './MiniPlayer.css';
import { useLayoutEffect, useRef, useState, type CSSProperties, type MouseEvent } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import { navigateToSection } from '../../navigation/actions';
import { playerCommandGoOn, playerCommandPause } from '../../playback/actions';
import { BookImage } from '../../ui/BookImage';
import { BookVisualProgress } from '../../ui/BookVisualProgress';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { secondsToTime } from '../../words/dates';
import { PlayButton, SkipButton } from './MainControls';
import { getPlayingBook } from './playing';

const SECONDS_PER_CHARACTER = 0.3; // of a title that scrolls

/** What is in the player, for all other sections. A tap beside its buttons opens the player. */
export function MiniPlayer({ isShifting }: { readonly isShifting: boolean }) {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const isThere = useAppSelector(({ player }) => Boolean(player.episodeId || player.bookId));
  if (!isThere) return null;

  // the cover does the same for the keyboard and screen readers
  function openPlayer({ target }: MouseEvent) {
    // The target may be an icon deep inside a control, so its ancestors are searched too. Play and
    // skip stop their clicks before they get here.
    if (!(target as Element).closest('[role=button]')) dispatch(navigateToSection('PLAYER'));
  }
  // The state is read at the press and not at render, so the bar needs no subscription to playing.
  const togglePlay = () => dispatch(getState().player.playing ? playerCommandPause() : playerCommandGoOn());
  return (
    <section className={classNames('mini-player', isShifting && 'shifting')} onClick={openPlayer}>
      <MiniCover />
      <div className="mini-text">
        <Title />
        <Time />
      </div>
      <SkipButton isBack isMini />
      <PlayButton isMini onClick={togglePlay} />
      <SkipButton isMini />
      <Progress />
    </section>
  );
}

function MiniCover() {
  const dispatch = useAppDispatch();
  const { goToPlayer } = useTranslations();
  // Falsy without an episode, and also for an episode without a picture; the cover then falls back
  // to the images of the book.
  const episodeImage = useAppSelector(({ player }) => player.episodeId && player.podcastImageUrl);
  const ImageLocalPath = useAppSelector(({ player }) => player.bookImageLocalPath);
  const ImageUrl = useAppSelector((state) => getPlayingBook(state)?.ImageUrl);
  return (
    <BookImage
      book={episodeImage ? { ImageUrl: episodeImage } : { ImageLocalPath, ImageUrl }}
      size="MINI"
      rounded
      shadow
      label={goToPlayer}
      onClick={() => dispatch(navigateToSection('PLAYER'))}
    />
  );
}

/** A title too long for its place goes by like a ribbon. */
function Title() {
  const title = useAppSelector(({ player }) => `${player.bookName} - ${player.fileName}`);
  const box = useRef<HTMLParagraphElement>(null);
  const [width, setWidth] = useState(0);
  const [isOverflowing, setIsOverflowing] = useState(false);
  const [measured, setMeasured] = useState('');

  useLayoutEffect(() => {
    // Reports the width once observing starts and again at each change of size, which is what
    // leads to a new measurement after the bar was resized.
    const observer = new ResizeObserver(([entry]) => setWidth(entry?.contentRect.width ?? 0));
    if (box.current) observer.observe(box.current);
    return () => observer.disconnect();
  }, []);

  // measured with one copy in it, and only when the title or its place has changed
  const wanted = `${width} ${title}`;
  // Setting state while rendering makes React render again at once, before anything is painted.
  // That removes the second copy, which would otherwise be measured along with the first. The
  // condition is false in the next pass, so this does not loop.
  if (measured !== wanted && isOverflowing) setIsOverflowing(false);
  useLayoutEffect(() => {
    const { current: element } = box;
    // Waits while a second copy is still rendered, and stops once this key has been measured.
    if (measured === wanted || isOverflowing || !element) return;
    // Remembering the key is what ends the cycle; without it the effect would measure again after
    // each render it causes.
    setMeasured(wanted);
    // A text of 260 pixels in a box of 180 overflows; one that just fits does not.
    setIsOverflowing(element.scrollWidth > element.clientWidth);
  }, [measured, wanted, isOverflowing]);

  // The time grows with the length, so long titles do not rush by: 40 characters take 12 seconds.
  const ribbon = { '--time': `${title.length * SECONDS_PER_CHARACTER}s` } as CSSProperties;
  return (
    <p ref={box} className={classNames('mini-title', isOverflowing && 'overflowing')}>
      <span className="mini-ribbon" style={ribbon}>
        <span>{title}</span>
        {isOverflowing && <span aria-hidden="true">{title}</span>}
      </span>
    </p>
  );
}

function Time() {
  // The selector returns the finished text, so positions that give the same text cause no new
  // render.
  const place = useAppSelector(({ player }) => secondsToTime(player.position, true));
  const length = useAppSelector(({ player }) => secondsToTime(player.duration, true));
  // Compared with null, so a timer value of 0 still shows the icon.
  const hasTimer = useAppSelector(({ player }) => player.timer !== null);
  return (
    <p className="mini-time">
      <span>
        {place} / {length}
      </span>
      {hasTimer && <Icon icon="fal fa-stopwatch" />}
    </p>
  );
}

function Progress() {
  // A missing position counts as the beginning, which leaves the whole duration as remaining; 30
  // of 120 leaves 90.
  const position = useAppSelector(({ player }) => player.position ?? 0);
  const duration = useAppSelector(({ player }) => player.duration);
  return (
    <BookVisualProgress
      RemainingLength={duration - position}
      TotalLength={duration}
      hideDownloadProgress
      useThinProgress
      useColoredProgress
    />
  );
}
