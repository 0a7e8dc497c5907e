import './fields.css';
import { classNames } from './helpers';
import { Icon } from './icons/Icon';

export interface CheckBoxProps {
  readonly title: string;
  readonly isChecked: boolean;
  readonly onChange: (isChecked: boolean) => void;
  readonly light?: boolean; // on a dark ground
  readonly disabled?: boolean;
}

export interface RadioProps extends CheckBoxProps {
  readonly extraClass?: string; // of the title
}

export const CheckBox = (props: CheckBoxProps) => (
  <Check {...props} role="checkbox" icon={props.isChecked ? 'fas fa-check-square' : 'fal fa-square'} />
);

export const Radio = (props: RadioProps) => (
  <Check {...props} role="radio" icon={props.isChecked ? 'far fa-dot-circle' : 'far fa-circle'} />
);

interface CheckProps extends RadioProps {
  readonly role: 'checkbox' | 'radio';
  readonly icon: string;
}

const Check = ({ title, isChecked, onChange, light, disabled, extraClass, role, icon }: CheckProps) => (
  <button
    type="button"
    className={classNames('check', light && 'check-light')}
    role={role}
    aria-checked={isChecked}
    disabled={disabled}
    onClick={() => onChange(!isChecked)}
  >
    <Icon icon={icon} />
    <span className={extraClass}>{title}</span>
  </button>
);
