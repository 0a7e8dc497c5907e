import {
  catalogClearHistory,
  catalogClearSearchQuery,
  catalogResetAdvancedSearch,
  fetchCatalog,
  openRating,
  openReview,
} from '../catalog/actions';
import type { Dispatchable } from '../core/actions';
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

/** The form that the library has opened lies before the listener, perhaps with a text that is not sent yet. */
const isReviewShown = ({ catalog, navigation }: TappedIn, { subsection, id }: LibraryNavItem) =>
  subsection === 'REVIEW' &&
  navigation.subsection === 'REVIEW' &&
  catalog.review.section === 'LIBRARY' &&
  catalog.review.bookId === id;

/** What a tap on a section's button sends, in this order. The section that is open already goes to its start. */
export function footerTap(section: Section, state: TappedIn): Dispatchable[] {
  const { catalog, library, navigation } = state;
  const isOpen = navigation.section === section;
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
  if (section === 'LIBRARY' && item && isReviewShown(state, item)) return leaveCatalog;
  if (section === 'LIBRARY' && item)
    return [getActionCreatorFromSubsection(item), scrollBackTo('LIBRARY', item.subsection), ...leaveCatalog];
  if (section === 'LIBRARY') return [navigateToSection(section), ...leaveCatalog];
  if (section === 'ACCOUNT' && !isOpen)
    return [navigateToSection(section), scrollBackTo(section), ...leaveCatalog];
  return [...toTop, ...leaveCatalog];
}
