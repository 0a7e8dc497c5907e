import { useEffect } from 'react';
import type { Stop } from '../../phone';
import { useTools } from '../ui/tools';
import { FOCUSABLE } from './focus';

const SETTLED = 100; // ms: whoever else wants the focus has it by then, such as the header of another page
const AROUND = '.page, dialog[open]';

// no field: it would open a phone's keyboard
const WANTED = `${FOCUSABLE}:not(input, textarea), .waiting`;

const shownIn = (around: Element) =>
  [...around.querySelectorAll<HTMLElement>(WANTED)].filter((one) => one.checkVisibility());

/**
 * When the button goes that was pressed by key, what has come in its place takes the focus, such as the first of the
 * rows that it has loaded. Without anything there it is what stands before, or the header. It is so until the
 * listener does something else, and never after a tap.
 */
export function useHandedFocus(): void {
  const { clock } = useTools().phone;
  useEffect(() => {
    const presses = new WeakMap<Element, Range>(); // the last one in the page and in each dialog
    const listening = new AbortController();
    let stopWaiting: Stop | undefined;
    const observer = new MutationObserver(() => (stopWaiting ??= clock.after(SETTLED, handOn)));

    function hold(button: HTMLElement) {
      const around = button.closest(AROUND);
      if (!around) return;
      const shown = shownIn(around);
      const before = shown[shown.indexOf(button) - 1];
      const press = new Range(); // the browser keeps it right, whatever comes and goes
      if (before) press.setStartAfter(before);
      else press.setStart(around, 0);
      presses.set(around, press);
      observer.observe(document.body, { subtree: true, childList: true, attributeFilter: ['disabled'] });
    }
    function forget() {
      observer.disconnect();
      stopWaiting?.();
      stopWaiting = undefined;
    }
    function handOn() {
      stopWaiting = undefined;
      const { activeElement } = document;
      if (activeElement !== document.body && !activeElement?.matches(':disabled')) return;
      const around = [...document.querySelectorAll(AROUND)].at(-1);
      if (!around) return; // the page could not be drawn
      const press = presses.get(around);
      const shown = shownIn(around);
      const next =
        shown.find((one) => !press || press.comparePoint(one, 0) > 0) ??
        shown.at(-1) ??
        document.querySelector<HTMLElement>('header :is(button, h1)');
      if (!next) return;
      if (!next.matches('.waiting')) next.focus({ preventScroll: true }); // what is loading belongs there
      hold(next);
    }

    const options = { capture: true, passive: true, signal: listening.signal };
    for (const deed of ['keydown', 'pointerdown', 'wheel']) addEventListener(deed, forget, options);
    const onClick = ({ detail, target }: MouseEvent) =>
      !detail && target === document.activeElement && hold(target as HTMLElement); // by a key or a screen reader
    addEventListener('click', onClick, options);
    return () => {
      listening.abort();
      forget();
    };
  }, [clock]);
}
