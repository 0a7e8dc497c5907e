import type { Phone, Stop } from '../../phone';
import type { StoreAccess } from '../core/tools';
import type { RootState } from '../core/state';
import { librarySetScrollPosition } from '../library/actions';
import type { LibraryState } from '../library/types';
import { navigationSetHeaderVisibility } from '../navigation/actions';
import { isTitlePage } from '../navigation/types';
import { notificationUnset, spinnerNotice } from '../notices/actions';
import { isSignedIn } from '../server/headers';
import { isNewsAnnounced, isRefreshShown } from '../synchronization/queries';
import { throttle } from '../ui/helpers';
import { lookUp } from '../ui/names';
import {
  getElementHeight,
  getHeaderPositions,
  headerLook,
  MIN_SCROLL_HEIGHT_TO_SHIFT,
  SCROLL_THRESHOLD,
} from './measures';
import { isForShownPage, placeToShow, screenKey, type Places } from './places';
import type { Shifting } from './types';

const SAMPLE = 150; // ms between two looks at a page that is being scrolled
const LOCK = 300; // ms in which scroll events are those of the app
const PAUSE = 500; // ms in which a page that has just come does not take over the old one's swing

/** What the content area shows, as it was drawn. */
export interface Shown extends Pick<RootState, 'navigation' | 'account' | 'catalog'> {
  readonly library: Pick<LibraryState, 'currentItem' | 'activeTab' | 'view'>;
}

interface Element<T> {
  current: T | null;
}
const element = (): Element<HTMLElement> => ({ current: null });

/** Whether the list is on screen whose bar slides away; kids mode has no other. */
const hasSlidingBar = ({ navigation, library, kidsMode }: RootState) =>
  navigation.section === 'LIBRARY' &&
  ((!navigation.subsection && library.activeTab === 'ALL') || kidsMode.isActive);

/** The pull indicator or a notice tells that the library is synchronized, never both. */
export function setNotificationDuringRefresh({ dispatch, getState }: StoreAccess): void {
  const state = getState();
  const indicator = document.querySelector<HTMLElement>(`.${lookUp.refreshContainer}`);
  const page = indicator?.closest('article');
  if (!isNewsAnnounced(state) || !page) return;
  const isInView = isRefreshShown(state) && page.scrollTop < indicator!.offsetHeight; // perhaps still sliding in
  const notice = state.notification.current;
  if (isInView && notice?.translation === 'messageSynchronizationProgress') dispatch(notificationUnset());
  if (!isInView && !notice) dispatch(spinnerNotice('messageSynchronizationProgress'));
}

export type Scrolling = ReturnType<typeof createScrolling>;

/** Keeps each page's place, and moves what depends on the scrolling of the one that is shown. */
export function createScrolling({
  store,
  phone: { clock },
  places,
  onShift,
  onPause,
}: {
  readonly store: StoreAccess;
  readonly phone: Phone;
  readonly places: Places;
  readonly onShift: (shifting: Shifting) => void;
  readonly onPause: (paused: boolean) => void;
}) {
  const { dispatch, getState } = store;
  const [articleRef, listControlRef, imgContainerRef, nameRef] = [element(), element(), element(), element()];
  let shown: Shown | undefined;
  let hadForm = false; // the settings end with it while nobody is signed in
  let shifting: Shifting = { isShifting: false, isShiftUp: false };
  let isAtTop = false;
  let isAtBottom = false;
  let sample = 0; // px, at the last look
  let locked: Stop | null = null; // each ends the wait of the one before
  let paused: Stop | null = null;
  let moving = 0; // the frame that waits to bring a page to its place

  function shift(isShifting: boolean, isShiftUp: boolean) {
    if (shifting.isShifting === isShifting && shifting.isShiftUp === isShiftUp) return;
    shifting = { isShifting, isShiftUp };
    onShift(shifting);
  }
  function setIsAtTop(value: boolean) {
    isAtTop = value;
    if (value) shift(false, false);
  }

  function lock() {
    locked?.();
    locked = clock.after(LOCK, () => {
      locked = null;
      // the listener was quicker, and may not scroll again before the page is left
      if (articleRef.current && articleRef.current.scrollTop !== places.last) onScroll();
    });
    if (hasSlidingBar(getState())) sample = 0;
  }
  function pause() {
    paused?.();
    paused = clock.after(PAUSE, () => {
      paused = null;
      onPause(false);
    });
    onPause(true);
  }

  function scrollTo(top: number) {
    const article = articleRef.current;
    if (!article) return;
    article.scrollTop = top;
    places.last = article.scrollTop;
    sample = places.last;
  }
  /** A page that is still loading may not reach its place yet; it is kept all the same. */
  function scrollPageTo(page: Shown, top: number) {
    scrollTo(top);
    if (page.navigation.section !== 'LIBRARY') places.byScreen.set(screenKey(page), top);
  }

  function position(page: Shown) {
    const { section, subsection, scrollBackTo: target } = page.navigation;
    if (section !== 'LIBRARY' || !subsection) lock();
    pause();
    // the page has asked for another place while it was drawn; it is about to be drawn with that
    const { navigation } = getState();
    if (navigation.scrollBackTo !== target && isForShownPage(navigation)) return;
    const top = placeToShow(page, places);
    const move = () => scrollPageTo(page, top);
    cancelAnimationFrame(moving); // that of a page which has left again would move this one
    // the settings go to the part that was asked for themselves
    const isLed = section === 'ACCOUNT' && page.account.scrollToElement;
    // before the page is painted, but in a task of its own: to scroll lays out all of it
    if (section === 'LIBRARY' || isLed) move();
    else moving = requestAnimationFrame(move);
    if (!top || target.section !== 'CATALOG' || target.subsection !== 'BOOK_DETAIL') return;
    const key = screenKey(page);
    clock.after(0, () => {
      if (screenKey(getState()) !== key) return;
      scrollTo(top);
      lookAtHeader(); // its cover and name are already above the window
    });
  }

  const lookAtList = throttle(
    () => {
      const article = articleRef.current;
      if (!article || !hasSlidingBar(getState())) return;
      const [before, top] = [sample, article.scrollTop];
      sample = top;
      const atTop = top <= 0;
      const atBottom = top + article.clientHeight >= article.scrollHeight - 1;
      const cameFromEnd = isAtTop || isAtBottom;
      if (atTop !== isAtTop) setIsAtTop(atTop);
      isAtBottom = atBottom;
      if (atTop || atBottom || cameFromEnd) return;
      if (Math.abs(top - before) > SCROLL_THRESHOLD) shift(true, top > before);
    },
    SAMPLE,
    clock,
  );

  const lookAtHeader = throttle(
    () => {
      const { navigation } = getState();
      if (!isTitlePage(navigation)) return;
      const look = headerLook(navigation, getHeaderPositions(), {
        imageTop: imgContainerRef.current?.getBoundingClientRect().top,
        nameBottom: nameRef.current?.getBoundingClientRect().bottom,
      });
      if (!look) return;
      const is = (name: typeof look) => (look === name ? true : undefined);
      dispatch(navigationSetHeaderVisibility(is('isTransparent'), is('isSemiTransparent'), is('isFull')));
    },
    SAMPLE,
    clock,
  );

  function onScroll() {
    const article = articleRef.current;
    if (locked || !article) return;
    const state = getState();
    const { navigation } = state;
    let top = article.scrollTop;
    if (navigation.section === 'LIBRARY' && !navigation.subsection) setNotificationDuringRefresh(store);
    if (isTitlePage(navigation)) lookAtHeader();
    if (hasSlidingBar(state)) {
      if (article.scrollHeight - article.clientHeight <= MIN_SCROLL_HEIGHT_TO_SHIFT) {
        shift(false, false);
        places.last = top;
        return;
      }
      lookAtList();
      const height = getElementHeight(listControlRef.current);
      // as far as the list stands lower while its bar is in sight
      if (shifting.isShiftUp && top > 0 && height) top += height - 0.5;
    }
    places.last = top;
    if (navigation.section !== 'LIBRARY') places.byScreen.set(screenKey(state), top);
  }

  return {
    articleRef,
    listControlRef,
    imgContainerRef,
    nameRef,
    pause,
    setIsAtTop,

    onScroll,

    /** A tap on the phone's status bar. */
    onTap() {
      lock();
      pause();
      const state = getState();
      if (isTitlePage(state.navigation)) dispatch(navigationSetHeaderVisibility(true));
      scrollPageTo(state, 0);
      setIsAtTop(true);
    },

    /** The content area has been drawn with this. */
    onDrawn(page: Shown) {
      const before = shown;
      shown = page;
      if (!before) return;
      const [now, was] = [page.navigation, before.navigation];
      const hasNewTab = page.library.activeTab !== before.library.activeTab;
      const hasNewSection = now.section !== was.section;
      const isNavigation = hasNewSection || now.subsection !== was.subsection || hasNewTab;
      const state = getState();
      const hasForm = !isSignedIn(state.user);
      if (hadForm && !hasForm) places.byScreen.delete('SETTINGS');
      hadForm = hasForm;

      if (isNavigation && was.section === 'LIBRARY') {
        if (isNewsAnnounced(state) && !state.notification.current)
          dispatch(spinnerNotice('messageSynchronizationProgress'));
        sample = 0;
        shift(false, false);
      }
      if (page.library.view !== before.library.view) lock();
      if (hasNewTab && page.library.activeTab === 'ALL') setIsAtTop(true);

      const isOfLibrary = was.subsection === 'RATING' || was.subsection === 'REVIEW';
      if (
        hasNewSection &&
        (was.section === 'LIBRARY' || (was.section === 'CATALOG' && isOfLibrary && now.section !== 'LIBRARY'))
      )
        dispatch(librarySetScrollPosition(places.last));

      const isAsked = now.scrollBackTo !== was.scrollBackTo && isForShownPage(now);
      const isOtherPage = isNavigation || page.account.tabs.current.type !== before.account.tabs.current.type;
      // the library that is being taken over asks too, and must not move what is being read
      const isMerge = now.section === 'LIBRARY' && state.synchronization.synchronized && !paused;
      if (isOtherPage || (isAsked && !isMerge)) position(page);
    },

    /** The list itself moves, under the listener's eyes: its bar stays as it is. */
    moveTo: scrollTo,
  };
}
