import type { ActionMeta } from '../core/actions';
import { aList, aNumber, aRecord, entriesOf } from '../core/reading';
import type { Cases } from '../core/slice';
import type { RootState } from '../core/state';
import { isSignedIn } from '../server/headers';
import { isRefusal } from '../server/refusals';
import type { EpisodeRecord } from '../server/types';
import type { EpisodePlace, PlayerState, SavedPlace } from './types';

type Places = readonly EpisodePlace[];

/** So many places are kept on disk that the store has not taken. */
const KEPT = 30;
/** So many lists may be on their way. Of some nobody hears the end. */
const LISTS = 20;

/** The store hears of whole seconds. */
const isSameSecond = (one: number, other: number) => Math.floor(one) === Math.floor(other);

const ofStore = (Id: number, position: number): EpisodePlace => ({
  Id,
  position,
  ours: [position],
  status: 'TAKEN',
});

/** An episode is chosen: what the store knows of it now is what it goes on from. */
export const beginPlace = (places: Places, id: number, lastPosition = 0): Places =>
  places.some(({ Id }) => Id === id) ? places : [ofStore(id, lastPosition), ...places];

function movePlace(places: Places, id: number, position: number): Places {
  const known = places.find(({ Id }) => Id === id) ?? ofStore(id, 0);
  const status = isSameSecond(known.position, position) ? known.status : 'OPEN';
  return [{ ...known, position, status }, ...places.filter(({ Id }) => Id !== id)];
}

/** The store may take a place that is sent, even if its answer gets lost. */
const send = (place: EpisodePlace, second: number): EpisodePlace => ({
  ...place,
  ours: [...place.ours.filter((other) => other !== second), second],
  status: isSameSecond(place.position, second) ? 'SENT' : place.status,
});

const take = (
  { ours, status, ...place }: EpisodePlace,
  second: number,
  olderLists: PlayerState['askedLists'],
): EpisodePlace => ({
  ...place,
  olderLists,
  ours: ours.slice(Math.max(0, ours.indexOf(second))),
  status: status === 'SENT' ? 'TAKEN' : status,
});

/** The store has named an episode's place. One that has not come from here is that of another device, and counts. */
function compare(place: EpisodePlace, { LastPosition }: EpisodeRecord): EpisodePlace {
  const stored = LastPosition ?? 0;
  if (place.status === 'OPEN') return place;
  if (!place.ours.includes(stored)) return LastPosition === undefined ? place : ofStore(place.Id, stored);
  if (isSameSecond(place.position, stored)) return { ...place, ours: [stored], status: 'TAKEN' };
  return place.status === 'UNSURE' ? { ...place, status: 'LEFT' } : place;
}

const change = (player: PlayerState, to: (place: EpisodePlace) => EpisodePlace): PlayerState => ({
  ...player,
  episodePlaces: player.episodePlaces.map(to),
});

const askForList = (player: PlayerState, { meta }: { readonly meta?: ActionMeta }) => ({
  ...player,
  askedLists: [...player.askedLists.slice(1 - LISTS), meta?.body],
});

/** A list may be older than the place that the store has taken from here meanwhile. */
function withStorePlaces(
  player: PlayerState,
  meta: ActionMeta | undefined,
  episodes: readonly EpisodeRecord[] = [],
): PlayerState {
  if (!player.episodePlaces.length) return player;
  const told = new Map(episodes.map((episode) => [episode.Id, episode]));
  return change(player, (place) => {
    const episode = told.get(place.Id);
    return episode && !place.olderLists?.includes(meta?.body) ? compare(place, episode) : place;
  });
}

/** Whoever has signed in may have been elsewhere in the episodes heard before. */
const doubt = (player: PlayerState) => change(player, (place) => ({ ...place, status: 'UNSURE' }));

/** Where episodes were left, until the store has it. */
export const placeCases: Cases<PlayerState> = {
  PLAYER_MOVE_EPISODE_PLACE: (player, { payload: { episodeId, position } }) => ({
    ...player,
    episodePlaces: movePlace(player.episodePlaces, episodeId, position),
  }),
  PLAYER_LEAVE_EPISODE: (player) =>
    change(player, (place) => (place.status === 'OPEN' ? { ...place, status: 'LEFT' } : place)),

  SYNC_EPISODE_POSITION_START: (player, { meta }) => ({
    ...change(player, (place) =>
      place.Id === meta?.body?.episodeId ? send(place, meta.body.position) : place,
    ),
    syncing: true,
  }),
  SYNC_EPISODE_POSITION_SUCCESS: (player, { meta }) => ({
    ...change(player, (place) => {
      if (place.Id === meta?.body?.episodeId) return take(place, meta.body.position, player.askedLists);
      return place.status === 'MISSED' ? { ...place, status: 'LEFT' } : place; // it can be reached again
    }),
    syncing: false,
  }),
  SYNC_EPISODE_POSITION_FAILURE: (player, { payload: { error }, meta }) => ({
    ...change(player, (place) =>
      place.Id === meta?.body?.episodeId && place.status === 'SENT'
        ? { ...place, status: isRefusal(error) ? 'UNSURE' : 'MISSED' }
        : place,
    ),
    syncing: false,
  }),

  USER_LOGIN_SUCCESS: doubt,
  USER_OAUTH_LOGIN_SUCCESS: doubt,
  GET_PODCAST_EPISODES_START: askForList,
  FETCH_PODCAST_START: askForList,
  CATALOG_INSTANT_SEARCH_START: askForList,
  GET_PODCAST_EPISODES_SUCCESS: (player, { payload, meta }) =>
    withStorePlaces(player, meta, payload.Episodes.Items),
  FETCH_PODCAST_SUCCESS: (player, { payload, meta }) =>
    withStorePlaces(player, meta, payload.Episodes?.Items),
  CATALOG_INSTANT_SEARCH_SUCCESS: (player, { payload, meta }) =>
    withStorePlaces(player, meta, payload.Episodes),
};

/** Whether the store does not know yet where an episode was left. */
export const hasUntoldPlace = ({ player, user }: RootState): boolean =>
  isSignedIn(user) &&
  player.episodePlaces.some(({ status }) => status === 'LEFT' || status === 'SENT' || status === 'MISSED');

/** What the file holds: only places that the store may not have. */
export const getPlacesToSave = ({ episodePlaces }: PlayerState): readonly SavedPlace[] =>
  episodePlaces
    .filter(({ status }) => status !== 'TAKEN')
    .slice(0, KEPT)
    .map(({ Id, position, ours }) => ({ Id, position, ours }));

const aSavedPlace = aRecord<SavedPlace>({ Id: aNumber, position: aNumber, ours: aList(aNumber) });
export const readPlaces = (saved: readonly SavedPlace[]): Places =>
  entriesOf(aSavedPlace, saved).map((place) => ({ ...place, status: 'UNSURE' }));
