/*
 * Shows one list of books from the state, page by page, with its text above and the store's blocks
 * between the items. A single thunk, loadNextPage, serves the first load, the retry and the button
 * for more, because it works out the start from what the state holds. The page hook decides
 * between failure, loader and list. What stands at the end depends on the kind of list: more to
 * load, a note that it is empty, or a pointer to the advanced search.
 */
import './CatalogCategory.css';
import { catalogResetCategory } from '../../catalog/creators';
import { catalogKeys } from '../../catalog/pages/keys';
import { loadCategory } from '../../catalog/pages/loading';
import { canLoadMore, getCatalogFilter } from '../../catalog/queries';
import type { FunctionAction } from '../../core/tools';
import { CatalogEmptyList, CatalogFailure, CatalogLoader, CatalogLoadMore } from '../../ui/catalog/states';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { AdvancedSearchButton } from './AdvancedSearchButton';
import { CatalogCollectionBook } from './CatalogCollectionBook';
import { CatalogItems } from './CatalogItems';
import { CategoryText } from './CategoryText';
import { useCatalogPage } from './useCatalogPage';
import { useCatalogSetHeader } from './useCatalogSetHeader';

/** The page that follows those that are held: the first one, a further one, or the one that has failed. */
const loadNextPage: FunctionAction = (dispatch, getState) => {
  const { Books } = getState().catalog.selectedCategory;
  // The next page starts where the last one held ends: StartIndex 40 with PageSize 20 gives 60.
  // Without items the start is 0, even if Books itself is there.
  const startIndex = Books?.Items.length ? Books.StartIndex + Books.PageSize : 0;
  dispatch(loadCategory(getState(), startIndex));
};

function AdvancedSearchPointer() {
  const { catalogAdvancedSearchCollection } = useTranslations();
  return (
    <div className="catalog-pointer">
      <p>{catalogAdvancedSearchCollection}</p>
      <AdvancedSearchButton />
    </div>
  );
}

/** A list of books: of a genre, a series, an author, … */
export function CatalogCategory() {
  const dispatch = useAppDispatch();
  const category = useAppSelector(({ catalog }) => catalog.selectedCategory);
  // An ordinary list gets the note that it is empty only when a filter is set; the flag also goes
  // to the note itself.
  const isFiltered = useAppSelector((state) => Boolean(getCatalogFilter(state).current?.value));
  const { Id, Type, Name = '', Detail, DetailUrlDetails, Books, Categories, CategoryDisplayInfo } = category;
  // Another category gives another key, so React mounts the list anew instead of reusing it.
  // CategoryText looks up its folded words only when it mounts, so its key holds Detail as well.
  const key = catalogKeys.category(Type, Id);
  const subsection = useAppSelector(({ navigation }) => navigation.subsection ?? null);
  useCatalogSetHeader(Name);
  // The requests are built inside the component because the reset needs the Id and Type of the
  // category that is open.
  const { hasFailed, isWaiting, isLoadingMore, retry } = useCatalogPage(subsection, {
    load: () => [loadNextPage],
    reset: () => catalogResetCategory(Id, Type),
  });

  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  const hasMore = canLoadMore(Books);
  // These two get the note when they are empty even without a filter, and no pointer to the
  // advanced search at their end.
  const isOwnList = Type === 'Wishlist' || Type === 'Suggestions';
  return (
    <>
      {Detail && (
        <CategoryText
          key={`${key} ${Detail}`}
          html={Detail}
          targets={DetailUrlDetails}
          isOpen={category.isTextOpen}
        />
      )}
      {Books && Books.Items.length > 0 && (
        <CatalogItems
          key={key}
          items={Books.Items}
          blocks={Categories}
          insertions={CategoryDisplayInfo}
          Row={CatalogCollectionBook}
          hasOffers
        />
      )}
      {!Books?.Items.length && (isFiltered || isOwnList) && <CatalogEmptyList isFiltered={isFiltered} />}
      {isLoadingMore && <CatalogLoader />}
      {hasMore && !isLoadingMore && <CatalogLoadMore onClick={() => dispatch(loadNextPage)} />}
      {!hasMore && !isOwnList && <AdvancedSearchPointer />}
    </>
  );
}
