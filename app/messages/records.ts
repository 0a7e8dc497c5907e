import { entriesOf } from '../core/reading';
import { formatDate, parseDate } from '../words/dates';
import { messageDates } from './queries';
import { aMessage } from './reading';
import type { MessageAnswer, MessageRecord, SentMessage } from './types';

type Received = MessageAnswer | MessageRecord;

/** A message with dates for texts; what it lacks it does not get. */
const withDates = (message: Received): MessageRecord => ({
  ...(message as MessageRecord),
  Date: parseDate(message.Date),
  ...Object.fromEntries(
    messageDates.filter((name) => name in message).map((name) => [name, parseDate(message[name])]),
  ),
});

/** Messages as a saved file holds them, their dates made dates again. */
export const parseMessagesDate = (saved: readonly MessageRecord[] | undefined): MessageRecord[] =>
  entriesOf(aMessage, saved).map(withDates);

/** By identifier; of several records with one identifier the first counts. */
function byId<T extends { readonly Id: number }>(list: readonly T[] | null | undefined): Map<number, T> {
  const found = new Map<number, T>();
  for (const record of list ?? []) if (!found.has(record.Id)) found.set(record.Id, record);
  return found;
}

const sameDates = (message: MessageRecord, copy: SentMessage | undefined) =>
  copy !== undefined && messageDates.every((name) => formatDate(message[name]) === (copy[name] ?? ''));

/** Lays over a message what the store tells of it, and then what it answers to the dates it was sent. */
function mergeMessage(
  message: MessageRecord,
  told: MessageAnswer | undefined,
  answered: MessageAnswer | undefined,
  sent: SentMessage | undefined,
  now: Date,
): MessageRecord {
  if (!told && !answered) return message;
  const merged = withDates({ ...message, ...told, ...answered } as Received);
  const dates = messageDates
    .filter((name) => name in merged)
    .map((name) => {
      // a date that the store has not been told yet is not taken back
      const kept = message.Synced ? null : message[name];
      return [name, parseDate(told?.[name]) ?? merged[name] ?? kept ?? null];
    });
  return {
    ...merged,
    ...Object.fromEntries(dates),
    Date: parseDate(told?.Date) ?? message.Date ?? now,
    Synced: message.Synced ? merged.Synced : Boolean(answered?.Synced) && sameDates(message, sent),
  };
}

/** Takes over the store's messages; those already here keep their places. */
export const mergeFetchedMessages = (
  local: readonly MessageRecord[],
  fetched: readonly MessageAnswer[] | undefined,
  now: Date,
): MessageRecord[] => mergeFetchedAndSyncedMessages(local, fetched, [], [], now);

/** Takes the store's answer to an upload over; what the listener did meanwhile is still to be sent. */
export const mergeSyncedMessages = (
  local: readonly MessageRecord[],
  synced: readonly MessageAnswer[] | undefined,
  sent: readonly SentMessage[] | undefined,
  now: Date,
): MessageRecord[] => mergeFetchedAndSyncedMessages(local, [], synced, sent, now);

/** Takes over what a synchronization brought: messages, and answers to what was sent. */
export function mergeFetchedAndSyncedMessages(
  local: readonly MessageRecord[],
  fetched: readonly MessageAnswer[] | undefined,
  synced: readonly MessageAnswer[] | undefined,
  sent: readonly SentMessage[] | undefined,
  now: Date,
): MessageRecord[] {
  const told = byId(fetched);
  const answers = byId(synced);
  const copies = byId(sent);
  const known = local.map((message) => {
    const { Id } = message;
    return mergeMessage(message, told.get(Id), answers.get(Id), copies.get(Id), now);
  });
  const held = new Set(local.map(({ Id }) => Id));
  return [...known, ...[...told.values()].filter(({ Id }) => !held.has(Id)).map(withDates)];
}
