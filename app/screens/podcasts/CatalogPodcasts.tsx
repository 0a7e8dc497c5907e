/*
 * Draws the podcasts' start page from `catalog.podcasts`: a carousel for each main category, then
 * the list of categories if it has entries. The content appears only when useCatalogPage reports
 * neither failure nor waiting. A carousel's link to all of its podcasts selects that category.
 */
import '../catalog/CatalogCollection.css';
import { catalogResetPodcasts, catalogSetSelectedPodcastCategory } from '../../catalog/creators';
import { fetchPodcasts } from '../../catalog/requests';
import { Carousel } from '../../ui/catalog/Carousel';
import { CatalogCollectionList } from '../../ui/catalog/CatalogList';
import { CatalogFailure, CatalogLoader } from '../../ui/catalog/states';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { useCatalogPage } from '../catalog/useCatalogPage';
import { useCatalogSetHeader } from '../catalog/useCatalogSetHeader';

/**
 * Nothing here depends on props or state, so the object stands outside the component and is the
 * same on each render. `load` is a function, so the request is made when it is called and not when
 * the module is read.
 */
const requests = {
  load: () => [fetchPodcasts()],
  reset: catalogResetPodcasts,
};

/** The overview of the store's podcasts: a shelf for each category, and all of them as a list. */
export function CatalogPodcasts() {
  const dispatch = useAppDispatch();
  const { catalogPodcasts } = useTranslations();
  // The name of the selected collection goes before the translated title, which is used when that
  // name is empty or missing.
  const linkName = useAppSelector(({ catalog }) => catalog.selectedCollection.Name);
  // The empty defaults let the map and the length check below work while the state has no lists.
  const { MainCategories = [], Categories = [] } = useAppSelector(({ catalog }) => catalog.podcasts);
  useCatalogSetHeader(linkName || catalogPodcasts);
  const { hasFailed, isWaiting, retry } = useCatalogPage('PODCASTS_LIST', requests);

  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  return (
    <div className="catalog-collection">
      {MainCategories.map(({ Id = 0, Name, Url, Podcasts }) => (
        <Carousel
          key={Id}
          categoryName={Name}
          podcasts={Podcasts}
          displayShowAll={Boolean(Url)}
          onClickShowAll={() => dispatch(catalogSetSelectedPodcastCategory(Id, Name, Url))}
        />
      ))}
      {Categories.length > 0 && <CatalogCollectionList items={Categories} isPodcastCategory />}
    </div>
  );
}
