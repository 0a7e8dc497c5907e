import type { RootState } from '../../core/state';
import type { SettingsState, UserSettings } from '../../settings/types';
import { secondsToTime } from '../../words/dates';
import type { TranslationTable } from '../../words/types';
import type { BookRecord } from '../types';
import { bold, getLength, getLengthPerSpeed, inUnits, isPerSpeed, percent } from './rowProgress';
import { HEARD_TO_THE_END } from './lengths';

type Settings = Pick<SettingsState, 'user'>;

const boldTime = (seconds: number | undefined) => bold(secondsToTime(seconds));

function getRemainingSomethingText(length: number, texts: TranslationTable): string {
  const count = inUnits(length).find(Boolean) ?? 0;
  if (count === 1) return texts.libraryRemainingSomethingShort1;
  return count > 1 && count < 5
    ? texts.libraryRemainingSomethingShort234
    : texts.libraryRemainingSomethingShort5;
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

export const getDownloadProgress = ({ DownloadedLength, TotalLength }: BookRecord) =>
  percent(DownloadedLength, TotalLength);
export const getListenedProgress = ({ ListenedLength, TotalLength }: BookRecord) =>
  percent(ListenedLength, TotalLength);
/** Which track of a queued book is on its way, while it is this book's turn, and what can be heard already. */
export function getDownloadingText(
  book: BookRecord,
  { bookId, fileId }: Pick<RootState['downloader'], 'bookId' | 'fileId'>,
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
