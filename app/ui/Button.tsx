import './Button.css';
import type { MouseEvent, ReactNode } from 'react';
import { classNames } from './helpers';
import { Icon } from './icons/Icon';
import type { ButtonSize, ButtonStyle, ButtonType } from './types';

export interface ButtonProps {
  readonly type?: ButtonType;
  readonly style?: ButtonStyle;
  readonly size?: ButtonSize;
  readonly title?: string;
  readonly icon?: string;
  readonly busy?: boolean; // what it started is running; it keeps the focus meanwhile
  readonly textless?: boolean; // the title is only read out
  readonly label?: string; // read out instead of the title, which it begins with
  readonly disabled?: boolean;
  readonly submit?: boolean; // of the form around it
  readonly fullWidth?: boolean;
  readonly extraClass?: string;
  readonly onClick?: (event: MouseEvent<HTMLButtonElement>) => void;
  readonly role?: 'option';
  readonly selected?: boolean; // of an option
  readonly pressed?: boolean; // of one that stays as a tap has left it
  readonly expanded?: boolean; // of one that unfolds something
  readonly children?: ReactNode; // instead of icon and title
}

export function Button(props: ButtonProps) {
  const { type = 'WHITE', style = 'DARK', size = 'NORMAL', title, icon, busy, children } = props;
  const {
    disabled = false,
    submit,
    fullWidth,
    extraClass,
    onClick,
    role,
    selected,
    pressed,
    expanded,
  } = props;
  const textless = props.textless || type === 'ICON';

  return (
    <button
      type={submit ? 'submit' : 'button'}
      className={classNames(
        'button',
        `button-${type.toLowerCase()}`,
        size !== 'NORMAL' && `button-size-${size.toLowerCase()}`,
        `button-style-${style.toLowerCase()}`,
        fullWidth && 'button-full-width',
        extraClass,
      )}
      disabled={disabled && !busy}
      aria-disabled={(disabled && busy) || undefined}
      aria-busy={busy || undefined}
      aria-label={props.label ?? (textless && !children ? title : undefined)}
      role={role}
      aria-selected={selected}
      aria-pressed={pressed}
      aria-expanded={expanded}
      onClick={(event) => (disabled ? event.preventDefault() : onClick?.(event))}
    >
      {children ?? (
        <>
          {busy ? <Icon icon="fas fa-circle-notch" animation="spin" /> : icon && <Icon icon={icon} />}
          {!textless && title}
        </>
      )}
    </button>
  );
}
