/*
 * Lists the playlist's episodes in parts of ten, so that a long list need not be drawn at once.
 * The parts around the episode in the player are drawn from the start, because its row scrolls to
 * itself; the others wait until they come near the window. The selected id lives here and is
 * handed down to the rows, whose callbacks change it or send commands to the player.
 */
import { useState } from 'react';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { playerCommandPause } from '../../playback/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { CloseDialog } from '../../frame/dialogData';
import { playerCommandPodcastPlaylistPlayNextEpisode } from '../../playback/creators';
import { PlaylistPart } from './PlaylistPart';
import { PodcastPlaylistEpisode } from './PodcastPlaylistEpisode';

const PART = 10; // episodes that are drawn together

/** The episodes that play one after another. */
export function PodcastPlaylistModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { podcastId: ofPodcast, episodes } = useAppSelector(({ player }) => player.podcastPlaylist);
  const playing = useAppSelector(({ player }) => player.playing);
  const podcastId = useAppSelector(({ player }) => player.podcastId);
  const episodeId = useAppSelector(({ player }) => player.episodeId);
  const name = useAppSelector(({ player }) => player.bookName ?? '');
  // Undefined until a row is tapped. A second tap on the same row sets the same id, so the row
  // stays open.
  const [selectedId, setSelectedId] = useState<number>();

  if (!episodes.length) return <CloseDialog />;

  // A playlist without a podcast id mixes podcasts: it gets the general title, and its rows name
  // their podcast.
  const isFullPlaylist = !ofPodcast;
  // With 23 episodes, 23 / 10 is rounded up to 3 parts: 0 to 9, 10 to 19 and 20 to 22.
  const parts = Array.from({ length: Math.ceil(episodes.length / PART) }, (_, index) =>
    episodes.slice(index * PART, (index + 1) * PART),
  );
  // findIndex gives -1 when the episode isn't in the list; the first part counts then. With part 5
  // playing, parts 2 to 8 are wanted.
  const playingPart = Math.max(
    0,
    parts.findIndex((part) => part.some(({ Id }) => Id === episodeId)),
  );
  return (
    <Dialog
      title={isFullPlaylist ? texts.podcastPlaylistFullTitle : name}
      closeTitle={texts.podcastPlaylistClose}
      isFullScreen
    >
      <div role="list" className="playlist">
        {parts.map((part, index) => (
          // around the one that plays enough to fill a tall window: what is scrolled to has its place
          <PlaylistPart key={part[0]!.Id} size={part.length} isWanted={Math.abs(index - playingPart) < 4}>
            {part.map((episode) => (
              <PodcastPlaylistEpisode
                key={episode.Id}
                current={episode.Id === episodeId}
                episode={episode}
                playing={playing && episode.PodcastId === podcastId && episode.Id === episodeId}
                selected={episode.Id === selectedId}
                isFullPlaylist={isFullPlaylist}
                onSelect={setSelectedId}
                onPlay={() => {
                  // The list is hidden before the episode starts, while a pause leaves it open.
                  dispatch(hideModal());
                  dispatch(playerCommandPodcastPlaylistPlayNextEpisode(episode.Id));
                }}
                onPause={() => dispatch(playerCommandPause())}
              />
            ))}
          </PlaylistPart>
        ))}
      </div>
    </Dialog>
  );
}
