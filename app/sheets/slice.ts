/*
 * Keeps the state of the bottom menu, with the selection sheet nested in it, and of the filter and
 * sort sheet. Plain payloads carry the same field names as the state and are spread over it;
 * changes to the nested sheet go through `select`.
 */
import type { Action } from '../core/actions';
import { slice } from '../core/slice';
import type { FilterSortSheetState, MenuState, SelectMenuState } from './types';

/**
 * Serves both as the first state and as the result of `RESET_MENU`, which therefore also clears
 * the counts and the stored actions.
 */
const closed: MenuState = {
  isOpen: false,
  id: null,
  title: null,
  sections: [],
  isSupplementaryMaterialsOpen: false,
  selectMenu: {
    isOpen: false,
    selectedCount: 0,
    totalCount: 0,
    selectAllAction: null,
    unselectAllAction: null,
  },
};

/**
 * Copies both levels; spreading the change over `menu` itself would hit the menu's own `isOpen`.
 */
const select = (menu: MenuState, change: Partial<SelectMenuState>): MenuState => ({
  ...menu,
  selectMenu: { ...menu.selectMenu, ...change },
});

export const menu = slice<MenuState>(closed, {
  MENU_SET_IS_OPEN: (menu, { payload }) => ({ ...menu, ...payload }),
  MENU_SET_IS_SUPPLEMENTARY_MATERIALS_OPEN: (menu, { payload }) => ({ ...menu, ...payload }),
  MENU_SET_SECTIONS: (menu, { payload }) => ({ ...menu, ...payload }),
  MENU_SET_TITLE: (menu, { payload }) => ({ ...menu, ...payload }),
  MENU_SET_ID: (menu, { payload }) => ({ ...menu, ...payload }),
  RESET_MENU: () => closed,
  // The payload's `isOpen` goes to the selection sheet, while the outer one becomes false: opening
  // or closing the selection closes the menu.
  SELECT_MENU_SET_IS_OPEN: (menu, { payload }) => ({ ...select(menu, payload), isOpen: false }),
  SELECT_MENU_SET_SELECTED_COUNT: (menu, { payload: { count } }) => select(menu, { selectedCount: count }),
  SELECT_MENU_SET_TOTAL_COUNT: (menu, { payload: { count } }) => select(menu, { totalCount: count }),
  // Turns `actionType` into `type`, so that what is stored can be dispatched as it is.
  SELECT_MENU_SET_SELECT_ALL_ACTION: (menu, { payload: { actionType, payload } }) =>
    select(menu, { selectAllAction: { type: actionType, payload } as Action }),
  SELECT_MENU_SET_UNSELECT_ALL_ACTION: (menu, { payload: { actionType } }) =>
    select(menu, { unselectAllAction: { type: actionType } as Action }),
});

export const filterSortSheet = slice<FilterSortSheetState>(
  { isOpen: false, type: 'FILTER', context: 'LIBRARY' },
  {
    // Type and context stay as they are when the sheet opens or closes.
    TOGGLE_FILTER_SORT_SHEET: (sheet, { payload }) => ({ ...sheet, ...payload }),
    SET_FILTER_SORT_SHEET: (sheet, { payload }) => ({ ...sheet, ...payload }),
  },
);
