import { useEffect, useLayoutEffect, type KeyboardEvent as KeyPress } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../core/state';

export const FOCUSABLE =
  ':is(a[href], button, input, select, textarea, [tabindex="0"]):not(:disabled, [hidden])';

/** The Tab key walks in a circle, not out to the browser's own controls. */
export function keepFocusInside(event: KeyPress<HTMLDialogElement>): void {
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
 * The focus has a ring for whoever goes by keyboard. Some browsers also draw one wherever a script brings the focus,
 * such as into the header of a new page: Safari does, since no tap gives the focus to a button there.
 */
export function useRingsForKeyboard(): void {
  useLayoutEffect(() => {
    const { dataset } = document.documentElement;
    const listening = new AbortController();
    const options = { capture: true, passive: true, signal: listening.signal };
    const onTap = () => void (dataset.tapped = '');
    const onKey = ({ key, target }: KeyboardEvent) => {
      const isWriting = target instanceof Element && target.matches('input, textarea'); // a phone has keys for that
      if (key === 'Tab' || !isWriting) delete dataset.tapped;
    };
    onTap(); // nobody has used the keyboard at the app's start
    addEventListener('pointerdown', onTap, options);
    addEventListener('keydown', onKey, options);
    return () => listening.abort();
  }, []);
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
