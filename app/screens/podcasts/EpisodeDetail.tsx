/*
 * Shows an episode found through two ids in the library state: the displayed podcast's and, among
 * its episodes, the displayed episode's. EpisodeDetail does the search and falls back to
 * MissingSubject if either is not found. LibraryEpisode is mounted only with both, so it can use
 * them without checks.
 */
import { usePageBack } from '../../frame/hooks';
import type { ScreenInputs } from '../../frame/types';
import { removeFromHistory } from '../../library/creators';
import type { PodcastRecord } from '../../library/types';
import type { EpisodeRecord } from '../../server/types';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { removeTargetAttribute, replaceNonBreakingSpaces } from '../../words/strings';
import { useLibrarySetHeader } from '../library/useLibrarySetHeader';
import { MissingSubject, useLibraryVisit } from '../library/wayBack';
import { EpisodePage } from './EpisodePage';

type Inputs = Pick<ScreenInputs, 'scrollTop'>;

/** The page of one episode of a podcast that is in the library. */
export function EpisodeDetail({ scrollTop }: Inputs) {
  const podcast = useAppSelector(({ library }) =>
    library.podcasts.find(({ Id }) => Id === library.displayedPodcastId),
  );
  const id = useAppSelector(({ library }) => library.displayedEpisodeId);
  // A podcast that was not found and one without a list of episodes both give undefined here.
  const episode = podcast?.Episodes?.find(({ Id }) => Id === id);
  if (!podcast || !episode) return <MissingSubject />;
  // The key mounts the page anew for another episode, so its hooks start afresh with that episode.
  return <LibraryEpisode key={id} podcast={podcast} episode={episode} scrollTop={scrollTop} />;
}

interface LibraryEpisodeProps extends Inputs {
  readonly podcast: PodcastRecord;
  readonly episode: EpisodeRecord;
}

/**
 * The hooks that need an episode live in this inner component, because EpisodeDetail may return
 * early and hooks can't follow such a return.
 */
function LibraryEpisode({ podcast, episode, scrollTop }: LibraryEpisodeProps) {
  const dispatch = useAppDispatch();
  const { podcastEpisodeInfo } = useTranslations();
  useLibraryVisit('EPISODE_DETAIL', episode.Id, scrollTop);
  useLibrarySetHeader(replaceNonBreakingSpaces(episode.Name));
  // Going back from this page dispatches removeFromHistory.
  usePageBack(() => dispatch(removeFromHistory()));
  return (
    <EpisodePage episode={episode} podcastId={podcast.Id} podcastName={podcast.Name} author={podcast.Author}>
      {episode.Info && (
        <section className="episode-about" aria-label={podcastEpisodeInfo}>
          <Label markup padding="NONE">
            {removeTargetAttribute(episode.Info)}
          </Label>
        </section>
      )}
    </EpisodePage>
  );
}
