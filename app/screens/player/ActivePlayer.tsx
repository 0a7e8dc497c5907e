/*
 * Draws the full player: cover, track name, place in the sound, and controls. The parts read the
 * player state from the store, while the slide in progress is held in LoadedPlayer. Place passes
 * press, move and release to the sliding object, which was given setSlide to report back; the new
 * target then comes down to Place, and isPlaying to MainControls. None of this is mounted unless
 * an episode or a playing book is there.
 */
import './ActivePlayer.css';
import { useEffect, useMemo, useRef, useState } from 'react';
import { useStore } from 'react-redux';
import { getPathUsingFileProtocol } from '../../core/paths';
import type { StoreAccess } from '../../core/tools';
import { openBookFiles, openPodcastPlaylist } from '../../dialogs/creators';
import { playerToggleSeekType } from '../../playback/creators';
import { BookVisualProgress } from '../../ui/BookVisualProgress';
import { Button } from '../../ui/Button';
import { RangeSlider } from '../../ui/RangeSlider';
import { ImageButton } from '../../ui/buttons';
import { Icon } from '../../ui/icons/Icon';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { secondsToTime } from '../../words/dates';
import { MainControls } from './MainControls';
import {
  canToggleSeekButtons,
  getPlayingBook,
  getTimeAhead,
  getTimeHeard,
  getTrackList,
  isBookByTracks,
} from './playing';
import { createSliding, getTitle, toSlider, type Slide, type Sliding } from './sliding';
import { SupportControls } from './SupportControls';

/** What is in the player, over the whole page. */
export function ActivePlayer() {
  // Reduced to a boolean so that a change elsewhere in the player state does not draw this
  // component again.
  const isThere = useAppSelector((state) => Boolean(state.player.episodeId || getPlayingBook(state)));
  return isThere && <LoadedPlayer />;
}

function LoadedPlayer() {
  const store = useStore() as unknown as StoreAccess;
  const { clock } = useTools().phone;
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const title = useAppSelector(getTitle);

  const [slide, setSlide] = useState<Slide | null>(null);
  const sliding = useMemo(() => createSliding(store, clock, setSlide), [store, clock]);
  // Returns leave itself as the cleanup, so it runs on unmounting and before another sliding
  // object takes over. It is passed without its object, as press, move and release are, so these
  // must not depend on "this".
  useEffect(() => sliding.leave, [sliding]);
  useEffect(() => sliding.setTitle(title), [sliding, title]);

  return (
    <div className="player">
      <Cover />
      <TrackName />
      <Place sliding={sliding} target={slide?.target} />
      <MainControls sliding={sliding} isToPlay={slide?.isPlaying} />
      {isKidsMode ? <div className="player-support" /> : <SupportControls />}
    </div>
  );
}

/** A tap changes between skipping seconds and skipping tracks. */
function Cover() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { addresses } = useTools().phone;
  const isEpisode = useAppSelector(({ player }) => Boolean(player.episodeId));
  const name = useAppSelector(({ player }) => player.bookName);
  const canToggle = useAppSelector(canToggleSeekButtons);
  // An episode uses its own image address and looks no further. A book prefers the local picture
  // and falls back to the ImageUrl of its record when there is no local path.
  const source = useAppSelector((state) => {
    const { player, settings } = state;
    if (player.episodeId) return player.podcastImageUrl;
    const local = getPathUsingFileProtocol(settings, player.bookImageLocalPath, addresses);
    return local || getPlayingBook(state)?.ImageUrl;
  });

  const image = useRef<HTMLImageElement>(null);
  // Focuses the button around the image once, on mounting; the ref is on the image, so the button
  // has to be looked up from it. preventScroll keeps the page from jumping.
  useEffect(() => image.current?.closest('button')?.focus({ preventScroll: true }), []);
  return (
    <div className="player-cover">
      <ImageButton
        reference={image}
        src={source || undefined}
        name={name ?? undefined}
        label={`${isEpisode ? texts.playerImageLabelPodcast : texts.playerImageLabelBook} ${name ?? ''}`}
        onClick={() => canToggle && dispatch(playerToggleSeekType())}
      />
    </div>
  );
}

function TrackName() {
  const dispatch = useAppDispatch();
  const bookId = useAppSelector(({ player }) => player.bookId);
  const name = useAppSelector(({ player }) => player.fileName || player.episodeName);
  const list = useAppSelector(getTrackList);

  // EPISODES needs no book, any other list needs a bookId. Without a list the tap does nothing,
  // though the button stays.
  function openList() {
    if (list === 'EPISODES') dispatch(openPodcastPlaylist());
    else if (list && bookId) dispatch(openBookFiles(bookId, true, false));
  }
  return (
    <Button type="LINK" size="LARGE" extraClass="player-track" onClick={openList}>
      <span className="player-track-name">{name}</span>
      {list === 'FILES' && <Icon icon="fas fa-sort-down" outline />}
    </Button>
  );
}

/** Where the sound is: in the track, which can be moved, or in the whole book. */
function Place({ sliding, target }: { readonly sliding: Sliding; readonly target?: number }) {
  const byTracks = useAppSelector(isBookByTracks);
  // The slider counts in hundredths of a second: a value of 12345 reaches secondsToTime as 123.45,
  // and a keyStep of 500 moves by 5 seconds.
  const place = useAppSelector(({ player }) => toSlider(player.position));
  const length = useAppSelector(({ player }) => toSlider(player.duration));
  const name = useAppSelector(({ player }) => player.fileName || player.episodeName || player.bookName);
  const isSliding = useAppSelector(({ player }) => player.sliding);
  // once it has been let go, the chosen place is the one that counts
  const chosen = isSliding || target === undefined ? undefined : target / 100;
  // While the slider is held, chosen is undefined and both times stay with the stored position, as
  // the target shows in the middle. After release a target of 6000 gives 60 here, for as long as
  // the slide keeps it.
  const heard = useAppSelector((state) => getTimeHeard(state, chosen));
  const ahead = useAppSelector((state) => getTimeAhead(state, chosen));
  // A target of 0 is the start of the track and must win over the stored place, which || would not
  // allow.
  const shown = target ?? place;
  return (
    <div className="player-place">
      {byTracks ? (
        <BookProgress />
      ) : (
        <RangeSlider
          min={0}
          max={length}
          keyStep={500}
          value={shown}
          label={name ?? ''}
          valueText={secondsToTime(shown / 100, true)}
          onPress={sliding.press}
          onChange={sliding.move}
          onRelease={sliding.release}
        />
      )}
      <div className="slider-times">
        <span>{heard}</span>
        <b>{isSliding && secondsToTime((target ?? 0) / 100, true)}</b>
        <span>{ahead}</span>
      </div>
    </div>
  );
}

function BookProgress() {
  const remaining = useAppSelector((state) => getPlayingBook(state)?.RemainingLength);
  const total = useAppSelector((state) => getPlayingBook(state)?.TotalLength);
  return (
    <div className="player-book-progress">
      <BookVisualProgress
        RemainingLength={remaining}
        TotalLength={total}
        hideDownloadProgress
        useColoredProgress
      />
    </div>
  );
}
