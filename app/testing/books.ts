import type { MemoryPhone } from '../../phone/controls';
import { createMemoryPhone } from '../../phone/memory';
import { getBooksAndFilesSaveData } from '../library/files/savedBooks';
import {
  addSizeAndLengthToFiles,
  withLengths,
  withLengthsAndType,
  withRemaining,
} from '../library/books/lengths';
import type { BookRecord } from '../library/types';
import { librarySaveFilesToBook } from '../library/creators';
import type { FileRecord } from '../server/types';
import { openApp, type OpenApp } from './openApp';

/** The content of migrations.json on a phone whose files are in today's shape. */
export const migrated = Object.fromEntries(
  [
    'migrateState',
    'addFileCountToBooks',
    'setListenedAndArchivedDate',
    'setLastListenedAndRemoveDownloadProps',
    'reloadImages',
    'removePodcastJsons',
  ].map((name) => [name, true]),
);

const trackAddress = (bookId: number, fileId: number) => `file:///persistent/${bookId}/${fileId}.mp3`;

/** A book of the library with tracks of so many seconds, a byte each, all of them on the phone unless told otherwise. */
export function aBook(Id: number, lengths: readonly number[], more: Partial<BookRecord> = {}): BookRecord {
  const Files: FileRecord[] = lengths.map((Length, at) => ({
    Id: at + 1,
    Name: `Track ${at + 1}`,
    Size: Length,
    Length,
    Downloaded: true,
    LocalPath: trackAddress(Id, at + 1),
  }));
  const book = { Id, Name: `Book ${Id}`, ...more, Files: more.Files ?? Files };
  return withLengths(
    withRemaining(withLengthsAndType({ ...book, Files: addSizeAndLengthToFiles(book.Files) })),
  );
}

/** The same book with some of its tracks still at the store. */
export const without = (book: BookRecord, ...missing: number[]): BookRecord =>
  aBook(book.Id, [], {
    ...book,
    Files: book.Files?.map((file) =>
      missing.includes(file.Id) ? { ...file, Downloaded: false, LocalPath: null } : file,
    ),
  });

/** Puts the sound of tracks on the phone. */
export function putTracks({ test }: MemoryPhone, { Files = [] }: BookRecord): void {
  for (const { Length, LocalPath, Size } of Files) {
    if (!LocalPath) continue;
    test.files.put(LocalPath, new Uint8Array(Size));
    test.media.length(LocalPath, Length);
  }
}

/** A phone on which the app has been used: books, their tracks and whatever else was saved. */
export function putLibrary(
  phone: MemoryPhone,
  books: readonly BookRecord[],
  saved: Readonly<Record<string, unknown>> = {},
): void {
  const put = (name: string, text: string) =>
    phone.test.files.put(`${phone.files.dataDirectory}${name}`, text);
  put('migrations.json', JSON.stringify(migrated));
  for (const { file, text } of getBooksAndFilesSaveData(books, true, () => true, undefined))
    put(file, text().join(''));
  for (const [name, content] of Object.entries(saved)) put(name, JSON.stringify(content));
  for (const book of books) putTracks(phone, book);
}

/** The app on a phone with these books, their track lists read; `listen` lets time pass and tells what was heard. */
export async function openWithBooks(
  books: readonly BookRecord[],
  saved: Readonly<Record<string, unknown>> = {},
  phone = createMemoryPhone(),
): Promise<OpenApp> {
  putLibrary(phone, books, saved);
  return withTracks(await openApp({ phone }), books);
}

export async function withTracks(app: OpenApp, books: readonly BookRecord[]): Promise<OpenApp> {
  await app.do(...books.map(({ Id, Files }) => librarySaveFilesToBook(Id, Files)));
  return app;
}
