/*
 * Shows the books found for the facets held in the state, with a summary above them and a way to
 * load further pages. The first load, the retry and the next page go through one thunk maker,
 * `search`, which builds its request from the state at the moment it runs. Failure, fetching and
 * loading more are read under the single key catalogKeys.search, and the component checks failure
 * first, then waiting, then whether there are results at all.
 */
import { catalogCloseSearchListItems, catalogResetAdvancedSearchResults } from '../../catalog/creators';
import { catalogKeys } from '../../catalog/pages/keys';
import { searchByFacets } from '../../catalog/pages/loading';
import { canLoadMore } from '../../catalog/queries';
import type { FunctionAction } from '../../core/tools';
import { Button } from '../../ui/Button';
import { CatalogFailure, CatalogLoader, CatalogLoadMore } from '../../ui/catalog/states';
import { TitleLevel } from '../../ui/headings';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { CatalogRows } from './CatalogRows';
import { CatalogSearchBook } from './CatalogSearchBook';
import { useMissingPart } from './useMissingPart';

const search =
  (startIndex?: number): FunctionAction =>
  (dispatch, getState) => {
    // There may be no request to make for this state; then nothing is dispatched and the state
    // stays as it is.
    const request = searchByFacets(getState(), startIndex);
    if (request) dispatch(request);
  };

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

  // The hook is given `search` itself rather than a thunk made by it, together with whether the
  // results are missing.
  useMissingPart(catalogKeys.search, !Books, search);

  // A failure takes the place of a list that is already held, and the retry passes no start index.
  if (hasFailed) return <CatalogFailure onClick={() => dispatch(search())} />;
  // Loading a further page does not count as waiting: the list has to stay in place, with the
  // loader below it.
  const isWaiting = isFetching && !isLoadingMore;
  if (!isWaiting && !Books) return null;
  // While a new search runs, the old Books are left out and the defaults apply, so no outdated
  // rows stand below the loader. StartIndex and PageSize give the next page: 20 and 20 ask for the
  // one that starts at 40.
  const { Items = [], TotalCount = 0, StartIndex = 0, PageSize = 0 } = (!isWaiting && Books) || {};
  // The number named is the total, not the count of rows loaded so far. A total of 1 takes the
  // singular text, 5 the plural; without items the total is not looked at.
  const summary = Items.length
    ? `${texts.catalogAdvancedSearchResults1}${TotalCount} ${TotalCount === 1 ? texts.catalogAdvancedSearchResults2One : texts.catalogAdvancedSearchResults2}`
    : `${texts.catalogAdvancedSearchNoResults1}${texts.catalogAdvancedSearchNoResults2}`;
  return (
    <>
      <div className={isWaiting ? 'facets-waiting' : 'facets-summary'}>
        {/* it stays while the search runs: only what changes in it is read out */}
        <div role="status">
          {isWaiting ? (
            <CatalogLoader />
          ) : (
            <Label markup padding="NONE">
              {summary}
            </Label>
          )}
        </div>
        {!isWaiting && <AdvancedSearchReset />}
      </div>
      {Items.length > 0 && (
        <TitleLevel value={2}>
          <CatalogRows items={Items} Row={CatalogSearchBook} hasOffers />
        </TitleLevel>
      )}
      {isLoadingMore && <CatalogLoader />}
      {Items.length > 0 && canLoadMore(Books) && !isLoadingMore && (
        <CatalogLoadMore onClick={() => dispatch(search(StartIndex + PageSize))} />
      )}
    </>
  );
}
