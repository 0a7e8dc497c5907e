import { readFile } from 'node:fs/promises';
import type { State } from './state.ts';

export type PictureKind = 'covers' | 'podcast-covers' | 'banners';
export interface Picture {
  bytes: Uint8Array<ArrayBuffer>;
  type: string;
}

const files: Record<PictureKind, string> = { covers: '', 'podcast-covers': 'podcast-', banners: 'banner-' };

/** A drawn cover from the folder of pictures. */
export async function cover(state: State, kind: PictureKind, id: number): Promise<Picture | undefined> {
  const known =
    kind === 'covers'
      ? state.books[id]?.cover !== false && state.books[id]
      : kind === 'banners' || state.podcasts[id];
  if (!known) return undefined;
  try {
    const bytes = await readFile(new URL(`data/pictures/${files[kind]}${id}.jpg`, import.meta.url));
    return { bytes: new Uint8Array(bytes), type: 'image/jpeg' };
  } catch {
    return undefined;
  }
}
