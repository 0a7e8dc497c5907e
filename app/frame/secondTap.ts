import type { KeyboardEvent, MouseEvent, PointerEvent, SyntheticEvent } from 'react';
import type { RootState } from '../core/state';
import { screenKey } from './places';

const AGAIN = 450; // ms within which a tap at the same place belongs to the one before
const NEAR = { finger: 24, mouse: 6 }; // px

const CONTROLS = 'button, a, input, select, textarea, label, summary, [role=button], [role=progressbar]';
const ARMED = '.armed'; // asks for a tap that confirms the first
const TYPED_IN = 'textarea, input:not([type=checkbox], [type=radio], [type=range])';

const controlOf = (target: EventTarget) => (target as Element).closest(CONTROLS) ?? (target as Element);
const wordsOf = (control: Element) => control.ariaLabel ?? control.textContent;

function drop(event: SyntheticEvent): void {
  event.preventDefault();
  event.stopPropagation();
}

/**
 * Drops the second half of a double tap when the first has changed the page, opened or closed a dialog, or brought an
 * answer: it would reach whatever has come under the finger, a price for example. Two taps on one and the same button
 * stay two, unless the first has made it ask whether it is meant. It is the same with the keys that press buttons,
 * when the focus has moved on by itself.
 */
export function createSecondTapFilter(getState: () => RootState) {
  const look = ({ target, clientX: x, clientY: y, timeStamp: at }: MouseEvent) => {
    const control = controlOf(target);
    const { kidsMode } = getState();
    const page = `${screenKey(getState())} ${kidsMode.isActive}`;
    return { x, y, at, control, words: wordsOf(control), dialog: control.closest('dialog'), page };
  };
  let last: (ReturnType<typeof look> & { readonly controls: WeakSet<Element> }) | undefined;
  let near = NEAR.mouse;
  let isDropped = false; // what the finger that is down would do
  let press: { readonly control: Element; readonly at: number } | undefined; // no other key has followed it

  function isSecondHalf(event: MouseEvent): boolean {
    if (!last || event.timeStamp - last.at > AGAIN) return false;
    if (Math.hypot(event.clientX - last.x, event.clientY - last.y) > near) return false;
    const { control, words, dialog, page } = look(event);
    const isElsewhere = page !== last.page || dialog !== last.dialog;
    if (control === last.control) return (isElsewhere || control.matches(ARMED)) && words !== last.words;
    return isElsewhere || (control.matches(CONTROLS) && !last.controls.has(control));
  }
  const forget = () => (last = undefined); // who types between two taps means both

  return {
    onPointerDownCapture(event: PointerEvent) {
      press = undefined;
      near = event.pointerType === 'mouse' ? NEAR.mouse : NEAR.finger;
      isDropped = isSecondHalf(event);
      if (isDropped) drop(event); // a slider follows the finger at once
    },
    onClickCapture(event: MouseEvent) {
      if (!event.detail) return; // by a key or a screen reader
      if (last && (isDropped || isSecondHalf(event))) {
        last = { ...last, at: event.timeStamp };
        drop(event);
      } else last = { ...look(event), controls: new WeakSet(document.querySelectorAll(CONTROLS)) };
    },
    onInputCapture: forget,
    onKeyDownCapture(event: KeyboardEvent) {
      forget();
      const { key, target, timeStamp: at, repeat } = event;
      const isPress = key === 'Enter' || (key === ' ' && !(target as Element).matches(TYPED_IN));
      const control = controlOf(target);
      const isMoved = isPress && press && press.control !== control;
      if (isMoved && (repeat || at - press!.at <= AGAIN)) {
        press = { ...press!, at };
        drop(event);
      } else press = isPress ? { control, at } : undefined;
    },
  };
}
