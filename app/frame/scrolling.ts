import { createRef } from 'react';
import type { Phone, Stop } from '../../phone';
import type { RootState } from '../core/state';
import type { StoreAccess } from '../core/tools';
import { librarySetScrollPosition } from '../library/actions';
import type { LibraryState } from '../library/types';
import { navigationSetHeaderVisibility } from '../navigation/actions';
import { isTitlePage } from '../navigation/types';
import { isSignedIn } from '../server/headers';
import { createFloatingHeader } from './floatingHeader';
import { isForShownPage, placeToShow, screenKey, type Places } from './places';
import { setNotificationAfterLibrary, setNotificationDuringRefresh } from './refreshNotice';
import { createSlidingBar } from './slidingBar';
import type { Shifting } from './types';

const LOCK = 300; // ms in which scroll events are those of the app
const PAUSE = 500; // ms in which a page that has just come does not take over the old one's swing

/** What the content area shows, as it was drawn. */
export interface Shown extends Pick<RootState, 'navigation' | 'account' | 'catalog'> {
  readonly library: Pick<LibraryState, 'currentItem' | 'activeTab' | 'view'>;
}

export type Scrolling = ReturnType<typeof createScrolling>;

/** Keeps each page's place and brings the page back to it; its bar and its header follow what is scrolled. */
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
  const articleRef = createRef<HTMLElement>();
  const bar = createSlidingBar(getState, clock, articleRef, onShift);
  const header = createFloatingHeader(store, clock);
  let shown: Shown | undefined;
  let hadForm = false; // the settings end with it while nobody is signed in
  let locked: Stop | null = null; // each ends the wait of the one before
  let paused: Stop | null = null;
  let moving = 0; // the frame that waits to bring a page to its place

  function lock() {
    locked?.();
    locked = clock.after(LOCK, () => {
      locked = null;
      // the listener was quicker, and may not scroll again before the page is left
      if (articleRef.current && articleRef.current.scrollTop !== places.last) onScroll();
    });
  }
  function pause() {
    paused?.();
    paused = clock.after(PAUSE, () => {
      paused = null;
      onPause(false);
    });
    onPause(true);
  }

  function keep(page: Pick<RootState, 'navigation' | 'account' | 'catalog'>, top: number) {
    if (page.navigation.section !== 'LIBRARY') places.byScreen.set(screenKey(page), top);
  }
  function scrollTo(top: number) {
    const article = articleRef.current;
    if (!article) return;
    article.scrollTop = top;
    places.last = article.scrollTop;
    bar.startFrom(places.last);
  }
  /** A page that is still loading may not reach its place yet; it is kept all the same. */
  function scrollPageTo(page: Shown, top: number) {
    scrollTo(top);
    keep(page, top);
  }

  function bringToPlace(page: Shown) {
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
      header.follow(); // its cover and name are already above the window
    });
  }

  function onScroll() {
    const article = articleRef.current;
    if (locked || !article) return;
    const state = getState();
    const { section, subsection } = state.navigation;
    if (section === 'LIBRARY' && !subsection) setNotificationDuringRefresh(store);
    if (isTitlePage(state.navigation)) header.follow();
    places.last = article.scrollTop + bar.follow(article);
    keep(state, places.last);
  }

  return {
    articleRef,
    bar,
    header,
    pause,
    onScroll,

    /** A tap on the phone's status bar. */
    onTap() {
      lock();
      pause();
      const state = getState();
      if (isTitlePage(state.navigation)) dispatch(navigationSetHeaderVisibility(true));
      scrollPageTo(state, 0);
      bar.setIsAtTop(true);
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
        setNotificationAfterLibrary(store);
        bar.rest();
      }
      if (page.library.view !== before.library.view) {
        lock();
        bar.startFrom(0);
      }
      if (hasNewTab && page.library.activeTab === 'ALL') bar.setIsAtTop(true);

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
      if (isOtherPage || (isAsked && !isMerge)) bringToPlace(page);
    },

    /** The list itself moves, under the listener's eyes: its bar stays as it is. */
    moveTo: scrollTo,
  };
}
