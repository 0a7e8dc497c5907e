import { useEffect, type KeyboardEvent } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../core/state';

export const FOCUSABLE =
  ':is(a[href], button, input, select, textarea, [tabindex="0"]):not(:disabled, [hidden])';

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

/**
 * A button lets go of the focus before its page is left; the header takes it then. If it went with its page while it
 * had the focus, the browser would lay out what is half changed.
 */
export function useButtonsLetGo(): void {
  const store = useStore<RootState>();
  useEffect(() => {
    let before = store.getState().navigation;
    return store.subscribe(() => {
      const now = store.getState().navigation;
      const isLeft = now.section !== before.section || now.subsection !== before.subsection;
      before = now;
      if (isLeft && document.activeElement instanceof HTMLButtonElement) document.activeElement.blur();
    });
  }, [store]);
}
