import type { DownloaderState } from '../downloads/types';
import type { SettingsState, UserSettings } from '../settings/types';
import { secondsToHours, secondsToMinutes, secondsToSeconds, secondsToTime } from '../words/dates';
import { EN } from '../words/languages';
import type { TranslationTable } from '../words/types';
import { HEARD_TO_THE_END } from './filtering';
import type { BookRecord } from './types';

type Settings = Pick<SettingsState, 'user'>;

/** Labels show this part of a text in bold. */
const bold = (text: string) => `<b>${text}</b>`;
const boldTime = (seconds: number | undefined) => bold(secondsToTime(seconds));

const isPerSpeed = ({ timeType }: UserSettings) => timeType === 'REMAINING_PER_SPEED';

/** How long a length takes at the speed at which the book is heard, in whole seconds. */
function getLengthPerSpeed(length: number, user: UserSettings, bookId: number): number {
  if (!isPerSpeed(user)) return length;
  const speed = user.speedType === 'SPEED_TYPE_PRIVATE' ? user.speeds[bookId] || 1 : user.speed;
  return Math.floor(length / speed);
}

/** Rounded to minutes, of which there are never 60. */
function inUnits(length: number): readonly [hours: number, minutes: number, seconds: number] {
  const minutes = secondsToMinutes(length);
  const full = minutes === 60;
  return [secondsToHours(length) + (full ? 1 : 0), full ? 0 : minutes, secondsToSeconds(length)];
}

/** "1h 30m", or seconds when it is less than half a minute. */
function getLength(length: number, texts: TranslationTable): string {
  const [hours, minutes, seconds] = inUnits(length);
  const parts = [hours && `${hours}${texts.timeHours}`, minutes && `${minutes}${texts.timeMinutesShort}`];
  return parts.filter(Boolean).join(' ') || `${length > 0 ? seconds : 0}${texts.timeSeconds}`;
}

/** Other languages have the word before the time. */
const getRemainingText = (time: string, language: string, { libraryRemainingTimeShort }: TranslationTable) =>
  language === EN
    ? `${bold(time)} ${libraryRemainingTimeShort}`
    : `${libraryRemainingTimeShort} ${bold(time)}`;

function getRemainingSomethingText(length: number, texts: TranslationTable): string {
  const count = inUnits(length).find(Boolean) ?? 0;
  if (count === 1) return texts.libraryRemainingSomethingShort1;
  return count > 1 && count < 5
    ? texts.libraryRemainingSomethingShort234
    : texts.libraryRemainingSomethingShort5;
}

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

/** What is downloaded and still to be heard, when that is not simply the rest. */
export function progressRemainingDownloadedShort(
  { Id, DownloadedLength, RemainingDownloadedLength, RemainingLength }: BookRecord,
  texts: TranslationTable,
  user: UserSettings,
): string {
  if (!DownloadedLength || !RemainingDownloadedLength || RemainingDownloadedLength === RemainingLength)
    return '';
  const length = getLengthPerSpeed(RemainingDownloadedLength, user, Id);
  return `${getRemainingSomethingText(length, texts)} ${bold(getLength(length, texts))}`;
}

export function progressRemaining(
  { Id, Listened, RemainingLength, TotalLength = 0 }: BookRecord,
  texts: TranslationTable,
  { user }: Settings,
): string {
  const timeOf = (length: number) => boldTime(getLengthPerSpeed(length, user, Id));
  if (Listened) return texts.libraryFinished;
  if (RemainingLength === undefined) return '';
  if (RemainingLength === TotalLength) return `${texts.libraryTotalTime} ${timeOf(TotalLength)}`;
  return RemainingLength < HEARD_TO_THE_END
    ? texts.libraryFinished
    : `${texts.libraryRemainingTime} ${timeOf(RemainingLength)}`;
}

export function progressDownloaded(
  { DownloadedLength, TotalLength }: BookRecord,
  texts: TranslationTable,
): string {
  if (!DownloadedLength) return texts.libraryDownloadedNothing;
  return DownloadedLength === TotalLength
    ? `${texts.libraryDownloadedEverything} ${bold(`(${secondsToTime(DownloadedLength)})`)}`
    : `${texts.libraryDownloadedSomething} ${boldTime(DownloadedLength)}`;
}

export function progressListened(
  { Listened, ListenedLength = 0, TotalLength = 0 }: BookRecord,
  texts: TranslationTable,
): string {
  if (Listened) return texts.libraryListenedToEverything;
  if (!ListenedLength) return texts.libraryListenedToNothing;
  return TotalLength - ListenedLength >= HEARD_TO_THE_END
    ? `${texts.libraryListenedToSomething} ${boldTime(ListenedLength)}`
    : texts.libraryListenedToEverything;
}

export function progressRemainingDownloaded(
  book: BookRecord,
  texts: TranslationTable,
  { user }: Settings,
): string {
  const { DownloadedLength, ListenedLength, TotalLength, RemainingLength, RemainingDownloadedLength } = book;
  if (!DownloadedLength) return texts.libraryReminingNothing;
  if (!RemainingDownloadedLength)
    return ListenedLength === TotalLength
      ? texts.libraryReminingNothingListened
      : texts.libraryReminingNothing2;
  const time = secondsToTime(RemainingDownloadedLength / (isPerSpeed(user) ? user.speed : 1));
  return RemainingDownloadedLength === RemainingLength
    ? `${texts.libraryReminingEverything} ${bold(`(${time})`)}`
    : `${texts.libraryReminingSomething} ${bold(time)}`;
}

const percent = (part = 0, whole = 0) => (whole ? Math.floor((part / whole) * 100) : 0);

export const getDownloadProgress = ({ DownloadedLength, TotalLength }: BookRecord) =>
  percent(DownloadedLength, TotalLength);
export const getListenedProgress = ({ ListenedLength, TotalLength }: BookRecord) =>
  percent(ListenedLength, TotalLength);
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

/** Which track of a queued book is on its way, while it is this book's turn, and what can be heard already. */
export function getDownloadingText(
  book: BookRecord,
  { bookId, fileId }: Pick<DownloaderState, 'bookId' | 'fileId'>,
  texts: TranslationTable,
  settings: Settings,
): string {
  const remaining = `${progressRemainingDownloaded(book, texts, settings)}.`;
  if (bookId !== book.Id) return remaining;
  const count = book.Files?.length ?? book.FileCount ?? 0;
  const {
    downloaderCurrentlyDownloading1: start,
    downloaderCurrentlyDownloading3: of,
    downloaderCurrentlyDownloading4: end,
  } = texts;
  return `${start} ${fileId} ${of} ${count}${end}. <br> ${remaining}`;
}
