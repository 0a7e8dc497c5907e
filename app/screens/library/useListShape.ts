import { useLayoutEffect, useMemo, useState, type RefObject } from 'react';
import { flushSync } from 'react-dom';
import { useMediaQuery } from '../../frame/hooks';
import type { ViewType } from '../../settings/types';
import { getListShape, type ListShape } from './listLayout';

const WIDE = '(min-width: 48rem)'; // from a tablet on, as in the style sheets

const remOf = () => parseFloat(getComputedStyle(document.documentElement).fontSize);
/** The page's width is known before the list is drawn, unless the app has just started. */
const widthOf = (scroller: Element | null) =>
  (scroller?.firstElementChild ?? document.documentElement).clientWidth;

/** The measures of the list in the page that scrolls here; they follow the window. */
export function useListShape(
  scrollerRef: RefObject<HTMLElement | null>,
  list: RefObject<HTMLElement | null>,
  view: ViewType,
): ListShape {
  const isWide = useMediaQuery(WIDE).matches;
  // oxlint-disable-next-line react/refs
  const [page, setPage] = useState(() => ({ width: widthOf(scrollerRef.current), rem: remOf() }));
  useLayoutEffect(() => {
    const measured = list.current!.closest('article')!.firstElementChild!;
    const look = () => {
      const [width, rem] = [measured.clientWidth, remOf()];
      // before the frame in which the page has its new size
      flushSync(() => setPage((page) => (page.width === width && page.rem === rem ? page : { width, rem })));
    };
    const observer = new ResizeObserver(look);
    observer.observe(measured);
    return () => observer.disconnect();
  }, [list]);
  const { width, rem } = page;
  return useMemo(() => getListShape(view, width, rem, isWide), [view, width, rem, isWide]);
}
