import { EN } from './languages';

export type DateLike = Date | string | null | undefined;

const localText = /^(\d{4}-\d\d-\d\d)(?:[T ](\d\d:\d\d.*))?$/;

/** Reads what a saved file or the store holds as a date. Without a zone it is local time; nothing gives null. */
export function parseDate(value: unknown): Date | null {
  if (!value) return null;
  if (value instanceof Date) return value;
  if (typeof value === 'number') return new Date(value);
  const [, day, time = '00:00'] = localText.exec(String(value)) ?? [];
  return new Date(day ? `${day}T${time}` : String(value));
}

const padded = (value: number, length = 2) => String(value).padStart(length, '0');

const dayText = (date: Date) =>
  `${padded(date.getFullYear(), 4)}-${padded(date.getMonth() + 1)}-${padded(date.getDate())}`;
const timeText = (date: Date) => `${padded(date.getHours())}:${padded(date.getMinutes())}`;

/** The date, or nothing when there is none that could be written. */
function readable(value: DateLike): Date | null {
  const date = parseDate(value);
  return date && !Number.isNaN(date.getTime()) ? date : null;
}

/** Local time to the minute, as the store is told it: "2040-03-05 07:09". */
export function formatDate(value: DateLike): string {
  const date = readable(value);
  return date ? `${dayText(date)} ${timeText(date)}` : '';
}

/** Local time to the millisecond: "2040-03-05 07:09:30.125". */
export function formatDateWithMilliseconds(value: DateLike): string {
  const date = readable(value);
  return date ? `${formatDate(date)}:${padded(date.getSeconds())}.${padded(date.getMilliseconds(), 3)}` : '';
}

/** A date as the listener reads it, and beside it the time when it is wanted. */
export function formatDateToLocal(
  value: DateLike,
  language?: string,
  includeTime = false,
  removeLeadingZeros = false,
): { date: string; time: string } {
  const date = readable(value);
  if (!date) return { date: '', time: '' };
  const length = removeLeadingZeros ? 1 : 2;
  const year = padded(date.getFullYear(), 4);
  const month = padded(date.getMonth() + 1, length);
  const day = padded(date.getDate(), length);
  return {
    date: language === EN ? `${year}-${month}-${day}` : `${day}.${month}.${year}`,
    time: includeTime ? timeText(date) : '',
  };
}

/** The same clock time so many days later, counted from now unless a date is given. */
export function addDaysToDate(days: number, from: unknown, now: Date): Date {
  const given = from instanceof Date || typeof from === 'string' ? parseDate(from) : null;
  const date = new Date(given ?? now);
  date.setDate(date.getDate() + days);
  return date;
}

type Amount = number | null | undefined;

const positive = (value: Amount) => Math.max(value || 0, 0);

/** Clock text of a length: "1:02:05", or "02:05" where hours may be skipped. */
export function secondsToTime(seconds: Amount, skipHoursIfPossible = false): string {
  const total = Math.round(positive(seconds));
  const hours = Math.floor(total / 3600);
  const rest = `${padded(Math.floor(total / 60) % 60)}:${padded(total % 60)}`;
  return skipHoursIfPossible && !hours ? rest : `${hours}:${rest}`;
}

/** The value cut, never rounded up, to so many decimals; the tiny error of a sum such as 0.1 + 0.7 is no cut. */
export function numberWithDecimalPlaces(value: Amount, places: number): string {
  const unit = 10 ** places;
  const whole = Math.floor((value || 0) * unit + 1e-6);
  return `${Math.floor(whole / unit)}.${padded(whole % unit, places)}`;
}

export const bytesToMegaBytes = (bytes: Amount): number => Math.round((bytes || 0) / 1_048_576);

export const minutesToDays = (minutes: Amount): number => Math.floor((minutes || 0) / 1440);
export const minutesToHours = (minutes: Amount, ignoreDays = false): number =>
  Math.floor((ignoreDays ? (minutes || 0) % 1440 : minutes || 0) / 60);
export const minutesToMinutes = (minutes: Amount): number => Math.round((minutes || 0) % 60);

export const secondsToHours = (seconds: Amount): number => Math.floor(positive(seconds) / 3600);
/** Minutes past the hour, rounded: can be 60. */
export const secondsToMinutes = (seconds: Amount): number => Math.round((positive(seconds) % 3600) / 60);
export const secondsToSeconds = (seconds: Amount): number => Math.round(positive(seconds) % 60);
export const secondsToTotalMinutes = (seconds: Amount): number => Math.round(positive(seconds) / 60);

// Nobody calls these at present.
export const addMinutesToDate = (minutes: number | null | undefined, now: Date): Date =>
  new Date(now.getTime() + (Number.isFinite(minutes) ? Number(minutes) * 60_000 : 0));
export function subtractSecondsFromDate(seconds: number | null | undefined, from: unknown, now: Date): Date {
  const start = from instanceof Date ? from : now;
  return new Date(start.getTime() - (Number.isFinite(seconds) ? Math.trunc(Number(seconds)) * 1000 : 0));
}
