import { createMemoryPhone } from '../../phone/memory';
import { downloaderCommandStartBook } from '../downloads/actions';
import { aBook, putLibrary, without } from './books';
import { until } from './downloads';
import { openApp } from './openApp';

const SIZE = 850_000; // bytes of a track
const TRACKS = 20;

/** One of 2,000 books is loaded, a track each second. Gives what is written beside it, for each byte of its sound. */
export async function writtenForSound(): Promise<number> {
  const phone = createMemoryPhone();
  const { files, downloads } = phone.test;
  const long = aBook(1, Array<number>(TRACKS).fill(SIZE));
  const missing = without(long, ...long.Files!.map(({ Id }) => Id));
  const others = Array.from({ length: 1999 }, (_, at) =>
    aBook(at + 2, [600], { Info: 'Klappentext '.repeat(40) }),
  );
  putLibrary(phone, [missing, ...others], { 'app.json': { isUserConfirmed: true } });
  downloads.connect(async () => ({ body: new Uint8Array(SIZE), ms: 1000 }));
  const app = await openApp({ phone });
  const written = () => [...files.written.values()].reduce((sum, bytes) => sum + bytes, 0);
  const before = written();
  await app.do(downloaderCommandStartBook(1));
  await app.advance(TRACKS * 1000);
  await until(app, () => !app.state.downloader.downloading);
  await app.advance(60_000); // what has waited is written, too
  return (written() - before) / app.state.library.books[0]!.DownloadedSize!;
}
