import { BOOKS, PODCASTS } from '../../core/fileNames';
import { isRecord } from '../../core/json';
import { entriesOf, type Reader } from '../../core/reading';
import { getObjectWithoutProperties, renameProperties } from '../../core/records';
import { removed } from '../../core/removed';
import type { Tools } from '../../core/tools';
import type { FileRecord } from '../../server/types';
import { withBookDates } from '../books/dates';
import {
  bookPropsShortToLong,
  excludedPodcastProps,
  filePropsLongToShort,
  filePropsShortToLong,
} from '../books/fieldNames';
import { bookToJson, booksToJson } from '../books/toJson';
import { aSavedBook, aSavedTrack } from '../reading';
import type { BookRecord, PodcastRecord } from '../types';

/** A file to write. Its text is made when its turn comes. */
export interface FileSaveItem {
  readonly file: string;
  readonly bookId?: number; // whose tracks it holds
  readonly text: () => readonly string[]; // in pieces
}

interface LoadedBooks {
  readonly books: readonly BookRecord[];
  readonly delayedFiles: Readonly<Record<string, readonly FileRecord[]>>;
}

type Storage = Pick<Tools, 'saving' | 'disk'>;
type Matcher = (name: string) => RegExpExecArray | null;

export const matchBookJson: Matcher = (name) => /^book(\d+)\.json$/.exec(name);
const matchPodcastJson: Matcher = (name) => /^podcast(\d+)\.json$/.exec(name);

/** What the store calls an id names a file only as a whole number. */
function bookJson(bookId: number): string {
  if (!Number.isSafeInteger(bookId)) throw new Error(`No book id: ${bookId}`);
  return `book${bookId}.json`;
}

export function getIdFromFileName(name: string | undefined): number | null {
  const digits = /\d+/.exec(name ?? '');
  return digits ? Number(digits[0]) : null;
}

/**
 * The track lists that `writesTracks` selects, in the books' order, and then the list of books. A list that
 * is not in memory keeps its file, and so does an empty one unless a merge has emptied it.
 */
export function getBooksAndFilesSaveData<Payload>(
  books: readonly BookRecord[],
  writeBooks: boolean,
  writesTracks: (book: BookRecord, payload: Payload) => boolean,
  payload: Payload,
): FileSaveItem[] {
  const items: FileSaveItem[] = [];
  for (const book of books) {
    const { Id, Files, ResaveFiles } = book;
    if (Files && (Files.length || ResaveFiles) && Number.isSafeInteger(Id) && writesTracks(book, payload))
      items.push({
        file: bookJson(Id),
        bookId: Id,
        text: () => [JSON.stringify(Files.map((file) => renameProperties(file, filePropsLongToShort)))],
      });
  }
  if (writeBooks) items.push({ file: BOOKS, text: () => booksToJson(books) });
  return items;
}

export const getPodcastsSaveData = (podcasts: readonly PodcastRecord[], write: boolean): FileSaveItem[] =>
  write
    ? [
        {
          file: PODCASTS,
          text: () => [
            JSON.stringify(
              podcasts.map((podcast) => getObjectWithoutProperties(podcast, excludedPodcastProps)),
            ),
          ],
        },
      ]
    : [];

/** A track that was on its way when the app ended is so no longer. */
const readFiles = (content: unknown): readonly FileRecord[] =>
  entriesOf((saved) => {
    if (!isRecord(saved)) return undefined;
    const { Downloading: _ended, ...file } = renameProperties(saved, filePropsShortToLong) as FileRecord;
    return aSavedTrack(file);
  }, content);

/** A book of the saved list; one that had to be mended is written anew. */
const readBook: Reader<BookRecord> = (saved) => {
  if (!isRecord(saved)) return undefined;
  const whole = renameProperties(saved, bookPropsShortToLong);
  const read = aSavedBook(whole);
  const book = read && withBookDates(read);
  if (book && read === whole) bookToJson.learn(JSON.stringify(saved), book);
  return book;
};

/** A book's tracks; nothing when their file is missing or cannot be read. */
async function loadBookFiles(
  bookId: number,
  { saving }: Pick<Tools, 'saving'>,
): Promise<readonly FileRecord[] | undefined> {
  try {
    const content = await saving.loadGuarded(bookJson(bookId));
    return Array.isArray(content) ? readFiles(content) : undefined;
  } catch {
    console.log(`FAILED TO LOAD FILES FOR BOOK ${bookId}`);
    return undefined;
  }
}

const AT_ONCE = 8; // more would crowd out what the listener does

export async function loadBooksFiles(
  books: readonly BookRecord[],
  tools: Pick<Tools, 'saving'>,
): Promise<Record<string, readonly FileRecord[] | undefined>> {
  const files: Record<string, readonly FileRecord[] | undefined> = {};
  const waiting = books.values();
  const readOn = async () => {
    for (const { Id } of waiting) files[Id] = await loadBookFiles(Id, tools);
  };
  await Promise.all(Array.from({ length: AT_ONCE }, readOn));
  return files;
}

/** Answers when a book's tracks have been written as they are now, or could not be. */
export const tracksWritten = (bookId: number, { saving }: Pick<Tools, 'saving'>): Promise<void> =>
  saving.settled(bookJson(bookId));

const filterJsonFromEntries = (entries: readonly { readonly name: string }[], match: Matcher) =>
  entries.flatMap(({ name }) => {
    const found = match(name);
    return found ? [{ file: found[0], id: Number(found[1]) }] : [];
  });

async function listEntries({ disk }: Pick<Tools, 'disk'>) {
  try {
    return await disk.listEntries();
  } catch (error) {
    console.log('FAILED TO LIST ENTRIES');
    throw error;
  }
}

/** The tracks of all books, as far as they are found; without the book list they are all that is left of it. */
async function preloadFiles(
  failedToLoad: Record<string, string>,
  tools: Storage,
): Promise<LoadedBooks['delayedFiles']> {
  const delayedFiles: Record<string, readonly FileRecord[]> = {};
  const entries = await listEntries(tools).catch(() => []);
  for (const { file, id } of filterJsonFromEntries(entries, matchBookJson)) {
    try {
      const content = await tools.saving.loadGuarded(file);
      delayedFiles[id] = readFiles(content);
    } catch (error) {
      console.log(`FAILED TO PRELOAD FILES FOR BOOK ${id}`);
      delayedFiles[id] = [];
      failedToLoad[file] = (error as Error).message;
    }
  }
  return delayedFiles;
}

/** Reads the book list at the start and records in `failedToLoad` what could not be read. */
export async function loadBooks(
  withFiles: boolean,
  isSignedIn: boolean,
  failedToLoad: Record<string, string>,
  tools: Storage,
): Promise<LoadedBooks> {
  let content: unknown;
  try {
    content = await tools.saving.loadAtStart(BOOKS);
  } catch (error) {
    console.log('FAILED TO LOAD BOOKS');
    failedToLoad[BOOKS] = (error as Error).message;
  }
  const books = entriesOf(readBook, content);
  if (!books.length) {
    // beside the empty list of a phone that nobody uses, tracks are what a former listener has left
    const isUnused = !isSignedIn && Array.isArray(content) && !content.length;
    return { books, delayedFiles: isUnused ? {} : await preloadFiles(failedToLoad, tools) };
  }
  if (!withFiles) return { books, delayedFiles: {} };
  const withTracks: BookRecord[] = [];
  for (const book of books) {
    const Files = await loadBookFiles(book.Id, tools);
    // an old list holds the tracks itself; they get a file of their own
    withTracks.push(Files || !book.Files ? { ...book, Files } : { ...book, ResaveFiles: true });
  }
  return { books: withTracks, delayedFiles: {} };
}

async function removeJsons(match: Matcher, kind: 'BOOK' | 'PODCAST', tools: Storage): Promise<void> {
  const found = filterJsonFromEntries(await listEntries(tools), match);
  await Promise.all(found.map(({ file, id }) => removed(`${kind} JSON ${id}`, tools.saving.remove(file))));
}

/** True when the book's tracks have no file any more; false when it could not be deleted. */
export async function removeBookJson(bookId: number, tools: Storage): Promise<boolean> {
  const found = filterJsonFromEntries(await listEntries(tools), matchBookJson).find(
    ({ id }) => id === bookId,
  );
  return !found || removed(`BOOK JSON ${bookId}`, tools.saving.remove(found.file));
}

export function removeBookJsons(tools: Storage): Promise<void> {
  console.log('REMOVING BOOK JSONS');
  return removeJsons(matchBookJson, 'BOOK', tools);
}

/** An older version kept a file for each podcast; nothing reads them any more. */
export const removePodcastJsons = (tools: Storage): Promise<void> =>
  removeJsons(matchPodcastJson, 'PODCAST', tools);
