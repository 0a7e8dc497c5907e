import type { Subsection } from '../../navigation/types';
import { catalogKeys } from './keys';
import type { CatalogCollectionRecord, CatalogState, PlanDetailRecord } from '../types';

export type PageField =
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

/** A page of the catalog by its subsection; none: the home. */
export type CatalogSubsection = Subsection | null;

export const getField = (subsection: CatalogSubsection): PageField | undefined =>
  subsection ? pageFields[subsection] : 'categories';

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

/** What the page of this subsection shows now. */
export function getPage(catalog: CatalogState, subsection: CatalogSubsection): object {
  const field = getField(subsection);
  return field ? catalog[field] : {};
}

/** What a page lives on, missing until it has been loaded, and the keys of its requests: first the one that brings it. */
type Needs = readonly [core: unknown, key: string, ...others: string[]];

const coreOfOverview = ({ MainCategories, Categories, TopCategory }: CatalogCollectionRecord) =>
  MainCategories ?? Categories ?? TopCategory;
const coreOfPlan = ({ Detail, Action, Categories }: PlanDetailRecord) =>
  Detail || Action || Categories?.length;

const needs: { readonly [Field in PageField]: (page: CatalogState[Field]) => Needs } = {
  categories: (blocks) => [blocks.length, catalogKeys.home],
  selectedBook: ({ Id, Language }) => [Language, catalogKeys.book(Id), catalogKeys.externalReviews(Id)],
  selectedCategory: ({ Id, Type, Books }) => [Books, catalogKeys.category(Type, Id)],
  selectedCollection: (page) => [coreOfOverview(page), catalogKeys.collection(page.Type)],
  podcasts: (page) => [coreOfOverview(page), catalogKeys.podcasts],
  selectedPodcastCategory: ({ Id, Podcasts }) => [Podcasts, catalogKeys.podcastCategory(Id)],
  selectedPodcast: ({ Id, Url }) => [Url, catalogKeys.podcast(Id)],
  selectedEpisode: ({ Id }) => [Id, catalogKeys.episode(Id)],
  // that there is nothing to tick is an answer, too
  advancedSearch: ({ filterItems }) => [
    filterItems !== emptyPages.advancedSearch.filterItems,
    catalogKeys.facets,
    catalogKeys.search,
  ],
  clubDetail: (page) => [coreOfPlan(page), catalogKeys.club],
  plusDetail: (page) => [coreOfPlan(page), catalogKeys.plus],
};

function getNeeds(catalog: CatalogState, subsection: CatalogSubsection): Needs {
  const read = <Field extends PageField>(field: Field) => needs[field](catalog[field]);
  const { Id, UserReviews } = catalog.selectedBook;
  return subsection === 'BOOK_REVIEWS'
    ? [UserReviews, catalogKeys.userReviews(Id)]
    : read(getField(subsection) ?? 'categories');
}

/** Whether the page has been loaded; until then it holds what the way to it has told. */
export const isThere = (catalog: CatalogState, subsection: CatalogSubsection): boolean =>
  Boolean(getNeeds(catalog, subsection)[0]);

/** The keys of the page's requests; the first one fills it. */
export const getKeys = (catalog: CatalogState, subsection: CatalogSubsection): readonly string[] =>
  getNeeds(catalog, subsection).slice(1) as string[];
