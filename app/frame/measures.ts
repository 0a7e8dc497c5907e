import type { TouchList } from 'react';
import type { HeaderVisibility } from '../navigation/types';

/** Between two looks at a page that is being scrolled, in ms. */
export const LOOK_EVERY = 150;
/** The list moves its bar only when it is scrolled further than this between two samples, in px. */
export const SCROLL_THRESHOLD = 20;
/** A list that overflows by no more than this never moves its bar, in px. */
export const MIN_SCROLL_HEIGHT_TO_SHIFT = 50;
/** How far a sheet without a height must be dragged down to close, in px; otherwise a third of its height. */
export const MENU_DRAGGING_THRESHOLD = 100;

export interface HeaderPositions {
  readonly headerBottom?: number; // px on the screen
  readonly innerHeaderTop?: number;
}

export function getHeaderPositions(): HeaderPositions {
  const header = document.querySelector('header');
  const row = document.querySelector('header div');
  return header && row
    ? { headerBottom: header.getBoundingClientRect().bottom, innerHeaderTop: row.getBoundingClientRect().top }
    : {};
}

/**
 * How the header looks above a cover and a title that scroll away under it. Nothing: as before. A page
 * without a cover has no `imageTop`, and every comparison with what is missing fails.
 */
export function headerLook(
  { isTransparent, isSemiTransparent, isFull }: HeaderVisibility,
  { headerBottom = NaN, innerHeaderTop = NaN }: HeaderPositions,
  { imageTop = NaN, nameBottom = NaN }: { readonly imageTop?: number; readonly nameBottom?: number },
): keyof HeaderVisibility | undefined {
  if ((isSemiTransparent || isFull) && imageTop >= innerHeaderTop) return 'isTransparent';
  if (isFull && nameBottom > headerBottom) return 'isSemiTransparent';
  if ((isSemiTransparent || isTransparent) && nameBottom <= headerBottom) return 'isFull';
  return isTransparent && imageTop < innerHeaderTop ? 'isSemiTransparent' : undefined;
}

const ENLARGED = 1.05; // fingers that only rest enlarge the page by less

/** Two fingers enlarge the page, and one then moves the window over it. */
export const isMovingWindow = (touches: TouchList): boolean =>
  touches.length > 1 || visualViewport!.scale > ENLARGED;

export const getElementHeight = (element: Element | null | undefined): number =>
  element?.getBoundingClientRect().height ?? 0;
