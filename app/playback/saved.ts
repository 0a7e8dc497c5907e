import { isRecord } from '../core/json';
import { aRecord, entriesOf } from '../core/reading';
import { parseDate } from '../words/dates';
import type { ListenRecord, PlaybackContext, PlaybackHistoryEntry } from './types';

/** The content of listen.json with its dates as dates. */
export const parseListensDate = (listens: readonly ListenRecord[]): ListenRecord[] =>
  entriesOf(aRecord<ListenRecord>(), listens).map((record) => ({
    ...record,
    Start: parseDate(record.Start),
    ...(record.Stop ? { Stop: parseDate(record.Stop) ?? undefined } : {}),
  }));

/** The content of playback.json with its dates as dates. */
export function parsePlaybackDate(context: PlaybackContext): PlaybackContext {
  const { current, history }: PlaybackContext = context ?? {};
  if (!isFilled(context)) return {};
  return {
    ...context,
    current: isFilled(current) ? { ...current, time: parseDate(current?.time) } : {},
    history: entriesOf(aRecord<PlaybackHistoryEntry>(), history).map((entry) => ({
      ...entry,
      start: parseDate(entry.start),
      stop: parseDate(entry.stop),
    })),
  };
}

const isFilled = (value: unknown): boolean => isRecord(value) && Object.keys(value).length > 0;
