import type { Cases } from '../../core/slice';
import { countNewEpisodes } from '../../library/queries';
import { getPageNumber, joinPages } from '../../server/pages';
import { catalogKeys } from './keys';
import { joinBlocks } from './joining';
import { ended, failed, getStartProps, isAwaited, started, without } from './marks';
import type { CatalogState } from '../types';
import { changePages, changePodcast, getHistoryAndCurrentItem } from './wayBack';

const setSubscribed = (
  catalog: CatalogState,
  { Id, Subscribed }: { readonly Id?: number; readonly Subscribed?: boolean },
): CatalogState => changePodcast(catalog, Id, () => ({ Subscribed }));

/** The store may have changed it although no answer has come: from now on the library tells. */
const withoutSubscribed = (catalog: CatalogState, before: boolean): CatalogState =>
  changePages(catalog, 'selectedPodcast', (page) => {
    const { Subscribed, ...podcast } = page;
    return Subscribed === before ? podcast : page; // the library may not know yet what was followed just now
  });

/** A further page of episodes has come, or has failed to come. */
const withoutLoadingMore = (catalog: CatalogState, podcastId: number | undefined): CatalogState => ({
  ...catalog,
  loadingMore: without(catalog.loadingMore, catalogKeys.podcast(podcastId)),
});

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
  CATALOG_RESET_PODCAST_CATEGORY_PODCASTS(catalog, { payload: { id } }) {
    const { selectedPodcastCategory: category } = catalog;
    if (!category.Podcasts || category.Id !== id) return catalog;
    const Podcasts = { ...category.Podcasts, Items: [] };
    return { ...catalog, selectedPodcastCategory: { ...category, Podcasts } };
  },

  FETCH_PODCASTS_START: started,
  FETCH_PODCASTS_SUCCESS: (catalog, action) => ({
    ...ended(catalog, action),
    ...getHistoryAndCurrentItem(catalog, 'PODCASTS_LIST', action.payload),
    podcasts: action.payload,
  }),
  FETCH_PODCASTS_FAILURE: failed,

  FETCH_PODCAST_CATEGORY_START: (catalog, action) => ({
    ...catalog,
    ...getStartProps(catalog, action, action.meta?.body?.loadingMore),
  }),
  FETCH_PODCAST_CATEGORY_SUCCESS(catalog, action) {
    const { payload: told } = action;
    const { selectedPodcastCategory: held } = catalog;
    const Podcasts = told.Podcasts && joinPages(held.Podcasts, told.Podcasts);
    if (!Podcasts || held.Id !== told.Id || !isAwaited(catalog, action)) return ended(catalog, action);
    const blocks = joinBlocks(held, told, !Podcasts.StartIndex);
    const selectedPodcastCategory = { ...held, ...told, ...blocks, Podcasts, Type: held.Type };
    return {
      ...ended(catalog, action),
      selectedPodcastCategory,
      ...getHistoryAndCurrentItem(catalog, 'PODCASTS', selectedPodcastCategory),
    };
  },
  FETCH_PODCAST_CATEGORY_FAILURE: failed,

  FETCH_PODCAST_START: started,
  FETCH_PODCAST_SUCCESS(catalog, action) {
    const { payload: told } = action;
    const { selectedPodcast: held } = catalog;
    if (held.Id !== told.Id) return ended(catalog, action);
    const CurrentPage = told.Episodes && getPageNumber(told.Episodes);
    const selectedPodcast = { ...held, ...told, CurrentPage, Type: held.Type };
    return {
      ...ended(catalog, action),
      selectedPodcast,
      ...getHistoryAndCurrentItem(catalog, 'PODCAST_DETAIL', selectedPodcast),
    };
  },
  FETCH_PODCAST_FAILURE: failed,

  // the library asks for the same pages
  GET_PODCAST_EPISODES_START(catalog, { meta }) {
    const { podcastId, loadingMore } = meta?.body ?? {};
    if (!loadingMore) return catalog;
    return { ...catalog, loadingMore: { ...catalog.loadingMore, [catalogKeys.podcast(podcastId)]: true } };
  },
  GET_PODCAST_EPISODES_SUCCESS: (catalog, { payload: { Id, Episodes: page, NewEpisodeCount } }) =>
    changePodcast(withoutLoadingMore(catalog, Id), Id, ({ Url, Episodes: held }) => {
      const Episodes = Url ? joinPages(held, page) : undefined; // a page that is still to be loaded gets them then
      return Episodes ? { Episodes, CurrentPage: getPageNumber(Episodes), NewEpisodeCount } : {};
    }),
  GET_PODCAST_EPISODES_FAILURE: (catalog, { meta }) => withoutLoadingMore(catalog, meta?.body?.podcastId),

  PODCAST_SUBSCRIPTION_START: started,
  PODCAST_SUBSCRIPTION_SUCCESS: (catalog, action) => setSubscribed(ended(catalog, action), action.payload),
  PODCAST_SUBSCRIPTION_FAILURE: (catalog, action) => withoutSubscribed(ended(catalog, action), false),
  PODCAST_UNSUBSCRIPTION_SUCCESS: (catalog, { payload }) => setSubscribed(catalog, payload),
  PODCAST_UNSUBSCRIPTION_FAILURE: (catalog) => withoutSubscribed(catalog, true),

  CATALOG_SET_SELECTED_PODCAST_EPISODE_LISTENED: (catalog, { payload: { podcastId, episodeId, listened } }) =>
    changePodcast(catalog, podcastId, ({ Episodes }) => {
      if (!Episodes) return {};
      const Items = Episodes.Items.map((episode) =>
        episode.Id === episodeId ? { ...episode, Listened: listened } : episode,
      );
      return { Episodes: { ...Episodes, Items } };
    }),
  CATALOG_UPDATE_SELECTED_PODCAST_NEW_EPISODE_COUNT: (catalog, { payload: { podcastId, newEpisodeCount } }) =>
    changePodcast(catalog, podcastId, ({ Episodes, NewEpisodeCount }) => ({
      NewEpisodeCount: newEpisodeCount ?? countNewEpisodes(Episodes?.Items) ?? NewEpisodeCount,
    })),
};
