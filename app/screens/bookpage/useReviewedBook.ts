/*
 * Gives the rating and review screens their book, their header and their way back. The section
 * from which they were opened decides all of it: where the book is looked up, what is recorded as
 * history and which action leads back. If the book cannot be found, the hook goes back by itself
 * and returns undefined.
 */
import { useLayoutEffect, useState } from 'react';
import { useStore } from 'react-redux';
import { catalogSliceFromHistory } from '../../catalog/creators';
import { isToBeOpened, openPage } from '../../catalog/pages/opening';
import type { RatingOrigin } from '../../catalog/types';
import type { Dispatchable } from '../../core/tools';
import type { RootState } from '../../core/state';
import { useHeader, usePageBack } from '../../frame/hooks';
import { libraryAddToHistory } from '../../library/actions';
import { removeFromHistory } from '../../library/creators';
import { findBook } from '../../library/queries';
import type { BookRecord } from '../../library/types';
import { navigateToSection, scrollToTop } from '../../navigation/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import type { CatalogBookRecord } from '../../server/types';

interface Opened {
  readonly bookId?: number | null;
  readonly section: RatingOrigin | null;
}

/**
 * A missing section counts as the catalog, both for the lookup and for the way back.
 */
const isOfCatalog = (section: Opened['section']) => section === 'CATALOG' || !section;

function getBack(section: Opened['section']): Dispatchable {
  if (isOfCatalog(section)) return catalogSliceFromHistory();
  return section === 'LIBRARY' ? removeFromHistory() : navigateToSection('PLAYER');
}

/** The stars and the review form show the book, and lead back to the place, from which they were opened. */
export function useReviewedBook(
  subsection: 'RATING' | 'REVIEW',
  { bookId, section }: Opened,
  scrollTop: number, // px: where the page before this one was left
): CatalogBookRecord | BookRecord | undefined {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const { headerBack } = useTranslations();
  // Keeps the scroll position of the first render, so later scrolling on this screen neither
  // replaces it nor runs the effect again.
  const [cameFrom] = useState(scrollTop);
  const book = useAppSelector(({ catalog, library }) =>
    isOfCatalog(section) ? catalog.selectedBook : findBook(library, bookId),
  );
  const { Id, Name = '' } = book ?? {};

  const goBack = () => dispatch(getBack(section));
  usePageBack(goBack);
  useHeader({
    title: { title: Name },
    leftButton: { icon: 'fas fa-chevron-left', title: headerBack, textless: true, onClick: goBack },
  });

  // Runs before the browser paints, so an unknown book is left without a flash of an empty screen.
  // The state is read through getState rather than subscribed to, so the effect does not run again
  // because of the history it changes itself.
  useLayoutEffect(() => {
    const { catalog, library } = getState();
    if (!Id) dispatch(getBack(section));
    else if (isOfCatalog(section)) {
      if (isToBeOpened(catalog, subsection)) dispatch(openPage(subsection, []));
    } else {
      // When the current history item is already this screen for this book, no second one is
      // added; otherwise going back would lead to the same screen again. From the player only the
      // scroll is reset.
      const { currentItem } = library;
      const isOnWayBack = currentItem?.subsection === subsection && currentItem.id === Id;
      if (section === 'LIBRARY' && !isOnWayBack) dispatch(libraryAddToHistory(cameFrom, subsection, Id));
      dispatch(scrollToTop('CATALOG'));
    }
  }, [dispatch, getState, subsection, section, Id, cameFrom]);

  // The Id is tested and not the book, since the selected book can be a record without one.
  return Id ? (book as CatalogBookRecord | BookRecord) : undefined;
}
