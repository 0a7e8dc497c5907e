import { Suspense } from 'react';
import type { RootState } from '../../core/state';
import { usePageBack } from '../../frame/hooks';
import type { ScreenInputs } from '../../frame/types';
import { scrollToTop } from '../../navigation/actions';
import { isSignedIn } from '../../server/headers';
import { isNewsAnnounced } from '../../synchronization/queries';
import { Label } from '../../ui/Label';
import { later } from '../../ui/later';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { LibraryList } from './LibraryList';
import { PullToRefresh } from './Refresh';
import {
  useLibraryHeader,
  useLibraryMenu,
  useLibraryPlace,
  useLibraryTabs,
  useSuggestions,
} from './sectionHooks';
import { EmptyLibrary, LibraryLogin, UnknownLibrary } from './states';

const FoldersList = later(async () => (await import('./FoldersList')).FoldersList);
const NothingListed = later(async () => (await import('./NothingListed')).NothingListed);

type Face = 'login' | 'nothingFound' | 'waiting' | 'unknown' | 'empty' | 'folders' | 'nothingListed' | 'list';

/** While somebody types, what was found last stands until the new is there. */
const isSearched = ({ search, foundQuery }: RootState['library']) => Boolean(search.query && foundQuery);

const getGroups = (library: RootState['library']) =>
  isSearched(library) ? library.foundGroups : library.groups;

/** What the section shows; before the store has told of the library nobody knows whether it is empty. */
function getFace(state: RootState): Face {
  const { user, library, kidsMode } = state;
  const { books, podcasts, foundBooks, foundPodcasts, activeTab } = library;
  if (!isSignedIn(user)) return 'login';
  if (isSearched(library) && !foundBooks.length && !foundPodcasts.length) return 'nothingFound';
  if (!books.length && !podcasts.length) {
    // what the store suggests is not for a child
    if (library.canFetchEmptyLibrary) return kidsMode.isActive ? 'nothingListed' : 'empty';
    return !library.isStoreAsked || isNewsAnnounced(state) ? 'waiting' : 'unknown';
  }
  if (activeTab === 'FOLDERS' && !kidsMode.isActive) return 'folders';
  return getGroups(library).length ? 'list' : 'nothingListed';
}

/** The section's own screen: the listener's books, podcasts and folders. */
export function Library({ articleRef, moveTo }: ScreenInputs) {
  const dispatch = useAppDispatch();
  const face = useAppSelector(getFace);
  const view = useAppSelector(({ library }) => library.view);
  const groups = useAppSelector(({ library }) => getGroups(library));
  const hasSearched = useAppSelector(({ library }) => isSearched(library));
  const translations = useTranslations();

  useLibraryPlace();
  useLibraryTabs();
  useLibraryHeader();
  useLibraryMenu();
  useSuggestions();
  usePageBack(() => dispatch(scrollToTop('LIBRARY')));

  switch (face) {
    case 'login':
      return <LibraryLogin />;
    case 'nothingFound':
      return (
        <div className="library-note">
          <Label style="DARK">{translations.libraryNoSearchResults}</Label>
        </div>
      );
    case 'folders':
      return (
        <Suspense>
          <FoldersList />
        </Suspense>
      );
    default:
      return (
        <PullToRefresh>
          {face === 'unknown' && <UnknownLibrary />}
          {face === 'empty' && <EmptyLibrary />}
          {face === 'nothingListed' && (
            <Suspense>
              <NothingListed isSearched={hasSearched} />
            </Suspense>
          )}
          {face === 'list' && (
            <LibraryList id="LIBRARY" groups={groups} view={view} scrollerRef={articleRef} moveTo={moveTo} />
          )}
        </PullToRefresh>
      );
  }
}
