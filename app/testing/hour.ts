import { playerCommandStartBook } from '../playback/commands';
import { aBook, openWithBooks } from './books';
import type { OpenApp } from './openApp';

/** One of 2,000 books plays for almost an hour, over five changes of track; `written`: bytes into the list of books. */
export async function listenForAnHour(): Promise<{ readonly app: OpenApp; readonly written: number }> {
  const long = aBook(1, [600, 600, 600, 600, 600, 900]);
  const others = Array.from({ length: 1999 }, (_, at) =>
    aBook(at + 2, [600], { Info: 'Klappentext '.repeat(40) }),
  );
  const app = await openWithBooks([long, ...others]);
  const { files } = app.phone.test;
  const address = `${app.phone.files.dataDirectory}books.json`;
  const writes = () => files.writes.filter((written) => written === address).length;
  const before = writes();
  await app.do(playerCommandStartBook(1, 1, 0));
  await app.advance(3_590_000);
  return { app, written: (writes() - before) * (files.text(address)?.length ?? 0) };
}
