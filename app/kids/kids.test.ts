import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import { generatePin, isRightPin } from './pin';
import { kidsMode } from './slice';
import type { KidsModeState } from './types';

const play = (...actions: [type: string, payload?: unknown][]) =>
  actions.reduce<KidsModeState | undefined>(
    (state, [type, payload]) => kidsMode(state, { type, payload } as Action, new Date(0)),
    undefined,
  )?.pin;

const MAIL = 'SEND_MAIL_FOR_KIDS_MODE_PIN_RESET';
const setup = ['SETUP_KIDS_MODE_PIN', { pin: '1111' }] as [string, unknown];
const forgotten = (pin: string) => ['GENERATE_KIDS_MODE_PIN', { pin }] as [string, unknown];
const mailed = [`${MAIL}_SUCCESS`, { MailSent: true }] as [string, unknown];
const refused = [`${MAIL}_SUCCESS`, { MailSent: false }] as [string, unknown];
const failed = [`${MAIL}_FAILURE`, {}] as [string, unknown];
const closed = ['CANCEL_KIDS_MODE_PIN_RESET'] as [string];

test.each([
  ['the mail has gone out', '2222', [forgotten('2222'), mailed]],
  ['the mail was refused', '1111', [forgotten('2222'), refused]],
  ['it failed twice', '1111', [forgotten('2222'), failed, forgotten('3333'), failed]],
  ['it failed after the dialog was closed', '1111', [forgotten('2222'), closed, forgotten('3333'), failed]],
  ['nobody is signed in', '1111', [forgotten('2222'), ['CREDENTIALS_MISSING']]],
  ['a later mail failed', '2222', [forgotten('2222'), mailed, forgotten('3333'), refused]],
] as [string, string, [string, unknown?][]][])(
  'the PIN that a parent knows opens the app when %s',
  (_name, pin, steps) => {
    expect(play(setup, ...steps)).toBe(pin);
  },
);

test.each([
  ['1234', '1234', true],
  ['1234', '1243', false],
  ['1234', '123', false],
  [null, '', false],
  [null, null, false],
])('where the PIN is %o, %o opens the app: %s', (pin, typed, opens) => {
  expect(isRightPin({ pin }, typed)).toBe(opens);
});

test('a PIN has four digits, the smallest too', () => {
  const drawn = (...bytes: number[]) => generatePin({ bytes: () => Uint8Array.from(bytes) });
  expect([drawn(0, 0, 0, 0), drawn(0, 64, 0, 0), drawn(255, 255, 255, 255)]).toEqual([
    '0000',
    '0009',
    '9999',
  ]);
});
