import type { UserSettings } from '../../settings/types';
import { secondsToHours, secondsToMinutes, secondsToSeconds } from '../../words/dates';
import { EN } from '../../words/languages';
import type { TranslationTable } from '../../words/types';
import type { BookRecord } from '../types';
import { HEARD_TO_THE_END } from './lengths';

// What the rows of the library tell; the other texts on a book's progress are in `progress.ts`.

/** Labels show this part of a text in bold. */
export const bold = (text: string) => `<b>${text}</b>`;

export const isPerSpeed = ({ timeType }: UserSettings) => timeType === 'REMAINING_PER_SPEED';

/** How long a length takes at the speed at which the book is heard, in whole seconds. */
export function getLengthPerSpeed(length: number, user: UserSettings, bookId: number): number {
  if (!isPerSpeed(user)) return length;
  const speed = user.speedType === 'SPEED_TYPE_PRIVATE' ? user.speeds[bookId] || 1 : user.speed;
  return Math.floor(length / speed);
}

/** Rounded to minutes, of which there are never 60. */
export function inUnits(length: number): readonly [hours: number, minutes: number, seconds: number] {
  const minutes = secondsToMinutes(length);
  const full = minutes === 60;
  return [secondsToHours(length) + (full ? 1 : 0), full ? 0 : minutes, secondsToSeconds(length)];
}

/** "1h 30m", or seconds when it is less than half a minute. */
export function getLength(length: number, texts: TranslationTable): string {
  const [hours, minutes, seconds] = inUnits(length);
  const parts = [hours && `${hours}${texts.timeHours}`, minutes && `${minutes}${texts.timeMinutesShort}`];
  return parts.filter(Boolean).join(' ') || `${length > 0 ? seconds : 0}${texts.timeSeconds}`;
}

/** Other languages have the word before the time. */
const getRemainingText = (time: string, language: string, { libraryRemainingTimeShort }: TranslationTable) =>
  language === EN
    ? `${bold(time)} ${libraryRemainingTimeShort}`
    : `${libraryRemainingTimeShort} ${bold(time)}`;

/** The time of a book's row: what is left, or the whole of one that has been heard. */
export function progressRemainingShort(
  book: BookRecord | undefined,
  texts: TranslationTable,
  user: UserSettings,
): string | undefined {
  if (!book) return undefined;
  const { Id, Listened, RemainingLength = 0, TotalLength = 0 } = book;
  const timeOf = (length: number) => getLength(getLengthPerSpeed(length, user, Id), texts);
  return Listened || RemainingLength < HEARD_TO_THE_END
    ? bold(timeOf(TotalLength))
    : getRemainingText(timeOf(RemainingLength), user.language, texts);
}

export const percent = (part = 0, whole = 0) => (whole ? Math.floor((part / whole) * 100) : 0);

/** Of the download that runs. */
export const getRecentDownloadProgress = ({ LastDownloadedFiles, FilesToDownload }: BookRecord) =>
  percent(LastDownloadedFiles, FilesToDownload);

/** The running download in words, for screen readers. */
export function getDownloadProgressTitle(
  { Name, DownloadProgress = 0 }: BookRecord,
  { libraryDownloadProgressStart: start, libraryDownloadProgressEnd: end }: TranslationTable,
  language: string,
): string {
  return language === 'de'
    ? `${DownloadProgress} % ${start} ${Name} ${end}.`
    : `${start} ${Name} ${end} ${DownloadProgress}%.`;
}
