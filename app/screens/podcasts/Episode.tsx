/*
 * Renders a podcast's episodes for the library and the catalog with one shared row, which differs
 * only in what a tap does. Episodes picks a memoised wrapper by section: the library's one sets
 * the displayed episode id, the catalog's one dispatches a thunk that adds the podcast's name and
 * author. The row also carries a hidden text that puts into words what its colour shows.
 */
import './Episode.css';
import { memo, useId } from 'react';
import { catalogSetSelectedEpisode } from '../../catalog/creators';
import type { FunctionAction } from '../../core/tools';
import { librarySetDisplayedEpisodeId } from '../../library/actions';
import type { Section } from '../../navigation/types';
import { isSignedIn } from '../../server/headers';
import type { EpisodeRecord } from '../../server/types';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { formatDateToLocal, secondsToTime } from '../../words/dates';
import { replaceNonBreakingSpaces } from '../../words/strings';
import { CatalogRows } from '../catalog/CatalogRows';

export const EpisodeLength = ({ seconds }: { readonly seconds: number | undefined }) => (
  <span>
    <Icon icon="fal fa-clock" />
    {secondsToTime(seconds, true)}
  </span>
);

interface EpisodeProps {
  readonly episode: EpisodeRecord;
  readonly onOpen: () => void;
}

/** One episode of a podcast's list. What was heard or begun is seen by its colour alone. */
function Episode({ episode, onOpen }: EpisodeProps) {
  const { libraryListened, libraryListenedToSomething, podcastExpandEpisode } = useTranslations();
  // Each row needs an id of its own, so that aria-describedby points to the hidden text in the
  // same row.
  const id = useId();
  const language = useAppSelector(({ settings }) => settings.user.language);
  const hasPlaces = useAppSelector(({ user }) => isSignedIn(user));
  const name = replaceNonBreakingSpaces(episode.Name);
  const { Listened, LastPosition } = episode;
  // Without an account this is false whatever the record says. With one, a LastPosition of 90
  // counts as begun, while 0 without Listened does not.
  const isBegun = hasPlaces && Boolean(Listened || LastPosition);
  const { date } = formatDateToLocal(episode.Published, language);
  // Listened goes before any position. The text is worked out for untouched episodes too, but
  // isBegun keeps it out of the description below.
  const heard = Listened
    ? libraryListened
    : `${libraryListenedToSomething} ${secondsToTime(LastPosition, true)}`;
  // The aria-label replaces the button's content for screen readers, so date and length reach them
  // through the description. That works although the span is hidden, because aria-describedby may
  // refer to hidden elements. The filter drops empty parts and the false of an episode not begun,
  // so no stray comma is left.
  return (
    <button
      type="button"
      className={classNames('episode', isBegun && 'begun')}
      aria-label={`${podcastExpandEpisode} ${name}`}
      aria-describedby={id}
      onClick={onOpen}
    >
      <span className="episode-name">{name}</span>
      <span className="episode-facts">
        <span>
          <Icon icon="fal fa-calendar-alt" />
          {date}
        </span>
        <EpisodeLength seconds={episode.Duration} />
      </span>
      <span id={id} hidden>
        {[date, secondsToTime(episode.Duration, true), isBegun && heard].filter(Boolean).join(', ')}
      </span>
    </button>
  );
}

/** Opens an episode of the podcast whose page is shown; its own page names the podcast also after a detour. */
const openInCatalog =
  (episode: EpisodeRecord): FunctionAction =>
  (dispatch, getState) => {
    const { Id, Name, Author } = getState().catalog.selectedPodcast;
    // The episode is spread last, so a Podcast or Author of its own wins over those of the
    // selected podcast.
    dispatch(catalogSetSelectedEpisode({ Podcast: Name, Author, ...episode }, Id));
  };

interface RowProps {
  readonly item: EpisodeRecord;
}
/**
 * The memo sits on the wrapper, which gets only the item. On Episode it would be of no use, since
 * onOpen is a new function each time the wrapper renders.
 */
const LibraryEpisode = memo(function LibraryEpisode({ item }: RowProps) {
  const dispatch = useAppDispatch();
  return <Episode episode={item} onOpen={() => dispatch(librarySetDisplayedEpisodeId(item.Id))} />;
});
const CatalogEpisode = memo(function CatalogEpisode({ item }: RowProps) {
  const dispatch = useAppDispatch();
  return <Episode episode={item} onOpen={() => dispatch(openInCatalog(item))} />;
});

export interface EpisodesProps {
  readonly episodes: readonly EpisodeRecord[];
  readonly section: Extract<Section, 'LIBRARY' | 'CATALOG'>; // where they open
}

/**
 * Both row components are made once at module level; one made in here would be a new type on each
 * render and would mount all rows again.
 */
export const Episodes = ({ episodes, section }: EpisodesProps) => (
  <div className="episodes">
    <CatalogRows items={episodes} Row={section === 'LIBRARY' ? LibraryEpisode : CatalogEpisode} />
  </div>
);
