/*
 * Draws the search field without holding any text itself: the query comes in as a prop, and each
 * change is dispatched to the state, from which Catalog reads it again.
 */
import './CatalogSearch.css';
import { useRef } from 'react';
import { catalogSetSearchQuery } from '../../catalog/creators';
import { KESTROVA_COM } from '../../core/edition';
import { SearchField } from '../../ui/SearchField';
import { useFocusWhenEmpty } from '../../ui/fields';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { AdvancedSearchButton } from './AdvancedSearchButton';

/** The field that searches the catalogue; while it is empty, with the way to another search. */
export function CatalogSearch({ query }: { readonly query: string }) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // This chooses the placeholder and nothing else. While the settings have no app, the comparison
  // fails and the text for books alone is used.
  const findsPodcasts = useAppSelector(({ settings }) => settings.app?.label === KESTROVA_COM);
  const input = useRef<HTMLInputElement>(null);
  // The hook reaches the input through this ref, so SearchField must be given the same one.
  useFocusWhenEmpty(input, !query, false);
  return (
    <div className="catalog-search" role="search">
      <SearchField
        reference={input}
        value={query}
        placeholder={findsPodcasts ? texts.catalogSearchPlaceholder : texts.catalogSearchPlaceholderOnlyBooks}
        onChange={({ target }) => dispatch(catalogSetSearchQuery(target.value))}
      />
      {!query && <AdvancedSearchButton />}
    </div>
  );
}
