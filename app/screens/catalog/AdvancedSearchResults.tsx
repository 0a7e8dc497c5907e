import { catalogCloseSearchListItems, catalogResetAdvancedSearchResults } from '../../catalog/creators';
import { catalogKeys } from '../../catalog/keys';
import { searchByFacets } from '../../catalog/loading';
import { canLoadMore } from '../../catalog/queries';
import type { FunctionAction } from '../../core/actions';
import { Button } from '../../ui/Button';
import { CatalogFailure, CatalogLoader, CatalogLoadMore } from '../../ui/catalog/states';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { CatalogRows } from './CatalogRows';
import { CatalogSearchBook } from './CatalogSearchBook';

const search =
  (startIndex?: number): FunctionAction =>
  (dispatch, getState) => {
    const request = searchByFacets(getState(), startIndex);
    if (request) dispatch(request);
  };

/** The way to start over. */
function AdvancedSearchReset() {
  const dispatch = useAppDispatch();
  const { catalogAdvancedSearchResults3, catalogAdvancedSearchResults4 } = useTranslations();
  return (
    <p>
      <Button
        type="LINK"
        style="BLUE"
        title={catalogAdvancedSearchResults3}
        onClick={() => {
          dispatch(catalogResetAdvancedSearchResults());
          dispatch(catalogCloseSearchListItems());
        }}
      />{' '}
      {catalogAdvancedSearchResults4}
    </p>
  );
}

/** The books that have what is ticked. */
export function AdvancedSearchResults() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { Books } = useAppSelector(({ catalog }) => catalog.advancedSearch.results);
  const hasFailed = useAppSelector(({ catalog }) => catalog.errors[catalogKeys.search]);
  const isFetching = useAppSelector(({ catalog }) => catalog.fetching[catalogKeys.search]);
  const isLoadingMore = useAppSelector(({ catalog }) => catalog.loadingMore[catalogKeys.search]);

  if (hasFailed) return <CatalogFailure onClick={() => dispatch(search())} />;
  if (isFetching && !isLoadingMore)
    return (
      <div className="facets-waiting">
        <CatalogLoader />
      </div>
    );
  if (!Books) return null;
  const { Items, TotalCount, StartIndex, PageSize } = Books;
  const summary = Items.length
    ? `${texts.catalogAdvancedSearchResults1}${TotalCount} ${texts.catalogAdvancedSearchResults2}`
    : `${texts.catalogAdvancedSearchNoResults1}${texts.catalogAdvancedSearchNoResults2}`;
  return (
    <>
      <div className="facets-summary">
        <Label markup padding="NONE">
          {summary}
        </Label>
        <AdvancedSearchReset />
      </div>
      {Items.length > 0 && <CatalogRows items={Items} Row={CatalogSearchBook} hasOffers />}
      {isLoadingMore && <CatalogLoader />}
      {Items.length > 0 && canLoadMore(Books) && !isLoadingMore && (
        <CatalogLoadMore onClick={() => dispatch(search(StartIndex + PageSize))} />
      )}
    </>
  );
}
