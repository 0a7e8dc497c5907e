import './fields.css';
import { useField } from './fields';
import { classNames } from './helpers';

export interface TextAreaProps {
  readonly value: string;
  readonly size: number; // rows
  readonly onChange: (value: string) => void;
  readonly disabled?: boolean;
  readonly extraClass?: string;
}

export const TextArea = ({ value, size, onChange, disabled, extraClass }: TextAreaProps) => (
  <textarea
    {...useField()}
    className={classNames('text-area', extraClass)}
    rows={size}
    value={value}
    disabled={disabled}
    onChange={(event) => onChange(event.target.value)}
  />
);
