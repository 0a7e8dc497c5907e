import type { Page } from '@playwright/test';
import type { RootState } from '../app/core/state';
import { expect, type Shop } from './shop';

interface SavedTrack {
  readonly lp?: string; // its address
  readonly s: number; // bytes
  readonly d?: boolean; // downloaded
}

/** The tracks that the app calls downloaded, and the sound that lies on the phone and its cards. */
const tracksOnPhone = (page: Pick<Page, 'evaluate'>) =>
  page.evaluate(async () => {
    const recorded: string[] = [];
    const stored: string[] = [];
    const top = await navigator.storage.getDirectory();
    for await (const [root, place] of top.entries()) {
      if (!(place instanceof FileSystemDirectoryHandle)) continue;
      for await (const [name, entry] of place.entries()) {
        if (entry instanceof FileSystemFileHandle) {
          if (!/^book\d+\.json$/.test(name)) continue;
          const text = await (await entry.getFile()).text(); // empty: its first write has not ended
          const tracks = JSON.parse(text || '[]') as readonly SavedTrack[];
          for (const { d, lp, s } of tracks) if (d) recorded.push(`${lp} ${s}`);
        } else if (entry instanceof FileSystemDirectoryHandle && /^\d+$/.test(name)) {
          for await (const [track, file] of entry.entries()) {
            if (!(file instanceof FileSystemFileHandle)) continue;
            const { size } = await file.getFile();
            if (size) stored.push(`file:///${root}/${name}/${track} ${size}`);
          }
        }
      }
    }
    return { recorded: recorded.sort(), stored: stored.sort() };
  });

/**
 * Every track that is called downloaded is there whole, and no other sound is. `counts`: how many tracks lie in
 * each book's folder; those of the first card begin with "external-0/".
 */
export async function expectFilesAgree(
  page: Pick<Page, 'evaluate'>,
  counts?: Readonly<Record<string, number>>,
) {
  await expect(async () => {
    const { recorded, stored } = await tracksOnPhone(page);
    expect(stored).toEqual(recorded);
    if (!counts) return;
    const found: Record<string, number> = {};
    for (const line of stored) {
      const folder = /^file:\/\/\/(?:persistent\/)?(.*)\//.exec(line)![1]!;
      found[folder] = (found[folder] ?? 0) + 1;
    }
    expect(found).toEqual(counts);
  }).toPass({ timeout: 20_000 });
}

/** Nothing is called downloaded that is not there whole. A track may have come in the instant of a kill. */
export async function expectWholeTracks(page: Page) {
  let tracks: Awaited<ReturnType<typeof tracksOnPhone>> | undefined;
  // a file that the app replaces in that instant cannot be read
  await expect(async () => void (tracks = await tracksOnPhone(page))).toPass();
  expect(tracks!.stored).toEqual(expect.arrayContaining(tracks!.recorded));
}

/** The tracks that the store was asked for, as "book/track". */
export async function askedTracks({ control }: Shop): Promise<readonly string[]> {
  const log = await control<readonly { path: string; query: string }[]>('GET', 'log?path=/File/*');
  return log.map(({ path, query }) => `${/\d+/.exec(query)?.[0]}/${/\d+/.exec(path)?.[0]}`);
}

/** What the app's state says; `read` runs in the page. */
export const stateOf = <T>(page: Pick<Page, 'evaluate'>, read: (state: RootState) => T): Promise<T> =>
  page.evaluate(
    `(${String(read)})(appStore.getState())`, // the state is too large to be handed out
  );
