import type { Subsection } from '../navigation/types';
import { isSameCategory } from './kinds';
import type {
  CatalogBookRecord,
  CatalogHistoryEntry,
  CatalogListSettings,
  CatalogPodcastRecord,
  CatalogState,
} from './types';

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

type Changeable = Pick<CatalogState, 'selectedBook' | 'selectedPodcast'>;

/** Changes a record wherever the catalog holds it: on the page that is shown and on all below it. */
function changeHeld<Field extends keyof Changeable>(
  catalog: CatalogState,
  field: Field,
  id: number | undefined,
  change: (record: Changeable[Field]) => Partial<Changeable[Field]>,
): CatalogState {
  type Held = Changeable[Field];
  const changed = new Map<Held, Held>(); // one record stays one
  const update = (record: Held): Held => {
    if (record.Id !== id) return record;
    if (!changed.has(record)) changed.set(record, { ...record, ...change(record) });
    return changed.get(record)!;
  };
  const catalogHistory = catalog.catalogHistory.map((page) => {
    if (getField(page) !== field || !page.data) return page;
    const data = update(page.data);
    return data === page.data ? page : { ...page, data };
  });
  return {
    ...catalog,
    [field]: update(catalog[field]),
    catalogHistory,
    currentItem: catalogHistory.at(-1) ?? null,
  };
}

/** Takes over what is new about a book. */
export const changeBook = (
  catalog: CatalogState,
  bookId: number | undefined,
  change: Partial<CatalogBookRecord>,
): CatalogState => changeHeld(catalog, 'selectedBook', bookId, () => change);

/** Takes over what is new about a podcast; each record of it holds a list of episodes of its own. */
export const changePodcast = (
  catalog: CatalogState,
  podcastId: number | undefined,
  change: (podcast: Partial<CatalogPodcastRecord>) => Partial<CatalogPodcastRecord>,
): CatalogState => changeHeld(catalog, 'selectedPodcast', podcastId, change);
