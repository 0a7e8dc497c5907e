import type { Chance } from '../../phone';
import { uniqueId } from '../core/identifiers';
import { aRecord, entriesOf } from '../core/reading';
import type { RootState } from '../core/state';
import type { BookRecord } from '../library/types';
import type { EpisodeRecord } from '../server/types';
import type { SeekType, TimeType } from '../settings/types';
import { formatDateWithMilliseconds } from '../words/dates';
import type { ListenRecord, PlayerState, PodcastPlaylistRecord, SentListenRecord } from './types';

const PODCAST_PLAYLIST = 'PODCAST_PLAYLIST';

export type Asked = { readonly podcastId?: number | null; readonly episodeId?: number } | undefined;

/** Under these names `fetching` holds what has been asked for: the address of an episode, a playlist. */
export const episodeKey = (asked: Asked) => `${asked?.podcastId}${asked?.episodeId}`;
export const playlistKey = (asked: Asked) => `${PODCAST_PLAYLIST}${asked?.podcastId ?? ''}`;
/** Whether it asks for the playlist of one podcast, which starts as soon as it is there. */
export const isPlaylistRequest = (key: string) =>
  key.startsWith(PODCAST_PLAYLIST) && key !== PODCAST_PLAYLIST;

/** Children hear every book at its own speed. */
export const getPlaybackSpeed = ({ kidsMode, settings }: Pick<RootState, 'kidsMode' | 'settings'>): number =>
  kidsMode.isActive ? 1 : settings.user.speed;

/** From where an episode goes on, in seconds: it may have been heard here further than the store knows. */
export const getEpisodePlace = (
  { player }: RootState,
  { Id, LastPosition = 0 }: Pick<EpisodeRecord, 'Id' | 'LastPosition'>,
): number => player.episodePlaces.find((place) => place.Id === Id)?.position ?? LastPosition;

/** The closed records as the store is told them; a position of 0 is a position. */
export const getListensDataForSync = (listensData: readonly ListenRecord[]): SentListenRecord[] =>
  listensData
    .map((record) => ({
      ...record,
      Start: formatDateWithMilliseconds(record.Start),
      Stop: formatDateWithMilliseconds(record.Stop),
    }))
    .filter(
      ({ Start, Stop, StartPosition, StopPosition }) =>
        Start && Stop && typeof StartPosition === 'number' && typeof StopPosition === 'number',
    );

/** Loaded records, each with an identifier: without one the store could never confirm it. */
export const withUids = (records: readonly ListenRecord[], chance: Chance): ListenRecord[] =>
  entriesOf(aRecord<ListenRecord>(), records).map((record) =>
    typeof record.Uid === 'string' && record.Uid ? record : { ...record, Uid: uniqueId(chance) },
  );

export const getSecondsLeft = (duration?: number, position?: number): number | undefined =>
  duration && position && duration >= position ? duration - position : undefined;

/** The whole part of a value, no less and no more than allowed. */
export const allowedMinMax = (value: number, min: number, max: number): number =>
  Math.min(max, Math.max(min, Math.trunc(value)));

/** The marks under a slider, by their value. */
export const timerMinutesToMarks = (minutes: readonly number[]): Record<number, string> =>
  Object.fromEntries(minutes.map((value) => [value, String(value)]));

const perTimeType = (total: number, remaining: number, speed: number): Record<TimeType, number> => ({
  TOTAL: total,
  REMAINING: remaining,
  REMAINING_PER_SPEED: remaining / speed,
});

/** The seconds that the player shows on its right, by what its buttons skip and by what the listener chose. */
export function getDurationByTimeType(
  isBook: boolean,
  duration: number,
  position: number,
  userSpeed: number,
  totalLength = 0,
  remainingLength = 0,
): Record<SeekType, Record<TimeType, number>> {
  const inTrack = perTimeType(duration, Math.max(0, duration - position), userSpeed);
  const inBook = perTimeType(totalLength, Math.max(0, remainingLength), userSpeed);
  return { UNDO_REDO: inTrack, PREV_NEXT: isBook ? inBook : inTrack };
}

/** Within so many seconds of its beginning a step back leaves the track. */
const AT_BEGINNING = 5;

/** Whether a step back leads to the beginning of what plays, and not to the one before. */
export const leadsToBeginning = (
  { fileId, position = 0 }: Pick<PlayerState, 'fileId' | 'position'>,
  book?: BookRecord,
): boolean => position > AT_BEGINNING || (fileId !== null && book?.Files?.[0]?.Id === fileId);

/** Seconds until so many tracks, the loaded one first, have been played. */
export function getSecondsLeftToFiles(
  book: BookRecord | undefined,
  fileId: number,
  position: number,
  filesLeft: number | null | undefined,
): number | undefined {
  if (typeof filesLeft !== 'number') return undefined;
  const length = (book?.Files ?? [])
    .filter(({ Id }) => Id >= fileId && Id < fileId + filesLeft)
    .reduce((sum, { Length }) => sum + (Length || 0), 0);
  return getSecondsLeft(length, position);
}

/** How many episodes of a podcast are still new once this one of the playlist has begun. */
export function getNewEpisodeCountFromPlaylist(
  playlist: PodcastPlaylistRecord | undefined,
  podcastId: number,
  episodeId: number,
): number | undefined {
  const begun = (playlist?.episodes ?? [])
    .filter(({ PodcastId }) => PodcastId === podcastId)
    .findIndex(({ Id, Listened }) => Listened || Id === episodeId);
  return begun < 0 ? undefined : begun;
}
