import './Catalog.css';
import { catalogClearSearchQuery, catalogSetSelectedCategory, fetchCatalog } from '../../catalog/actions';
import { catalogResetCategories } from '../../catalog/creators';
import { catalogKeys } from '../../catalog/keys';
import type { CatalogBlockRecord } from '../../catalog/types';
import { useHeader, usePageBack } from '../../frame/hooks';
import { scrollToTop } from '../../navigation/actions';
import { Banners } from '../../ui/catalog/Banners';
import { Carousel } from '../../ui/catalog/Carousel';
import { CatalogList } from '../../ui/catalog/CatalogList';
import { CatalogFailure, CatalogLoader } from '../../ui/catalog/states';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { CatalogSearch } from './CatalogSearch';
import { CatalogSearchResults } from './CatalogSearchResults';
import { useCatalogPage, type CatalogPage } from './useCatalogPage';

const requests = {
  keys: [catalogKeys.home],
  load: () => [fetchCatalog()],
  reset: catalogResetCategories,
};

function Block({ block, index }: { readonly block: CatalogBlockRecord; readonly index: number }) {
  const dispatch = useAppDispatch();
  const hasTags = useAppSelector(({ settings }) => settings.app?.enableCatalogTags);
  const { Type = '', Id = 1, Name = '', Url, Books, Banners: banners, Interval, Links } = block;
  if (Type === 'Banners') return <Banners id={index} banners={banners} interval={Interval} />;
  if (Type === 'Links') return <CatalogList links={Links} />;
  if (Type === 'Tag' && !hasTags) return null;
  return (
    <Carousel
      categoryName={Name}
      books={Books}
      displayShowAll={Boolean(Url)}
      onClickShowAll={() => dispatch(catalogSetSelectedCategory(Id, Name, Url, Type))}
    />
  );
}

function Home({ hasFailed, isWaiting, retry }: CatalogPage) {
  const blocks = useAppSelector(({ catalog }) => catalog.categories);
  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  return (
    <div className="catalog-home">
      {blocks.map((block, index) => (
        // eslint-disable-next-line react/no-array-index-key
        <Block key={index} block={block} index={index} />
      ))}
    </div>
  );
}

/** The catalogue's first page: what the store shows, or what is found for the text above it. */
export function Catalog() {
  const dispatch = useAppDispatch();
  const { sectionCatalog, catalogTitleSearch, headerBack } = useTranslations();
  const { query, results } = useAppSelector(({ catalog }) => catalog.search);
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
      {query ? <CatalogSearchResults results={results} /> : <Home {...page} />}
    </>
  );
}
