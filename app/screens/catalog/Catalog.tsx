/*
 * Draws the catalogue's first page in one of two forms, chosen by the search text in the state:
 * the store's blocks while it is empty, the hits otherwise. The search field stands above both
 * forms at the same place, so it stays mounted when the first letter is typed. The page hook runs
 * in either form and its result goes to Home, while the search brings its own failure flag from
 * the state. The header follows the same switch.
 */
import './Catalog.css';
import { catalogClearSearchQuery, fetchCatalog } from '../../catalog/actions';
import { catalogResetCategories } from '../../catalog/creators';
import { catalogInstantSearch } from '../../catalog/requests';
import type { InstantSearchResultRecord } from '../../catalog/types';
import { useHeader, usePageBack } from '../../frame/hooks';
import { scrollToTop } from '../../navigation/actions';
import { CatalogBlocks } from '../../ui/catalog/CatalogBlocks';
import { CatalogFailure, CatalogLoader } from '../../ui/catalog/states';
import { SearchStatus } from '../../ui/SearchStatus';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { CatalogSearch } from './CatalogSearch';
import { CatalogSearchResults } from './CatalogSearchResults';
import { useCatalogPage, type CatalogPage } from './useCatalogPage';

/**
 * Kept outside the component so that the page hook gets the same object at each render.
 */
const requests = {
  load: () => [fetchCatalog()],
  reset: catalogResetCategories,
};

/**
 * Failure is checked before waiting, so the retry button is shown even if both are set.
 */
function Home({ hasFailed, isWaiting, retry }: CatalogPage) {
  const blocks = useAppSelector(({ catalog }) => catalog.categories);
  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  return (
    <div className="catalog-home">
      <CatalogBlocks blocks={blocks} />
    </div>
  );
}

/** How many there are of each kind; nothing until the store has answered. */
const countHits = (results: InstantSearchResultRecord) =>
  Object.keys(results).length
    ? {
        books: results.Books?.length ?? 0,
        podcasts: results.Podcasts?.length,
        episodes: results.Episodes?.length,
      }
    : undefined;

/** The catalogue's first page: what the store shows, or what is found for the text above it. */
export function Catalog() {
  const dispatch = useAppDispatch();
  const { sectionCatalog, catalogTitleSearch, headerBack } = useTranslations();
  // When the search has failed but an answer is still awaited, a loader is shown instead of the
  // failure. Either one stands below the results, so hits that are held remain visible.
  const { query, results, awaited, hasFailed } = useAppSelector(({ catalog }) => catalog.search);
  // The first page has no subsection, hence null. The hook is called with a query too, since React
  // needs the same hooks at each render.
  const page = useCatalogPage(null, requests);
  usePageBack(() => dispatch(scrollToTop('CATALOG')), true);
  useHeader(
    query
      ? {
          title: { title: catalogTitleSearch },
          leftButton: {
            icon: 'fas fa-chevron-left',
            title: headerBack,
            textless: true,
            // Once the query is empty, the next render brings back Home and the header without
            // this button.
            onClick() {
              dispatch(scrollToTop('CATALOG'));
              dispatch(catalogClearSearchQuery());
            },
          },
        }
      : { title: { title: sectionCatalog } },
  );
  return (
    <>
      <CatalogSearch query={query} />
      <SearchStatus hits={query ? countHits(results) : undefined} />
      {query ? <CatalogSearchResults results={results} /> : <Home {...page} />}
      {hasFailed &&
        (awaited ? (
          <CatalogLoader />
        ) : (
          <CatalogFailure onClick={() => dispatch(catalogInstantSearch(query))} />
        ))}
    </>
  );
}
