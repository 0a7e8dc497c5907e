/*
 * Builds the remaining actions of the menu and its selection sheet. The creators with `Set` in
 * their name only change the sheet's state, and two of them store another action there for later.
 * The last two dispatch such an action at once and store nothing.
 */
import { action, type Action, type Actions, type ActionType } from '../core/actions';
import type { FunctionAction } from '../core/tools';

export const menuSetIsSupplementaryMaterialsOpen = (isSupplementaryMaterialsOpen: boolean) =>
  action('MENU_SET_IS_SUPPLEMENTARY_MATERIALS_OPEN', { isSupplementaryMaterialsOpen });

export const selectMenuSetIsOpen = (isOpen: boolean, selectingBooks?: boolean) =>
  action('SELECT_MENU_SET_IS_OPEN', { isOpen, selectingBooks });
export const selectMenuSetSelectedCount = (count: number) =>
  action('SELECT_MENU_SET_SELECTED_COUNT', { count });
export const selectMenuSetTotalCount = (count: number) => action('SELECT_MENU_SET_TOTAL_COUNT', { count });
/** The sheet picks all or none through actions of the screen that has opened it. */
export const selectMenuSetSelectAllAction = <K extends ActionType>(actionType: K, payload: Actions[K]) =>
  action('SELECT_MENU_SET_SELECT_ALL_ACTION', { actionType, payload });
/**
 * Takes no payload, unlike its counterpart for selecting, so the action must be one that works
 * without.
 */
export const selectMenuSetUnselectAllAction = (actionType: ActionType) =>
  action('SELECT_MENU_SET_UNSELECT_ALL_ACTION', { actionType });
/**
 * `K` ties the payload to the action's type for the caller. Inside, the compiler cannot follow
 * that tie through the union, hence the cast.
 */
export const selectMenuSelectAll =
  <K extends ActionType>(actionType: K, payload: Actions[K]): FunctionAction =>
  (dispatch) =>
    dispatch({ type: actionType, payload } as Action);
export const selectMenuUnselectAll =
  (actionType: ActionType): FunctionAction =>
  (dispatch) =>
    dispatch({ type: actionType } as Action);
