import './Dialog.css';
import { useId, useLayoutEffect, useRef, type ReactNode } from 'react';
import { hideModal } from '../dialogs/actions';
import { Button } from '../ui/Button';
import { classNames } from '../ui/helpers';
import { lookUp } from '../ui/names';
import { useAppDispatch } from '../ui/tools';
import { keepFocusInside } from './focus';
import { useBackButton } from './hooks';
import { keepAboveKeyboard } from './keyboard';
import { useOpenDialog } from './openDialog';

/** Below a dialog's title; it shows while something has moved under it. */
export const ModalSeparator = ({ extraClass }: { readonly extraClass?: string }) => (
  <hr className={classNames('modal-line', extraClass)} aria-hidden="true" />
);

export interface DialogProps {
  readonly title: ReactNode;
  readonly closeTitle?: string; // what closing means, for screen readers; none: no close button
  readonly onClose?: () => void; // of the close button; none: the dialog goes
  readonly onBack?: () => void; // of the phone's back key and Escape; none: the dialog goes
  readonly isBackEverywhere?: boolean; // the back key counts on every system, not only on Android
  readonly isFullScreen?: boolean; // where the screen is small
  readonly isShelf?: boolean; // full screen too, to tick from: it lies on the ground, its panel is the one raised thing
  readonly children: ReactNode;
}

/** The frame of every dialog. Nothing behind it can be reached, and a tap beside it does nothing. */
export function Dialog(props: DialogProps) {
  const { title, closeTitle, onClose, onBack, isBackEverywhere, isShelf, children } = props;
  const isFullScreen = props.isFullScreen || isShelf;
  const dispatch = useAppDispatch();
  const id = useId();
  const element = useRef<HTMLDialogElement>(null);
  const hide = () => dispatch(hideModal());
  const goBack = onBack ?? hide;
  const [, tellOfDialog] = useOpenDialog();
  useBackButton(goBack, isBackEverywhere);

  useLayoutEffect(() => {
    const dialog = element.current!;
    dialog.showModal();
    dialog.focus(); // not the close button: an Enter too many would take the dialog away
    tellOfDialog(dialog);
    const letGo = keepAboveKeyboard(dialog);
    return () => {
      letGo();
      tellOfDialog(null);
      dialog.close(); // while it is still there, or the focus would not find its way back
    };
  }, [tellOfDialog]);

  return (
    <dialog
      ref={element}
      className={classNames('dialog', isFullScreen && 'dialog-full', isShelf && 'dialog-shelf')}
      aria-labelledby={id}
      tabIndex={-1}
      onCancel={(event) => {
        if (event.target !== element.current) return;
        event.preventDefault();
        goBack();
      }}
      // a phone's browser may close it without asking
      onClose={() => element.current && goBack()}
      onKeyDown={(event) => {
        keepFocusInside(event);
        if (event.key !== 'Escape') return;
        event.preventDefault(); // the browser would close it by itself at the second press
        goBack();
      }}
    >
      <div className="dialog-head">
        <h2 className="dialog-title" id={id}>
          {title}
        </h2>
        {closeTitle && (
          <Button type="CLOSE" icon="fas fa-times" title={closeTitle} textless onClick={onClose ?? hide} />
        )}
      </div>
      <ModalSeparator />
      <div className={classNames('dialog-body', isFullScreen && lookUp.dialogBody)}>{children}</div>
    </dialog>
  );
}
