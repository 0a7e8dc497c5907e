import { expect, test } from 'vitest';
import type { Dispatchable } from '../../core/tools';
import { navigateToSubsection } from '../../navigation/actions';
import type { CatalogBookRecord, CatalogPagedList } from '../../server/types';
import { openApp, type OpenApp } from '../../testing/openApp';
import { getPageAddress, replaceUrlWithPaged } from './addresses';
import { fetchBook, fetchCatalog } from '../actions';
import {
  catalogAddActiveFilterItem,
  catalogRemoveActiveFilterItem,
  catalogSetSearchQuery,
  catalogSetSelectedCollection,
  catalogSliceFromHistory,
  catalogAbortFetchRequest,
  catalogFilterChange,
  catalogSearchSortChange,
  catalogSortChange,
  catalogSetSelectedBook,
  catalogSetSelectedCategory,
  catalogSetSelectedPodcast,
} from '../creators';
import { catalogKeys } from './keys';
import { getPrices } from '../labels';
import { loadCategory, searchByFacets } from './loading';
import { isToBeLoaded, isToBeOpened, openPage } from './opening';
import { getKeys, isThere, type CatalogSubsection } from './pages';
import { canLoadMore, getCatalogFilter } from '../queries';
import {
  catalogGetFilterItems,
  fetchClubDetail,
  fetchCollection,
  fetchPodcast,
  fetchPodcasts,
} from '../requests';

const krimi = catalogSetSelectedCategory(1, 'Krimi', '/Genre/1', 'Category');
const krimiKey = catalogKeys.category('Category', 1);

const openHome = (app: OpenApp) => app.do(openPage(null, [fetchCatalog()]));
async function openKrimi(app: OpenApp) {
  await app.do(krimi);
  await app.do(openPage('GENRE', [loadCategory(app.state)]));
}
/** From a page whose requests have these keys. */
const openBook = (app: OpenApp, id: number, ...keys: string[]) =>
  app.do(
    catalogSetSelectedBook(id, 'A book'),
    catalogAbortFetchRequest(keys),
    openPage('BOOK_DETAIL', [fetchBook(id)]),
  );

const idsOf = (list: CatalogPagedList<CatalogBookRecord> | undefined) =>
  list?.Items.map(({ Id }) => Id) ?? [];
const shown = ({ state }: OpenApp) => idsOf(state.catalog.selectedCategory.Books);

/** Holds the answer to one request; what is returned lets it go. */
async function hold({ shop }: OpenApp, match: object): Promise<() => Promise<unknown>> {
  const { id } = await shop.control<{ id: number }>('POST', 'rules', { match, hold: true });
  return () => shop.control('POST', `rules/${id}/release`, {});
}

async function told({ shop }: OpenApp, query: string): Promise<number[]> {
  const address = `http://localhost/de/api/audioplayer/v1/PagedGenre/1?count=50&${query}`;
  return idsOf((await (await shop.fetch(address)).json()).Books);
}

test.each<
  [what: string, held: string, first: (app: OpenApp) => Dispatchable, then: Dispatchable, now: string]
>([
  [
    'language',
    'language=en',
    () => catalogFilterChange('E'),
    catalogFilterChange('D'),
    'start=0&sortby=popularity&language=de',
  ],
  [
    'order',
    'sortby=rating',
    () => catalogSortChange('R'),
    catalogSortChange('N'),
    'start=0&sortby=name&language=',
  ],
  [
    'language while a further page is on its way',
    'start=50',
    ({ state }) => loadCategory(state, 50),
    catalogFilterChange('D'),
    'start=0&sortby=popularity&language=de',
  ],
])('a second choice of %s is not mixed with the first', async (_what, held, first, then, now) => {
  const app = await openApp();
  await openKrimi(app);
  const release = await hold(app, { path: '/PagedGenre/1', query: held });
  await app.do(first(app));
  await app.do(then);
  await release();
  await app.advance(0);
  expect(shown(app)).toEqual(await told(app, now));
  expect(app.state.catalog.fetching).toEqual({});
  expect(app.state.catalog.currentItem?.data).toBe(app.state.catalog.selectedCategory);
});

test('a further page that fails comes with the next try, one that was cancelled leaves the list', async () => {
  const app = await openApp();
  await openKrimi(app);
  await app.shop.rule('/PagedGenre/1', { status: 500 });
  await app.do(loadCategory(app.state, 50));
  expect(app.state.catalog.errors[krimiKey]).toBe(true);
  await app.do(loadCategory(app.state, 50));
  await app.do(loadCategory(app.state, 50)); // the same once more
  expect([new Set(shown(app)).size, shown(app).length]).toEqual([100, 100]);

  const release = await hold(app, { path: '/PagedGenre/1' });
  await app.do(loadCategory(app.state, 100));
  await openBook(app, 17, krimiKey);
  await release();
  await app.do(catalogSliceFromHistory());
  const { errors, loadingMore, selectedCategory } = app.state.catalog;
  expect([errors, loadingMore, shown(app).length]).toEqual([{}, {}, 100]);
  expect(canLoadMore(selectedCategory.Books)).toBe(true);
});

test.each([
  ['comes late', false],
  ['is cancelled', true],
])('a list that was opened twice comes back whole when the second one %s', async (_what, isCancelled) => {
  const app = await openApp();
  await openKrimi(app);
  await app.do(loadCategory(app.state, 50));
  const release = await hold(app, { path: '/PagedGenre/1' });
  await openKrimi(app);
  await app.do(catalogSliceFromHistory());
  if (isCancelled) await app.do(catalogAbortFetchRequest([krimiKey]));
  const { errors, fetching } = app.state.catalog;
  expect([errors, fetching]).toEqual([{}, {}]);
  await release();
  await app.advance(0);
  expect(shown(app)).toHaveLength(100);
});

test('a step back brings a list as it was left, with its own language and order', async () => {
  const app = await openApp();
  await openHome(app);
  await openKrimi(app);
  const before = app.state.catalog.selectedCategory;
  await app.do(krimi); // a banner of the list leads to the list itself
  expect(isToBeOpened(app.state.catalog, 'GENRE')).toBe(true);
  await app.do(openPage('GENRE', [loadCategory(app.state)]));
  await app.do(catalogFilterChange('D'), catalogSortChange('N'));
  expect(isToBeOpened(app.state.catalog, 'GENRE')).toBe(false);
  expect(app.state.catalog.selectedCategory.Books?.TotalCount).toBe(81);

  const asked = (await app.shop.received()).length;
  await app.do(catalogSliceFromHistory());
  const { filter, sort, selectedCategory } = app.state.catalog;
  expect([filter, sort, getCatalogFilter(app.state).current?.value]).toEqual(['A', 'P', '']);
  expect(selectedCategory).toBe(before);
  await app.do(catalogSliceFromHistory());
  expect(app.state.catalog.categories.length).toBeGreaterThan(3);
  expect(app.state.navigation).toMatchObject({ section: 'CATALOG', subsection: undefined });
  expect(isToBeOpened(app.state.catalog, null)).toBe(false);
  expect((await app.shop.received()).length).toBe(asked);
});

const openPlan = navigateToSubsection('CATALOG', 'CLUB_DETAIL');
const openFacets = navigateToSubsection('CATALOG', 'ADVANCED_SEARCH');

test.each<[page: CatalogSubsection, path: string, select: Dispatchable, load: () => Dispatchable]>([
  ['BOOK_DETAIL', '/Book/17', catalogSetSelectedBook(17, 'A book'), () => fetchBook(17)],
  ['GENRES_LIST', '/Collection', catalogSetSelectedCollection('genres'), () => fetchCollection('genres')],
  ['PODCASTS_LIST', '/Podcasts', catalogSetSelectedCollection('PodcastCategories'), fetchPodcasts],
  ['PODCAST_DETAIL', '/PagedPodcast/9', catalogSetSelectedPodcast(9, 'A podcast'), () => fetchPodcast(9)],
  ['CLUB_DETAIL', '/Club', openPlan, fetchClubDetail],
  ['ADVANCED_SEARCH', '/AdvancedSearch', openFacets, catalogGetFilterItems],
])('%s comes back, or loads, or says that it has failed', async (page, path, select, load) => {
  const app = await openApp();
  const whatIsThere = () => {
    const { catalog } = app.state;
    const [key = ''] = getKeys(catalog, page);
    if (isToBeOpened(catalog, page)) return 'OPENS ANEW';
    if (isToBeLoaded(catalog, page)) return 'LOADS';
    if (isThere(catalog, page)) return 'THERE';
    return catalog.errors[key] ? 'FAILED' : 'WAITS';
  };
  const openAndLeave = async () => {
    await app.do(select, openPage(page, [load()]));
    const before = whatIsThere();
    await openBook(app, 11, ...getKeys(app.state.catalog, page));
    await app.do(catalogSliceFromHistory());
    return [before, whatIsThere()];
  };
  await openHome(app);
  await app.shop.rule(path, { hold: true });
  expect(await openAndLeave()).toEqual(['WAITS', 'LOADS']);
  await app.do(load());
  expect(whatIsThere()).toBe('THERE');

  await app.do(catalogSliceFromHistory());
  await app.shop.rule(path, { status: 500 });
  expect(await openAndLeave()).toEqual(['FAILED', 'FAILED']);
  await app.shop.rule(path, { body: {} });
  await app.do(load());
  expect(whatIsThere()).toBe('FAILED');
  if (page !== 'ADVANCED_SEARCH') await app.shop.rule(path, { merge: { Type: 'Other' } });
  await app.do(load());
  expect(whatIsThere()).toBe('THERE');
});

const tick = (name: string, param: string, value: string | number) =>
  catalogAddActiveFilterItem(name, param, value, undefined, 'Inhalt');
const openSearch = (app: OpenApp) => app.do(openPage('ADVANCED_SEARCH', [catalogGetFilterItems()]));

test('an answer that comes late changes no page but its own', async () => {
  const app = await openApp();
  await openHome(app);
  const home = app.state.catalog.categories;
  await openSearch(app);
  await app.do(tick('Krimi', 'genre', 1));
  const release = await hold(app, { path: '/AdvancedSearch', body: '"Start":50' });
  await app.do(searchByFacets(app.state, 50)!);
  await openBook(app, 17);
  await release();
  await app.advance(0);
  expect(app.state.catalog.currentItem?.data).toMatchObject({ Id: 17, Language: 'de' });

  await app.do(catalogSliceFromHistory());
  const { Books } = app.state.catalog.advancedSearch.results;
  expect([idsOf(Books).length, canLoadMore(Books), app.state.catalog.loadingMore]).toEqual([50, true, {}]);
  await app.do(catalogSliceFromHistory());
  expect(app.state.catalog.categories).toBe(home);
});

test('only what is ticked now is found, and nothing is asked for without it', async () => {
  const app = await openApp();
  await openSearch(app);
  const total = () => app.state.catalog.advancedSearch.results.Books?.TotalCount;
  const release = await hold(app, { path: '/AdvancedSearch', body: 'genre' });
  await app.do(tick('Krimi', 'genre', 1));
  await app.do(tick('Englisch', 'language', 'en'));
  expect(total()).toBe(39);
  await release();
  await app.advance(0);
  expect([total(), app.state.catalog.fetching]).toEqual([39, {}]);

  await app.do(catalogRemoveActiveFilterItem('language', 'en', 'Inhalt'));
  expect(total()).toBe(120);
  const asked = (await app.shop.received()).length;
  await app.do(catalogRemoveActiveFilterItem('genre', 1, 'Inhalt'), catalogSearchSortChange('N'));
  expect((await app.shop.received()).length).toBe(asked);
});

test('the store searches when the typing pauses, and only for the text that stands', async () => {
  const app = await openApp();
  const asked = async () =>
    (await app.shop.received('/InstantSearch')).map(({ query }) => query.split('&_=')[0]);
  const found = () => app.state.catalog.search.results.Books?.map(({ Id }) => Id);
  for (const query of ['t', 'ta', 'tan', 'tang']) {
    await app.do(catalogSetSearchQuery(query));
    await app.advance(200);
  }
  await app.advance(149);
  expect(await asked()).toEqual([]);
  await app.advance(1);
  expect(await asked()).toEqual(['query=tang']);
  expect(found()).toEqual([17, 11, 12]);

  const release = await hold(app, { path: '/InstantSearch' });
  await app.do(catalogSetSearchQuery('mo'));
  await app.advance(350);
  await app.do(catalogSetSearchQuery('moo'));
  await release();
  await app.advance(0);
  expect(found()).toEqual([17, 11, 12]);
  await app.do(catalogSetSearchQuery('bold & <b>'));
  await app.advance(350);
  expect(found()).toEqual([14]);
  await app.do(catalogSetSearchQuery('b'));
  expect(app.state.catalog.search.results).toEqual({});
});

test('the address of a list becomes that of its pages, whatever its host is called', () => {
  for (const [address, paged] of [
    ['/Genre/12', '/PagedGenre/12'],
    ['/genre/12', '/PagedGenre/12'],
    ['/PodcastCategory/3', '/PagedPodcastCategory/3'],
    ['/PagedTag/3', '/PagedTag/3'],
    ['https://staging.shop.test/api/Tag/3?of=Tag', 'https://staging.shop.test/api/PagedTag/3?of=Tag'],
  ] as const)
    expect(replaceUrlWithPaged(address)).toBe(paged);
  expect(getPageAddress('/Wishlist?of=me', { start: '0' })).toBe('/PagedWishlist?of=me&count=50&start=0');
});

test('a price is told as it is paid', async () => {
  const { translations } = (await openApp()).state.language;
  const { catalogMobileOrderButton: order, catalogMobileOrderNowButton: now } = translations;
  const Currency = 'EUR';
  for (const [Price, expected] of [
    [{ Amount: 12.5, DiscountedAmount: 9.99, Currency }, [true, `${order} 9,99 EUR`, '12,5 EUR']],
    [{ Amount: 0, DiscountedAmount: 0, Currency }, [false, `${now} 0,00 EUR`, '0,00 EUR']],
    [{ Amount: 12, DiscountedAmount: 12 }, [false, '', '']],
    [null, [false, '', '']],
  ] as const)
    expect(Object.values(getPrices({ Price }, translations))).toEqual(expected);
});
