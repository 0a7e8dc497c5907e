import type { MouseEvent } from 'react';
import type { RootState } from '../core/state';

const AGAIN = 400; // ms within which a tap at the same place belongs to the one before
const NEAR = 24; // px

/**
 * Drops the second half of a double tap whose first has opened a dialog, taken one away, or begun or ended kids mode:
 * it would reach whatever has come under the finger, an answer, a price or the way back.
 */
export function createSecondTapFilter(getState: () => RootState): (tap: MouseEvent) => void {
  let first:
    { readonly tap: MouseEvent; readonly dialog: Element | null; readonly isKidsMode: boolean } | undefined;
  return (tap) => {
    if (!tap.detail) {
      first = undefined; // a key has pressed the button: what is tapped after it is meant
      return;
    }
    const dialog = (tap.target as Element).closest('dialog');
    const isKidsMode = getState().kidsMode.isActive;
    const isAgain =
      first &&
      tap.timeStamp - first.tap.timeStamp < AGAIN &&
      Math.hypot(tap.clientX - first.tap.clientX, tap.clientY - first.tap.clientY) < NEAR;
    if (isAgain && (dialog !== first!.dialog || isKidsMode !== first!.isKidsMode)) {
      tap.preventDefault();
      tap.stopPropagation();
    } else first = { tap, dialog, isKidsMode };
  };
}
