import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import { getPersistedPlusValues, getPlusSeconds } from './queries';
import { plus } from './slice';
import type { PlusSecondsRecord, PlusState } from './types';

const now = new Date(2040, 2, 5);
const run = (state: PlusState | undefined, type: string, payload?: unknown, meta?: unknown) =>
  plus(state, { type, payload, meta } as Action, now);

const period = (Id: number, ListenedSeconds = 0) => ({
  Id,
  ListenedSeconds,
  ValidFrom: '2040-03-01T00:00:00Z',
  ValidTo: '2040-04-01T00:00:00Z',
});
const synchronized = (
  state: PlusState | undefined,
  PlusInfo: object | undefined,
  sent: readonly PlusSecondsRecord[] = [],
  PlusSeconds: object[] = sent.map(({ PeriodId }) => ({ PeriodId, Synced: true })),
) =>
  run(
    state,
    'SYNCHRONIZATION_SUCCESS',
    { PlusInfo, Sync: { PlusSeconds } },
    { body: { Sync: { Listen: { PlusSeconds: sent } } } },
  );
const listen = (state: PlusState, seconds: number) =>
  run(state, 'ADD_LISTENED_SECONDS', { startPosition: 10, stopPosition: 10 + seconds });

const march = synchronized(undefined, { IsRunning: true, CurrentPeriod: period(3, 600) });
const running = { IsRunning: true, CurrentPeriod: period(4) };

test('whole seconds are told when there are new ones', () => {
  expect(getPlusSeconds(march)).toEqual([]);
  expect(getPlusSeconds(listen(march, 0.9))).toEqual([]);
  const heard = listen(listen(march, 0.9), 0.3);
  expect(getPlusSeconds(heard)).toEqual([{ PeriodId: 3, Seconds: 601 }]);
  expect(listen(heard, Number.NaN)).toBe(heard);

  const sent = getPlusSeconds(heard);
  const reply = { PlusSeconds: [{ PeriodId: 3, Synced: true }] };
  const told = run(heard, 'SYNC_LISTENS_DATA_SUCCESS', reply, { body: { PlusSeconds: sent } });
  expect(getPlusSeconds(told)).toEqual([]);
  expect(run(heard, 'PLUS_INFO_RECEIVED', { PeriodId: 3, Seconds: 0 })).toMatchObject({ listenedSeconds: 0 });
  expect(run(heard, 'PLUS_INFO_RECEIVED', { PeriodId: 2, Seconds: 0 })).toBe(heard);
});

test.each([
  ['the next one has begun', running, 4],
  ['the subscription has ended', { IsRunning: false, CurrentPeriod: null }, null],
])('the count of a period is told until the store has it, after %s', (_name, info, listenedSecondsId) => {
  const heard = listen(march, 50.5);
  const changed = synchronized(heard, info);
  expect(changed).toMatchObject({ listenedSecondsId, listenedSeconds: 0 });
  const due = [{ PeriodId: 3, Seconds: 650 }];
  expect(getPlusSeconds(changed)).toEqual(due);

  expect(getPlusSeconds(synchronized(changed, info, [], []))).toEqual(due); // that request had not carried it
  expect(getPlusSeconds(synchronized(changed, info, due))).toEqual([]);
  expect(synchronized(changed, info, due, []).previousPeriod.id).toBeNull();
});

test('seconds heard after the report had left are told although the period has ended meanwhile', () => {
  const sent = getPlusSeconds(listen(march, 10));
  const later = run(listen(march, 30), 'RESET_LISTENED_SECONDS', {
    listenedSecondsId: 4,
    previousListenedSecondsId: 3,
    previousListenedSeconds: 630,
  });
  expect(getPlusSeconds(synchronized(later, running, sent))).toEqual([{ PeriodId: 3, Seconds: 630 }]);
});

test('a reply without the subscription leaves it, and a restart brings it back', () => {
  expect(synchronized(march, undefined)).toBe(march);
  const saved: unknown = JSON.parse(JSON.stringify(getPersistedPlusValues(march)));
  expect(run(undefined, 'APP_STARTED', { plus: saved })).toEqual(march);
  expect(run(march, 'APP_STARTED', { plus: {} })).toEqual(run(march, 'USER_PRE_LOGOUT_COMPLETED'));
});
