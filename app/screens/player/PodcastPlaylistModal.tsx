import { useState } from 'react';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { playerCommandPause } from '../../playback/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { CloseDialog } from '../../frame/dialogData';
import { playerCommandPodcastPlaylistPlayNextEpisode } from '../../playback/creators';
import { PodcastPlaylistEpisode } from './PodcastPlaylistEpisode';

/** The episodes that play one after another. */
export function PodcastPlaylistModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { podcastId: ofPodcast, episodes } = useAppSelector(({ player }) => player.podcastPlaylist);
  const playing = useAppSelector(({ player }) => player.playing);
  const podcastId = useAppSelector(({ player }) => player.podcastId);
  const episodeId = useAppSelector(({ player }) => player.episodeId);
  const name = useAppSelector(({ player }) => player.bookName ?? '');
  const [selectedId, setSelectedId] = useState<number>();

  if (!episodes.length) return <CloseDialog />;

  const isFullPlaylist = !ofPodcast;
  return (
    <Dialog
      title={isFullPlaylist ? texts.podcastPlaylistFullTitle : name}
      closeTitle={texts.podcastPlaylistClose}
      isFullScreen
    >
      <ul className="playlist">
        {episodes.map((episode) => (
          <PodcastPlaylistEpisode
            key={episode.Id}
            current={episode.Id === episodeId}
            episode={episode}
            playing={playing && episode.PodcastId === podcastId && episode.Id === episodeId}
            selected={episode.Id === selectedId}
            isFullPlaylist={isFullPlaylist}
            onSelect={setSelectedId}
            onPlay={() => {
              dispatch(hideModal());
              dispatch(playerCommandPodcastPlaylistPlayNextEpisode(episode.Id));
            }}
            onPause={() => dispatch(playerCommandPause())}
          />
        ))}
      </ul>
    </Dialog>
  );
}
