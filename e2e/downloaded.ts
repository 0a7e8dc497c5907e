/*
 * Brings a page into the state of a phone that already holds books, and gives orders to its
 * player. The books are fetched from the shop, marked as downloaded and put into a phone in
 * memory, which yields the JSON files the app would have saved. These files and the real sound are
 * then written to the browser's own storage before the app starts, so it finds them as if left by
 * an earlier run.
 */
import type { Page } from '@playwright/test';
import { BASE } from '../devstore';
import { MARA, syncRequest } from '../devstore/testing';
import { aBook, putLibrary } from '../app/testing/books';
import type { AppStore } from '../app/store';
import type { BookRecord } from '../app/library/types';
import { createMemoryPhone } from '../phone/memory';
import { openSection, type Shop } from './shop';

/** The tracks of each book that are on the phone; `all` for every one. */
export type Downloaded = Readonly<Record<number, readonly number[] | 'all'>>;

async function booksOf({ address }: Shop, downloaded: Downloaded): Promise<readonly BookRecord[]> {
  const reply = await fetch(`${address}${BASE}/Synchronization`, {
    method: 'POST',
    body: JSON.stringify(syncRequest()),
    headers: { ...MARA, 'content-type': 'application/json' },
  });
  const { Fetch } = (await reply.json()) as { Fetch: { Books: readonly BookRecord[] } };
  // A book that is not named is left out. An empty list still counts as named: the book is there,
  // with none of its tracks on the phone.
  return Fetch.Books.filter(({ Id }) => downloaded[Id]).map((book) => {
    const there = downloaded[book.Id] ?? [];
    const Files = book.Files?.map((file) =>
      there === 'all' || there.includes(file.Id)
        ? { ...file, Downloaded: true, LocalPath: `file:///persistent/${book.Id}/${file.Id}.mp3` }
        : file,
    );
    return aBook(book.Id, [], { ...book, Files });
  });
}

/** Opens the app on a phone with some of Mara's books and their sound; `saved` are further files, by name. */
export async function openWithBooks(
  page: Page,
  shop: Shop,
  downloaded: Downloaded,
  saved: Readonly<Record<string, unknown>> = {},
): Promise<void> {
  const books = await booksOf(shop, downloaded);
  const { test, ...memory } = createMemoryPhone();
  putLibrary({ test, ...memory }, books, saved);
  // Cuts the data folder off each address, as the files are written below by name into the folder
  // that stands for it.
  const texts = test.files.all().flatMap((address) => {
    const name = address.replace(memory.files.dataDirectory, '');
    return name.endsWith('.json') ? [[name, test.files.text(address) ?? ''] as const] : [];
  });
  // A pair of book and track for each file with a path. The book's number becomes text because it
  // serves as the name of a folder.
  const tracks = books.flatMap(({ Id, Files = [] }) =>
    Files.flatMap((file) => (file.LocalPath ? [[String(Id), file.Id] as const] : [])),
  );
  await page.goto('/__store/scenarios'); // the app is not running yet
  // Runs in the page, where nothing of this module exists: all it needs is passed in as its
  // argument.
  await page.evaluate(
    async ({ texts, tracks, base, headers }) => {
      const top = await navigator.storage.getDirectory();
      // The folder has the name used in the `LocalPath` of the tracks.
      const root = await top.getDirectoryHandle('persistent', { create: true });
      const put = async (
        folder: FileSystemDirectoryHandle,
        name: string,
        content: FileSystemWriteChunkType,
      ) => {
        const writer = await (await folder.getFileHandle(name, { create: true })).createWritable();
        await writer.write(content);
        // Until it is closed, a writer keeps its content apart; the file itself would stay empty.
        await writer.close();
      };
      for (const [name, text] of texts) await put(root, name, text);
      for (const [book, track] of tracks) {
        const sound = await fetch(`${base}/File/${track}?bookId=${book}`, { headers });
        await put(await root.getDirectoryHandle(book, { create: true }), `${track}.mp3`, await sound.blob());
      }
    },
    { texts, tracks, base: BASE, headers: MARA },
  );
  await page.goto('/');
  // The store is put on the window by the app itself, so after this wait orders can be dispatched.
  await page.waitForFunction(() => 'appStore' in window);
}

/** Orders the player as its own controls and the phone's keys do. */
export const command = (page: Page, type: string, payload: object) =>
  page.evaluate(
    ([type, payload]) => Reflect.get(window, 'appStore').dispatch({ type, payload, meta: { player: type } }),
    [type, payload] as const,
  );

/** As a tap on "Listen" does. */
export const resume = (page: Page, bookId: number) => command(page, 'PLAYER_COMMAND_RESUME_BOOK', { bookId });

/** Plays a track from this second on, with the player on screen. */
export async function playFrom(page: Page, bookId: number, fileId: number, position: number) {
  await openSection(page, 'Player');
  await command(page, 'PLAYER_COMMAND_START_BOOK', { bookId, fileId, position });
  // Waits until the sound has moved past the wanted second. Being there would not be enough, as a
  // position can be set without anything playing.
  await page.waitForFunction(
    ([fileId, position]) => {
      const { player } = (Reflect.get(window, 'appStore') as AppStore).getState();
      return player.fileId === fileId && (player.position ?? 0) > position;
    },
    [fileId, position] as const,
  );
}
