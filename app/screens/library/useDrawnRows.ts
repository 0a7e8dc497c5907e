import { startTransition, useLayoutEffect, useRef, useState, type RefObject } from 'react';
import { flushSync } from 'react-dom';
import { getScroller } from '../../ui/names';
import { useTools } from '../../ui/tools';
import type { Stretch } from './listLayout';

const STEP = 64; // px between two looks at what is in the window
const AT_ONCE = 384; // px of rows that are drawn in one go, so that no frame takes long
const AHEAD = 512; // px beyond the window that are drawn too, once there is time
const CALM = 100; // ms after a rush until more is drawn

/**
 * What of the list lies in the window: other things may stand above and below it. One that is far away
 * stays as it is, wherever the page is scrolled.
 */
const getWindow = (list: HTMLElement, scroller: Element): Stretch => {
  const height = scroller.clientHeight + STEP;
  const passed = scroller.getBoundingClientRect().top - list.getBoundingClientRect().top;
  const near = Math.max(-height - AHEAD, Math.min(passed, list.offsetHeight + AHEAD));
  const from = Math.floor(near / STEP) * STEP;
  return { from, to: from + height };
};

/** What is drawn next: what has left the window's surroundings goes, and some of what is missing comes. */
function getNext(drawn: Stretch, window: Stretch): Stretch {
  let from = Math.max(drawn.from, window.from - AHEAD);
  let to = Math.min(drawn.to, window.to + AHEAD);
  if (from >= to) from = to = window.from;
  let left = AT_ONCE;
  for (const ahead of [0, AHEAD]) {
    const below = Math.min(left, Math.max(0, window.to + ahead - to));
    const above = Math.min(left - below, Math.max(0, from - window.from + ahead));
    to += below;
    from -= above;
    left -= below + above;
  }
  return from === drawn.from && to === drawn.to ? drawn : { from, to };
}

/**
 * The stretch whose rows are drawn, in px below the list's upper edge. The first picture has those from
 * `startAt` on for a height of `atOnce`; `scrolled` tells how far the page was scrolled last, and how high it was.
 */
export function useDrawnRows(list: RefObject<HTMLElement | null>, startAt = 0, atOnce = 0) {
  const { clock } = useTools().phone;
  const scrolled = useRef({ top: startAt, height: atOnce });
  const [drawn, setDrawn] = useState<Stretch>({ from: startAt, to: startAt + atOnce });
  const latest = useRef(drawn);
  const drawMore = useRef((_after: number) => {});
  useLayoutEffect(() => {
    const scroller = getScroller(list.current!);
    let window: Stretch | undefined; // as it was last seen: to ask again would lay out the page each time
    let stop = () => {};
    let rushed = 0; // ms since 1970
    const drawNext = () => window && setDrawn(getNext(latest.current, window));
    drawMore.current = (after) => {
      stop();
      stop = clock.after(after, () => startTransition(drawNext));
    };
    const look = () => {
      scrolled.current = { top: scroller.scrollTop, height: scroller.clientHeight };
      window = getWindow(list.current!, scroller);
      const { from, to } = latest.current;
      if (from === to || from >= window.to || to <= window.from) {
        // nobody reads what rushes past: its rows are not drawn at all
        const now = clock.now();
        drawMore.current(now - rushed < CALM ? CALM : 0);
        rushed = now;
      } else if (from <= window.from && to >= window.to) drawMore.current(0);
      else requestAnimationFrame(() => flushSync(drawNext)); // in the same frame, when all lists have looked
    };
    const observer = new ResizeObserver(look);
    observer.observe(scroller);
    scroller.addEventListener('scroll', look, { passive: true });
    return () => {
      stop();
      observer.disconnect();
      scroller.removeEventListener('scroll', look);
    };
  }, [clock, list]);
  useLayoutEffect(() => {
    latest.current = drawn;
    drawMore.current(0);
  }, [drawn]);
  return { scrolled, drawn };
}
