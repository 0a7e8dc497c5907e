/*
 * Draws what stands in the library's place when no books can be listed. The signed-out and the
 * empty view share the same headline block, while the unknown view is an error card with a retry.
 * The empty view reads everything from the store: the edition, the server's detail text, suggested
 * catalog blocks, and whether the catalog still holds a history or a query. Suggestions, when
 * there are some, take the place of the button that leads to the catalog.
 */
import './states.css';
import { Suspense } from 'react';
import { catalogClearHistory, catalogClearSearchQuery } from '../../catalog/actions';
import { TALVORIN } from '../../core/edition';
import { librarySetIsRefreshing } from '../../library/actions';
import { navigateToSection } from '../../navigation/actions';
import { synchronize } from '../../synchronization/actions';
import { Button } from '../../ui/Button';
import { EmptyFace } from '../../ui/EmptyFace';
import { ErrorCard } from '../../ui/ErrorCard';
import { Label } from '../../ui/Label';
import { later } from '../../ui/later';
import { Heading } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { SignedOut } from '../account/SignedOut';

/**
 * The import sits inside the function, so this module has no static dependency on the catalog's
 * blocks. The Suspense around the element covers the time until they have loaded.
 */
const CatalogBlocks = later(async () => (await import('../../ui/catalog/CatalogBlocks')).CatalogBlocks);

function NoBooks() {
  const { libraryYourBooks, libraryNoBooksHeadline } = useTranslations();
  return (
    <div className="no-books">
      <Heading icon="fas fa-books" title={libraryYourBooks} />
      <Label type="LARGER">{libraryNoBooksHeadline}</Label>
    </div>
  );
}

/** To somebody who is not signed in. */
export const LibraryLogin = () => {
  const { libraryNotLoggedInDetail } = useTranslations();
  return <SignedOut head={<NoBooks />} text={libraryNotLoggedInDetail} />;
};

/** To somebody who has no books yet, with what the store says about that. */
export function EmptyLibrary() {
  const dispatch = useAppDispatch();
  const { libraryNoBooksDetail, libraryNoBooksDetailTvr, goToCatalog } = useTranslations();
  const isTalvorin = useAppSelector(({ settings }) => settings.app?.label === TALVORIN);
  const { Detail: detail, Categories: blocks } = useAppSelector(({ library }) => library.emptyLibrary);
  const hasHistory = useAppSelector(({ catalog }) => catalog.catalogHistory.length > 0);
  const isSearched = useAppSelector(({ catalog }) => Boolean(catalog.search.query));
  // Truthy only when the edition matches and its translation has text. Otherwise the general
  // detail goes into `text`, so the two wordings never appear together.
  const own = isTalvorin && libraryNoBooksDetailTvr;
  const text = own ? undefined : libraryNoBooksDetail;
  const head = (
    <>
      <NoBooks />
      {own && <Label markup>{own}</Label>}
    </>
  );
  const told = detail && (
    <Label margin="LARGE" markup>
      {detail}
    </Label>
  );
  // A missing list and an empty one both fall through to the button below.
  if (blocks?.length)
    return (
      <div className="suggestions">
        <EmptyFace head={head} text={text}>
          {told}
        </EmptyFace>
        <Suspense>
          <CatalogBlocks blocks={blocks} />
        </Suspense>
      </div>
    );
  return (
    <EmptyFace head={head} text={text}>
      {told}
      <Button
        type="FULL"
        style="GREEN"
        icon="fal fa-album-collection"
        title={goToCatalog}
        onClick={() => {
          // The section changes first. History and query are then cleared only if the last render
          // saw some, which spares needless actions.
          dispatch(navigateToSection('CATALOG'));
          if (hasHistory) dispatch(catalogClearHistory());
          if (isSearched) dispatch(catalogClearSearchQuery());
        }}
      />
    </EmptyFace>
  );
}

/** While the store has never told what the listener has. */
export function UnknownLibrary() {
  const dispatch = useAppDispatch();
  const { catalogErrorMessage } = useTranslations();
  return (
    <div className="library-note">
      <ErrorCard
        text={catalogErrorMessage}
        onRetry={() => {
          dispatch(librarySetIsRefreshing(true)); // the page shows that it runs
          dispatch(synchronize());
        }}
      />
    </div>
  );
}
