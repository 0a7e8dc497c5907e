/*
 * Runs the slider's logic against an opened app and its clock, to check that a pause pressed right
 * after a slide reaches the track that was slid and not the book started next.
 */
import { expect, test } from 'vitest';
import type { StoreAccess } from '../../core/tools';
import { playerCommandStartBook } from '../../playback/creators';
import { aBook, openWithBooks } from '../../testing/books';
import { createSliding, toSlider } from './sliding';

test('a pause after a slide is for that track alone, also when the player is left at once', async () => {
  const app = await openWithBooks([aBook(1, [600]), aBook(2, [600])]);
  const { store } = app.application;
  const slideAndPause = () => {
    const sliding = createSliding(store as unknown as StoreAccess, app.phone.clock, () => {});
    sliding.press(0);
    sliding.release(toSlider(300));
    sliding.toggle();
    sliding.leave();
  };
  await app.do(playerCommandStartBook(1, 1, 0));
  await app.advance(2000);
  slideAndPause();
  await app.advance(5000);
  expect(app.state.player).toMatchObject({ bookId: 1, playing: false });
  // A precision of -1 accepts a difference of less than 5 from 300.
  expect(app.state.player.position).toBeCloseTo(300, -1);

  slideAndPause();
  // If the poll of the slide is still waiting, its next tick finds another title in the player and
  // ends without a pause.
  await app.do(playerCommandStartBook(2, 1, 0));
  await app.advance(5000);
  expect(app.state.player).toMatchObject({ bookId: 2, playing: true });
});
