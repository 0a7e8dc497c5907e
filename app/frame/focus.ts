import type { KeyboardEvent } from 'react';

const FOCUSABLE = ':is(a[href], button, input, select, textarea, [tabindex="0"]):not(:disabled, [hidden])';

/** The Tab key walks in a circle, not out to the browser's own controls. */
export function keepFocusInside(event: KeyboardEvent<HTMLDialogElement>): void {
  if (event.key !== 'Tab') return;
  const controls = [...event.currentTarget.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
    (control) => control.checkVisibility() && control.tabIndex >= 0,
  );
  const from = event.shiftKey ? controls[0] : controls.at(-1);
  const isAtEnd = event.target === from || (event.shiftKey && event.target === event.currentTarget);
  if (!isAtEnd) return;
  event.preventDefault();
  (event.shiftKey ? controls.at(-1) : controls[0])?.focus();
}
