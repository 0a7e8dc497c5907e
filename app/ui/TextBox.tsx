import './fields.css';
import { useRef, useState, type ReactNode } from 'react';
import { Button } from './Button';
import { useField, useFocusWhenEmpty, useSteadyCaret } from './fields';
import { classNames } from './helpers';
import type { TextBoxType } from './types';
import { useTranslations } from './useTranslations';

export interface TextBoxProps {
  readonly id?: string; // for a FormLabel
  readonly type: TextBoxType;
  readonly value: string;
  readonly placeholder?: string;
  readonly onChange: (value: string) => void;
  readonly gainFocus?: boolean;
  readonly onClear?: () => void;
  readonly autoComplete?: 'username' | 'current-password' | 'new-password' | 'one-time-code'; // for password managers
  readonly isCode?: boolean; // the keyboard writes capitals and guesses no words
  readonly disabled?: boolean;
  readonly extraClass?: string;
}

const email = { inputMode: 'email', autoCapitalize: 'none', autoCorrect: 'off', spellCheck: false } as const;
const code = { autoCapitalize: 'characters', autoCorrect: 'off', spellCheck: false } as const;

/** One line of text. Addresses are plain text too: the browser's own e-mail field changes what is typed. */
export function TextBox(props: TextBoxProps) {
  const { type, value, placeholder, onChange, gainFocus = false, onClear, disabled, extraClass } = props;
  const input = useRef<HTMLInputElement>(null);
  useFocusWhenEmpty(input, !value, gainFocus);
  // what a phone's keyboard is still writing; in other letters it would write it twice
  const [composed, setComposed] = useState<string>();
  const shown = composed ?? value;
  const keepCaret = useSteadyCaret(input, shown);

  return (
    <div className={classNames('text-box', extraClass)}>
      <input
        {...useField(props.id)}
        {...(type === 'EMAIL' && email)}
        {...(props.isCode && code)}
        ref={input}
        type={type === 'TEXT' || type === 'EMAIL' ? 'text' : 'password'}
        autoComplete={props.autoComplete ?? (type === 'EMAIL' ? 'email' : 'off')}
        value={shown}
        placeholder={placeholder}
        aria-label={props.id ? undefined : placeholder} // the field's title goes before it
        disabled={disabled}
        onChange={({ target, nativeEvent }) => {
          if ((nativeEvent as InputEvent).isComposing) setComposed(target.value);
          else keepCaret(target);
          onChange(target.value);
        }}
        onCompositionEnd={({ currentTarget }) => {
          keepCaret(currentTarget);
          setComposed(undefined);
        }}
      />
      {onClear && <Clear shown={Boolean(value)} onClear={onClear} />}
    </div>
  );
}

function Clear({ shown, onClear }: { readonly shown: boolean; readonly onClear: () => void }): ReactNode {
  const { textBoxClearButtonLabel } = useTranslations();
  return (
    <span className="text-box-clear">
      {shown && (
        <Button
          type="ICON"
          size="SMALL"
          icon="fas fa-circle-xmark"
          title={textBoxClearButtonLabel}
          onClick={onClear}
        />
      )}
    </span>
  );
}
