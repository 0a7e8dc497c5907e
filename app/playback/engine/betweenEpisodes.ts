import { untilThere } from '../../core/untilThere';
import { errorNotice } from '../../notices/actions';
import { warningNetworkNotAllowed, warningNetworkNotAvailable } from '../../server/actions';
import { getConnectionType, GPRS, NONE } from '../../server/connection';
import { playerCommandPause, playerCommandStartPodcastEpisode } from '../actions';
import { playerCommandTryAgain, playerSetState } from '../creators';
import { episodeKey } from '../queries';
import { getEpisodePlayUrl } from '../requests';
import type { EpisodeDataRecord, PlayerState } from '../types';
import { setState, type Engine } from './engine';

// What is to play and does not sound yet: the next episode of a row, and one that has broken off.

/** For so long, in ms, what has broken off is tried again. */
const PATIENCE = 60_000;
/** A sound that breaks off so many seconds from where it last did was well meanwhile. */
const FURTHER = 1;
const NOTICE = 3000; // ms

/** The episode of a playlist that is about to play, else the one that does. */
export const getWantedEpisode = ({ episodeData, episodeId }: PlayerState) =>
  episodeData.inPlaylist ? episodeData.episodeId : episodeId;

export const isOffline = ({ tools }: Engine): boolean => getConnectionType(tools.phone.network) === NONE;

/** Whether the loaded sound is over, or gone. */
export const isOver = ({ media }: Engine): boolean => !media || media.ended;

/** Whether a stream may be played over the present connection; a refusal is told. */
export function canStream({ dispatch, getState, tools }: Engine): boolean {
  const connection = getConnectionType(tools.phone.network);
  if (connection === NONE) {
    dispatch(warningNetworkNotAvailable());
    dispatch(errorNotice('mobileNoNetwork', NOTICE));
    return false;
  }
  if (connection === GPRS && !getState().settings.user.useGprs) {
    dispatch(warningNetworkNotAllowed());
    dispatch(errorNotice('mobileNotAllowed', NOTICE));
    return false;
  }
  return true;
}

/** Once it has been tried long enough the player rests, unless the next episode is on its way. Gives whether it does. */
export function restAtLast({ cut, dispatch, getState, tools }: Engine): boolean {
  const { episodeData, fetching } = getState().player;
  const isLongEnough = cut !== null && tools.phone.clock.now() > cut.until;
  const rests = isLongEnough && !fetching[episodeKey(episodeData)];
  if (rests) dispatch(playerCommandPause());
  return rests;
}

/** Soon and often, since somebody is listening. */
const goOnOnceConnected = untilThere(({ player }) => Boolean(player.isCut), playerCommandTryAgain, 1, 5);

/** From now on it is tried for a while to go on. */
function beginTrying(engine: Engine): void {
  const { clock } = engine.tools.phone;
  const at = engine.media?._position ?? 0;
  const cut: Engine['cut'] = { at, until: clock.now() + PATIENCE, isTold: false };
  engine.cut = cut;
  clock.after(PATIENCE, () => {
    cut.until = 0; // whatever the clock says: it may have been set back
    if (engine.cut === cut && engine.getState().player.isCut) restAtLast(engine);
  });
}

function standStill(engine: Engine): void {
  const { cut, dispatch } = engine;
  if (cut && !cut.isTold) dispatch(errorNotice('mobileNoNetwork', NOTICE));
  if (cut) cut.isTold = true;
  setState(engine, true, true);
  dispatch(goOnOnceConnected());
}

/** What plays stands where it is, until there is a network again or the listener wants it. */
export function waitForNetwork(engine: Engine): void {
  if (engine.getState().player.isCut) return void restAtLast(engine);
  beginTrying(engine);
  standStill(engine);
}

/** The sound has broken off. A phone without a line often says that it has one: so the first try is due at once. */
export function goOnAfterBreak(engine: Engine): void {
  const { cut, dispatch, media } = engine;
  if (cut && Math.abs((media?._position ?? 0) - cut.at) < FURTHER)
    return void (restAtLast(engine) || standStill(engine));
  beginTrying(engine);
  if (isOffline(engine)) standStill(engine);
  else dispatch(playerCommandTryAgain());
}

/** A pause, or what counts as one, holds the next episode back. Gives whether there is one. */
export function holdNext({ dispatch, getState }: Engine): boolean {
  const { episodeData } = getState().player;
  if (!episodeData.inPlaylist) return false;
  dispatch(playerSetState({ episodeData: { ...episodeData, isHeld: true } }));
  return true;
}

/**
 * Play means the next episode once it has been held back, or when the one before is over. Gives whether that is all:
 * otherwise what is loaded is to sound, if only until the next one is there.
 */
export function playNext(engine: Engine): boolean {
  const { dispatch, getState, media } = engine;
  const { fetching, isCut, ...player } = getState().player;
  const next = player.episodeData as EpisodeDataRecord;
  const isBetween = isOver(engine);
  if (!next.inPlaylist || !(next.isHeld || isBetween)) return false;
  dispatch(playerSetState({ episodeData: { ...next, isHeld: false } }));
  if (isBetween) setState(engine, true, isCut);
  if (next.playUrl) dispatch(playerCommandStartPodcastEpisode());
  else if (!fetching[episodeKey(next)]) dispatch(getEpisodePlayUrl(next.episodeId, next.podcastId));
  const hasBegun = engine.media !== media;
  return isBetween || hasBegun;
}
