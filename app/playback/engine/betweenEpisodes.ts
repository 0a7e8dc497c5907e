import { untilThere } from '../../core/untilThere';
import { errorNotice } from '../../notices/actions';
import { getConnectionType, NONE } from '../../server/connection';
import { playerCommandPause, playerCommandPlay, playerCommandStartPodcastEpisode } from '../actions';
import { playerSetState } from '../creators';
import { episodeKey } from '../queries';
import { getEpisodePlayUrl } from '../requests';
import type { EpisodeDataRecord, PlayerState } from '../types';
import { setState, type Engine } from './engine';

// What lies between two episodes of a row: the next one is chosen, but does not sound yet.

/** So long after the network has gone the row goes on by itself, in ms. */
const PATIENCE = 60_000;

const goOnOnceConnected = untilThere(
  ({ player }) => Boolean(player.isCut),
  () => playerCommandPlay(),
);

/** The episode of a playlist that is about to play, else the one that does. */
export const getWantedEpisode = ({ episodeData, episodeId }: PlayerState) =>
  episodeData.inPlaylist ? episodeData.episodeId : episodeId;

export const isOffline = ({ tools }: Engine): boolean => getConnectionType(tools.phone.network) === NONE;

/** Whether the loaded sound is over, or gone. */
export const isOver = ({ media }: Engine): boolean => !media || media.ended;

/** What plays stands where it is, until there is a network again or the listener wants it. */
export function waitForNetwork(engine: Engine): void {
  const { dispatch, getState, tools } = engine;
  if (getState().player.isCut) return;
  dispatch(errorNotice('mobileNoNetwork', 3000));
  setState(engine, true, true);
  dispatch(goOnOnceConnected());
  const cut = (engine.cut = {});
  tools.phone.clock.after(PATIENCE, () => {
    if (engine.cut === cut && getState().player.isCut) dispatch(playerCommandPause());
  });
}

/** A pause, or what counts as one, holds the next episode back. Gives whether there is one. */
export function holdNext({ dispatch, getState }: Engine): boolean {
  const { episodeData } = getState().player;
  if (!episodeData.inPlaylist) return false;
  dispatch(playerSetState({ episodeData: { ...episodeData, isHeld: true } }));
  return true;
}

/** Play means the next episode once it has been held back, or when the one before is over. */
export function playNext(engine: Engine): boolean {
  const { dispatch, getState } = engine;
  const { fetching, isCut, ...player } = getState().player;
  const next = player.episodeData as EpisodeDataRecord;
  if (!next.inPlaylist || !(next.isHeld || isOver(engine))) return false;
  dispatch(playerSetState({ episodeData: { ...next, isHeld: false } }));
  setState(engine, true, isCut);
  if (next.playUrl) dispatch(playerCommandStartPodcastEpisode());
  else if (!fetching[episodeKey(next)]) dispatch(getEpisodePlayUrl(next.episodeId, next.podcastId));
  return true;
}
