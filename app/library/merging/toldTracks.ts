import { createNotes } from '../../core/remembered';
import type { FileRecord } from '../../server/types';
import type { BookRecord } from '../types';

type Tracks = readonly FileRecord[];

const checksums = createNotes<string>();

/** What the store tells of a book's tracks, in short: another checksum means other tracks. */
export function getChecksum(tracks: Tracks): string {
  const known = checksums.get(tracks);
  if (known) return known;
  let hash = 0x811c9dc5; // FNV-1a
  let size = 0;
  const mix = (value: number) => {
    hash = Math.imul(hash ^ value, 0x01000193);
  };
  for (const { Id, Name = '', Size, Length } of tracks) {
    mix(Id);
    mix(Size);
    mix(Length);
    for (let place = 0; place < Name.length; place += 1) mix(Name.charCodeAt(place));
    size += Size;
  }
  const checksum = [tracks.length, size, hash >>> 0].map((part) => part.toString(36)).join('-');
  checksums.set(tracks, checksum);
  return checksum;
}

/**
 * Whether the store says nothing new of the tracks: the phone's list, which may be on disk only, was found to be
 * as it is told now. One with downloads is looked at each time, since they would be lost with it.
 */
export const isToldAgain = ({ ToldTracks, DownloadedLength }: BookRecord, told: BookRecord): boolean =>
  !DownloadedLength && (!told.Files || getChecksum(told.Files) === ToldTracks);
