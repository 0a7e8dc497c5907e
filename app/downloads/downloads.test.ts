/*
 * Checks in which order the shop is asked for tracks when the queue is changed during a download.
 * Three books are queued while the first track is held back, one change is made, and then all is
 * let go. The requests are folded into runs such as '1/1-3' and compared with the expected line.
 */
import { expect, test } from 'vitest';
import type { Dispatchable } from '../core/tools';
import { askedTracks, openSignedIn, until } from '../testing/downloads';
import { downloaderCommandStartBook as start, downloaderCommandStopBook } from './actions';
import { downloaderQueueMoveDownward, downloaderQueueMoveToTop, downloaderQueueMoveUpward } from './creators';

// The change comes while 1/1 is on its way, so each expected line begins with 1/1 and shows the
// new order only after it. Moving 9 to the top gives 1/1, then 9/1-3, and only then the rest of
// book 1.
test.each<[string, Dispatchable | null, string]>([
  ['one after the other', null, '1/1-3 2/1-4 9/1-3'],
  ['a book that is wanted now goes first', start(10, 1, true), '1/1 10/1 1/2-3 2/1-4 9/1-3'],
  ['a book that waits already stays where it is', start(9, undefined, true), '1/1-3 2/1-4 9/1-3'],
  ['a book asked for again begins at the new track', start(2, 3), '1/1-3 2/3-4 9/1-3'],
  ['one up', downloaderQueueMoveUpward(9), '1/1-3 9/1-3 2/1-4'],
  ['the first cannot go up', downloaderQueueMoveUpward(1), '1/1-3 2/1-4 9/1-3'],
  ['one down', downloaderQueueMoveDownward(1), '1/1 2/1-4 1/2-3 9/1-3'],
  ['the last cannot go down', downloaderQueueMoveDownward(9), '1/1-3 2/1-4 9/1-3'],
  ['to the top', downloaderQueueMoveToTop(9), '1/1 9/1-3 1/2-3 2/1-4'],
  ['a book that does not wait moves nothing', downloaderQueueMoveToTop(7), '1/1-3 2/1-4 9/1-3'],
  ['taken out', downloaderCommandStopBook(2), '1/1-3 9/1-3'],
])('three books arrive in the order that the listener has chosen: %s', async (_what, change, expected) => {
  const app = await openSignedIn();
  const release = await app.shop.rule('/File/1', { hold: true });
  await app.do(start(1), start(2), start(9));
  await until(app, () => app.state.downloader.fileId === 1);
  if (change) await app.do(change);
  await release();
  await until(app, () => !app.state.downloader.downloading);

  const runs: string[] = [];
  for (const track of await askedTracks(app)) {
    const [book, id] = track.split('/');
    // Takes the first track of the last run, '1/1' from '1/1-2', so that the next one makes it
    // '1/1-3'. Before the first run there is none.
    const [first] = runs.at(-1)?.split('-') ?? [];
    // The slash belongs to the comparison: without it, a run of book 10 would pass for one of book
    // 1.
    if (first?.startsWith(`${book}/`)) runs[runs.length - 1] = `${first}-${id}`;
    else runs.push(track);
  }
  expect(runs.join(' ')).toBe(expected);
});
