import { lookUp } from '../names';

/**
 * Where the banners of a strip stand: 0 is in sight, 1 and -1 are right and left of it. The functions
 * find a strip by its id, and do nothing once it is gone.
 */

export type BannerType = 'next' | 'prev'; // from which side the next banner comes

const TRANSITION = 'left 0.5s';

const stripOf = (id: number | string) =>
  document.getElementsByClassName(`${lookUp.bannerContainer}-${id}`).item(0);

const itemsOf = (id: number | string) =>
  stripOf(id)?.querySelectorAll<HTMLElement>(`.${lookUp.carouselItem}`) ?? [];

/** Nobody loses the banner on which the keyboard stands. */
export const isHeldByKeyboard = (id: number | string): boolean =>
  Boolean(stripOf(id)?.querySelector(':focus-visible'));

/** The next banner whose picture is there, or will never be; the present one as long as all others are on their way. */
export function getNextArrived(counter: number, id: number | string): number {
  const items = [...itemsOf(id)];
  const order = [...items.slice(counter + 1), ...items.slice(0, counter)];
  const next = order.find((item) => item.querySelector('img')?.complete);
  return next ? items.indexOf(next) : counter;
}

function move(item: HTMLElement | undefined, offset: number, transition: string): void {
  if (!item) return;
  item.style.transition = transition;
  item.style.left = `${offset * 100}%`;
}

/**
 * How far a banner and its neighbours stand from the middle while it is dragged. Of two banners the other one
 * is both neighbours: it comes from the side that the finger uncovers.
 */
export function offsetsAround(counter: number, offset: number, isToLeft: boolean, count: number) {
  const next = [(counter + 1) % count, offset + 1] as const;
  const previous = [(counter - 1 + count) % count, offset - 1] as const;
  return new Map([...(isToLeft ? [previous, next] : [next, previous]), [counter, offset] as const]);
}

/** Puts the next banner beside the present one. */
export function setImagesStyleBeforeSliding(
  counter: number,
  nextCounter: number,
  direction: BannerType,
  id: number | string,
): void {
  const items = itemsOf(id);
  if (!items[counter] || !items[nextCounter]) return;
  move(items[counter], 0, '');
  move(items[nextCounter], direction === 'next' ? 1 : -1, '');
}

export function slideImages(
  counter: number,
  nextCounter: number,
  direction: BannerType,
  id: number | string,
): void {
  const items = itemsOf(id);
  if (!items[counter] || !items[nextCounter]) return;
  move(items[counter], direction === 'next' ? -1 : 1, TRANSITION);
  move(items[nextCounter], 0, TRANSITION);
}

export function removeTransitionFromImages(id: number | string): void {
  for (const item of itemsOf(id)) item.style.transition = '';
}

/** The banners follow a finger that has moved `delta` px to the left, or to the right below 0. */
export function dragImages(counter: number, delta: number, carouselWidth: number, id: number | string): void {
  const items = itemsOf(id);
  const offsets = offsetsAround(counter, -delta / carouselWidth, delta > 0, items.length);
  for (const [index, offset] of offsets) move(items[index], offset, '');
}

/** Where a swipe ends: more than a quarter of the width brings the neighbour, less nothing new. */
export function endOfSwipe(counter: number, delta: number, carouselWidth: number, count: number) {
  const isToLeft = delta > 0;
  const canSwipeToNext = Math.abs(delta) > carouselWidth / 4;
  const offset = canSwipeToNext ? -Math.sign(delta) : 0;
  return {
    canSwipeToNext,
    nextCounter: (counter + (isToLeft ? 1 : count - 1)) % count,
    offsets: offsetsAround(counter, offset, isToLeft, count),
  };
}

export function getValuesAfterTouchEnd(
  counter: number,
  delta: number,
  carouselWidth: number,
  id: number | string,
) {
  const items = itemsOf(id);
  const { offsets, ...values } = endOfSwipe(counter, delta, carouselWidth, items.length);
  for (const [index, offset] of offsets) move(items[index], offset, TRANSITION);
  return values;
}

const fillOf = (id: number | string) =>
  stripOf(id)?.getElementsByClassName(lookUp.loadBar).item(0)?.getAnimations() ?? [];

/** The bar that tells how long the banner stays waits with it. */
export function keepProgressBarBackground(id: number | string): void {
  for (const fill of fillOf(id)) fill.pause();
}

export function resetActiveProgressBar(id: number | string): void {
  for (const fill of fillOf(id)) {
    fill.currentTime = 0;
    fill.play();
  }
}
