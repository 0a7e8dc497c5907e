/*
 * Shows the strips between header and page: library tabs, the notice of a newer version, the
 * control for filtering and sorting, and the account tabs. Each has its own condition on the
 * store, so several can show at once, or none. A chosen tab is dispatched to the library, and the
 * activeTab read back from the store helps decide which list the control belongs to.
 */
import { memo } from 'react';
import { isAccountTabBarShown } from '../account/queries';
import type { RootState } from '../core/state';
import { librarySetActiveTab } from '../library/actions';
import { isCategorySubsection } from '../navigation/types';
import { isSignedIn } from '../server/headers';
import type { FilterSortContext } from '../sheets/types';
import { SegmentedControl } from '../ui/tabs';
import { useAppDispatch, useAppSelector } from '../ui/tools';
import { useTranslations } from '../ui/useTranslations';
import type { FrameParts, ScreenInputs, Shifting } from './types';
import { UpdateAppNotification } from './UpdateAppNotification';

const libraryTabs = [
  { type: 'ALL', translation: 'libraryTabAll' },
  { type: 'FOLDERS', translation: 'libraryTabFolders' },
] as const;

const isLibraryRoot = ({ navigation, user }: RootState) =>
  navigation.section === 'LIBRARY' && !navigation.subsection && isSignedIn(user);

/** The list on screen that can be filtered or sorted. */
function shownList(state: RootState): FilterSortContext | null {
  const { section, subsection } = state.navigation;
  const { books, podcasts, activeTab } = state.library;
  // Kids mode shows no library tabs, so an activeTab left at FOLDERS counts there as the whole
  // library.
  const isFolders = activeTab === 'FOLDERS' && !state.kidsMode.isActive;
  // The order of these tests matters. An empty library fails here, falls to the next line and gets
  // null there; catalog subsections are looked at only once the library is ruled out.
  if (isLibraryRoot(state) && !isFolders && books.length + podcasts.length) return 'LIBRARY';
  if (section === 'LIBRARY') return subsection === 'FOLDER_DETAIL' ? 'LIBRARY_FOLDERS' : null;
  if (section !== 'CATALOG') return null;
  if (subsection === 'PODCASTS') return 'CATALOG_PODCASTS';
  if (subsection === 'ADVANCED_SEARCH') return 'CATALOG_SEARCH';
  return isCategorySubsection(subsection) ? 'CATALOG' : null;
}

export interface BarsProps {
  readonly parts: FrameParts;
  readonly shifting: Shifting;
  readonly listControlRef: ScreenInputs['listControlRef'];
}

/** What some screens have between the header and the page. */
export const Bars = memo(function Bars({ parts, shifting, listControlRef }: BarsProps) {
  const { ListControl, AccountTabBar } = parts;
  const dispatch = useAppDispatch();
  const { sectionLibrary, sectionAccount } = useTranslations();
  const activeTab = useAppSelector(({ library }) => library.activeTab);
  // Stricter than the control: the tabs need a book, while the control is content with podcasts.
  // With no books and two podcasts the list can be filtered but has no tabs.
  const hasLibraryTabs = useAppSelector(
    (state) => isLibraryRoot(state) && state.library.books.length > 0 && !state.kidsMode.isActive,
  );
  const hasAccountTabs = useAppSelector(isAccountTabBarShown);
  const list = useAppSelector(shownList);
  const isUpdateShown = useAppSelector(
    ({ kidsMode, navigation, settings }) =>
      settings.user.isNewerVersion &&
      !kidsMode.isActive && // it leads out of the app
      (navigation.section === 'LIBRARY' || navigation.section === 'CATALOG'),
  );
  // The key gives each kind of list a control of its own, so local state held for podcasts is not
  // carried into the search. Only the library's control is told of the shifting and given the
  // reference.
  return (
    <>
      {hasLibraryTabs && (
        <nav className="tabs-place" aria-label={sectionLibrary}>
          <SegmentedControl
            buttons={libraryTabs}
            activeButton={activeTab}
            setActiveButton={(type) => dispatch(librarySetActiveTab(type))}
          />
        </nav>
      )}
      {isUpdateShown && <UpdateAppNotification />}
      {list === 'LIBRARY' && <ListControl context={list} {...shifting} reference={listControlRef} />}
      {list && list !== 'LIBRARY' && <ListControl key={list} context={list} />}
      {hasAccountTabs && (
        <nav className="tabs-place" aria-label={sectionAccount}>
          <AccountTabBar />
        </nav>
      )}
    </>
  );
});
