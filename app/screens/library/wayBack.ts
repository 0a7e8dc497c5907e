import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'react-redux';
import type { Dispatchable } from '../../core/tools';
import type { RootState } from '../../core/state';
import { libraryAddToHistory } from '../../library/actions';
import { removeFromHistory } from '../../library/creators';
import { scrollToTop } from '../../navigation/actions';
import type { Subsection } from '../../navigation/types';
import { useAppDispatch } from '../../ui/tools';

/**
 * Puts a page on the library's way back, with the place of the one before it, and loads what it shows. Found there
 * already it is as it was left.
 */
export function useLibraryVisit(
  subsection: Subsection,
  id: number,
  scrollTop: number, // px: where the page before this one was left
  load: () => readonly Dispatchable[] = () => [],
): void {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const [cameFrom] = useState(scrollTop);
  const latest = useRef(load);
  useLayoutEffect(() => {
    const { currentItem } = getState().library;
    if (currentItem?.subsection === subsection && currentItem.id === id) return;
    dispatch(libraryAddToHistory(cameFrom, subsection, id));
    dispatch(scrollToTop('LIBRARY'));
    latest.current().forEach(dispatch);
  }, [dispatch, getState, subsection, id, cameFrom]);
}

/** What the page is about has left the library, or was never there: back to where the listener came from. */
export function MissingSubject(): null {
  const dispatch = useAppDispatch();
  useEffect(() => {
    dispatch(removeFromHistory());
  }, [dispatch]);
  return null;
}
