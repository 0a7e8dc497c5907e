import {
  createContext,
  use,
  useEffect,
  useLayoutEffect,
  useRef,
  type KeyboardEvent,
  type RefObject,
} from 'react';

/** What a form field is told by the frame around it. */
export interface Field {
  readonly id: string;
  readonly labelledBy?: string;
  readonly describedBy?: string;
  readonly invalid: boolean;
}

export const FieldContext = createContext<Field | null>(null);

/** The names that tie a field to its title and message for screen readers. */
export function useField(id?: string) {
  const field = use(FieldContext);
  return {
    id: id ?? field?.id,
    'aria-labelledby': field?.labelledBy,
    'aria-describedby': field?.describedBy,
    'aria-invalid': field?.invalid || undefined,
  };
}

/**
 * The first empty text box of a form or a dialog takes the focus when it is shown, and a box that has
 * been emptied takes it back; never from a box in which somebody writes, nor from the tab that has shown it.
 */
export function useFocusWhenEmpty(ref: RefObject<HTMLInputElement | null>, empty: boolean, gain: boolean) {
  const shown = useRef(false);
  useEffect(() => {
    const box = ref.current!;
    const emptied = shown.current && empty;
    shown.current = true;
    const focused = box.ownerDocument.activeElement;
    const dialog = box.closest('dialog');
    const behind = dialog && !dialog.contains(focused);
    if (focused !== box && focused?.matches('input, textarea, [role=tab]') && !behind) return;
    const group = box.closest('form') ?? dialog;
    const firstEmpty = [...(group?.querySelectorAll('input') ?? [])].find(({ value }) => !value);
    if (gain || emptied || (empty && firstEmpty === box)) box.focus({ preventScroll: true });
  }, [ref, empty, gain]);
}

/** Leaves the caret where somebody writes when the text comes back changed, as in capitals. */
export function useSteadyCaret(ref: RefObject<HTMLInputElement | null>, value: string) {
  const typed = useRef<{ readonly text: string; readonly caret: number | null }>(undefined);
  useLayoutEffect(() => {
    const { text = value, caret = null } = typed.current ?? {};
    typed.current = undefined;
    if (text !== value && text.length === value.length) ref.current?.setSelectionRange(caret, caret);
  }, [ref, value]);
  return (box: HTMLInputElement) => {
    typed.current = { text: box.value, caret: box.selectionStart };
  };
}

const steps: Readonly<Record<string, number>> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

/** The arrow keys walk through the buttons of a group. */
export function walkWithArrows(event: KeyboardEvent<HTMLElement>): void {
  const step = steps[event.key];
  if (!step) return;
  const buttons = [...event.currentTarget.querySelectorAll('button')];
  const index = buttons.indexOf(event.target as HTMLButtonElement);
  if (index < 0) return;
  event.preventDefault();
  buttons[(index + step + buttons.length) % buttons.length]?.focus();
}
