import { useLayoutEffect } from 'react';
import type { Actions, ActionType } from '../../core/actions';
import { menuSetSections, resetMenu } from '../../sheets/actions';
import type { MenuSectionRecord } from '../../sheets/types';
import { useAppDispatch } from '../../ui/tools';
import {
  selectMenuSetIsOpen,
  selectMenuSetSelectAllAction,
  selectMenuSetSelectedCount,
  selectMenuSetTotalCount,
  selectMenuSetUnselectAllAction,
} from '../../sheets/creators';

interface Choice<K extends ActionType> {
  readonly isOfBooks: boolean;
  readonly selectedCount: number;
  readonly totalCount: number;
  readonly selectAll: K;
  readonly all: Actions[K]; // what it is sent with; the very same as long as there is nothing else to pick
  readonly unselectAll: ActionType;
  readonly getSections: () => readonly MenuSectionRecord[]; // asked for whenever the number of picked things changes
}

/** Opens the panel below a list to pick from. It goes with the list, whatever ends that. */
export function useSelectMenu<K extends ActionType>(choice: Choice<K>): void {
  const { isOfBooks, selectedCount, totalCount, selectAll, all, unselectAll, getSections } = choice;
  const dispatch = useAppDispatch();
  useLayoutEffect(() => {
    dispatch(selectMenuSetIsOpen(true, isOfBooks));
    dispatch(selectMenuSetUnselectAllAction(unselectAll));
    return () => void dispatch(resetMenu());
  }, [dispatch, isOfBooks, unselectAll]);
  useLayoutEffect(() => {
    dispatch(selectMenuSetTotalCount(totalCount));
    dispatch(selectMenuSetSelectAllAction(selectAll, all));
  }, [dispatch, totalCount, selectAll, all]);
  useLayoutEffect(() => {
    dispatch(selectMenuSetSelectedCount(selectedCount));
    dispatch(menuSetSections(getSections()));
    // oxlint-disable-next-line react/exhaustive-effect-dependencies react-hooks/exhaustive-deps
  }, [dispatch, selectedCount]);
}
