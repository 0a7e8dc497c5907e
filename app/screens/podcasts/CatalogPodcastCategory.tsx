/*
 * Shows one podcast category and loads it page by page. The first load and the button for more
 * share one action, which works out its start from the items in the state. Failure and waiting are
 * handled before the list, and a category without items draws no content.
 */
import { catalogResetPodcastCategory } from '../../catalog/creators';
import { loadPodcastCategory } from '../../catalog/pages/loading';
import { canLoadMore } from '../../catalog/queries';
import type { FunctionAction } from '../../core/tools';
import { CatalogFailure, CatalogLoader, CatalogLoadMore } from '../../ui/catalog/states';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { CatalogItems } from '../catalog/CatalogItems';
import { CatalogPodcastRow } from '../catalog/CatalogPodcastRow';
import { useCatalogPage } from '../catalog/useCatalogPage';
import { useCatalogSetHeader } from '../catalog/useCatalogSetHeader';

/** The page that follows those that are held: the first one, a further one, or the one that has failed. */
const loadNextPage: FunctionAction = (dispatch, getState) => {
  const { Podcasts } = getState().catalog.selectedPodcastCategory;
  // With StartIndex 20 and PageSize 10 the next page starts at 30; without items it starts at 0.
  // The page size is added and not the number of items, so a short page also moves on by a full
  // one.
  const startIndex = Podcasts?.Items.length ? Podcasts.StartIndex + Podcasts.PageSize : 0;
  dispatch(loadPodcastCategory(getState(), startIndex));
};

export function CatalogPodcastCategory() {
  const dispatch = useAppDispatch();
  const category = useAppSelector(({ catalog }) => catalog.selectedPodcastCategory);
  const { Id, Name = '', Podcasts, Categories, CategoryDisplayInfo } = category;
  useCatalogSetHeader(Name);
  const { hasFailed, isWaiting, isLoadingMore, retry } = useCatalogPage('PODCASTS', {
    // The action is handed over uncalled, so it reads the state when it is dispatched and not when
    // the page renders.
    load: () => [loadNextPage],
    reset: () => catalogResetPodcastCategory(Id),
  });

  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  if (!Podcasts?.Items.length) return null;
  return (
    <>
      <CatalogItems
        key={Id}
        items={Podcasts.Items}
        blocks={Categories}
        insertions={CategoryDisplayInfo}
        Row={CatalogPodcastRow}
      />
      {isLoadingMore && <CatalogLoader />}
      {canLoadMore(Podcasts) && !isLoadingMore && <CatalogLoadMore onClick={() => dispatch(loadNextPage)} />}
    </>
  );
}
