/*
 * Declares the actions of the bottom menu, the selection sheet and the filter and sort sheet, and
 * builds those that are needed early. The payload types are cut out of the state types, so a
 * renamed state field shows up here as a type error. `openMenu` is the usual way in: it joins
 * three of the plain actions into one call.
 */
import { action } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import type {
  FilterSortContext,
  FilterSortSheetState,
  FilterSortType,
  MenuSectionRecord,
  MenuState,
  SelectMenuState,
} from './types';

// What frame, rules and first screen call; the rest is in `creators.ts`.

declare module '../core/actions' {
  interface Actions {
    MENU_SET_IS_OPEN: Pick<MenuState, 'isOpen'>;
    MENU_SET_IS_SUPPLEMENTARY_MATERIALS_OPEN: Pick<MenuState, 'isSupplementaryMaterialsOpen'>;
    MENU_SET_SECTIONS: Pick<MenuState, 'sections'>;
    MENU_SET_TITLE: Pick<MenuState, 'title'>;
    MENU_SET_ID: Pick<MenuState, 'id'>;
    RESET_MENU: undefined;
    /**
     * `selectingBooks` is optional: true stands for books, otherwise folders are being picked.
     */
    SELECT_MENU_SET_IS_OPEN: Pick<SelectMenuState, 'isOpen' | 'selectingBooks'>;
    SELECT_MENU_SET_SELECTED_COUNT: { readonly count: number };
    SELECT_MENU_SET_TOTAL_COUNT: { readonly count: number };
    /**
     * The payload is unknown here because its type depends on `actionType`; the creator
     * `selectMenuSetSelectAllAction` checks that the two fit.
     */
    SELECT_MENU_SET_SELECT_ALL_ACTION: { readonly actionType: ActionType; readonly payload: unknown };
    SELECT_MENU_SET_UNSELECT_ALL_ACTION: { readonly actionType: ActionType };
    TOGGLE_FILTER_SORT_SHEET: Pick<FilterSortSheetState, 'isOpen'>;
    SET_FILTER_SORT_SHEET: Pick<FilterSortSheetState, 'type' | 'context'>;
  }
}

export const menuSetIsOpen = (isOpen: boolean) => action('MENU_SET_IS_OPEN', { isOpen });
export const menuSetSections = (sections: readonly MenuSectionRecord[]) =>
  action('MENU_SET_SECTIONS', { sections });
export const menuSetTitle = (title: string) => action('MENU_SET_TITLE', { title });
export const menuSetId = (id: string | number) => action('MENU_SET_ID', { id });
/**
 * Carries no payload, as the slice goes back to its closed state whatever was open.
 */
export const resetMenu = () => action('RESET_MENU');
/** Opens the menu of whatever has this id; its owner fills it (`useMenu`). */
export const openMenu =
  (id: string | number, title: string): FunctionAction =>
  (dispatch) => {
    // Id and title come before the opening, so the menu does not open under the title of the
    // previous owner.
    dispatch(menuSetId(id));
    dispatch(menuSetTitle(title));
    dispatch(menuSetIsOpen(true));
  };

export const toggleFilterSortSheet = (isOpen: boolean) => action('TOGGLE_FILTER_SORT_SHEET', { isOpen });
export const setFilterSortSheet = (type: FilterSortType, context: FilterSortContext) =>
  action('SET_FILTER_SORT_SHEET', { type, context });
