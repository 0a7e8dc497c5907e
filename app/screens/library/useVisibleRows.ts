import { startTransition, useLayoutEffect, useRef, useState, type RefObject } from 'react';
import { flushSync } from 'react-dom';
import { useTools } from '../../ui/tools';
import { getRowsBetween, type ListLayout } from './listLayout';

const STEP = 64; // px between two looks at what is in the window
const AHEAD = 512; // px beyond the window that are drawn too, once there is time
const CALM = 100; // ms without a jump until more is drawn

/**
 * How much is drawn: only the places of covers when the list has just come or rushes past, then what is in
 * the window, then what lies around it. So no picture has to wait for long.
 */
type Pace = 'places' | 'window' | 'calm';

interface Window {
  readonly top: number; // px the list has been scrolled, in whole steps
  readonly height: number;
  readonly pace: Pace;
}

const isSame = (one: Window, other: Window) =>
  one.top === other.top && one.height === other.height && one.pace === other.pace;

/** The rows to draw; `scrolled` tells how far the list was scrolled last, in px. */
export function useVisibleRows(
  list: RefObject<HTMLElement | null>,
  layout: ListLayout,
  scroller: Element | null,
  startAt: number,
) {
  const { clock } = useTools().phone;
  const scrolled = useRef(startAt);
  const [{ top, height, pace }, setWindow] = useState<Window>(() => ({
    top: startAt - (startAt % STEP),
    height: (scroller ?? document.documentElement).clientHeight,
    pace: scroller ? 'places' : 'window', // the app's first picture is whole
  }));
  useLayoutEffect(() => {
    const scroller = list.current!.closest('article')!;
    let seen: Window = { top: scrolled.current, height: 0, pace: 'places' };
    let stop = () => {};
    const change = (now: Window) => {
      seen = now;
      setWindow((before) => (isSame(before, now) ? before : now));
    };
    const drawMore = (after: number) => {
      stop();
      stop = clock.after(after, () => {
        startTransition(() => change({ ...seen, pace: seen.pace === 'places' ? 'window' : 'calm' }));
        if (seen.pace !== 'calm') drawMore(CALM);
      });
    };
    const look = () => {
      const { scrollTop, clientHeight: height } = scroller;
      scrolled.current = scrollTop;
      const top = scrollTop - (scrollTop % STEP);
      const isJump = Math.abs(top - seen.top) > AHEAD;
      const wasCalm = seen.pace === 'calm';
      // in the same picture, or nothing would flash up
      flushSync(() => change({ top, height, pace: isJump ? 'places' : seen.pace }));
      if (isJump) drawMore(wasCalm ? 0 : CALM);
    };
    drawMore(0);
    const observer = new ResizeObserver(look);
    observer.observe(scroller);
    scroller.addEventListener('scroll', look, { passive: true });
    return () => {
      stop();
      observer.disconnect();
      scroller.removeEventListener('scroll', look);
    };
  }, [clock, list]);

  const ahead = pace === 'calm' ? AHEAD : 0;
  const rows = getRowsBetween(layout, top - ahead, top + height + STEP + ahead);
  return { scrolled, rows, hasPlacesOnly: pace === 'places' };
}
