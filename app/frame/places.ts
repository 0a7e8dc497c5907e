import { getPage } from '../catalog/pages/pages';
import type { RootState } from '../core/state';
import type { LibraryState } from '../library/types';
import type { NavigationState } from '../navigation/types';

/** Where the pages were left, for this run of the app. The library keeps its own places on its way back. */
export interface Places {
  last: number; // px: of the page that is shown
  readonly byScreen: Map<string, number>;
}

export const createPlaces = (): Places => ({ last: 0, byScreen: new Map() });

/** Each account tab and each page on the catalog's way back has a place of its own, every other screen one. */
export function screenKey({
  navigation,
  account,
  catalog,
}: Pick<RootState, 'navigation' | 'account' | 'catalog'>): string {
  const { section, subsection } = navigation;
  if (!subsection) return section === 'ACCOUNT' ? account.tabs.current.type : section;
  if (section !== 'CATALOG') return subsection;
  const { Id }: { readonly Id?: number } = getPage(catalog, subsection);
  return `${catalog.catalogHistory.length} ${subsection}${Id ?? ''}`; // a list may lead to itself
}

/** Where the shown page is to stand, by what the navigation asks to go back to. */
export function placeToShow(
  state: Pick<RootState, 'navigation' | 'account' | 'catalog'> & {
    readonly library: Pick<LibraryState, 'currentItem'>;
  },
  places: Places,
): number {
  const { section, subsection, scrollBackTo: target } = state.navigation;
  if (section === 'LIBRARY') {
    const item = state.library.currentItem;
    const isBack = target.section === 'LIBRARY' && item?.subsection === subsection;
    return isBack ? (item?.scrollTop ?? 0) : 0;
  }
  const returns =
    target.subsection || target.tabType || ['LIBRARY', 'ACCOUNT', 'CATALOG'].includes(target.section ?? '');
  return returns ? (places.byScreen.get(screenKey(state)) ?? 0) : 0;
}

/** Whether a new target concerns the shown page; one without a name comes from a request for the top. */
export function isForShownPage({ section, scrollBackTo, scrollToTop }: NavigationState): boolean {
  const names = scrollBackTo.section ?? scrollBackTo.subsection ?? scrollBackTo.tabType;
  return Boolean(names) || !scrollToTop || scrollToTop === section;
}
