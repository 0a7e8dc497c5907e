/*
 * Draws the episode held in `catalog.selectedEpisode`. The outer component sets the header,
 * registers the page with its reset and waits for an id; the inner one fills EpisodePage with the
 * description, if there is one, and a table of facts. Podcast details come from the episode first
 * and from the selected podcast where the episode has none.
 */
import { catalogResetEpisode, catalogSetSelectedPodcast } from '../../catalog/creators';
import type { EpisodeRecord } from '../../server/types';
import { CatalogBookButton } from '../../ui/catalog/CatalogBookButton';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { formatDateToLocal, secondsToTime } from '../../words/dates';
import { replaceNonBreakingSpaces } from '../../words/strings';
import { Fact, Facts } from '../bookpage/Facts';
import { CategoryText } from '../catalog/CategoryText';
import { useCatalogPage } from '../catalog/useCatalogPage';
import { useCatalogSetHeader } from '../catalog/useCatalogSetHeader';
import { EpisodePage } from './EpisodePage';

/** The page of one episode that the store offers; a search finds them without their podcast's page. */
export function CatalogEpisodeDetail() {
  const episode = useAppSelector(({ catalog }) => catalog.selectedEpisode);
  const { Id } = episode;
  useCatalogSetHeader(replaceNonBreakingSpaces(episode.Name));
  useCatalogPage('EPISODE_DETAIL', {
    // The list of requests is empty: the page asks for nothing itself and draws what the state
    // already holds.
    load: () => [],
    reset: () => catalogResetEpisode(Id),
  });
  // The id as key gives another episode a fresh component. The cast to a full record rests on the
  // id being set.
  return Id ? <CatalogEpisode key={Id} episode={episode as EpisodeRecord} /> : null;
}

function CatalogEpisode({ episode }: { readonly episode: EpisodeRecord }) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const language = useAppSelector(({ settings }) => settings.user.language);
  const podcast = useAppSelector(({ catalog }) => catalog.selectedPodcast);
  // Whether the text is open is a flag on the selected episode in the state, so this component
  // only passes it on.
  const isTextOpen = useAppSelector(({ catalog }) => catalog.selectedEpisode.isTextOpen);
  // `??` gives way only to a missing id, while `||` below also passes over an empty name or
  // author. If neither record has an id, a tap on the podcast's button dispatches nothing.
  const podcastId = episode.PodcastId ?? podcast.Id;
  const podcastName = episode.Podcast || podcast.Name || '';
  return (
    <EpisodePage
      episode={episode}
      podcastId={podcastId}
      podcastName={podcastName}
      author={episode.Author || podcast.Author}
    >
      {episode.Info && (
        <section className="episode-about" aria-label={texts.podcastEpisodeInfo}>
          <CategoryText html={episode.Info} isOpen={isTextOpen} />
        </section>
      )}
      <Facts>
        <Fact name={`${texts.catalogName}:`}>{replaceNonBreakingSpaces(episode.Name)}</Fact>
        <Fact name={`${texts.catalogPodcast}:`}>
          <CatalogBookButton
            label={podcastName}
            index={0}
            itemLength={1}
            onClick={() => podcastId && dispatch(catalogSetSelectedPodcast(podcastId, podcastName))}
          />
        </Fact>
        <Fact name={`${texts.catalogLength}:`}>{secondsToTime(episode.Duration, true)}</Fact>
        <Fact name={`${texts.catalogPublished}:`}>{formatDateToLocal(episode.Published, language).date}</Fact>
      </Facts>
    </EpisodePage>
  );
}
