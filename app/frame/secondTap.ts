import type { MouseEvent } from 'react';

const AGAIN = 400; // ms within which a tap at the same place belongs to the one before
const NEAR = 24; // px

/**
 * Drops the second half of a double tap that has opened a dialog or taken one away with its first: it would reach
 * whatever has come under the finger, an answer or a price.
 */
export function createSecondTapFilter(): (tap: MouseEvent) => void {
  let first: { readonly tap: MouseEvent; readonly dialog: Element | null } | undefined;
  return (tap) => {
    if (!tap.detail) return; // a key has pressed the button
    const dialog = (tap.target as Element).closest('dialog');
    const isAgain =
      first &&
      tap.timeStamp - first.tap.timeStamp < AGAIN &&
      Math.hypot(tap.clientX - first.tap.clientX, tap.clientY - first.tap.clientY) < NEAR;
    if (isAgain && dialog !== first!.dialog) {
      tap.preventDefault();
      tap.stopPropagation();
    } else first = { tap, dialog };
  };
}
