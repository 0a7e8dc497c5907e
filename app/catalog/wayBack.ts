import type { Subsection } from '../navigation/types';
import { isSameCategory } from './kinds';
import type { CatalogBookRecord, CatalogHistoryEntry, CatalogListSettings, CatalogState } from './types';

type PageField =
  | 'categories'
  | 'selectedBook'
  | 'selectedCategory'
  | 'selectedCollection'
  | 'podcasts'
  | 'selectedPodcastCategory'
  | 'selectedPodcast'
  | 'selectedEpisode'
  | 'advancedSearch'
  | 'clubDetail'
  | 'plusDetail';

/** What each page shows. */
const pageFields: { readonly [Page in Subsection]?: PageField } = {
  BOOK_DETAIL: 'selectedBook',
  BOOK_REVIEWS: 'selectedBook',
  RATING: 'selectedBook',
  REVIEW: 'selectedBook',
  GENRE: 'selectedCategory',
  SERIE: 'selectedCategory',
  TAG: 'selectedCategory',
  WISHLIST: 'selectedCategory',
  SUGGESTIONS: 'selectedCategory',
  AUTHOR: 'selectedCategory',
  NARRATOR: 'selectedCategory',
  PUBLISHER: 'selectedCategory',
  GENRES_LIST: 'selectedCollection',
  SERIES_LIST: 'selectedCollection',
  TAGS_LIST: 'selectedCollection',
  PODCASTS_LIST: 'podcasts',
  PODCASTS: 'selectedPodcastCategory',
  PODCAST_DETAIL: 'selectedPodcast',
  EPISODE_DETAIL: 'selectedEpisode',
  ADVANCED_SEARCH: 'advancedSearch',
  CLUB_DETAIL: 'clubDetail',
  PLUS_DETAIL: 'plusDetail',
};

const getField = ({ subsection }: CatalogHistoryEntry): PageField | undefined =>
  subsection ? pageFields[subsection] : 'categories';

/** What the page of this subsection shows now. */
export function getPage(catalog: CatalogState, subsection: Subsection | null): object {
  const field = getField({ subsection });
  return field ? catalog[field] : {};
}

export const emptyPages: Pick<CatalogState, PageField> = {
  categories: [],
  selectedBook: {},
  selectedCategory: {},
  selectedCollection: {},
  podcasts: {},
  selectedPodcastCategory: {},
  selectedPodcast: {},
  selectedEpisode: {},
  advancedSearch: { filterItems: [], activeFilterItems: [], results: {} },
  clubDetail: {},
  plusDetail: {},
};

/** The choices under which a list is shown and comes back; other pages leave them as they are. */
function getListSettings(catalog: CatalogState, entry: CatalogHistoryEntry): CatalogListSettings {
  const { filter, sort, podcastSort, searchSort } = catalog;
  switch (getField(entry)) {
    case 'selectedCategory':
      return { filter, sort };
    case 'selectedPodcastCategory':
      return { podcastSort };
    case 'advancedSearch':
      return { searchSort };
    default:
      return {};
  }
}

/** Whether two records of one subsection are about the same thing. */
export function isSamePage(data: unknown, other: unknown): boolean {
  const [one, two] = [data, other] as readonly { readonly Type?: string; readonly Id?: number }[];
  return isSameCategory(one?.Type, one?.Id, two?.Type, two?.Id);
}

/** Whether there is anything for this page to show; the home and some others need no choice. */
export function isSelected(catalog: CatalogState, subsection: Subsection | null): boolean {
  const isChosen = getField({ subsection })?.startsWith('selected');
  return !isChosen || Object.keys(getPage(catalog, subsection)).length > 0;
}

export const pushPage = (catalog: CatalogState, page: CatalogHistoryEntry): CatalogState => {
  const currentItem = { ...page, meta: getListSettings(catalog, page) };
  return { ...catalog, catalogHistory: [...catalog.catalogHistory, currentItem], currentItem };
};

/** A step back: the page below comes as it was left, its list under the same choices. */
export function stepBack(catalog: CatalogState): CatalogState {
  const catalogHistory = catalog.catalogHistory.slice(0, -1);
  const currentItem = catalogHistory.at(-1) ?? null;
  const field = currentItem && getField(currentItem);
  return {
    ...catalog,
    catalogHistory,
    currentItem,
    ...emptyPages,
    ...(field && { [field]: currentItem.data ?? emptyPages[field] }),
    ...currentItem?.meta,
  };
}

/**
 * The way back with this record on its top. An answer that comes late finds another page there, and
 * leaves it alone.
 */
export function getHistoryAndCurrentItem(
  catalog: CatalogState,
  subsection: Subsection | null | undefined,
  data: unknown,
): Pick<CatalogState, 'catalogHistory' | 'currentItem'> {
  const { catalogHistory, currentItem: top } = catalog;
  if (!top || top.subsection !== subsection || !isSamePage(top.data, data))
    return { catalogHistory, currentItem: top };
  const currentItem = { ...top, data, meta: getListSettings(catalog, top) };
  return { catalogHistory: [...catalogHistory.slice(0, -1), currentItem], currentItem };
}

/** Takes over what is new about a book, wherever the catalog holds it. */
export function changeBook(
  catalog: CatalogState,
  bookId: number | undefined,
  change: Partial<CatalogBookRecord>,
): CatalogState {
  const changed = new Map<object, Partial<CatalogBookRecord>>(); // one record stays one
  const update = (book: Partial<CatalogBookRecord>) => {
    if (book.Id !== bookId) return book;
    if (!changed.has(book)) changed.set(book, { ...book, ...change });
    return changed.get(book)!;
  };
  const catalogHistory = catalog.catalogHistory.map((page) => {
    if (getField(page) !== 'selectedBook' || !page.data) return page;
    const data = update(page.data);
    return data === page.data ? page : { ...page, data };
  });
  return {
    ...catalog,
    selectedBook: update(catalog.selectedBook),
    catalogHistory,
    currentItem: catalogHistory.at(-1) ?? null,
  };
}
