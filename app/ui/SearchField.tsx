import './search.css';
import type { ChangeEvent, Ref } from 'react';
import { Icon } from './icons/Icon';

export interface SearchFieldProps {
  readonly value: string;
  readonly placeholder?: string;
  readonly onChange: (event: ChangeEvent<HTMLInputElement>) => void;
  readonly reference?: Ref<HTMLInputElement>;
}

const ENTER = 13; // its `key` is the same when it only confirms a word that is being composed

export const SearchField = ({ value, placeholder, onChange, reference }: SearchFieldProps) => (
  <label className="search-field">
    <Icon icon="fas fa-magnifying-glass" />
    <input
      ref={reference}
      type="text"
      inputMode="search"
      enterKeyHint="search"
      autoComplete="off"
      autoCorrect="off"
      spellCheck={false}
      aria-label={placeholder}
      placeholder={placeholder}
      value={value}
      onChange={onChange}
      // what has been found lies under the phone's keyboard; at a desk one may go on writing
      onKeyDown={({ keyCode, currentTarget }) => {
        if (keyCode === ENTER && matchMedia('(pointer: coarse)').matches) currentTarget.blur();
      }}
    />
  </label>
);
