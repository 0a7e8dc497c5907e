import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import { openAddFolder } from '../../dialogs/actions';
import { useHeader } from '../../frame/hooks';
import {
  fetchEmptyLibraryData,
  libraryAddToHistory,
  libraryClearFoundBooks,
  libraryClearHistory,
  librarySetActiveTab,
  librarySetView,
  libraryUpdateFilterSortGroups,
} from '../../library/actions';
import { navigationSetHeaderSearch, scrollBackTo, scrollToTop } from '../../navigation/actions';
import type { HeaderButtonConfig } from '../../navigation/types';
import { isSignedIn } from '../../server/headers';
import { openMenu } from '../../sheets/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { useMenu } from '../menu/useMenu';
import { getRootLibraryMenuSections } from './libraryMenu';

const MENU = 'LIBRARY'; // whose menu it is

/** The list stands where it was left; after a search that was left open it starts anew. */
export function useLibraryPlace(): void {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  useLayoutEffect(() => {
    const { currentItem, foundBooks, foundPodcasts, history } = getState().library;
    if (foundBooks.length || foundPodcasts.length) {
      dispatch(libraryClearFoundBooks());
      dispatch(libraryUpdateFilterSortGroups());
      dispatch(scrollToTop('LIBRARY'));
    } else dispatch(scrollBackTo('LIBRARY'));
    if (history.length > 1) dispatch(libraryClearHistory());
    if (!currentItem || history.length !== 1) dispatch(libraryAddToHistory());
  }, [dispatch, getState]);
}

/**
 * Another tab starts at its top. The folders give way to what is searched for, and once the last book has gone:
 * there are no tabs then that would lead back to the podcasts.
 */
export function useLibraryTabs(): void {
  const dispatch = useAppDispatch();
  const activeTab = useAppSelector(({ library }) => library.activeTab);
  // a dialog above the page has a search of its own
  const isSearched = useAppSelector(({ library, navigation }) =>
    Boolean(navigation.search && library.search.query),
  );
  const hasBooks = useAppSelector(({ library }) => library.books.length > 0);
  const shown = useRef(activeTab);
  useLayoutEffect(() => {
    if (shown.current !== activeTab) dispatch(scrollToTop('LIBRARY'));
    shown.current = activeTab;
  }, [dispatch, activeTab]);
  useLayoutEffect(() => {
    if ((isSearched || !hasBooks) && activeTab === 'FOLDERS') dispatch(librarySetActiveTab('ALL'));
  }, [dispatch, isSearched, hasBooks, activeTab]);
}

/** What stands in the header; while the search field has its place, it waits for the search to end. */
export function useLibraryHeader(): void {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const isSearching = useAppSelector(({ navigation }) => Boolean(navigation.search));
  const buttons = useAppSelector(({ user, library, kidsMode }) => {
    if (!isSignedIn(user)) return '';
    const search = library.books.length || library.podcasts.length ? 'search ' : '';
    if (kidsMode.isActive) return search;
    return search + (search && library.activeTab === 'FOLDERS' ? 'folder' : 'menu');
  });
  const [shown, setShown] = useState(buttons);
  if (!isSearching && shown !== buttons) setShown(buttons);

  const search: HeaderButtonConfig = {
    icon: 'fas fa-magnifying-glass',
    title: texts.headerSearch,
    textless: true,
    onClick: () => dispatch(navigationSetHeaderSearch()),
  };
  const menu: HeaderButtonConfig = {
    icon: 'fas fa-ellipsis',
    title: texts.headerMenu,
    textless: true,
    onClick: () => dispatch(openMenu(MENU, '')),
  };
  const addFolder: HeaderButtonConfig = {
    icon: 'fas fa-plus',
    title: texts.folderAddNewOpen,
    textless: true,
    onClick: () => dispatch(openAddFolder()),
  };
  useHeader({
    title: { title: texts.sectionLibrary },
    leftButton: shown.includes('search') ? search : undefined,
    rightButton: shown.includes('menu') ? menu : shown.includes('folder') ? addFolder : undefined,
  });
}

/** While the section's menu is open it offers the view that is not shown. */
export function useLibraryMenu(): void {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const isGridView = useAppSelector(({ library }) => library.view === 'GRID_VIEW');
  const toggleView = (view: Parameters<typeof librarySetView>[0]) => dispatch(librarySetView(view));
  useMenu(MENU, () => getRootLibraryMenuSections(isGridView, toggleView, texts, dispatch).sections);
}

/** Asks the store what it suggests to a listener without books, once it has said that there are none. */
export function useSuggestions(): void {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const isEmpty = useAppSelector(
    ({ user, library }) =>
      isSignedIn(user) && !library.books.length && !library.podcasts.length && library.canFetchEmptyLibrary,
  );
  useEffect(() => {
    if (isEmpty && !getState().library.fetchingEmptyLibrary) dispatch(fetchEmptyLibraryData());
  }, [dispatch, getState, isEmpty]);
}
