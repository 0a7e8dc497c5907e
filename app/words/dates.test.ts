/*
 * Checks how dates, lengths and speeds are read and written. The zone tests set TZ themselves
 * before making a date, because local time depends on it.
 */
import { afterAll, describe, expect, test } from 'vitest';
import {
  addDaysToDate,
  formatDate,
  formatDateToLocal,
  formatDateWithMilliseconds,
  numberWithDecimalPlaces,
  parseDate,
  secondsToTime,
} from './dates';

const home = process.env.TZ;
afterAll(() => {
  process.env.TZ = home;
});

// The same local evening falls on the next UTC day in New York and on the same one in Kolkata, so
// mixing up UTC and local days shows.
describe.each([
  ['America/New_York', '2040-03-06T04:30:15.125Z'],
  ['Asia/Kolkata', '2040-03-05T18:00:15.125Z'],
])('in %s', (zone, instant) => {
  test('half past eleven in the evening belongs to that day, for the store and after a restart', () => {
    process.env.TZ = zone;
    const evening = new Date(2040, 2, 5, 23, 30, 15, 125);
    expect(JSON.stringify(evening)).toBe(`"${instant}"`);
    expect(parseDate(instant)).toEqual(evening);
    expect(formatDate(instant)).toBe('2040-03-05 23:30');
    expect(parseDate(formatDateWithMilliseconds(evening))).toEqual(evening);
    // JavaScript alone reads a bare day as UTC midnight, in New York 19:00 on the 4th; parseDate
    // adds a local 00:00.
    expect(parseDate('2040-03-05')).toEqual(new Date(2040, 2, 5));
    expect(parseDate('2040-03-05T23:30:15.125+05:30')).toEqual(new Date('2040-03-05T18:00:15.125Z'));
  });

  test('a day later it is the same time of day, also when the clocks change', () => {
    process.env.TZ = zone;
    const now = new Date(2040, 2, 10, 23, 30); // in New York summer time begins on the 11th
    // Adding 24 hours instead would give 00:30 on the 12th in New York.
    expect(formatDate(addDaysToDate(1, undefined, now))).toBe('2040-03-11 23:30');
    // The date passed in must stay unchanged.
    expect(formatDate(now)).toBe('2040-03-10 23:30');
  });
});

test('what is no date is told from a date that is missing', () => {
  expect([undefined, null, '', 0].map(parseDate)).toEqual([null, null, null, null]);
  expect(JSON.stringify(parseDate('soon'))).toBe('null');
  expect([formatDate('soon'), formatDateToLocal(null)]).toEqual(['', { date: '', time: '' }]);
});

test.each([
  ['en', false, '2040-03-05'],
  ['en', true, '2040-3-5'],
  ['de', true, '5.3.2040'],
  [undefined, false, '05.03.2040'],
])('a date in language %s, without zeros: %s', (language, short, date) => {
  expect(formatDateToLocal('2040-03-05 07:09', language, true, short)).toEqual({ date, time: '07:09' });
});

// Rounding comes before splitting, so 59.5 becomes a full minute, not 60 seconds. Hours do not
// wrap at 24.
test.each([
  [59.5, false, '0:01:00'],
  [59.4, true, '00:59'],
  [3600, true, '1:00:00'],
  [360_000, false, '100:00:00'],
  [undefined, false, '0:00:00'],
])('%s seconds, short when possible: %s', (seconds, short, text) => {
  expect(secondsToTime(seconds, short)).toBe(text);
});

test('a speed is cut to its decimals, whatever sum it comes from', () => {
  // 0.1 + 0.7 is slightly below 0.8; times 10 it would be cut to 7 without the small allowance.
  const speeds = [1.29, 2, 0.1 + 0.7, undefined];
  expect(speeds.map((speed) => numberWithDecimalPlaces(speed, 1))).toEqual(['1.2', '2.0', '0.8', '0.0']);
  expect(numberWithDecimalPlaces(1.05, 2)).toBe('1.05');
});
