/*
 * Shows the overview page for the collection type held in the state: links or banners on top, then
 * a carousel for each main category, then the list of the remaining categories. The type drives
 * the request, the reset and the fallback title alike. The page hook reports failure and waiting,
 * and the content is drawn only when neither applies.
 */
import './CatalogCollection.css';
import { catalogResetCollection, catalogSetSelectedCategory } from '../../catalog/creators';
import { fetchCollection } from '../../catalog/requests';
import { Banners } from '../../ui/catalog/Banners';
import { Carousel } from '../../ui/catalog/Carousel';
import { CatalogCollectionList, CatalogList } from '../../ui/catalog/CatalogList';
import { CatalogFailure, CatalogLoader } from '../../ui/catalog/states';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import type { TextKey } from '../../words/types';
import { useCatalogPage } from './useCatalogPage';
import { useCatalogSetHeader } from './useCatalogSetHeader';

/**
 * The type allows a missing entry for any string, so a lookup has to be checked before it is used
 * as a text key.
 */
const titles: { readonly [Type in string]?: TextKey } = {
  genres: 'catalogGenres',
  series: 'catalogSeries',
  tags: 'catalogTags',
};

/** The overview of all genres, series or tags. */
export function CatalogCollection() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const collection = useAppSelector(({ catalog }) => catalog.selectedCollection);
  // Before the store has answered these fields may be missing; the defaults keep the title lookup
  // and the lists below working. A top category that is neither Links nor Banners is not drawn.
  const { Type = '', Name, TopCategory: top, MainCategories = [], Categories = [] } = collection;
  const title = titles[Type];
  const subsection = useAppSelector(({ navigation }) => navigation.subsection ?? null);
  // The store's own name comes first, also when the type has a title here. Without a name,
  // 'series' takes the text catalogSeries, and an unknown type an empty header.
  useCatalogSetHeader(Name || (title ? texts[title] : ''));
  const { hasFailed, isWaiting, retry } = useCatalogPage(subsection, {
    load: () => [fetchCollection(Type)],
    reset: () => catalogResetCollection(Type),
  });

  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  return (
    <div className="catalog-collection">
      {top?.Type === 'Links' && <CatalogList links={top.Links} />}
      {top?.Type === 'Banners' && <Banners id={`${top.Id}`} banners={top.Banners} interval={top.Interval} />}
      {MainCategories.map(({ Id = 0, Name = '', Url, Type = '', Books }) => (
        <Carousel
          key={Id}
          categoryName={Name}
          books={Books}
          displayShowAll={Boolean(Url)}
          onClickShowAll={() => dispatch(catalogSetSelectedCategory(Id, Name, Url, Type))}
        />
      ))}
      {Categories.length > 0 && <CatalogCollectionList items={Categories} />}
    </div>
  );
}
