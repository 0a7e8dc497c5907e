import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import { getCurrentListenDataEndDependencies, getPodcastPlaylistDependencies } from '../rules/playback';
import { aSyncAnswer } from '../synchronization/reading';
import { isValidListenData, getListenPositionEnd, getListenPositionTrackEnd } from './listening';
import { getListensDataForSync, withUids } from './queries';
import { aListensReply } from './reading';
import { player } from './slice';
import type { PlayerState } from './types';

const now = new Date(2040, 2, 5, 23, 30, 1, 250);
const run = (state: PlayerState | undefined, type: string, payload?: unknown, body?: unknown) =>
  player(state, { type, payload, meta: { body } } as unknown as Action, now);

const initial = run(undefined, 'NOTHING');
const begin = (state: PlayerState, uid: string, more: object = {}) =>
  run(state, 'PLAYER_ADD_CURRENT_LISTEN_DATA_START', {
    uid,
    bookId: 1,
    fileId: 2,
    position: 100,
    rate: 1.5,
    ...more,
  });
const end = (state: PlayerState, position: number) =>
  run(state, 'PLAYER_ADD_CURRENT_LISTEN_DATA_END', { position, trackEnd: false });
const uids = ({ listensData }: PlayerState) => listensData.map(({ Uid }) => Uid);
const followUps = (state: PlayerState) =>
  getCurrentListenDataEndDependencies({ player: state } as never)
    .map((create) => create({ player: state } as never))
    .filter(Boolean)
    .map((next) => (typeof next === 'function' ? 'upload' : (next as Action).type));

test.each([
  { heard: 'half a minute', position: 130, kept: [130] },
  { heard: 'nothing', position: 100, kept: [] },
  { heard: 'nothing, by a rounded place', position: 99.95, kept: [] },
  { heard: 'a stretch after a step back', position: 99.8, kept: [99.8] },
])('a pause after $heard keeps $kept', ({ position, kept }) => {
  const paused = end(begin(initial, 'a'), position);
  expect(paused.listensData.map(({ StopPosition }) => StopPosition)).toEqual(kept);
  expect(paused.currentListenData).toBeNull();
});

test('seconds of the subscription are counted once, and only when the stretch has ended', () => {
  const playing = begin(initial, 'a', { plus: true });
  expect(followUps(playing)).toEqual(['upload']);
  expect(run(playing, 'ADD_LISTENED_SECONDS').currentListenData?.Uid).toBe('a');

  const paused = end(playing, 160);
  expect(followUps(paused)).toEqual(['ADD_LISTENED_SECONDS', 'upload']);
  expect(followUps(run(paused, 'ADD_LISTENED_SECONDS'))).toEqual(['upload']);
});

test('a track that is reported as running twice is one stretch, another track is a second one', () => {
  const playing = begin(begin(initial, 'a'), 'b', { position: 120 });
  expect(uids(playing)).toEqual(['a']);
  const next = begin(playing, 'c', { fileId: 3, position: 0 });
  expect(uids(end(next, 10))).toEqual(['a', 'c']);
  expect(end(next, 10).listensData.map(({ StopPosition }) => StopPosition)).toEqual([undefined, 10]);
});

test('only what the store confirms by name leaves the phone', () => {
  const heard = ['a', 'b', 'c'].reduce((state, uid) => end(begin(state, uid), 130), initial);
  const answers: [string, unknown, string[]][] = [
    ['SYNCHRONIZATION_SUCCESS', {}, ['a', 'b', 'c']],
    ['SYNCHRONIZATION_SUCCESS', { Sync: { Listen: [{ Uid: 'b', Synced: true }, null] } }, ['a', 'c']],
    ['SYNC_LISTENS_DATA_SUCCESS', { Listens: 'no list' }, ['a', 'b', 'c']],
    [
      'SYNC_LISTENS_DATA_SUCCESS',
      {
        Listens: [
          { Uid: 'a', Synced: true },
          { Uid: 'b', Synced: false },
        ],
      },
      ['b', 'c'],
    ],
  ];
  for (const [type, reply, left] of answers) {
    const read = type === 'SYNCHRONIZATION_SUCCESS' ? aSyncAnswer : aListensReply;
    expect(uids(run(heard, type, read(reply)))).toEqual(left);
  }
  expect(run(heard, 'USER_PRE_LOGOUT_COMPLETED')).toEqual(initial);
});

test('a saved record comes back, gets a name for good, and is told in local time once it has ended', () => {
  const saved = JSON.parse(JSON.stringify(end(begin(initial, 'a', { position: 0 }), 9).listensData));
  const chance = { bytes: (count: number) => new Uint8Array(count) };
  const listen = withUids([{ ...saved[0], Uid: 7 }, null, { BookId: 2, Uid: 'open' }] as never, chance);
  const { listensData } = run(undefined, 'APP_STARTED', { listen, playback: {} });
  expect(listensData[0]).toMatchObject({ Uid: 'A'.repeat(21), Start: now, Stop: now });
  expect(getListensDataForSync(listensData)).toEqual([
    expect.objectContaining({ Uid: 'A'.repeat(21), StartPosition: 0, Stop: '2040-03-05 23:30:01.250' }),
  ]);
});

test.each([
  { case: 'at 1.5 times speed', rate: 1.5, moved: 145, length: 3000, plausible: true },
  { case: 'a little less than the clock says', rate: 1.5, moved: 144, length: 3000, plausible: false },
  { case: 'at the lowest speed', rate: 0.5, moved: 50, length: 3000, plausible: true },
  { case: 'slower than the app can play', rate: 0.49, moved: 49, length: 3000, plausible: false },
  { case: 'faster than the app can play', rate: 3.01, moved: 301, length: 3000, plausible: false },
  { case: 'longer than the track', rate: 1, moved: 100, length: 89, plausible: false },
])('100 seconds heard $case: $plausible', ({ rate, moved, length, plausible }) => {
  const start = new Date(0);
  expect(isValidListenData(start, new Date(100_000), 20, 20 + moved, rate, length)).toBe(plausible);
});

test('a stretch ends at the best known place, never before its beginning', () => {
  expect(getListenPositionEnd(130, 0, 120, 100)).toBe(130);
  expect(getListenPositionEnd(-1, 90, 120, 100)).toBe(120);
  expect(getListenPositionEnd(-1, 90, 0, 100)).toBe(100);
  expect(getListenPositionTrackEnd(0, 0, 0, 600, 100)).toBe(600);
});

test('late answers leave what plays alone', () => {
  const chosen = run({ ...initial, playUrl: 'playing' }, 'PLAYER_SET_EPISODE_DATA', {
    episodeId: 3,
    podcastId: 1,
  });
  const address = (episodeId: number) =>
    run(chosen, 'GET_EPISODE_PLAY_URL_SUCCESS', { PlayUrl: 'new' }, { episodeId, podcastId: 1 });
  expect(address(2)).toMatchObject({ playUrl: 'playing', episodeData: chosen.episodeData });
  expect(address(3)).toMatchObject({ playUrl: 'playing', episodeData: { playUrl: 'new' } });

  const answer = (state: PlayerState, Id: number, podcastId?: number) => {
    const asked = run(state, 'GET_PODCAST_PLAYLIST_START', undefined, { podcastId });
    return run(asked, 'GET_PODCAST_PLAYLIST_SUCCESS', { Episodes: [{ Id }] }, { podcastId });
  };
  const playlist = (state: PlayerState, podcastId?: number) => {
    const answered = answer(state, 1, podcastId);
    return {
      ...answered.podcastPlaylist,
      starts: getPodcastPlaylistDependencies({ player: answered } as never).length,
    };
  };
  const ofOne = answer(initial, 5, 1);
  expect(playlist({ ...ofOne, loaded: true })).toMatchObject({
    podcastId: 1,
    episodes: [{ Id: 5 }],
    starts: 0,
  });
  expect(playlist(initial)).toMatchObject({ episodes: [{ Id: 1 }], starts: 0 });
  expect(playlist(ofOne, 2)).toMatchObject({ podcastId: 2, starts: 1 });
});
