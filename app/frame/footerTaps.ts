import {
  catalogClearHistory,
  catalogClearSearchQuery,
  catalogResetAdvancedSearch,
  fetchCatalog,
  openRating,
  openReview,
} from '../catalog/actions';
import type { Dispatchable } from '../core/tools';
import type { RootState } from '../core/state';
import { setDisplayedFolderUid } from '../folders/actions';
import {
  librarySetDisplayedBookId,
  librarySetDisplayedEpisodeId,
  librarySetDisplayedPodcastId,
} from '../library/actions';
import type { LibraryNavItem } from '../library/types';
import { navigateToSection, scrollBackTo, scrollToTop } from '../navigation/actions';
import type { Section } from '../navigation/types';

type TappedIn = Pick<RootState, 'catalog' | 'library' | 'navigation'>;

/** Opens a screen of the library again; its rules navigate there. */
export function getActionCreatorFromSubsection({ subsection, id }: LibraryNavItem): Dispatchable {
  switch (subsection) {
    case 'BOOK_DETAIL':
      return librarySetDisplayedBookId(id as number);
    case 'PODCAST_DETAIL':
      return librarySetDisplayedPodcastId(id as number);
    case 'EPISODE_DETAIL':
      return librarySetDisplayedEpisodeId(id as number);
    case 'FOLDER_DETAIL':
      return setDisplayedFolderUid(id as string);
    case 'REVIEW':
      return openReview(id as number, 'LIBRARY');
    case 'RATING':
      return openRating(id as number, 'LIBRARY');
    default:
      return navigateToSection('LIBRARY');
  }
}

/** The stars and the review of a book are the catalog's pages, also when the library has opened them. */
const isOfLibrary = ({ catalog, library, navigation }: TappedIn): boolean => {
  const { subsection } = navigation;
  if (subsection !== 'RATING' && subsection !== 'REVIEW') return false;
  const { section, bookId } = subsection === 'RATING' ? catalog.rating : catalog.review;
  const { currentItem } = library;
  return section === 'LIBRARY' && currentItem?.subsection === subsection && currentItem.id === bookId;
};

/** What a tap on a section's button sends, in this order. The section that is open already goes to its start. */
export function footerTap(section: Section, state: TappedIn): Dispatchable[] {
  const { catalog, library, navigation } = state;
  const isOpen = navigation.section === section || (section === 'LIBRARY' && isOfLibrary(state));
  const item = library.currentItem;
  const leaveCatalog = [
    ...(catalog.catalogHistory.length ? [catalogClearHistory()] : []),
    ...(catalog.advancedSearch.filterItems.length ? [catalogResetAdvancedSearch()] : []),
  ];
  const toTop = [navigateToSection(section), scrollToTop(section)];

  if (section === 'CATALOG')
    return [
      ...toTop,
      ...(isOpen ? [fetchCatalog()] : []),
      ...(catalog.search.query ? [catalogClearSearchQuery()] : []),
    ];
  if (section === 'LIBRARY' && isOpen)
    return [...(item?.subsection ? toTop : [scrollToTop(section)]), ...leaveCatalog];
  if (section === 'LIBRARY' && item)
    return [getActionCreatorFromSubsection(item), scrollBackTo('LIBRARY', item.subsection), ...leaveCatalog];
  if (section === 'LIBRARY') return [navigateToSection(section), ...leaveCatalog];
  if (section === 'ACCOUNT' && !isOpen)
    return [navigateToSection(section), scrollBackTo(section), ...leaveCatalog];
  return [...toTop, ...leaveCatalog];
}
