import type { Action } from '../../core/actions';
import { hideModal } from '../../dialogs/actions';
import { useBackButton } from '../../frame/hooks';
import { useAppDispatch, useAppSelector } from '../../ui/tools';

/** What the phone's back button does on a page; while a dialog lies above it, it only closes that. */
export function useStepBack(step: () => Action): void {
  const dispatch = useAppDispatch();
  const covered = useAppSelector(({ modal }) => Boolean(modal.currentModal));
  useBackButton(() => dispatch(covered ? hideModal() : step()));
}
