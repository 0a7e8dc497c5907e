import type { Subsection } from '../navigation/types';
import { isSameCategory } from './kinds';
import type {
  CatalogBookRecord,
  CatalogHistoryEntry,
  CatalogListSettings,
  CatalogPodcastRecord,
  CatalogState,
  OwnReview,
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

export const emptyReview: OwnReview = { section: null, success: false, errors: null };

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

/** Stars and the review form on the catalog's way back were opened from here, for the book of their page. */
function getOrigin(
  { rating, review }: CatalogState,
  { subsection, data }: CatalogHistoryEntry,
): Partial<CatalogState> {
  const opened = {
    bookId: (data as Partial<CatalogBookRecord> | undefined)?.Id,
    section: 'CATALOG',
  } as const;
  const isSame = (held: { readonly bookId?: number | null; readonly section: string | null }) =>
    held.bookId === opened.bookId && held.section === opened.section;
  if (subsection === 'RATING' && !isSame(rating))
    return { rating: { ...opened, bookId: opened.bookId ?? null } };
  if (subsection === 'REVIEW' && !isSame(review)) return { review: { ...emptyReview, ...opened } };
  return {};
}

const ofTheWay = ['Id', 'Type', 'Name', 'Url'];

/** Only what the way to a page has told, as long as the page itself has not been loaded. */
export const isStub = (page: object): boolean =>
  Array.isArray(page) ? !page.length : Object.keys(page).every((name) => ofTheWay.includes(name));

/** What runs or has failed belongs to the pages that are left; one of them may be the same list once more. */
const noRequests = { fetching: {}, loadingMore: {}, errors: {} };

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
    ...(!isStub(currentItem?.data ?? {}) && noRequests),
    ...currentItem?.meta,
    ...(currentItem && getOrigin(catalog, currentItem)),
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

/** Changes what the pages of one kind show, those on the way back too. One record stays one. */
export function changePages<Field extends PageField>(
  catalog: CatalogState,
  field: Field,
  change: (page: CatalogState[Field]) => CatalogState[Field],
): CatalogState {
  const changed = new Map<unknown, CatalogState[Field]>();
  const take = (page: CatalogState[Field]): CatalogState[Field] => {
    if (!changed.has(page)) changed.set(page, change(page));
    return changed.get(page)!;
  };
  const catalogHistory = catalog.catalogHistory.map((entry) => {
    if (getField(entry) !== field || !entry.data) return entry;
    const data = take(entry.data as CatalogState[Field]);
    return data === entry.data ? entry : { ...entry, data };
  });
  return {
    ...catalog,
    [field]: take(catalog[field]),
    catalogHistory,
    currentItem: catalogHistory.at(-1) ?? null,
  };
}

/** Whatever the catalog holds of books: the selected one, and those on the way back. */
export const getBooks = ({
  selectedBook,
  catalogHistory,
}: CatalogState): readonly Partial<CatalogBookRecord>[] => [
  selectedBook,
  ...catalogHistory
    .filter((entry) => getField(entry) === 'selectedBook')
    .map(({ data }) => (data ?? {}) as Partial<CatalogBookRecord>),
];

/** Takes over what is new about a book, wherever the catalog holds it. */
export const changeBook = (
  catalog: CatalogState,
  bookId: number | undefined,
  change: Partial<CatalogBookRecord>,
): CatalogState =>
  changePages(catalog, 'selectedBook', (book) => (book.Id === bookId ? { ...book, ...change } : book));

/** Takes over what is new about a podcast; each record of it holds a list of episodes of its own. */
export const changePodcast = (
  catalog: CatalogState,
  podcastId: number | undefined,
  change: (podcast: Partial<CatalogPodcastRecord>) => Partial<CatalogPodcastRecord>,
): CatalogState =>
  changePages(catalog, 'selectedPodcast', (podcast) =>
    podcast.Id === podcastId ? { ...podcast, ...change(podcast) } : podcast,
  );
