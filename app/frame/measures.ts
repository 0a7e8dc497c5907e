import type { HeaderPositions } from './places';

/** The list moves its bar only when it is scrolled further than this between two samples, in px. */
export const SCROLL_THRESHOLD = 20;
/** A list that overflows by no more than this never moves its bar, in px. */
export const MIN_SCROLL_HEIGHT_TO_SHIFT = 50;
/** How far a sheet without a height must be dragged down to close, in px; otherwise a third of its height. */
export const MENU_DRAGGING_THRESHOLD = 100;

export function getHeaderPositions(): HeaderPositions {
  const header = document.querySelector('header');
  const row = document.querySelector('header div');
  return header && row
    ? { headerBottom: header.getBoundingClientRect().bottom, innerHeaderTop: row.getBoundingClientRect().top }
    : {};
}

export const getElementHeight = (element: Element | null | undefined): number =>
  element?.getBoundingClientRect().height ?? 0;

/** Lights the wall behind a library book or podcast page with the cover's colour; without one it goes out. */
export function setDetailBgColor(color: string | null | undefined, isDarkTheme: boolean): void {
  const { style } = document.documentElement;
  style.removeProperty('--detail-bg-color');
  style.removeProperty('--detail-bg-color-dark');
  if (color) style.setProperty(isDarkTheme ? '--detail-bg-color-dark' : '--detail-bg-color', color);
}
