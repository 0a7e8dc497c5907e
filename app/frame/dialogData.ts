import { useEffect } from 'react';
import { hideModal } from '../dialogs/actions';
import type { ModalData, OpenModal } from '../dialogs/types';
import { useAppDispatch, useAppSelector } from '../ui/tools';

/** What the dialog was opened with; nothing any more once it is closed. */
export const useDialogData = <Type extends OpenModal['currentModal']>(
  type: Type,
): ModalData<Type> | undefined =>
  useAppSelector(({ modal }) => (modal.currentModal === type ? (modal.data as ModalData<Type>) : undefined));

/** In the place of a dialog whose subject is gone. */
export function CloseDialog() {
  const dispatch = useAppDispatch();
  useEffect(() => void dispatch(hideModal()), [dispatch]);
  return null;
}
