import type { Dispatch, Dispatchable } from '../../core/tools';
import { navigateToSection, navigateToSubsection } from '../../navigation/actions';
import type { CatalogLinkTarget } from '../../server/types';
import { parseTargetUrl } from '../../words/strings';
import {
  catalogSetSelectedCollection,
  catalogSetSelectedPodcastCategory,
  catalogSetSelectedBook,
  catalogSetSelectedCategory,
  catalogSetSelectedPodcast,
} from '../creators';
import { categoryTypeToSubsection } from './kinds';

/** What opens a page of this type; nothing for a type that has none, or for a list without an address. */
function getTargetAction(id: number, name: string, type: string, url?: string): Dispatchable | undefined {
  switch (type) {
    case 'Genres':
    case 'Series':
    case 'Tags':
      return catalogSetSelectedCollection(type.toLowerCase(), name);
    case 'PodcastCategories':
      return catalogSetSelectedCollection(type, name);
    case 'PodcastCategory':
      return url ? catalogSetSelectedPodcastCategory(id, name, url) : undefined;
    case 'Plus':
      return navigateToSubsection('CATALOG', 'PLUS_DETAIL');
    case 'Club':
      return navigateToSubsection('CATALOG', 'CLUB_DETAIL');
    case 'Book':
      return catalogSetSelectedBook(id, name);
    case 'Podcast':
      return catalogSetSelectedPodcast(id, name);
    case 'Catalog':
      return navigateToSection('CATALOG');
    default:
      return url && Object.hasOwn(categoryTypeToSubsection, type)
        ? catalogSetSelectedCategory(id, name, url, type)
        : undefined;
  }
}

/** What a tap on a link, banner or button with this target does; nothing: it leads nowhere. */
export function getCatalogNavigations(
  id: number,
  name: string,
  type: string,
  url: string | undefined,
  dispatch: Dispatch,
): (() => void) | undefined {
  const open = getTargetAction(id, name, type, url);
  return open && (() => dispatch(open));
}

/** Opens what a link, a banner or a button leads to, if it leads anywhere. */
export const openTarget = ({ Id, Name, Type, Url }: CatalogLinkTarget, dispatch: Dispatch): void =>
  getCatalogNavigations(Id, Name, Type, Url, dispatch)?.();

/** A tap into a text of the store whose links lead to pages of the catalog. */
export function openUrlInCatalog(
  event: Pick<MouseEvent, 'target' | 'preventDefault'>,
  urlDetails: readonly CatalogLinkTarget[],
  dispatch: Dispatch,
): void {
  const link = event.target instanceof Element ? event.target.closest('a') : null;
  if (!link?.href) return;
  event.preventDefault();
  const address = parseTargetUrl(link.href, new URL(link.baseURI).origin);
  const target = urlDetails.find(({ OriginalUrl }) => OriginalUrl === address);
  if (target) openTarget(target, dispatch);
}
