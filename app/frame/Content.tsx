/*
 * Draws the present screen inside the one scrolling article and connects that article to the
 * scrolling object. Scrolls and taps go into the object through its handlers; isShifting,
 * isShiftUp and isPaused come back from the frame as props and turn into class names. The screen
 * gets the same refs and functions, so it can pause or move the scrolling itself.
 */
import './Content.css';
import { Suspense, useEffect, useLayoutEffect } from 'react';
import { isTitlePage } from '../navigation/types';
import { classNames } from '../ui/helpers';
import { useAppSelector, useTools } from '../ui/tools';
import { Waiting } from '../ui/Waiting';
import { useButtonsLetGo, useRingsForKeyboard } from './focus';
import type { Scrolling } from './scrolling';
import type { FrameParts, Shifting } from './types';

export interface ContentProps extends Shifting {
  readonly Screen: FrameParts['Screen'];
  readonly scrolling: Scrolling;
  readonly isPaused: boolean; // a page that has just come does not scroll yet
  readonly scrollTop: number; // px: where the page before this one was left
}

/** The one scrolling region, with the screen of the present section and subsection. */
export function Content({ Screen, scrolling, isPaused, scrollTop, isShifting, isShiftUp }: ContentProps) {
  const { phone } = useTools();
  const navigation = useAppSelector((state) => state.navigation);
  // Nothing below is drawn from account and catalog. They are selected so that a change in them
  // causes a draw and reaches onDrawn.
  const account = useAppSelector((state) => state.account);
  const catalog = useAppSelector((state) => state.catalog);
  const currentItem = useAppSelector(({ library }) => library.currentItem);
  const activeTab = useAppSelector(({ library }) => library.activeTab);
  const view = useAppSelector(({ library }) => library.view);
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);

  useButtonsLetGo();
  useRingsForKeyboard();
  // What onTap returns becomes the cleanup of the effect, run when phone or scrolling changes or
  // the page goes.
  useEffect(() => phone.statusBar.onTap(scrolling.onTap), [phone, scrolling]);
  // Without a dependency list this runs after every draw, and as a layout effect before the
  // browser paints, so a scroll position set in it is not seen to jump.
  useLayoutEffect(() =>
    scrolling.onDrawn({ navigation, account, catalog, library: { currentItem, activeTab, view } }),
  );

  const { section, subsection, isFloating } = navigation;
  const isFolders = section === 'LIBRARY' && !subsection && activeTab === 'FOLDERS';

  // Suspense lies inside the article: while a screen is still loading, the article stays in place
  // and keeps its ref.
  return (
    <main className="content">
      <article
        ref={scrolling.articleRef}
        onScroll={scrolling.onScroll}
        onClickCapture={scrolling.onScroll} // a tap may leave the page before its last scroll event comes
        className={classNames(
          isShifting && 'shifting',
          isShiftUp && 'shift-up',
          isKidsMode && 'kids-mode-active',
          !isKidsMode && (isFloating || isFolders) && 'hide-border-top',
          isTitlePage(navigation) && 'linear-gradient-bg',
          isPaused && 'no-scroll',
        )}
      >
        <div className="page">
          <Suspense fallback={<Waiting />}>
            <Screen
              section={section}
              subsection={subsection}
              scrollTop={scrollTop}
              isShifting={isShifting}
              isShiftUp={isShiftUp}
              articleRef={scrolling.articleRef}
              listControlRef={scrolling.bar.listControlRef}
              imgContainerRef={scrolling.header.imgContainerRef}
              nameRef={scrolling.header.nameRef}
              handlePauseScrolling={scrolling.pause}
              moveTo={scrolling.moveTo}
            />
          </Suspense>
        </div>
      </article>
    </main>
  );
}
