import { startTransition, useLayoutEffect, useRef, useState, type RefObject } from 'react';
import { flushSync } from 'react-dom';
import { useTools } from '../../ui/tools';
import { getRowsBetween, type ListLayout } from './listLayout';

const STEP = 64; // px between two looks at what is in the window
const RUSH = 256; // px between two pictures: faster nobody reads
const AT_ONCE = 384; // px of rows that are drawn in one go
const AHEAD = 512; // px beyond the window that are drawn too, once there is time
const CALM = 100; // ms without a rush until more is drawn

interface Window {
  readonly top: number; // px the list has been scrolled, in whole steps
  readonly height: number;
  /**
   * How far below its upper edge rows are drawn whole, in px. It grows step by step when the list has just
   * come or has rushed past, so that no picture has to wait for long; below stand only the covers' places.
   */
  readonly whole: number;
}

const isSame = (one: Window, other: Window) =>
  one.top === other.top && one.height === other.height && one.whole === other.whole;

/** The rows to draw; `scrolled` tells how far the list was scrolled last, in px. */
export function useVisibleRows(
  list: RefObject<HTMLElement | null>,
  layout: ListLayout,
  scroller: Element | null,
  startAt: number,
) {
  const { clock } = useTools().phone;
  const scrolled = useRef(startAt);
  const [shown, setWindow] = useState<Window>(() => ({
    top: startAt - (startAt % STEP),
    height: (scroller ?? document.documentElement).clientHeight,
    whole: scroller ? 0 : document.documentElement.clientHeight, // the app's first picture
  }));
  const first = useRef(shown);
  useLayoutEffect(() => {
    const scroller = list.current!.closest('article')!;
    let seen = first.current;
    let stop = () => {};
    const change = (now: Window) => {
      seen = now;
      setWindow((before) => (isSame(before, now) ? before : now));
    };
    const drawMore = (after: number) => {
      stop();
      stop = clock.after(after, () => {
        const isFull = seen.whole >= seen.height;
        startTransition(() => change({ ...seen, whole: isFull ? Infinity : seen.whole + AT_ONCE }));
        if (!isFull) drawMore(seen.whole < seen.height ? 0 : CALM);
      });
    };
    const look = () => {
      const { scrollTop, clientHeight: height } = scroller;
      scrolled.current = scrollTop;
      const top = scrollTop - (scrollTop % STEP);
      const isRush = Math.abs(top - seen.top) > RUSH;
      const wasCalm = seen.whole === Infinity;
      // in the same picture, or nothing would flash up
      flushSync(() => change({ top, height, whole: isRush ? 0 : seen.whole }));
      if (isRush) drawMore(wasCalm ? 0 : CALM);
    };
    drawMore(seen.whole ? CALM : 0);
    const observer = new ResizeObserver(look);
    observer.observe(scroller);
    scroller.addEventListener('scroll', look, { passive: true });
    return () => {
      stop();
      observer.disconnect();
      scroller.removeEventListener('scroll', look);
    };
  }, [clock, list]);

  const { top, height, whole } = shown;
  const ahead = whole === Infinity ? AHEAD : 0;
  const rows = getRowsBetween(layout, top - ahead, top + height + STEP + ahead);
  return { scrolled, rows, wholeUntil: top + whole };
}
