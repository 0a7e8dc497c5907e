import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import { getMessagesForFetch, getMessagesForSync, getUnreadCount } from './queries';
import { message } from './slice';
import type { MessageState } from './types';

const at = (minute: number) => new Date(2040, 2, 5, 14, minute, 59);
const act = (type: string, payload?: unknown, meta?: unknown) => ({ type, payload, meta }) as Action;
const run = (state: MessageState | undefined, action: Action, minute: number) =>
  message(state, action, at(minute));

const told = (Id: number, more: object = {}) => ({
  Id,
  Headline: `Number ${Id}`,
  Date: '2040-03-01T10:00:00Z',
  Synced: true,
  ...more,
});
const fetched = (...list: object[]) => act('FETCH_MESSAGES_SUCCESS', list);
const inbox = run(undefined, fetched(told(1), told(2)), 0);
const unsent = ({ messages }: MessageState) => getMessagesForSync(messages);
const read = act('MARK_MESSAGE_AS_READ', { id: 1 });
const opened = act('SET_BROWSER_DATE', { id: 1 });
const confirmed = [{ Id: 1, Synced: true }];

test('a message is read once, at the first thing that the listener does with it', () => {
  const once = run(run(inbox, opened, 7), read, 8);
  expect(unsent(once)).toEqual([{ Id: 1, ReadDate: '2040-03-05 14:07', BrowserDate: '2040-03-05 14:07' }]);
  expect(unsent(run(once, opened, 9))).toEqual(unsent(once));
  expect(getUnreadCount(once.messages)).toBe(1);
  const all = run(once, act('MARK_ALL_MESSAGES_AS_READ'), 9);
  expect(getMessagesForFetch(all.messages)).toEqual([{ Id: 1 }, { Id: 2 }]);
  expect(all.messages[0]?.ReadDate).toEqual(at(7));
});

test.each([
  ['an upload', (body: unknown) => act('SYNC_MESSAGES_SUCCESS', confirmed, { body })],
  [
    'a synchronization',
    (Messages: unknown) =>
      act(
        'SYNCHRONIZATION_SUCCESS',
        { Fetch: { Messages: [told(1), told(2)] }, Sync: { Messages: confirmed } },
        { body: { Sync: { Messages } } },
      ),
  ],
])('a link opened while %s is out is told with the next one', (_name, answer) => {
  const before = run(inbox, read, 7);
  const after = run(run(before, opened, 8), answer(unsent(before)), 9);
  expect(unsent(after)).toEqual([{ Id: 1, ReadDate: '2040-03-05 14:07', BrowserDate: '2040-03-05 14:08' }]);
  expect(unsent(run(after, answer(unsent(after)), 10))).toEqual([]);
});

test('the inbox that the store sends does not take back what it has not been told', () => {
  const before = run(inbox, read, 7);
  const after = run(before, fetched(told(3), told(1, { Headline: 'New words', ReadDate: '' })), 8);
  expect(after.messages.map(({ Id }) => Id)).toEqual([1, 2, 3]);
  expect(after.messages[0]).toMatchObject({ Headline: 'New words', ReadDate: at(7), Synced: false });

  const sent = run(after, act('SYNC_MESSAGES_SUCCESS', confirmed, { body: unsent(after) }), 9);
  expect(sent.messages[0]).toMatchObject({ ReadDate: at(7), Synced: true });
  expect(getUnreadCount(run(sent, fetched(told(1, { ReadDate: '' })), 10).messages)).toBe(3);
});

test('a synchronization that tells only half of the messages changes none', () => {
  const half = act('SYNCHRONIZATION_SUCCESS', { Fetch: { Messages: [told(9)] }, Sync: {} });
  expect(run(inbox, half, 1)).toBe(inbox);
  const saved: unknown = JSON.parse(JSON.stringify(inbox.messages));
  expect(run(undefined, act('APP_STARTED', { messages: saved }), 2).messages).toEqual(inbox.messages);
});
