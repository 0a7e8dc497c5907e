/*
 * Draws one row of the playlist and, when it is selected, a button below it to play or pause. The
 * row keeps no state: the list tells it what is current, playing and selected, and a tap only
 * reports the episode's id back. A row that becomes current scrolls itself into view.
 */
import './PodcastPlaylistEpisode.css';
import { useEffect, useRef } from 'react';
import type { PlaylistEpisode } from '../../playback/types';
import { Button } from '../../ui/Button';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { formatDateToLocal, secondsToTime } from '../../words/dates';
import { replaceNonBreakingSpaces } from '../../words/strings';

export interface PodcastPlaylistEpisodeProps {
  readonly episode: PlaylistEpisode;
  /**
   * Stays true while the sound is paused, unlike playing.
   */
  readonly current: boolean; // in the player; it comes into view
  readonly playing: boolean;
  /**
   * Opens the row to show its button; the list holds one selected id, so one row is open at a
   * time.
   */
  readonly selected: boolean;
  readonly isFullPlaylist: boolean; // of several podcasts, so that each row names its own
  readonly onSelect: (episodeId: number) => void;
  /**
   * Takes no id, because the list binds the episode when it makes the callback.
   */
  readonly onPlay: () => void;
  readonly onPause: () => void;
}

export function PodcastPlaylistEpisode(props: PodcastPlaylistEpisodeProps) {
  const { episode, current, playing, selected, isFullPlaylist, onSelect, onPlay, onPause } = props;
  const texts = useTranslations();
  const language = useAppSelector(({ settings }) => settings.user.language);
  const row = useRef<HTMLDivElement>(null);
  // Runs after the row is in the page, so the ref is set. It runs again only when current changes,
  // so a pause or a selection doesn't move the list.
  useEffect(() => {
    if (!current) return;
    row.current!.scrollIntoView({ block: 'nearest' }); // a long way is not scrolled: little of it is drawn
    // After the jump the row is at the nearest edge of the window, and only the short rest of the
    // way to the middle is animated.
    row.current!.scrollIntoView({ behavior: 'smooth', block: 'center' });
  }, [current]);
  return (
    <div ref={row} role="listitem" className={classNames('playlist-episode', episode.Listened && 'heard')}>
      <button
        type="button"
        className="playlist-row"
        aria-expanded={selected}
        aria-current={playing || undefined}
        onClick={() => onSelect(episode.Id)}
      >
        <span className="playlist-date">
          <Icon icon="far fa-calendar-days" />
          <span>{formatDateToLocal(episode.Published, language).date}</span>
          {Boolean(episode.Duration) && <span>{secondsToTime(episode.Duration, true)}</span>}
        </span>
        {isFullPlaylist && <b>{episode.Podcast}</b>}
        <span className="playlist-name">
          {playing && <Icon icon="fas fa-play-circle" />}
          <span>{replaceNonBreakingSpaces(episode.Name)}</span>
        </span>
      </button>
      {selected && (
        <Button
          type={playing ? 'WHITE' : 'FULL'}
          style={playing ? 'DARK' : 'BLUE'}
          icon={playing ? 'fas fa-pause-circle' : 'fas fa-play'}
          title={playing ? texts.libraryStopPlayer2 : texts.podcastPlaylistStartFromEpisode}
          onClick={playing ? onPause : onPlay}
        />
      )}
    </div>
  );
}
