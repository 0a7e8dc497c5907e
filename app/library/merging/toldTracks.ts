import { remembered } from '../../core/remembered';
import type { FileRecord } from '../../server/types';
import type { BookRecord } from '../types';

type Tracks = readonly FileRecord[];

/** What the store tells of a book's tracks, in short: another checksum means other tracks. */
export const getChecksum = remembered((tracks: Tracks) => {
  let hash = 0x811c9dc5; // FNV-1a
  let size = 0;
  const mix = (value: number) => {
    hash = Math.imul(hash ^ value, 0x01000193);
  };
  for (const { Id, Name = '', Size, Length } of tracks) {
    mix(Id);
    mix(Size);
    mix(Length);
    for (let index = 0; index < Name.length; index += 1) mix(Name.charCodeAt(index));
    size += Size;
  }
  return [tracks.length, size, hash >>> 0].map((part) => part.toString(36)).join('-');
});

/**
 * Whether the store says nothing new of the tracks: the phone's list, which may be on disk only, was found to be
 * as it is told now. One with downloads is looked at each time, since they would be lost with it.
 */
export const isToldAgain = ({ ToldTracks, DownloadedLength }: BookRecord, told: BookRecord): boolean =>
  !DownloadedLength && (!told.Files || getChecksum(told.Files) === ToldTracks);
