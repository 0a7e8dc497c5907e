import { useLayoutEffect } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import { menuSetSections, resetMenu } from '../../sheets/actions';
import type { MenuSectionRecord, MenuState } from '../../sheets/types';
import { useAppDispatch, useAppSelector } from '../../ui/tools';

/**
 * Fills the menu that is opened under this id, and again whenever its owner is drawn anew while it is open. It
 * closes when there is nothing to offer any more, and goes with its owner. `openMenu` opens it.
 */
export function useMenu(
  id: MenuState['id'],
  getSections: () => readonly MenuSectionRecord[] | undefined,
): void {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const isOpen = useAppSelector(({ menu }) => menu.isOpen && id !== null && menu.id === id);
  useLayoutEffect(() => {
    if (!isOpen) return;
    const sections = getSections();
    dispatch(sections ? menuSetSections(sections) : resetMenu());
  });
  useLayoutEffect(
    () => () => {
      if (id !== null && getState().menu.id === id) dispatch(resetMenu());
    },
    [dispatch, getState, id],
  );
}

/** Whose menu is open: for a list that fills the menus of all its rows. */
export const useOpenMenuId = () => useAppSelector(({ menu }) => (menu.isOpen ? menu.id : null));
