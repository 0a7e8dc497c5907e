import { request, REQUEST_LIMIT } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { aList } from '../core/reading';
import { getMessagesForSync } from './queries';
import { aMessage } from './reading';
import type { MessageAnswer, SentMessage } from './types';

// What frame, rules and first screen call; the rest is in `creators.ts`.

declare module '../core/actions' {
  interface Actions {
    FETCH_MESSAGES_START: undefined;
    FETCH_MESSAGES_SUCCESS: readonly MessageAnswer[];
    FETCH_MESSAGES_FAILURE: Failure;
    SYNC_MESSAGES_START: undefined;
    SYNC_MESSAGES_SUCCESS: readonly MessageAnswer[];
    SYNC_MESSAGES_FAILURE: Failure;
    MARK_MESSAGE_AS_READ: { readonly id: number };
    MARK_ALL_MESSAGES_AS_READ: undefined;
    SET_CATALOG_DATE: { readonly id: number };
    SET_BROWSER_DATE: { readonly id: number };
  }
  interface RequestBodies {
    SYNC_MESSAGES_SUCCESS: readonly SentMessage[];
  }
}

export const fetchMessages = (body?: readonly SentMessage[]) =>
  request('FETCH_MESSAGES', {
    url: '/Messages',
    method: 'post',
    body,
    read: aList(aMessage),
  });

/** Tells the store which messages were read and followed; while something like it is out, the next time does. */
export const syncMessages = (): FunctionAction => (dispatch, getState) => {
  const { message, synchronization } = getState();
  if (message.messagesSyncing || synchronization.syncing) return;
  const body = getMessagesForSync(message.messages);
  if (!body.length) return;
  dispatch(
    request('SYNC_MESSAGES', {
      url: '/Messages',
      method: 'put',
      body,
      limit: REQUEST_LIMIT,
      read: aList(aMessage),
    }),
  );
};
