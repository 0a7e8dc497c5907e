/*
 * Answers podcast actions with a new library state. Each request marks its podcast id or key in a
 * set at the start and takes the mark away on success or failure, so the sets tell what is under
 * way. Fetched episode pages are joined to those already held, and the remaining cases patch a
 * single podcast.
 */
import type { Cases } from '../core/slice';
import { getPageNumber, joinPages } from '../server/pages';
import { change, changePodcast } from './books/changes';
import { updateNewEpisodeCount } from './queries';
import type { LibraryState } from './types';

/**
 * Copies the set first, so the earlier state stays untouched. Without a mark the copy has the same
 * content.
 */
function marked<T>(marks: ReadonlySet<T>, mark: T | undefined, isOn: boolean): ReadonlySet<T> {
  const changed = new Set(marks);
  if (mark !== undefined) changed[isOn ? 'add' : 'delete'](mark);
  return changed;
}
const unsubscribing = (library: LibraryState, podcastId: number | undefined, isOn: boolean) => ({
  ...library,
  unsubscribing: marked(library.unsubscribing, podcastId, isOn),
});
const fetchingEpisodes = (library: LibraryState, key: string | undefined, isOn: boolean) => ({
  ...library,
  fetchingEpisodes: marked(library.fetchingEpisodes, key, isOn),
});

export const podcastCases: Cases<LibraryState> = {
  LIBRARY_SET_PODCAST_STATE: (library, { payload: { podcastId, state } }) =>
    changePodcast(library, podcastId, () => state),
  PODCAST_UNSUBSCRIPTION_START: (library, { meta }) => unsubscribing(library, meta?.body?.podcastId, true),
  // The mark goes by the id in the request's body, the podcast by the Id in the answer.
  PODCAST_UNSUBSCRIPTION_SUCCESS: (library, { payload, meta }) => ({
    ...unsubscribing(library, meta?.body?.podcastId, false),
    podcasts: library.podcasts.filter(({ Id }) => Id !== payload.Id),
  }),
  PODCAST_UNSUBSCRIPTION_FAILURE: (library, { meta }) => unsubscribing(library, meta?.body?.podcastId, false),
  GET_PODCAST_EPISODES_START: (library, { meta }) => fetchingEpisodes(library, meta?.key, true),
  // The mark is cleared on the library that changePodcast is given, so the joined page and the end
  // of the fetch arrive in one new state.
  GET_PODCAST_EPISODES_SUCCESS: (library, { payload: { Id, Episodes: page, NewEpisodeCount }, meta }) =>
    changePodcast(fetchingEpisodes(library, meta?.key, false), Id, (podcast) => {
      const held = {
        Items: podcast.Episodes ?? [],
        StartIndex: podcast.StartIndex ?? 0,
        PageSize: podcast.PageSize ?? 0,
        TotalCount: podcast.EpisodeCount ?? 0,
      };
      const joined = joinPages(held, page);
      // A page that can't be joined gives an empty patch, so even its NewEpisodeCount is not taken
      // over. Page 1 asked for before page 0 is such a case.
      if (!joined) return {};
      const { Items, StartIndex, PageSize, TotalCount } = joined;
      return {
        Episodes: Items,
        EpisodeCount: TotalCount,
        StartIndex,
        PageSize,
        CurrentPage: getPageNumber(joined),
        NewEpisodeCount,
      };
    }),
  GET_PODCAST_EPISODES_FAILURE: (library, { meta }) => fetchingEpisodes(library, meta?.key, false),
  // The undefined values are read as 0 when the next page comes, so joining starts again from an
  // empty list.
  LIBRARY_RESET_PODCAST_EPISODES: (library, { payload: { podcastId } }) =>
    changePodcast(library, podcastId, () => ({
      Episodes: [],
      EpisodeCount: undefined,
      StartIndex: undefined,
      PageSize: undefined,
      CurrentPage: undefined,
    })),
  LIBRARY_SET_PODCAST_EPISODE_LISTENED: (library, { payload: { podcastId, episodeId, listened } }) =>
    changePodcast(library, podcastId, ({ Episodes = [] }) => ({
      Episodes: change(
        Episodes,
        ({ Id }) => Id === episodeId,
        (episode) => ({ ...episode, Listened: listened }),
      ),
    })),
  LIBRARY_UPDATE_PODCAST_NEW_EPISODE_COUNT: (library, { payload: { podcastId, newEpisodeCount } }) => ({
    ...library,
    podcasts: library.podcasts.map((podcast) => updateNewEpisodeCount(podcast, podcastId, newEpisodeCount)),
  }),
};
