import { useLayoutEffect, useState, type RefObject } from 'react';
import { useDrawnRows } from './useDrawnRows';

/**
 * For a list whose rows are all of one height, which the style sheet and the size of the type decide: the first
 * row that is drawn, the one after the last, and the way from row to row in px.
 */
export function useEqualRows(
  list: RefObject<HTMLElement | null>,
  count: number,
): { readonly first: number; readonly end: number; readonly step: number } {
  const [step, setStep] = useState(0);
  useLayoutEffect(() => {
    const observer = new ResizeObserver(([entry]) => setStep(entry!.contentRect.height / count));
    observer.observe(list.current!);
    return () => observer.disconnect();
  }, [list, count]);
  const { drawn } = useDrawnRows(list);
  const first = step ? Math.max(0, Math.floor(drawn.from / step)) : 0;
  const end = step ? Math.max(first, Math.ceil(drawn.to / step)) : 0;
  return { first, end, step };
}
