/*
 * Fills a State with accounts and their libraries, positions, bookmarks, folders and letters. own
 * and heard write single entries into an account's maps, and the larger functions build on them.
 * addMara has to run before addHugeLibrary and setTwelve, which extend the account it returns;
 * addOthers does not depend on it.
 */
import { newAccount } from '../accounts.ts';
import { lengthOf } from '../books.ts';
import type { Account, Owned, State } from '../state.ts';
import type { When } from '../types.ts';
import { fillerBooks } from './fillers.ts';
import { DAY, mixed, range } from './makers.ts';

const PASSWORD = 'hoeren123';

/**
 * The map is keyed by book id, so owning a book again replaces the earlier entry, flags included.
 */
export const own = (account: Account, id: number, date: When, as: Partial<Owned> = {}) =>
  account.library.set(id, {
    PurchaseDate: date,
    IsSample: false,
    IsPlus: false,
    Archived: false,
    Listened: false,
    ...as,
  });

/**
 * Keeps one position per book; a later call replaces it. FileIndex counts from 1, like the track
 * ids, and FilePosition is in seconds within that track. Date and at hold the same moment, as text
 * and as milliseconds.
 */
export const heard = (
  account: Account,
  BookId: number,
  FileIndex: number,
  FilePosition: number,
  at: number,
  Device: string,
) =>
  account.positions.set(BookId, {
    BookId,
    FileIndex,
    FilePosition,
    Date: new Date(at).toISOString(),
    Device,
    at,
  });

const uid = (name: string) => name.padEnd(21, '_'); // with a digit, 1 and 10 would end up the same

/** Days of purchase for books 1 to 16: as many of the library's date groups as the calendar allows. */
export function purchaseDays(now: number): string[] {
  const date = new Date(now);
  const weekday = (date.getUTCDay() + 6) % 7; // Monday is 0
  const day = date.getUTCDate();
  // Distances in days. weekday + 1 reaches the Sunday before this week, four days back on a
  // Thursday, but is raised to at least 3 to stay clear of the first three entries. day + 3 lands
  // in the previous month: on 15 May it is 18 days, which is 27 April.
  const back = [0, 1, 2, Math.max(weekday + 1, 3), Math.max(day + 3, 10), Math.max(day + 20, 30)];
  const noon = (year: number, month: number) => Date.UTC(date.getUTCFullYear() - year, month, 12, 12);
  // Months count from 0, and the formula yields only 7, 4 and 10: August, May and November. Places
  // 1 to 3 fall one year back, 4 to 6 two, and 7 to 10 three. The result is not in date order.
  const earlier = range(10).map((place) => noon(Math.ceil(place / 3.4), 10 - ((place * 3) % 9)));
  return [...back.map((days) => now - days * DAY), ...earlier].map((moment) =>
    new Date(moment).toISOString(),
  );
}

export function addMara(state: State, now: number, only?: number[]): Account {
  const mara = newAccount(state, 'mara@quellmoor.test', PASSWORD, 'Mara Quellmoor');
  mara.Confirmed = true;
  mara.Credits = 3;
  const [today = '', yesterday = '', before = '', lately = '', ...earlier] = purchaseDays(now);
  // who tries the newest books should not hear their end after a minute
  const dates = [before, lately, today, yesterday, ...earlier];
  const special: Record<number, Partial<Owned>> = {
    5: { Listened: true },
    8: { Archived: true },
    10: { IsSample: true },
    11: { IsPlus: true },
    12: { IsSample: true },
  };
  // There are 16 dates, so the ids in only must lie between 1 and 16. A book not listed in special
  // passes undefined, and own keeps its plain flags.
  for (const id of only ?? range(16)) own(mara, id, dates[id - 1]!, special[id]);
  mara.periods = [{ id: 7, from: now - 10 * DAY, to: now + 20 * DAY, seconds: 1830, told: 0 }];
  // A shortened library ends here, because the entries below refer to particular books, such as 3,
  // 4 and 5, which it may not contain. No review is added to state in that case either.
  if (only) return mara;

  heard(mara, 3, 21, 431.5, now - 3 * DAY, 'Maras Telefon');
  heard(mara, 4, 3, 3725.4, now - DAY / 4, '<b>Annas</b> Tablet');
  // The single track of book 5 lasts 95 minutes, so this position is its very end and fits the
  // Listened flag.
  heard(mara, 5, 1, 95 * 60, now - 20 * DAY, 'Maras Telefon');
  const marks: [string, number, number, string][] = [
    ['nebel-tee', 2, 184, 'Der Tee ist noch warm!'],
    ['nebel-boot', 17, 402, 'Wem gehört das zweite Boot?\nSpäter noch einmal hören.'],
    ['nebel-boot-zwei', 17, 402, ''],
  ];
  marks.forEach(([name, FileId, Position, Note], index) => {
    const Created = new Date(now - (9 - index) * DAY).toISOString().slice(0, 16).replace('T', ' ');
    const bookmark = { Uid: uid(name), BookId: 3, FileId, Position, Note, Created, Synced: true as const };
    mara.bookmarks.set(bookmark.Uid, bookmark);
  });
  mara.folders = [
    { Uid: uid('krimi'), Name: '#Krimi', BookIds: [3, 4] },
    { Uid: uid('zoo'), Name: 'Zoo', BookIds: [9, 10] },
    { Uid: uid('abc'), Name: 'abc', BookIds: [] },
  ];

  for (const [podcast, days] of [
    [7, 40],
    [8, 200],
    [12, 1],
  ] as const)
    mara.podcasts.set(podcast, new Date(now - days * DAY).toISOString());
  for (const episode of [7117, 7116, 7112, 8051, 8050]) mara.episodes.set(episode, {});
  mara.episodes.set(9012, { position: 589 }).set(9011, { position: 590 });

  // The ratings have to be set before the review, which copies the one for book 5 into itself.
  mara.ratings
    .set(3, { Overall: 4, Performance: 5, Story: 4 })
    .set(5, { Overall: 5, Performance: 5, Story: 4 });
  state.reviews.push({
    Id: ++state.count,
    by: mara.Id,
    BookId: 5,
    Title: 'Man hört das Metall',
    Nick: 'Mara',
    Date: new Date(now - 19 * DAY).toISOString(),
    Detail:
      'Ich habe das Buch an einem Abend gehört und danach lange aus dem Fenster gesehen. Die Stimme trägt jeden Satz, als wäre er aus Bronze, und am Ende versteht man, warum die Glocke schweigen musste. Bitte mehr aus Harmsund.',
    ...mara.ratings.get(5)!,
    SpoilerAlert: false,
    UpVotes: 4,
    DownVotes: 0,
  });
  mara.wishlist = [22];
  mara.messages = letters(now);
  return mara;
}

/**
 * Letters 1 to 3 have no ReadDate, 4 has both dates, and 5 has a ReadDate but no Date, so code
 * that sorts by Date has to cope with its absence.
 */
const letters = (now: number): Account['messages'] => {
  const ago = (days: number) => new Date(now - days * DAY).toISOString();
  return [
    {
      Id: 1,
      Date: ago(0.2),
      Headline: { de: 'Neues aus dem Laden', en: 'News from the shop' },
      Message: {
        de: 'Wir haben aufgeräumt und dabei ein paar Geschichten gefunden.',
        en: 'We tidied up and found a few stories.',
      },
      LinkUrl: '/de/Info/News',
      LinkText: { de: 'Weiterlesen', en: 'Read on' },
    },
    {
      Id: 2,
      Date: ago(2),
      Headline: { de: 'Der Tangwald ruft zum dritten Mal', en: 'The kelp forest calls a third time' },
      Message: {
        de: 'Das Finale der Tangwald-Chroniken ist da, gelesen von Runa\u00a0Selkenbrandt.',
        en: 'The end of the Tangwald chronicles is here, read by Runa\u00a0Selkenbrandt.',
      },
      CatalogDetail: { Id: 17, Type: 'Book', Name: 'Tangwald: Dritter Ruf' },
    },
    {
      Id: 3,
      Date: ago(6),
      Headline: { de: 'Eine Reihe für lange Abende', en: 'A series for long evenings' },
      Message: { de: 'Alle Bände auf einen Blick.', en: 'All volumes at a glance.' },
      CatalogDetail: { Id: 1, Type: 'Serie', Name: 'Tangwald-Chroniken', Url: '/Serie/1' },
    },
    {
      Id: 4,
      Date: ago(30),
      ReadDate: ago(29),
      Headline: { de: 'Willkommen, Mara', en: 'Welcome, Mara' },
      Message: { de: 'Schön, dass du da bist.', en: 'It is good to have you here.' },
    },
    {
      Id: 5,
      ReadDate: ago(90),
      Headline: { de: 'Ein Brief ohne Datum', en: 'A letter without a date' },
      Message: { de: 'Er lag hinter dem Regal.', en: 'It lay behind the shelf.' },
    },
  ];
};

/** Accounts for special cases; `books` are the fillers of the one that has many. */
export function addOthers(state: State, now: number, many: boolean) {
  const fresh = newAccount(state, 'neu@quellmoor.test', PASSWORD, 'Nele Neumoor');
  own(fresh, 18, new Date(now).toISOString());
  newAccount(state, 'leer@quellmoor.test', PASSWORD, 'Leo Leermoor').Confirmed = true;
  if (!many) return;

  const collector = newAccount(state, 'viel@quellmoor.test', PASSWORD, 'Vera Vielmoor');
  collector.Confirmed = true;
  const books = fillerBooks(5001, 300, now, { unlisted: true });
  for (const book of books) {
    state.books[book.Id] = book;
    own(collector, book.Id, new Date(now - mixed(book.Id, 1500) * DAY).toISOString());
  }
  // Shelf 40 has to match remainder 0, hence the modulo on both sides. With ids 5001 to 5300,
  // shelves 1 to 20 have eight candidates and the others seven, before the length condition
  // applies.
  collector.folders = range(40).map((place) => ({
    Uid: uid(`regal-${place}`),
    Name: `Regal ${place}`,
    BookIds: books.filter((book) => book.Id % 40 === place % 40 && lengthOf(book) > 0).map(({ Id }) => Id),
  }));
}

export function addHugeLibrary(state: State, mara: Account, now: number) {
  // These ids run from 10001 to 20000, apart from the samples and the collector's 5001 to 5300; an
  // overlap would overwrite entries in state.books.
  for (const book of fillerBooks(10_001, 10_000, now, { tracks: 5, sentences: 10, unlisted: true })) {
    state.books[book.Id] = book;
    own(mara, book.Id, new Date(now - mixed(book.Id, 3000) * DAY).toISOString());
  }
}

/** A library for filters, orders and groups: few books, bought on days that stand in different groups. */
export function setTwelve(state: State, mara: Account, now: number) {
  const days =
    '2031-12-31 2031-12-30 2031-12-28 2031-12-27 2031-11-30 2031-01-01 2030-12-31 2030-05-05 2029-07-07 2029-07-07 2028-02-29 2028-02-28';
  const noon = (day: string) => `${day}T12:00:00.000Z`;
  for (const id of [13, 14, 15, 16]) mara.library.delete(id);
  // Book 1 gets the newest day and book 12 the oldest; 9 and 10 share one. All twelve must already
  // be in both the account's library and state.books, or the assignments throw. Only Info changes;
  // Detail and ShortInfo keep their text.
  days.split(' ').forEach((day, index) => {
    mara.library.get(index + 1)!.PurchaseDate = noon(day);
    state.books[index + 1]!.Info = `Nummer ${index + 1}`;
  });
  mara.podcasts = new Map([
    [7, noon('2031-12-29')],
    [8, noon('2030-06-01')],
    [12, undefined],
  ]);
  const places: [number, number, number][] = [
    [1, 3, 16],
    [2, 4, 7],
    [3, 22, 0],
    [4, 3, 3725.4],
    [5, 1, 5700],
  ];
  // The book number doubles as the age in days, so book 1 was heard most recently. Earlier
  // positions in these books are replaced.
  for (const [book, track, second] of places)
    heard(mara, book, track, second, now - book * DAY, 'Maras Telefon');
}
