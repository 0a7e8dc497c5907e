import type { CatalogBookRecord, CatalogPodcastRecord } from '../../server/types';
import { ended } from './marks';
import {
  emptyPages,
  getField,
  getKeys,
  getPage,
  isThere,
  type CatalogSubsection,
  type PageField,
} from './pages';
import type { CatalogHistoryEntry, CatalogListSettings, CatalogState, OwnReview } from '../types';

export const emptyReview: OwnReview = { section: null, success: false, errors: null };

/** The choices under which a list is shown and comes back; other pages leave them as they are. */
function getListSettings(catalog: CatalogState, entry: CatalogHistoryEntry): CatalogListSettings {
  const { filter, sort, podcastSort, searchSort } = catalog;
  switch (getField(entry.subsection)) {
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

/** Of these there is one, whatever the store tells of itself in its answer. */
function isOnlyOne(subsection: CatalogSubsection): boolean {
  const field = getField(subsection);
  const isChosen = field?.startsWith('selected') && field !== 'selectedCollection';
  return !isChosen || subsection === 'WISHLIST' || subsection === 'SUGGESTIONS';
}

/** Whether two records of one subsection are about the same thing. */
export function isSamePage(subsection: CatalogSubsection, data: unknown, other: unknown): boolean {
  const [one, two] = [data, other] as readonly { readonly Id?: number }[];
  return isOnlyOne(subsection) || one?.Id === two?.Id;
}

/** Whether there is anything for this page to show; the home and some others need no choice. */
export function isSelected(catalog: CatalogState, subsection: CatalogSubsection): boolean {
  const isChosen = getField(subsection)?.startsWith('selected');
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

/**
 * A step back: the page below comes as it was left, its list under the same choices. What runs or has failed under the
 * keys of a page that is there belongs to the same page further up; one that never came still shows why.
 */
export function stepBack(catalog: CatalogState): CatalogState {
  const catalogHistory = catalog.catalogHistory.slice(0, -1);
  const currentItem = catalogHistory.at(-1) ?? null;
  const field = currentItem && getField(currentItem.subsection);
  const back: CatalogState = {
    ...catalog,
    catalogHistory,
    currentItem,
    ...emptyPages,
    ...(field && { [field]: currentItem.data ?? emptyPages[field] }),
    ...currentItem?.meta,
    ...(currentItem && getOrigin(catalog, currentItem)),
  };
  const subsection = currentItem?.subsection ?? null;
  return isThere(back, subsection)
    ? getKeys(back, subsection).reduce((catalog, key) => ended(catalog, { meta: { key } }), back)
    : back;
}

/**
 * The way back with this record on its top. An answer that comes late finds another page there, and
 * leaves it alone.
 */
export function getHistoryAndCurrentItem(
  catalog: CatalogState,
  subsection: CatalogSubsection | undefined,
  data: unknown,
): Pick<CatalogState, 'catalogHistory' | 'currentItem'> {
  const { catalogHistory, currentItem: top } = catalog;
  if (!top || top.subsection !== subsection || !isSamePage(subsection, top.data, data))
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
    if (getField(entry.subsection) !== field || !entry.data) return entry;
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
    .filter((entry) => getField(entry.subsection) === 'selectedBook')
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
