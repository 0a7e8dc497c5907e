import './pin.css';
import { useEffect, useId, useLayoutEffect, useRef, type KeyboardEvent, type SyntheticEvent } from 'react';
import { Dialog } from '../../frame/Dialog';
import { PIN_LENGTH } from '../../kids/pin';
import { Button } from '../../ui/Button';
import { Form } from '../../ui/Form';
import { Label } from '../../ui/Label';
import { PinDigitInput } from '../../ui/PinDigitInput';
import type { ButtonStyle } from '../../ui/types';

const indexes = [...Array(PIN_LENGTH).keys()];
const isDigit = (text: string) => /^\d$/.test(text);

interface PinBoxesProps {
  readonly pin: string;
  readonly onPinChange: (pin: string) => void;
  readonly error?: string | null;
}

/** Four boxes for one text of up to four digits, which never has a gap: what follows a deleted digit moves up. */
function PinBoxes({ pin, onPinChange, error }: PinBoxesProps) {
  const id = useId();
  const boxes = useRef<(HTMLInputElement | null)[]>([]);
  // a key that follows at once builds on the digit before it, drawn or not
  const entry = useRef(pin);
  useLayoutEffect(() => {
    entry.current = pin;
  }, [pin]);

  const focus = (index: number) => boxes.current[Math.min(index, PIN_LENGTH - 1)]?.focus();
  useEffect(() => boxes.current[0]?.focus(), [boxes]); // the dialog has taken the focus for itself
  // a filled box takes another digit from a phone's keyboard only in place of its own
  useLayoutEffect(() => boxes.current.find((box) => box === document.activeElement)?.select());

  function write(index: number, digits: readonly string[]) {
    const shown = indexes.map((at) => digits[at - index] ?? entry.current[at] ?? '');
    entry.current = shown.join('');
    onPinChange(entry.current);
  }
  function change(index: number, digit: string) {
    if (digit && !isDigit(digit)) return;
    write(index, [digit]);
    if (digit) focus(index + 1);
  }
  function press(index: number, event: KeyboardEvent) {
    if (event.ctrlKey || event.metaKey || event.altKey) return;
    if (event.key !== 'Backspace' && !isDigit(event.key)) return;
    event.preventDefault();
    if (event.key !== 'Backspace') change(index, event.key);
    else if (entry.current[index]) change(index, '');
    else if (index) focus(index - 1);
  }
  function paste(index: number, text: string, event: SyntheticEvent) {
    event.preventDefault();
    const digits = [...text.replace(/\D/g, '')].slice(0, PIN_LENGTH - index);
    if (!digits.length) return;
    write(index, digits);
    focus(index + digits.length);
  }

  return (
    <>
      <div className="pin" onFocus={({ target }) => target instanceof HTMLInputElement && target.select()}>
        {indexes.map((index) => (
          <PinDigitInput
            key={index}
            inputRef={(box) => void (boxes.current[index] = box)}
            label={`${index + 1} / ${PIN_LENGTH}`}
            describedBy={error ? id : undefined}
            value={pin[index] ?? ''}
            onChange={({ target }) => change(index, target.value.slice(-1))}
            onKeyDown={(event) => press(index, event)}
            onPaste={(event) => paste(index, event.clipboardData.getData('text'), event)}
            // a phone's keyboard offers what was copied, and writes it as if it were typed
            onBeforeInput={(event) => event.data.length > 1 && paste(index, event.data, event)}
          />
        ))}
      </div>
      {error && (
        <p className="pin-wrong" id={id} role="alert">
          {error}
        </p>
      )}
    </>
  );
}

export interface PinEntryModalProps extends PinBoxesProps {
  readonly headline: string;
  readonly description: string; // with markup
  readonly step?: number; // each one begins with the first box
  readonly buttonLabel: string;
  readonly buttonIcon?: string;
  readonly buttonStyle?: ButtonStyle;
  readonly onButtonClick: () => void;
  readonly onClose: () => void;
  readonly closeButtonLabel: string;
  readonly forgotPinLabel?: string; // none: there is no such way
  readonly forgotPinOnClick?: () => void;
}

/** Where a PIN is typed. Whether it is the right one is for its owner to say. */
export function PinEntryModal(props: PinEntryModalProps) {
  const { headline, description, step, pin, onPinChange, error } = props;
  const { buttonLabel, buttonIcon = 'fas fa-check', buttonStyle = 'GREEN', onButtonClick } = props;
  const { onClose, closeButtonLabel, forgotPinLabel, forgotPinOnClick } = props;
  const isIncomplete = pin.length < PIN_LENGTH;
  return (
    <Dialog title={headline} closeTitle={closeButtonLabel} onClose={onClose} onBack={onClose}>
      <Label markup padding="NONE">
        {description}
      </Label>
      <Form disabled={isIncomplete} onSubmit={onButtonClick}>
        <PinBoxes key={step} pin={pin} onPinChange={onPinChange} error={error} />
        <Button
          submit
          type="FULL"
          style={buttonStyle}
          fullWidth
          icon={buttonIcon}
          title={buttonLabel}
          disabled={isIncomplete}
        />
      </Form>
      {forgotPinLabel && (
        <Button
          type="LINK"
          size="SMALL"
          extraClass="pin-link"
          title={forgotPinLabel}
          onClick={forgotPinOnClick}
        />
      )}
    </Dialog>
  );
}
