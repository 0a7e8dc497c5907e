import type { PeriodId, PlusPeriodRecord, PlusSecondsRecord, PlusState, SavedPlus } from './types';

export function getPersistedPlusValues(plus: PlusState): SavedPlus {
  const { addingBookSucceeded: _adding, removingBookSucceeded: _removing, ...saved } = plus;
  return saved;
}

/** What the store has to be told of the seconds listened to: running totals, the earlier period first. */
export function getPlusSeconds(plus: PlusState): PlusSecondsRecord[] {
  const { previousPeriod: previous, currentPeriod, listenedSecondsId, listenedSeconds, syncedSeconds } = plus;
  const seconds = Math.floor(listenedSeconds);
  return [
    ...(previous.id && !previous.synced
      ? [{ PeriodId: previous.id, Seconds: Math.floor(previous.listenedSeconds) }]
      : []),
    ...(currentPeriod.id && listenedSecondsId && seconds !== syncedSeconds
      ? [{ PeriodId: listenedSecondsId, Seconds: seconds }]
      : []),
  ];
}

const isValid = ({ validFrom, validTo }: PlusPeriodRecord, now: number): boolean =>
  Boolean(validFrom && validTo) && Number(validFrom) <= now && now < Number(validTo);

/** The period that runs now, as far as the store has told of it. */
export const getRunningPeriod = (
  { currentPeriod, nextPeriod }: PlusState,
  now: number,
): PlusPeriodRecord | undefined => [currentPeriod, nextPeriod].find((period) => isValid(period, now));

/** The period that has begun since the store told of it, unless it is being counted already. */
export const beginningPeriod = (plus: PlusState, now: number): PeriodId | null =>
  plus.isRunningSubscription &&
  !isValid(plus.currentPeriod, now) &&
  isValid(plus.nextPeriod, now) &&
  plus.listenedSecondsId !== plus.nextPeriod.id
    ? plus.nextPeriod.id
    : null;
