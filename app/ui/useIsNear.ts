import { useEffect, useState, type RefObject } from 'react';
import type { Stop } from '../../phone';
import { getScroller } from './names';
import { useTools } from './tools';

const PASSING = 100; // ms: what has left the window again by then has only rushed past

const near = new Set<() => void>(); // not drawn yet
let isDrawing = false;

/** One in each frame: together they would hold up the page. */
function drawNext() {
  const [draw] = near;
  isDrawing = Boolean(draw);
  if (!draw) return;
  near.delete(draw);
  draw();
  requestAnimationFrame(drawNext);
}

/** Whether an element has come near the window, and stayed: what it holds need not be drawn before. */
export function useIsNear(element: RefObject<HTMLElement | null>): boolean {
  const { clock } = useTools().phone;
  const [isNear, setIsNear] = useState(false);
  useEffect(() => {
    let hasOpened = false;
    let waiting: Stop | undefined;
    const show = () => setIsNear(true);
    const draw = () => {
      observer.disconnect();
      near.add(show);
      if (!isDrawing) drawNext();
    };
    const observer = new IntersectionObserver(
      (entries) => {
        waiting?.();
        if (entries.at(-1)!.isIntersecting) {
          if (hasOpened) waiting = clock.after(PASSING, draw);
          else draw();
        }
        hasOpened = true;
      },
      // a margin reaches beyond what scrolls only where that is the root
      { root: getScroller(element.current!), rootMargin: '25%' },
    );
    observer.observe(element.current!);
    return () => {
      waiting?.();
      near.delete(show);
      observer.disconnect();
    };
  }, [element, clock]);
  return isNear;
}
