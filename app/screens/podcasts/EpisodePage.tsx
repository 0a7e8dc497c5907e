import './EpisodePage.css';
import type { ReactNode } from 'react';
import { playerCommandPause } from '../../playback/actions';
import { playerSetEpisodeData } from '../../playback/creators';
import { episodeKey, getEpisodePlace } from '../../playback/queries';
import { getEpisodePlayUrl } from '../../playback/requests';
import type { EpisodeRecord } from '../../server/types';
import { BookImage } from '../../ui/BookImage';
import { Button } from '../../ui/Button';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { formatDateToLocal } from '../../words/dates';
import { replaceNonBreakingSpaces } from '../../words/strings';
import { EpisodeLength } from './Episode';

/** A small cover with a few words beside it, at the top of a page. */
export const PodcastTop = ({
  imageUrl,
  children,
}: {
  readonly imageUrl?: string;
  readonly children: ReactNode;
}) => (
  <div className="podcast-top">
    {imageUrl && <BookImage book={{ ImageUrl: imageUrl }} rounded shadow />}
    <div className="podcast-words">{children}</div>
  </div>
);

export interface EpisodePageProps {
  readonly episode: EpisodeRecord;
  readonly podcastId: number | undefined;
  readonly podcastName: string | undefined;
  readonly author: string | undefined;
  readonly children: ReactNode; // what the episode is about
}

/** The page of one episode, in the library and in the catalogue. */
export function EpisodePage({ children, ...playable }: EpisodePageProps) {
  const { Name, ImageUrl, Published, Duration } = playable.episode;
  const language = useAppSelector(({ settings }) => settings.user.language);
  return (
    <div className="podcast-page">
      <PodcastTop imageUrl={ImageUrl}>
        <h2 className="podcast-name">{replaceNonBreakingSpaces(Name)}</h2>
        <p className="episode-facts">
          <span>{formatDateToLocal(Published, language).date}</span>
          <EpisodeLength seconds={Duration} />
        </p>
      </PodcastTop>
      <div className="podcast-buttons">
        <EpisodeButtons {...playable} />
      </div>
      {children}
    </div>
  );
}

const NEARLY_HEARD = 10; // seconds before the end, from where nobody goes on

function EpisodeButtons(props: Omit<EpisodePageProps, 'children'>) {
  const { episode, podcastId, podcastName = '', author } = props;
  const { Id, Name, ImageUrl = '', Duration = 0, LastPosition } = episode;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const isPlaying = useAppSelector(({ player }) => player.playing && player.episodeId === Id);
  const place = useAppSelector((state) => (isPlaying ? 0 : getEpisodePlace(state, episode)));
  const isOfPodcast = useAppSelector(({ player }) => player.podcastId === podcastId);
  // from where it is about to play, while its address comes
  const asked = useAppSelector(({ player: { fetching, episodeData } }) =>
    fetching[episodeKey({ podcastId, episodeId: Id })] ? (episodeData.position ?? 0) : null,
  );
  if (isPlaying)
    return isOfPodcast ? (
      <Button
        type="FULL"
        icon="fas fa-pause-circle"
        title={texts.libraryStopPlayer2}
        onClick={() => dispatch(playerCommandPause())}
      />
    ) : null;

  const play = (position?: number) => ({
    icon: 'fas fa-play-circle',
    disabled: asked !== null,
    busy: asked === (position ?? 0),
    onClick() {
      if (!podcastId) return;
      const name = replaceNonBreakingSpaces(Name);
      const of = [podcastId, podcastName, author, Id, name, ImageUrl, Duration] as const;
      dispatch(playerSetEpisodeData(...of, position, undefined, undefined, LastPosition));
      dispatch(getEpisodePlayUrl(Id, podcastId));
    },
  });
  if (!place || Duration - place <= NEARLY_HEARD)
    return <Button type="FULL" style="BLUE" title={texts.podcastEpisodeListen} {...play()} />;
  return (
    <>
      <Button type="FULL" style="BLUE" title={texts.podcastContinueFromPosition} {...play(place)} />
      <Button title={texts.podcastPlayFromStart} {...play()} />
    </>
  );
}
