import './Header.css';
import { useEffect, useRef, type RefObject } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../core/state';
import { libraryClearFoundBooks, libraryUpdateFilterSortGroups } from '../library/actions';
import { LIBRARY_TYPE_BOOK, LIBRARY_TYPE_PODCAST } from '../library/constants';
import { navigationClearHeaderSearch } from '../navigation/actions';
import type { HeaderButtonConfig, HeaderConfig, HeaderVisibility } from '../navigation/types';
import { classNames } from '../ui/helpers';
import { Icon } from '../ui/icons/Icon';
import { lookUp } from '../ui/names';
import { SearchBar } from '../ui/SearchBar';
import { SearchStatus } from '../ui/SearchStatus';
import { useAppDispatch, useAppSelector } from '../ui/tools';
import { useTranslations } from '../ui/useTranslations';
import { screenKey } from './places';
import { searchLibrary } from './searching';

/**
 * After a change of screen the focus lands in the header, where a screen reader goes on. The same words in
 * another language are no such change, and whoever writes goes on writing: a search changes the title.
 */
function useFocusOfScreen(element: RefObject<HTMLElement | null>, gains: boolean, text: string, screen = '') {
  const { getState } = useStore<RootState>();
  const last = useRef<{ readonly asked: string; readonly state: RootState }>(undefined);
  useEffect(() => {
    const [before, now] = [last.current, getState()];
    const asked = `${gains} ${screen} ${text}`;
    if (before?.asked === asked) return;
    last.current = { asked, state: now };
    const isTranslated =
      before &&
      before.state.language.translations !== now.language.translations &&
      before.state.navigation.section === now.navigation.section &&
      before.state.navigation.subsection === now.navigation.subsection;
    if (!gains || isTranslated) return;
    // the browser lays out the whole page for it: that is due with the next frame anyway
    const frame = requestAnimationFrame(() => {
      if (document.activeElement?.matches('input, textarea')) return;
      element.current?.focus({ preventScroll: true });
    });
    return () => cancelAnimationFrame(frame);
  }, [element, getState, gains, text, screen]);
}

const ButtonFace = ({ icon, title, textless }: HeaderButtonConfig) => (
  <>
    <Icon icon={icon} />
    {!textless && title && <span className="header-button-title">{title}</span>}
  </>
);

export function HeaderButton({ left, ...button }: HeaderButtonConfig & { readonly left: boolean }) {
  const element = useRef<HTMLButtonElement>(null);
  useFocusOfScreen(element, left, button.title, useAppSelector(screenKey));
  return (
    <button
      ref={element}
      type="button"
      className={`${lookUp.headerButton} header-button-${left ? 'left' : 'right'}`}
      aria-label={button.title}
      onClick={() => button.onClick()}
    >
      <ButtonFace {...button} />
    </button>
  );
}

export interface HeaderTitleProps {
  readonly title: string;
  readonly extraClass?: string;
  readonly gainFocus?: boolean;
  readonly isRepeated?: boolean; // the page has the same as its own first heading
}

export function HeaderTitle({ title, extraClass, gainFocus = false, isRepeated }: HeaderTitleProps) {
  const element = useRef<HTMLHeadingElement>(null);
  useFocusOfScreen(element, gainFocus, title);
  const Title = isRepeated ? 'h2' : 'h1';
  return (
    <Title ref={element} className={classNames('header-title', extraClass)} aria-label={title} tabIndex={-1}>
      {title}
    </Title>
  );
}

/** One side of the header. Opposite a single button lies its unseen likeness, so that the title stays centred. */
function Side({
  left,
  button,
  opposite,
}: {
  readonly left: boolean;
  readonly button: HeaderButtonConfig | undefined;
  readonly opposite: HeaderButtonConfig | undefined;
}) {
  if (button) return <HeaderButton left={left} {...button} />;
  return (
    <span className={classNames(opposite && `${lookUp.buttonPlaceholder} invisible`)} aria-hidden="true">
      {opposite && <ButtonFace {...opposite} />}
    </span>
  );
}

/** What of the hits is listed: the library's filter counts, too. */
function LibraryHits() {
  const isSearched = useAppSelector(({ library }) => Boolean(library.search.query && library.foundQuery));
  const groups = useAppSelector(({ library }) => library.foundGroups);
  const count = (type: string) =>
    groups.reduce((sum, { items }) => sum + items.filter((item) => item.type === type).length, 0);
  const hits = isSearched
    ? { books: count(LIBRARY_TYPE_BOOK), podcasts: count(LIBRARY_TYPE_PODCAST) }
    : undefined;
  return <SearchStatus hits={hits} />;
}

/** The field that searches the library in place of title and buttons. */
function LibrarySearch() {
  const dispatch = useAppDispatch();
  const { headerSearch, searchBarPlaceholderBookPodcast } = useTranslations();
  return (
    <div className="search-bar-container">
      <h1 className="only-heard">{headerSearch}</h1>
      <SearchBar
        placeholder={searchBarPlaceholderBookPodcast}
        gainFocus
        showClose
        isDark
        onChange={({ target }) => dispatch(searchLibrary(target.value))}
        onClose={() => {
          dispatch(navigationClearHeaderSearch());
          dispatch(libraryClearFoundBooks());
          dispatch(libraryUpdateFilterSortGroups());
        }}
      />
      <LibraryHits />
    </div>
  );
}

/** The bar at the top of every screen; the screens say what stands in it. */
export function Header(props: HeaderConfig & HeaderVisibility) {
  const { title, leftButton, rightButton, search } = props;
  const { isFloating, isTransparent, isSemiTransparent, isFull } = props;
  const hasBooks = useAppSelector(({ library }) => library.books.length > 0);
  return (
    <header
      className={classNames(
        'header',
        isFloating && 'floating',
        isTransparent && 'transparent',
        isSemiTransparent && 'semi-transparent',
        isFull && 'full',
        !hasBooks && 'add-border-bottom',
      )}
    >
      {search ? (
        <LibrarySearch />
      ) : (
        <div className="header-row">
          <Side left button={leftButton} opposite={rightButton} />
          {title && (!isFloating || isFull) ? (
            <HeaderTitle title={title.title} gainFocus={!leftButton} isRepeated={isFloating} />
          ) : (
            <span />
          )}
          <Side left={false} button={rightButton} opposite={leftButton} />
        </div>
      )}
    </header>
  );
}
