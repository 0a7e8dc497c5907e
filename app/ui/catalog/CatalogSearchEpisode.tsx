import { catalogSetSelectedEpisode } from '../../catalog/creators';
import type { EpisodeRecord } from '../../server/types';
import { formatDateToLocal, secondsToTime } from '../../words/dates';
import { replaceNonBreakingSpaces } from '../../words/strings';
import { Icon } from '../icons/Icon';
import { useAppDispatch, useAppSelector } from '../tools';
import { useTranslations } from '../useTranslations';
import { CatalogRow } from './CatalogRow';

export function CatalogSearchEpisode({ episode }: { readonly episode: EpisodeRecord }) {
  const dispatch = useAppDispatch();
  const { podcastExpandEpisode } = useTranslations();
  const language = useAppSelector(({ settings }) => settings.user.language);
  const name = replaceNonBreakingSpaces(episode.Name);
  return (
    <CatalogRow
      label={`${podcastExpandEpisode} ${name}`}
      onClick={() => dispatch(catalogSetSelectedEpisode(episode))}
      imageUrl={episode.ImageUrl}
      name={name}
      author={episode.Podcast ?? ''}
    >
      <span>{formatDateToLocal(episode.Published, language).date}</span>
      <span className="catalog-row-length">
        <Icon icon="fal fa-clock" />
        {secondsToTime(episode.Duration)}
      </span>
    </CatalogRow>
  );
}
