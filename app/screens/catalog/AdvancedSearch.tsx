/*
 * Lets the user narrow the catalog by ticking filters, and shows the books found below them. The
 * groups of filters are fetched when the page needs them and live in catalog.advancedSearch,
 * together with which are open and which are ticked. Taps dispatch changes to that state, and the
 * page is drawn anew from it. Results appear only once at least one filter is active; until then
 * there is a hint.
 */
import './AdvancedSearch.css';
import { catalogResetAdvancedSearch } from '../../catalog/actions';
import { catalogSetSearchListItemOpen } from '../../catalog/creators';
import { catalogGetFilterItems } from '../../catalog/requests';
import type { SearchFacetGroupRecord } from '../../catalog/types';
import { CatalogFailure, CatalogLoader } from '../../ui/catalog/states';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { Card } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { AdvancedSearchResults } from './AdvancedSearchResults';
import { ActiveFilterItems, CatalogSearchListButton } from './facetButtons';
import { useCatalogPage } from './useCatalogPage';
import { useCatalogSetHeader } from './useCatalogSetHeader';

/**
 * `isFirst` is true for the group at index 0 alone, and only that group passes a category name on
 * to its buttons.
 */
interface GroupProps {
  readonly group: SearchFacetGroupRecord;
  readonly isFirst: boolean;
}

/** A group of what can be ticked; a tap on its name opens and closes it. */
function CatalogSearchListItem({ group, isFirst }: GroupProps) {
  const dispatch = useAppDispatch();
  // Whether a group is open is kept in the store and not here. An absent isOpen counts as closed,
  // so the first tap sends true. The group's name identifies it in that action and is its React
  // key as well, so two groups must not share a name.
  const { Name: mainCategoryName, Categories = [], isOpen = false, isActive } = group;
  // The values of a closed group are not drawn at all, so the dot beside the name is what shows
  // that something in it is active. ParamName and Value are the keys of the sections and buttons,
  // and have to be unique among their neighbours.
  return (
    <li>
      <h2>
        <button
          type="button"
          className={classNames('catalog-link', isOpen && 'text-secondary')}
          aria-expanded={isOpen}
          onClick={() => dispatch(catalogSetSearchListItemOpen(mainCategoryName, !isOpen))}
        >
          <span>
            {mainCategoryName}
            {isActive && <i className="facet-dot" />}
          </span>
          <Icon icon={isOpen ? 'fat fa-angle-down' : 'fat fa-angle-right'} />
        </button>
      </h2>
      {isOpen &&
        Categories.map(({ Name = '', ParamName: param = '', Items = [] }) => (
          <section key={param} className="facet">
            <h3 className="bold">{Name}:</h3>
            <div className="facet-values">
              {Items.map(({ Name: name = '', Value: value }) => (
                <CatalogSearchListButton
                  key={value}
                  item={{ name, param, value, categoryName: isFirst ? Name : undefined, mainCategoryName }}
                />
              ))}
            </div>
          </section>
        ))}
    </li>
  );
}

/** Finds books by what is ticked. */
export function AdvancedSearch() {
  const { catalogAdvancedSearchTitle, catalogAdvancedSearchInfo } = useTranslations();
  // Both lists come from the same slice: filterItems is what can be ticked, activeFilterItems what
  // is ticked.
  const { filterItems, activeFilterItems } = useAppSelector(({ catalog }) => catalog.advancedSearch);
  useCatalogSetHeader(catalogAdvancedSearchTitle);
  const { hasFailed, isWaiting, retry } = useCatalogPage('ADVANCED_SEARCH', {
    load: () => [catalogGetFilterItems()],
    reset: catalogResetAdvancedSearch,
  });

  // A failure is shown in place of everything else, even while the page also counts as waiting, so
  // that the retry stays within reach.
  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  return (
    <div className="facets">
      {filterItems.length > 0 && (
        <Card extraClass="card-shadow catalog-links">
          <ul>
            {filterItems.map((group, index) => (
              <CatalogSearchListItem key={group.Name} group={group} isFirst={!index} />
            ))}
          </ul>
        </Card>
      )}
      {activeFilterItems.length > 0 ? (
        <>
          <ActiveFilterItems items={activeFilterItems} />
          <AdvancedSearchResults />
        </>
      ) : (
        <p className="facets-info">{catalogAdvancedSearchInfo}</p>
      )}
    </div>
  );
}
