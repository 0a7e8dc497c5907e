import { playerCommandStartBook } from '../playback/creators';
import { aBook, openWithBooks } from './books';
import type { OpenApp } from './openApp';

const TRACKS = 20; // of each book that was heard before
const HEARD = 300; // books

/** A phone that has been used for long. */
function longHistory() {
  const files = Object.fromEntries(Array.from({ length: TRACKS }, (_, at) => [at + 1, 1]));
  const entry = (bookId: number) => {
    const time = new Date(Date.UTC(2030, 0, 1) + bookId * 86_400_000).toISOString();
    return [bookId, { files, last: { bookId, fileId: TRACKS, position: 301.5, time } }] as const;
  };
  const books = Object.fromEntries(Array.from({ length: HEARD }, (_, at) => entry(at + 2)));
  return { version: 3, books, lastBookId: HEARD + 1 };
}

/** One of 2,000 books plays for almost an hour, over five changes of track; `written`: bytes, by the file's name. */
export async function listenForAnHour(): Promise<{
  readonly app: OpenApp;
  readonly written: Readonly<Record<string, number>>;
}> {
  const long = aBook(1, [600, 600, 600, 600, 600, 900]);
  const others = Array.from({ length: 1999 }, (_, at) =>
    aBook(at + 2, [600], { Info: 'Klappentext '.repeat(40) }),
  );
  const app = await openWithBooks([long, ...others], { 'history.json': longHistory() });
  const { files, test } = app.phone;
  const before = new Map(test.files.written);
  await app.do(playerCommandStartBook(1, 1, 0));
  await app.advance(3_590_000);
  const written = [...test.files.written].map(
    ([address, bytes]) =>
      [address.replace(files.dataDirectory, ''), bytes - (before.get(address) ?? 0)] as const,
  );
  return { app, written: Object.fromEntries(written.filter(([, bytes]) => bytes)) };
}
