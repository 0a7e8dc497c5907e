import { slice } from '../core/slice';
import {
  mergeFetchedAndSyncedMessages,
  mergeFetchedMessages,
  mergeSyncedMessages,
  parseMessagesDate,
} from './records';
import type { MessageRecord, MessageState } from './types';

const initial: MessageState = { messages: [] };

/** The same list with the messages changed that the listener has now dealt with. */
const touch = (
  state: MessageState,
  which: (message: MessageRecord) => boolean,
  change: (message: MessageRecord) => Partial<MessageRecord>,
): MessageState => ({
  ...state,
  messages: state.messages.map((message) =>
    which(message) ? { ...message, ...change(message), Synced: false } : message,
  ),
});

export const message = slice<MessageState>(initial, {
  APP_STARTED: (state, { payload }) => ({ ...state, messages: parseMessagesDate(payload.messages) }),
  RESET_APP: () => initial,
  USER_PRE_LOGOUT_COMPLETED: () => initial,

  MARK_MESSAGE_AS_READ: (state, { payload: { id } }, now) =>
    touch(
      state,
      ({ Id, ReadDate }) => Id === id && !ReadDate,
      () => ({ ReadDate: now }),
    ),
  MARK_ALL_MESSAGES_AS_READ: (state, _action, now) =>
    touch(
      state,
      ({ ReadDate }) => !ReadDate,
      () => ({ ReadDate: now }),
    ),
  SET_CATALOG_DATE: (state, { payload: { id } }, now) =>
    touch(
      state,
      ({ Id, CatalogDate }) => Id === id && !CatalogDate,
      ({ ReadDate }) => ({ CatalogDate: now, ReadDate: ReadDate || now }),
    ),
  SET_BROWSER_DATE: (state, { payload: { id } }, now) =>
    touch(
      state,
      ({ Id, BrowserDate }) => Id === id && !BrowserDate,
      ({ ReadDate }) => ({ BrowserDate: now, ReadDate: ReadDate || now }),
    ),

  FETCH_MESSAGES_SUCCESS: (state, { payload }, now) => ({
    ...state,
    messages: mergeFetchedMessages(state.messages, payload, now),
  }),
  SYNC_MESSAGES_START: (state) => ({ ...state, messagesSyncing: true }),
  SYNC_MESSAGES_SUCCESS: (state, { payload, meta }, now) => ({
    ...state,
    messagesSyncing: false,
    messages: mergeSyncedMessages(state.messages, payload, meta?.body, now),
  }),
  SYNC_MESSAGES_FAILURE: (state) => ({ ...state, messagesSyncing: false }),
  SYNCHRONIZATION_SUCCESS: (state, { payload: { Fetch, Sync }, meta }, now) =>
    Fetch?.Messages && Sync?.Messages
      ? {
          ...state,
          messages: mergeFetchedAndSyncedMessages(
            state.messages,
            Fetch.Messages,
            Sync.Messages,
            meta?.body?.Sync.Messages,
            now,
          ),
        }
      : state,
});
