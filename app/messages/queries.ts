import { formatDate } from '../words/dates';
import type { MessageDateName, MessageRecord, SentMessage } from './types';

export const messageDates: readonly MessageDateName[] = ['ReadDate', 'CatalogDate', 'BrowserDate'];

/** The dates that the store has not confirmed yet. */
export const getMessagesForSync = (messages: readonly MessageRecord[]): SentMessage[] =>
  messages
    .filter(({ Synced }) => !Synced)
    .map((message) => ({
      Id: message.Id,
      ...Object.fromEntries(
        messageDates.filter((name) => message[name]).map((name) => [name, formatDate(message[name])]),
      ),
    }));

/** The read messages, of which the store need not tell again. */
export const getMessagesForFetch = (messages: readonly MessageRecord[]): Pick<MessageRecord, 'Id'>[] =>
  messages.filter(({ ReadDate }) => ReadDate).map(({ Id }) => ({ Id }));

export const getUnreadCount = (messages: readonly MessageRecord[]): number =>
  messages.filter(({ ReadDate }) => !ReadDate).length;
