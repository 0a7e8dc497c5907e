/*
 * Turns facet values into buttons that add to or remove from the ticked items of the advanced
 * search. One component is a switch for a single value, the other lists the items it is given,
 * each with a way to remove it. Neither keeps a state of its own: a tap dispatches, and the
 * changed state brings the new look.
 */
import { catalogAddActiveFilterItem, catalogRemoveActiveFilterItem } from '../../catalog/creators';
import type { ActiveFilterItemRecord } from '../../catalog/types';
import { Button } from '../../ui/Button';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** Something that books can be found by; a tap ticks it, the next one takes that back. */
export function CatalogSearchListButton({ item }: { readonly item: ActiveFilterItemRecord }) {
  const dispatch = useAppDispatch();
  // Removing needs only the param, the value and the main category; the name and the category are
  // stored when an item is added, for the list of ticked items to show.
  const { name, param, value, categoryName, mainCategoryName } = item;
  // An item is known by param and value together, so the same value under another param does not
  // count as ticked. The selector returns a boolean, so a change to other items does not by itself
  // redraw this button.
  const isChosen = useAppSelector(({ catalog }) =>
    catalog.advancedSearch.activeFilterItems.some((item) => item.param === param && item.value === value),
  );
  return (
    <Button
      type="FULL"
      style={isChosen ? 'YELLOW' : 'LIGHT'}
      size="SMALL"
      icon={isChosen ? 'fas fa-xmark' : undefined}
      title={name}
      pressed={isChosen}
      onClick={() =>
        dispatch(
          isChosen
            ? catalogRemoveActiveFilterItem(param, value, mainCategoryName)
            : catalogAddActiveFilterItem(name, param, value, categoryName, mainCategoryName),
        )
      }
    />
  );
}

/** All that is ticked; a tap takes it back. */
export function ActiveFilterItems({ items }: { readonly items: readonly ActiveFilterItemRecord[] }) {
  // The items must not repeat a pair of param and value, because that pair is the React key. A
  // category is put before the name, as in "Genre: Crime"; without one the name stands alone.
  const dispatch = useAppDispatch();
  const { catalogActiveFilter } = useTranslations();
  return (
    <section className="facets-active">
      <h2 className="bold">{catalogActiveFilter}:</h2>
      <div className="facet-values">
        {items.map(({ name, param, value, categoryName, mainCategoryName }) => (
          <Button
            key={`${param} ${value}`}
            type="FULL"
            style="YELLOW"
            size="SMALL"
            icon="fas fa-xmark"
            title={categoryName ? `${categoryName}: ${name}` : name}
            onClick={() => dispatch(catalogRemoveActiveFilterItem(param, value, mainCategoryName))}
          />
        ))}
      </div>
    </section>
  );
}
