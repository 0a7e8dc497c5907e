import { useEffect, useRef, useState, type ChangeEvent } from 'react';
import { libraryClearSearchQuery, librarySetSearchQuery } from '../library/actions';
import { Button } from './Button';
import { classNames } from './helpers';
import { SearchField } from './SearchField';
import { useAppDispatch, useAppSelector } from './tools';
import { useTranslations } from './useTranslations';

export interface SearchBarProps {
  readonly placeholder?: string;
  readonly gainFocus?: boolean; // when it is first shown
  readonly showClose?: boolean; // always, not only while there is something to cancel
  readonly onChange?: (event: ChangeEvent<HTMLInputElement>) => void;
  readonly onClose?: () => void;
  readonly isDark?: boolean;
}

/** What it holds is the library's search; that ends with the bar. */
export function SearchBar(props: SearchBarProps) {
  const { placeholder, gainFocus, showClose, onChange, onClose, isDark } = props;
  const dispatch = useAppDispatch();
  const { searchBarCancel } = useTranslations();
  const query = useAppSelector(({ library }) => library.search.query);
  const [focused, setFocused] = useState(false);
  const input = useRef<HTMLInputElement>(null);

  useEffect(() => {
    if (gainFocus) input.current?.focus({ preventScroll: true });
  }, [gainFocus]);
  useEffect(() => () => void dispatch(libraryClearSearchQuery()), [dispatch]);

  const cancel = () => {
    dispatch(libraryClearSearchQuery());
    input.current?.blur();
    onClose?.();
  };

  return (
    <div
      className={classNames('search', isDark && 'search-dark')}
      role="search"
      onFocus={() => setFocused(true)}
      onBlur={({ currentTarget, relatedTarget }) => setFocused(currentTarget.contains(relatedTarget))}
    >
      <SearchField
        reference={input}
        placeholder={placeholder}
        value={query}
        onChange={(event) => {
          dispatch(librarySetSearchQuery(event.target.value));
          onChange?.(event);
        }}
      />
      {(focused || query || showClose) && (
        // a press leaves the focus in the field, or the link would be gone before the tap
        <span onMouseDown={(event) => event.preventDefault()}>
          <Button type="LINK" style="DARK" size="SMALL" title={searchBarCancel} onClick={cancel} />
        </span>
      )}
    </div>
  );
}
