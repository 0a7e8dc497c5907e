import { createRef, type RefObject } from 'react';
import type { Clock } from '../../phone';
import type { RootState } from '../core/state';
import { throttle } from '../ui/helpers';
import { getElementHeight, LOOK_EVERY, MIN_SCROLL_HEIGHT_TO_SHIFT, SCROLL_THRESHOLD } from './measures';
import type { Shifting } from './types';

/** Whether the list is on screen whose bar slides away; kids mode has no other. */
const hasSlidingBar = ({ navigation, library, kidsMode }: RootState) =>
  navigation.section === 'LIBRARY' &&
  ((!navigation.subsection && library.activeTab === 'ALL') || kidsMode.isActive);

/** The bar above the library's list: it slides away on the way down, and floats above the list on the way up. */
export function createSlidingBar(
  getState: () => RootState,
  clock: Clock,
  articleRef: RefObject<HTMLElement | null>,
  onShift: (shifting: Shifting) => void,
) {
  const listControlRef = createRef<HTMLElement>();
  let shifting: Shifting = { isShifting: false, isShiftUp: false };
  let isAtEnd = false; // of the list, its top or its bottom, at the last look
  let lastTop = 0; // px, at the last look

  function shift(isShifting: boolean, isShiftUp: boolean) {
    if (shifting.isShifting === isShifting && shifting.isShiftUp === isShiftUp) return;
    shifting = { isShifting, isShiftUp };
    onShift(shifting);
  }
  const rest = () => shift(false, false);

  const look = throttle(
    () => {
      const article = articleRef.current;
      if (!article || !hasSlidingBar(getState())) return;
      const { scrollTop: top, clientHeight, scrollHeight } = article;
      const [way, wasAtEnd] = [top - lastTop, isAtEnd];
      lastTop = top;
      isAtEnd = top <= 0 || top + clientHeight >= scrollHeight - 1;
      if (top <= 0) rest();
      else if (!isAtEnd && !wasAtEnd && Math.abs(way) > SCROLL_THRESHOLD) shift(true, way > 0);
    },
    LOOK_EVERY,
    clock,
  );

  return {
    listControlRef,

    /** Back above the list, as before it was scrolled. */
    rest,

    setIsAtTop(isAtTop: boolean) {
      isAtEnd = isAtTop;
      if (isAtTop) rest();
    },

    /** The app itself has moved the list. */
    startFrom(top: number) {
      lastTop = top;
    },

    /** The listener has scrolled. Answers how many px lower the list stands while its bar is in sight. */
    follow({ scrollTop, scrollHeight, clientHeight }: HTMLElement): number {
      if (!hasSlidingBar(getState())) return 0;
      if (scrollHeight - clientHeight <= MIN_SCROLL_HEIGHT_TO_SHIFT) {
        rest();
        return 0;
      }
      look();
      const height = shifting.isShiftUp && scrollTop > 0 && getElementHeight(listControlRef.current);
      return height ? height - 0.5 : 0;
    },
  };
}
