import type { HandBackRecord, ListenRecord, PlaybackHistoryEntry, PlayerState, SyncedListen } from './types';

type Listening = Pick<PlayerState, 'listensData' | 'currentListenData'>;

/** A stretch that ends by less than this before its beginning, in seconds, ends where it began. */
const ROUNDING = 0.1;

const replace = (listens: readonly ListenRecord[], record: ListenRecord): readonly ListenRecord[] =>
  listens.map((listen) => (listen.Uid === record.Uid ? record : listen));
const without = (listens: readonly ListenRecord[], uid: string): readonly ListenRecord[] =>
  listens.filter(({ Uid }) => Uid !== uid);

/** A stretch begins; one that is still open in the same track goes on instead. */
export function openListening(
  { listensData, currentListenData }: Listening,
  record: ListenRecord,
): Listening {
  const open = currentListenData && !currentListenData.Stop ? currentListenData : null;
  return open?.BookId === record.BookId && open.FileId === record.FileId
    ? { listensData, currentListenData: open }
    : { listensData: [...listensData, record], currentListenData: record };
}

/** The current stretch ends; one without any length is dropped. */
export function closeListening(
  { listensData, currentListenData: current }: Listening,
  position: number,
  trackEnd: boolean,
  now: Date,
): Listening {
  if (!current || current.Stop) return { listensData, currentListenData: current };
  const start = current.StartPosition;
  const StopPosition = position < start && position > start - ROUNDING ? start : position;
  const closed: ListenRecord = { ...current, StopPosition, Stop: now, TrackEnd: trackEnd };
  return {
    listensData: StopPosition === start ? without(listensData, closed.Uid) : replace(listensData, closed),
    // a stretch of the subscription stays until its seconds are counted
    currentListenData: closed.Plus ? closed : null,
  };
}

export const dropListening = ({ listensData, currentListenData }: Listening): Listening => ({
  listensData: currentListenData?.Uid ? without(listensData, currentListenData.Uid) : listensData,
  currentListenData: null,
});

export const correctListening = replace;

/** What the store has not confirmed; an answer that names nothing confirms nothing. */
export function mergeSyncedListensData(
  local: readonly ListenRecord[] = [],
  answer?: readonly SyncedListen[] | null,
): readonly ListenRecord[] {
  const confirmed = (answer ?? []).filter(({ Synced }) => Synced === true);
  const synced = new Set(confirmed.map(({ Uid }) => Uid));
  return synced.size ? local.filter(({ Uid }) => !synced.has(Uid)) : local;
}

/** The records together with what the native side has played; its open one is current when playback goes on. */
export function getListensDataFromPlaybackContext(
  existing: readonly ListenRecord[],
  { currentPlaybackState: current, history, isPlus, isSample }: HandBackRecord,
  addCurrentListenData: boolean,
): { currentListenData: ListenRecord | null; updatedListensData: readonly ListenRecord[] } {
  const open = (entry: PlaybackHistoryEntry): ListenRecord => ({
    Uid: entry.uid,
    BookId: current.bookId ?? 0,
    FileId: entry.fileId,
    StartPosition: entry.startPosition,
    Start: entry.start,
    Rate: current.rate ?? 1,
    Sample: Boolean(isSample),
    Plus: Boolean(isPlus),
  });
  const records = new Map(existing.map((record) => [record.Uid, record]));
  for (const entry of history) {
    if (entry.stopPosition === entry.startPosition) continue;
    const goesOn = entry.uid === current.uid && !entry.stop;
    records.set(
      entry.uid,
      goesOn
        ? open(entry)
        : {
            ...open(entry),
            Stop: entry.stop ?? undefined,
            StopPosition: entry.stopPosition,
            TrackEnd: Boolean(entry.trackEnd),
          },
    );
  }
  const last = history.find(({ uid }) => uid === current.uid);
  const goesOn = addCurrentListenData && last && !last.stop && !last.stopPosition;
  return { currentListenData: goesOn ? open(last) : null, updatedListensData: [...records.values()] };
}
