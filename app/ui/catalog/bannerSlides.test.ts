import { expect, test } from 'vitest';
import { endOfSwipe } from './bannerSlides';

const WIDTH = 400;

// offsets of the banners by their index: 0 is in sight, 1 and -1 are right and left of it
test.each([
  // banners, present one, px to the left → offsets, the present one afterwards
  { count: 3, counter: 0, delta: 101, offsets: { 0: -1, 1: 0, 2: -2 }, shown: 1 },
  { count: 3, counter: 0, delta: 100, offsets: { 0: 0, 1: 1, 2: -1 }, shown: 0 },
  { count: 3, counter: 0, delta: -101, offsets: { 0: 1, 1: 2, 2: 0 }, shown: 2 },
  { count: 3, counter: 0, delta: -100, offsets: { 0: 0, 1: 1, 2: -1 }, shown: 0 },
  { count: 3, counter: 2, delta: 101, offsets: { 0: 0, 1: -2, 2: -1 }, shown: 0 },
  { count: 2, counter: 0, delta: 101, offsets: { 0: -1, 1: 0 }, shown: 1 },
  { count: 2, counter: 0, delta: 100, offsets: { 0: 0, 1: 1 }, shown: 0 },
  { count: 2, counter: 1, delta: -101, offsets: { 0: 0, 1: 1 }, shown: 0 },
  { count: 2, counter: 1, delta: -100, offsets: { 0: -1, 1: 0 }, shown: 1 },
])('of $count banners a swipe by $delta px over number $counter shows number $shown', (swipe) => {
  const end = endOfSwipe(swipe.counter, swipe.delta, WIDTH, swipe.count);
  expect(end.canSwipeToNext ? end.nextCounter : swipe.counter).toBe(swipe.shown);
  expect(Object.fromEntries(end.offsets)).toEqual(swipe.offsets);
});
