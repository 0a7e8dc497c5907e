import { expect, test } from 'vitest';
import { defaultUser, options } from '../../settings/defaults';
import type { UserSettings } from '../../settings/types';
import { texts } from '../../words/texts/en';
import type { BookRecord } from '../types';
import {
  progressDownloaded,
  progressListened,
  progressRemaining,
  progressRemainingDownloaded,
  progressRemainingDownloadedShort,
} from './progress';
import { progressRemainingShort } from './rowProgress';

const HOUR = 3600;

/** All texts of a book of three hours: of its row, then R, D, L and RD of its page. */
function linesOf(fields: Partial<BookRecord>, user: Partial<UserSettings> = {}) {
  const { RemainingLength = 3 * HOUR } = fields;
  const book = { Id: 1, TotalLength: 3 * HOUR, RemainingLength, ...fields };
  const heard = { ...book, ListenedLength: 3 * HOUR - RemainingLength };
  const settings = { ...options, user: { ...defaultUser, language: 'en', ...user } };
  return [
    progressRemainingShort(heard, texts, settings.user),
    progressRemainingDownloadedShort(heard, texts, settings.user),
    progressRemaining(heard, texts, settings),
    progressDownloaded(heard, texts),
    progressListened(heard, texts),
    progressRemainingDownloaded(heard, texts, settings),
  ];
}

test.each<[string, Partial<BookRecord>, readonly string[]]>([
  [
    'that was never heard',
    {},
    [
      '<b>3h</b> left',
      '',
      'Total time for listening <b>3:00:00</b>',
      'Nothing downloaded for listening',
      "You haven't listened to this one yet",
      'Nothing downloaded yet',
    ],
  ],
  [
    'that is half heard and partly on the phone',
    { RemainingLength: 5390, DownloadedLength: HOUR, RemainingDownloadedLength: 3590 },
    [
      '<b>1h 30m</b> left',
      'still downloaded <b>1h</b>',
      'Remaining time for listening <b>1:29:50</b>',
      "You've downloaded from this audiobook <b>1:00:00</b>",
      'You have heard <b>1:30:10</b>',
      'Remaining time of downloaded <b>0:59:50</b>',
    ],
  ],
  [
    'that is heard but for its last seconds',
    { RemainingLength: 4, DownloadedLength: 3 * HOUR, RemainingDownloadedLength: 4 },
    [
      '<b>3h</b>',
      '',
      "You've finished the audiobook",
      'Audiobook is completely downloaded <b>(3:00:00)</b>',
      'You finished the whole audiobook',
      'Audiobook is completely downloaded <b>(0:00:04)</b>',
    ],
  ],
])('A book %s says how far it is', (_name, fields, expected) => {
  expect(linesOf(fields)).toEqual(expected);
});

test('What is left follows the speed of the book where the listener wants that, in the words of the language', () => {
  const user = { timeType: 'REMAINING_PER_SPEED', speed: 2, speeds: { 1: 1.5 } } as const;
  const left = (more: Partial<UserSettings>) => linesOf({ RemainingLength: 5400 }, { ...user, ...more })[0];
  expect(left({ speedType: 'SPEED_TYPE_PRIVATE' })).toBe('<b>1h</b> left');
  expect(left({ speedType: 'SPEED_TYPE_PRIVATE', speeds: {} })).toBe('<b>1h 30m</b> left');
  expect(left({ speedType: 'SPEED_TYPE_GLOBAL', language: 'de' })).toBe('left <b>45m</b>');
  expect(left({ timeType: 'TOTAL' })).toBe('<b>1h 30m</b> left');
});
