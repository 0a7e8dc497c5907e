import type { Cases } from '../core/slice';
import type { CatalogState } from './types';

/** The pages of podcasts and their episodes. */
export const podcastCases: Cases<CatalogState> = {
  CATALOG_SET_SELECTED_PODCAST_CATEGORY: (catalog, { payload: { id, name, url } }) => ({
    ...catalog,
    selectedPodcastCategory: { Id: id, Name: name, Url: url, Type: 'PodcastCategory' },
  }),
  CATALOG_SET_SELECTED_PODCAST: (catalog, { payload: { id, name } }) => ({
    ...catalog,
    selectedPodcast: { Id: id, Name: name, Type: 'Podcast' },
  }),
  CATALOG_SET_SELECTED_EPISODE: (catalog, { payload: { episode, podcastId } }) => ({
    ...catalog,
    selectedEpisode: podcastId ? { ...episode, PodcastId: podcastId } : episode,
  }),
  CATALOG_PODCASTS_SORT_CHANGE: (catalog, { payload: { type } }) => ({ ...catalog, podcastSort: type }),

  CATALOG_RESET_PODCASTS: (catalog) => ({ ...catalog, podcasts: {} }),
  CATALOG_RESET_PODCAST: (catalog) => ({ ...catalog, selectedPodcast: {} }),
  CATALOG_RESET_PODCAST_CATEGORY: (catalog, { payload: { id } }) =>
    catalog.selectedPodcastCategory.Id === id ? { ...catalog, selectedPodcastCategory: {} } : catalog,
  CATALOG_RESET_EPISODE: (catalog, { payload: { id } }) =>
    catalog.selectedEpisode.Id === id ? { ...catalog, selectedEpisode: {} } : catalog,
};
