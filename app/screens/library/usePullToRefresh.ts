/*
 * Returns touch handlers that turn a downward pull into a synchronization. The start of a touch
 * sets the origin, moves shift the indicator and arm the pull, and the end fires it if armed. This
 * progress lives in a ref and in the element's styles, so a move causes no render. The element
 * must lie within an `article`, whose scroll position decides whether the page is at its top.
 */
import { useEffect, useRef, type TouchEvent, type TouchList } from 'react';
import { useStore } from 'react-redux';
import type { StoreAccess } from '../../core/tools';
import { isMovingWindow } from '../../frame/measures';
import { setNotificationDuringRefresh } from '../../frame/refreshNotice';
import { librarySetIsRefreshing } from '../../library/actions';
import { synchronize } from '../../synchronization/actions';
import { lookUp } from '../../ui/names';
import { useAppSelector } from '../../ui/tools';

const refreshIn = (area: Element) => area.querySelector<HTMLElement>(`.${lookUp.refreshContainer}`);

/** Where the indicator is: 0 out of sight, 1 in its place. The finger moves it without drawing the list again. */
function moveRefreshIntoView(area: HTMLElement, share: number): void {
  area.style.setProperty('--pulled', String(share));
  area.classList.toggle('pulling', share > 0);
}

function resetStyles(area: HTMLElement): void {
  area.style.removeProperty('--pulled');
  area.classList.remove('pulling', 'pull-armed');
}

/** Pulling the page down at its top synchronizes the library, once the indicator has been wholly in view. */
export function usePullToRefresh(isRefreshing: boolean) {
  const store = useStore() as unknown as StoreAccess;
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const notice = useAppSelector(({ notification }) => notification.current?.translation ?? '');
  const pull = useRef({ from: 0, last: 0, isVisible: false, isArmed: false });

  // Null outside a refresh, an empty string during one without a notice. The effect below thus
  // runs when a refresh begins and again whenever the notice changes meanwhile.
  const noticeMeanwhile = isRefreshing ? notice : null;
  useEffect(() => {
    if (noticeMeanwhile !== null) setNotificationDuringRefresh(store);
  }, [store, noticeMeanwhile]);

  function start(touches: TouchList) {
    // With Infinity as `last`, each later position is smaller, so the move handler returns early
    // until a new touch starts.
    const y = isMovingWindow(touches) ? Infinity : touches[0]!.clientY; // from there no way is a pull
    pull.current = { from: y, last: y, isVisible: false, isArmed: false };
  }

  // Has to stay below the hooks, which must run in the same order in each render.
  if (isKidsMode) return {};
  return {
    onTouchStart: ({ touches }: TouchEvent) => start(touches),

    onTouchMove({ currentTarget, touches }: TouchEvent<HTMLElement>) {
      if (isMovingWindow(touches)) {
        start(touches);
        resetStyles(currentTarget);
        return;
      }
      const y = touches[0]!.clientY;
      const { from, last, isVisible } = pull.current;
      const height = refreshIn(currentTarget)?.offsetHeight;
      // An upward move is ignored until the indicator is visible; after that it follows the finger
      // both ways. A missing or zero height ends here, before it could divide the distance.
      if (isRefreshing || !height || (y < last && !isVisible)) return;
      pull.current.last = y;
      if (currentTarget.closest('article')!.scrollTop > 0) {
        pull.current.from = y; // only what the finger does at the very top pulls
        return;
      }
      // With a height of 60 and a start at 100, a finger at 130 gives a share of 0.5. At 170 the
      // distance of 70 arms the pull and the share stays at 1. Going back to 130 moves the
      // indicator but leaves the pull armed.
      const distance = Math.max(0, y - from);
      pull.current.isVisible = true;
      if (distance >= height) {
        pull.current.isArmed = true;
        currentTarget.classList.add('pull-armed');
      }
      moveRefreshIntoView(currentTarget, Math.min(1, distance / height));
    },

    onTouchEnd({ currentTarget }: TouchEvent<HTMLElement>) {
      resetStyles(currentTarget);
      if (!pull.current.isArmed || isRefreshing) return;
      const article = currentTarget.closest('article')!;
      const height = refreshIn(currentTarget)?.offsetHeight ?? 0;
      if (article.scrollTop < height) article.scrollTop = 0; // the finger went a little back
      store.dispatch(librarySetIsRefreshing(true));
      store.dispatch(synchronize());
      // If no synchronization is under way right after the dispatch, the flag is taken back at
      // once, so the indicator does not stay on.
      if (!store.getState().synchronization.syncing) store.dispatch(librarySetIsRefreshing(false));
    },

    onTouchCancel: ({ currentTarget }: TouchEvent<HTMLElement>) => resetStyles(currentTarget),
  };
}
