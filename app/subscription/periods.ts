import { isRecord } from '../core/json';
import { parseDate } from '../words/dates';
import type {
  PeriodId,
  PlusInfo,
  PlusPeriodRecord,
  PlusSecondsAnswer,
  PlusSecondsRecord,
  PlusState,
  PreviousPeriod,
  ReceivedPeriod,
  SavedPlus,
} from './types';

export const noPeriod: PlusPeriodRecord = { id: null, validFrom: null, validTo: null };
export const noPreviousPeriod: PreviousPeriod = { id: null, listenedSeconds: 0 };

const revived = (period: PlusPeriodRecord | undefined): PlusPeriodRecord => ({
  ...noPeriod,
  ...period,
  validFrom: parseDate(period?.validFrom),
  validTo: parseDate(period?.validTo),
});

/** The subscription as the saved file holds it, its dates made dates again. */
export const parsePlusDate = (saved: Partial<SavedPlus> | undefined): Partial<SavedPlus> => ({
  ...(isRecord(saved) ? saved : {}),
  currentPeriod: revived(saved?.currentPeriod),
  nextPeriod: revived(saved?.nextPeriod),
  previousPeriod: saved?.previousPeriod ?? noPreviousPeriod,
});

const received = (period: ReceivedPeriod | null | undefined): PlusPeriodRecord =>
  period?.Id
    ? { id: period.Id, validFrom: parseDate(period.ValidFrom), validTo: parseDate(period.ValidTo) }
    : noPeriod;

type Sent = readonly PlusSecondsRecord[] | undefined;
type Answered = readonly PlusSecondsAnswer[] | undefined;

const ofPeriod = <T extends { readonly PeriodId: PeriodId }>(
  list: readonly T[] | undefined,
  id: PeriodId | null,
): T | undefined => (id ? list?.find(({ PeriodId }) => PeriodId === id) : undefined);

/** The count that the store has taken, as far as this answer tells. */
export const confirmedSeconds = (sent: Sent, answered: Answered, plus: PlusState): number =>
  (ofPeriod(answered, plus.listenedSecondsId)?.Synced && ofPeriod(sent, plus.listenedSecondsId)?.Seconds) ||
  plus.syncedSeconds;

/** The earlier period after an answer; one that was sent and is not answered is of no use to the store. */
export function answeredPreviousPeriod(
  sent: Sent,
  answered: Answered,
  { previousPeriod }: PlusState,
): PreviousPeriod {
  const told = ofPeriod(sent, previousPeriod.id);
  const answer = ofPeriod(answered, previousPeriod.id);
  if (!answer) return told ? noPreviousPeriod : previousPeriod;
  // the period may have ended, with more seconds, while its answer was out
  const complete = !told || told.Seconds === Math.floor(previousPeriod.listenedSeconds);
  return { ...previousPeriod, synced: Boolean(answer.Synced) && complete };
}

/** Periods and counts after a synchronization: the store's, and the count of a period that has ended. */
export function getPlusStateValuesAfterSync(
  { IsRunning, CurrentPeriod, NextPeriod }: PlusInfo,
  sent: Sent,
  answered: Answered,
  plus: PlusState,
): Omit<SavedPlus, 'isRunningSubscription'> {
  const { listenedSecondsId, listenedSeconds } = plus;
  const confirmed = confirmedSeconds(sent, answered, plus);
  const currentPeriod = received(CurrentPeriod);
  const values = {
    currentPeriod,
    nextPeriod: received(NextPeriod),
    previousPeriod: answeredPreviousPeriod(sent, answered, plus),
    listenedSecondsId,
    listenedSeconds,
    syncedSeconds: confirmed,
  };
  if (currentPeriod.id) {
    values.listenedSecondsId = currentPeriod.id;
    values.listenedSeconds = values.syncedSeconds = CurrentPeriod?.ListenedSeconds ?? 0;
  }
  const ended = !IsRunning && !currentPeriod.id;
  const begun = IsRunning && currentPeriod.id && currentPeriod.id !== listenedSecondsId;
  if (!listenedSecondsId || !(ended || begun)) return values;
  return {
    ...values,
    ...(ended ? { listenedSecondsId: null, listenedSeconds: 0 } : {}),
    previousPeriod: {
      id: listenedSecondsId,
      listenedSeconds,
      synced: confirmed === listenedSeconds,
    },
    syncedSeconds: 0,
  };
}
