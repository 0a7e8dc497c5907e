import './search.css';
import type { ChangeEvent, ClipboardEvent, InputEvent, KeyboardEvent, Ref } from 'react';

export interface PinDigitInputProps {
  readonly value: string; // a digit or nothing
  readonly onChange: (event: ChangeEvent<HTMLInputElement>) => void;
  readonly onKeyDown?: (event: KeyboardEvent<HTMLInputElement>) => void;
  readonly onPaste?: (event: ClipboardEvent<HTMLInputElement>) => void;
  readonly onBeforeInput?: (event: InputEvent<HTMLInputElement>) => void;
  readonly inputRef?: Ref<HTMLInputElement>;
  readonly label?: string;
  readonly describedBy?: string; // the id of what is wrong with it
}

/** One masked digit of a PIN. What may stand in it is its owner's to decide. */
export const PinDigitInput = ({ inputRef, label, describedBy, ...input }: PinDigitInputProps) => (
  <input
    {...input}
    ref={inputRef}
    className="pin-digit"
    type="password"
    inputMode="numeric"
    autoComplete="one-time-code"
    maxLength={1}
    placeholder="0"
    aria-label={label}
    aria-invalid={Boolean(describedBy) || undefined}
    aria-describedby={describedBy}
  />
);
