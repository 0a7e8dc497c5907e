import { useLayoutEffect } from 'react';
import type { Actions, ActionType } from '../../core/actions';
import type { Dispatchable } from '../../core/tools';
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

/** What leaves the list while it is open is no longer picked: nobody could take it back. */
export function useStillOffered<T>(
  picked: readonly T[],
  offered: readonly T[],
  pickOnly: (left: readonly T[]) => Dispatchable,
): void {
  const dispatch = useAppDispatch();
  useLayoutEffect(() => {
    const there = new Set(offered);
    const left = picked.filter((one) => there.has(one));
    if (left.length < picked.length) dispatch(pickOnly(left));
  }, [dispatch, picked, offered, pickOnly]);
}
