/*
 * Takes in what phones have heard and answers with positions, seconds and suggestions. Each record
 * is stored once under its Uid with its start moved to the store's time, and it may also set the
 * book's position. A period's seconds are added up from those records on demand, so a record has
 * to be stored before the sum is asked for. Books, periods and positions are compared in the
 * store's time, while the dates handed out stay as the phone sent them.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { alike, bookCard, catalogueBooks, listed, tracksFor } from './books.ts';
import { listened, type Listened } from './forms.ts';
import type { Account, Book, StoredPeriod } from './state.ts';
import { iso, read, refuse, say, signedIn, view, type Ctx, type Env, type View } from './store.ts';
import type { Period, PlusInfo, Position } from './types.ts';

/**
 * Offsets are rounded to a quarter of an hour, which removes the delay of the request. A phone two
 * hours ahead whose Sync is 3 seconds old differs by 7,197,000 ms; that is 7.997 quarters, rounded
 * to 8, so 7,200,000 ms.
 */
const QUARTER = 15 * 60_000;

/**
 * Reads a local time as if it were UTC. The result is a true moment only after the phone's offset
 * has been subtracted.
 */
const asUtc = (local: string) => Date.parse(`${local.replace(' ', 'T')}Z`);

/** How far the phone's local time is ahead of the store's clock. */
const offsetOf = (sync: string, now: number) => Math.round((asUtc(sync) - now) / QUARTER) * QUARTER;

/**
 * The end is exclusive, so when one period ends at the moment another begins, that moment belongs
 * to the later one.
 */
const currentPeriod = (account: Account, now: number) =>
  account.periods.find(({ from, to }) => from <= now && now < to);

/** Seconds heard in a period: every record counts once, and no phone is told less than it has sent. */
export function secondsOf(account: Account, period: StoredPeriod): number {
  // The sum starts from the period's own seconds. A record belongs to the period in which it
  // started and counts there in full, even if it runs past the end; one whose stop lies before its
  // start adds 0.
  let heard = period.seconds;
  for (const record of account.records.values())
    if (record.Plus && record.startedAt >= period.from && record.startedAt < period.to)
      heard += Math.max(0, record.StopPosition - record.StartPosition);
  // With 90.6 seconds heard and 120 told, the answer is 120; with 130.7 heard it is 130.
  return Math.floor(Math.max(heard, period.told));
}

/**
 * Both periods are null when the account has none that fits, and IsRunning follows from the
 * current one alone.
 */
export function plusInfo(account: Account, now: number): PlusInfo {
  const asPeriod = (period: StoredPeriod | undefined): Period | null =>
    period
      ? {
          Id: period.id,
          ValidFrom: iso(period.from),
          ValidTo: iso(period.to),
          ListenedSeconds: secondsOf(account, period),
        }
      : null;
  const current = currentPeriod(account, now);
  // The filter makes a new array, so sorting it leaves the order of account.periods as it was.
  const next = account.periods.filter(({ from }) => from > now).sort((a, b) => a.from - b.from)[0];
  return { IsRunning: !!current, CurrentPeriod: asPeriod(current), NextPeriod: asPeriod(next) };
}

/**
 * The fields are picked by hand so that "at", the store's own value for comparing, stays out of
 * the answer.
 */
export const positionsOf = (account: Account): Position[] =>
  [...account.positions.values()].map(({ BookId, FileIndex, FilePosition, Date, Device }) => ({
    BookId,
    FileIndex,
    FilePosition,
    Date,
    Device,
  }));

/** Takes over what a phone has heard. What is known already changes nothing. */
export function takeListening(
  c: Ctx,
  account: Account,
  { Sync, Listens, PlusSeconds }: Listened,
  name?: string,
) {
  // The name is stored before Device is read, so the positions of this very request already carry
  // it. Without a name, the one last stored for the instance is used, then the model from the
  // header.
  const { state, now } = view(c);
  const instance = c.req.header('x-ksv-instance') ?? '';
  if (name) state.devices.set(instance, name);
  const Device = state.devices.get(instance) ?? modelOf(c.req.header('x-ksv-device'));
  const offset = offsetOf(Sync, now);

  for (const record of Listens) {
    // A record sent twice stops here, so it neither adds seconds again nor moves the position.
    if (account.records.has(record.Uid)) continue;
    account.records.set(record.Uid, { ...record, startedAt: asUtc(record.Start) - offset });
    const at = asUtc(record.Stop) - offset;
    const known = account.positions.get(record.BookId);
    // A record that stopped earlier than the known position still counts for the seconds, but
    // leaves the position alone. At equal times the later one in the list wins.
    if (known && known.at > at) continue;
    const book = state.books[record.BookId];
    const owned = account.library.get(record.BookId);
    // An unknown book gives an empty list, so its position is kept with the FileId as sent.
    const tracks = book ? (owned ? tracksFor(book, owned) : book.tracks) : [];
    // After a finished track the position moves to the start of the next one: with tracks 10, 11
    // and 12, finishing 11 gives FileIndex 12 and FilePosition 0. After the last track nothing is
    // found, and the position stays at its end. The first greater Id is taken, so this relies on
    // tracks in ascending order.
    const next = record.TrackEnd && tracks.find(({ Id }) => Id > record.FileId);
    account.positions.set(record.BookId, {
      BookId: record.BookId,
      FileIndex: next ? next.Id : record.FileId,
      FilePosition: next ? 0 : record.StopPosition,
      Date: record.Stop,
      Device,
      at,
    });
  }
  // The told value can only grow, so a lower number arriving late does no harm. An unknown
  // PeriodId changes nothing.
  for (const { PeriodId, Seconds } of PlusSeconds) {
    const period = account.periods.find(({ id }) => id === PeriodId);
    if (period) period.told = Math.max(period.told, Seconds);
  }
  // Every record sent is confirmed, including those that were known already.
  return {
    Listens: Listens.map(({ Uid }) => ({ Uid, Synced: true })),
    PlusSeconds: PlusSeconds.map(({ PeriodId }) => ({ PeriodId, Synced: true })),
  };
}

function modelOf(device = '{}'): string {
  try {
    // The header "null" parses without an error, but reading model from null throws, so it ends in
    // the catch as broken JSON does.
    return String((JSON.parse(device) as { model?: unknown }).model ?? '');
  } catch {
    return '';
  }
}

/** What the closing dialog offers after a book. */
function suggestions(book: Book, seen: View) {
  // People are matched by Last alone, across roles: an author of this book also matches as
  // narrator of another.
  const names = new Set([...book.Authors, ...book.Narrators].map(({ Last }) => Last));
  // The book itself is recognised by identity, not by Id. Without an account, every other book
  // counts as new.
  const isNew = (other: Book) => other !== book && !seen.account?.library.has(other.Id);
  const same = catalogueBooks(seen).filter(
    (other) => isNew(other) && [...other.Authors, ...other.Narrators].some(({ Last }) => names.has(Last)),
  );
  // A book may stand in both categories. Empty ones are dropped before any card is built.
  return [
    { Name: say({ de: 'Mit denselben Menschen', en: 'With the same people' }, seen), Books: same },
    {
      Name: say({ de: 'Aus demselben Regal', en: 'From the same shelf' }, seen),
      Books: alike(book, seen).filter(isNew),
    },
  ]
    .filter(({ Books }) => Books.length > 0)
    .map(({ Name, Books }) => ({ Name, Books: Books.slice(0, 10).map((other) => bookCard(other, seen)) }));
}

export const listening = new Hono<Env>()
  .post('/Listen', async (c) => {
    const account = signedIn(c);
    const sent = await read(c, listened.extend({ DeviceName: z.string() }));
    // This has to come before the seconds are summed, so that the header includes the records just
    // sent.
    const answer = takeListening(c, account, sent, sent.DeviceName);
    const period = currentPeriod(account, c.env.store.now());
    if (period)
      c.header(
        'x-ksv-plus-info',
        JSON.stringify({ PeriodId: period.id, Seconds: secondsOf(account, period) }),
      );
    return c.json(answer);
  })

  .get('/Listened/:id{\\d+}', (c) => {
    const account = signedIn(c);
    const seen = view(c);
    const book = listed(seen, Number(c.req.param('id')));
    if (!book) throw refuse(404, 'There is no such book.');
    // A book not yet rated answers with 0 in all three fields.
    const own = account.ratings.get(book.Id);
    return c.json({
      Book: {
        Id: book.Id,
        HasUserReview: seen.state.reviews.some(({ BookId, by }) => BookId === book.Id && by === account.Id),
        UserOverallRating: own?.Overall ?? 0,
        UserPerformanceRating: own?.Performance ?? 0,
        UserStoryRating: own?.Story ?? 0,
      },
      Categories: suggestions(book, seen),
    });
  });
