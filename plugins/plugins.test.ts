import { expect, test } from 'vitest';
import { playerCommandPause } from '../app/playback/actions';
import { playerCommandStartBook } from '../app/playback/creators';
import { aBook, openWithBooks } from '../app/testing/books';

const book = aBook(3, [600, 600, 600], { Authors: [{ First: 'Ida', Last: 'Öhl' }] });

type Place = readonly [fileId: number | null, position: number, playing: boolean];

test.each<[unknown, Place, Place]>([
  // the key, and what follows while the book plays and while it rests at 301 s of its second track
  ['UNDO', [2, 271, true], [2, 271, true]],
  ['REDO', [2, 331, true], [2, 331, true]],
  ['NEXT', [3, 0, true], [3, 0, true]],
  ['PREV', [2, 0.1, true], [2, 0.1, true]],
  ['PLAY', [2, 301, true], [2, 301, true]],
  ['PAUSE', [2, 301, false], [2, 301, false]],
  ['TOGGLE', [2, 301, false], [2, 301, true]],
  ['HEADPHONESOFF', [2, 301, false], [2, 301, false]],
  ['STOP', [null, 301, false], [null, 301, false]],
  ['ACTIVATED', [2, 301, true], [2, 301, false]],
  ['FLY', [2, 301, true], [2, 301, false]],
  [{ command: 'STOP' }, [2, 301, true], [2, 301, false]],
])('%o on the lock screen or a headset, which show the book', async (key, ...expected) => {
  for (const [at, [fileId, position, playing]] of expected.entries()) {
    const app = await openWithBooks([book]);
    const { remote, seen } = app.phone.test;
    await app.do(playerCommandStartBook(3, 2, 300));
    await app.advance(1000);
    if (at) await app.do(playerCommandPause());
    remote(key);
    await app.advance(0);
    const { player } = app.state;
    expect([player.fileId, player.position, player.playing]).toEqual([fileId, position, playing]);
    await app.advance(500);
    expect(seen.powerLock).toBe(fileId !== null); // the phone stays awake until the end
    const shown = {
      albumTitle: 'Book 3',
      albumArtist: 'Ida Öhl',
      songTitle: `Track ${fileId}`,
      songDuration: 600,
      captionUndo: 'Zurückspringen',
      playing,
    };
    expect(seen.audioInfo).toEqual(fileId && expect.objectContaining(shown));
  }
});
