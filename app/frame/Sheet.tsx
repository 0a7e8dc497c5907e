import './Sheet.css';
import {
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
  type ReactNode,
  type TouchEvent,
} from 'react';
import { classNames } from '../ui/helpers';
import { useTools } from '../ui/tools';
import { keepFocusInside } from './focus';
import { isMovingWindow, MENU_DRAGGING_THRESHOLD } from './measures';

const RISE = 100; // ms until a new sheet begins to rise
const FOCUS = 50;
/** How long a sheet takes to go, in ms; what was chosen in it acts then. */
export const SHEET_GONE = 300;

export interface SheetProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly closeTitle: string;
  readonly title?: string;
  readonly id?: string;
  readonly extraClass?: string; // by which other code finds it
  readonly children: ReactNode;
}

/** Rises from the lower edge above everything else. A tap beside it, a drag down or the back key takes it away. */
export function Sheet(props: SheetProps) {
  const { isOpen, onClose, closeTitle, title, id, extraClass, children } = props;
  const { clock, events } = useTools().phone;
  const [isThere, setIsThere] = useState(isOpen);
  const [isUp, setIsUp] = useState(false);
  const dialog = useRef<HTMLDialogElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const opener = useRef<Element>(null); // gets the focus back
  const dragStart = useRef<number>(undefined); // px on the screen
  const titleId = useId();

  if (isOpen && !isThere) setIsThere(true);
  if (!isOpen && isUp) setIsUp(false);
  useEffect(
    () =>
      isOpen ? clock.after(RISE, () => setIsUp(true)) : clock.after(SHEET_GONE, () => setIsThere(false)),
    [clock, isOpen],
  );
  useLayoutEffect(() => {
    // Not while React takes the old state away: it would bring the focus back into the sheet. The page can be reached
    // again, which the browser works out for all of it: in a task of its own, unless the header of another page is
    // about to take the focus.
    const letGo = () => dialog.current?.close();
    if (!isOpen) return opener.current?.isConnected ? clock.after(0, letGo) : letGo();
    opener.current = document.activeElement;
    dialog.current!.showModal();
    return clock.after(FOCUS, () => panel.current?.focus({ preventScroll: true }));
  }, [clock, isOpen]);

  const close = useEffectEvent(onClose);
  useEffect(() => (isOpen ? events.on('backButton', () => close()) : undefined), [events, isOpen]);

  const startDrag = ({ touches }: TouchEvent) =>
    (dragStart.current = isMovingWindow(touches) ? undefined : touches[0]!.clientY);
  const drag = (event: TouchEvent) => {
    const { touches } = event;
    const y = touches[0]!.clientY;
    // its list comes back to the top first, and an enlarged page is moved instead
    if (panel.current!.scrollTop > 0 || isMovingWindow(touches)) startDrag(event);
    const distance = Math.max(0, y - (dragStart.current ?? y));
    panel.current!.classList.toggle('sheet-dragged', distance > 0);
    panel.current!.style.translate = distance ? `0 ${distance}px` : '';
  };
  const endDrag = ({ changedTouches }: TouchEvent) => {
    const distance = changedTouches[0]!.clientY - (dragStart.current ?? Infinity);
    dragStart.current = undefined;
    panel.current!.classList.remove('sheet-dragged');
    panel.current!.style.translate = '';
    if (distance > (panel.current!.offsetHeight / 3 || MENU_DRAGGING_THRESHOLD)) onClose();
  };

  if (!isThere) return null;
  return (
    <dialog
      ref={dialog}
      className={classNames('sheet', isUp && 'sheet-up')}
      aria-labelledby={title ? titleId : undefined}
      onKeyDown={keepFocusInside}
      onCancel={(event) => {
        event.preventDefault();
        onClose();
      }}
    >
      <button type="button" className="sheet-veil" aria-label={closeTitle} onClick={onClose} />
      <div
        ref={panel}
        id={id}
        className={classNames('sheet-panel', extraClass)}
        tabIndex={-1}
        onTouchStart={startDrag}
        onTouchMove={drag}
        onTouchEnd={endDrag}
        onTouchCancel={endDrag}
      >
        <div className="sheet-handle" />
        {title && (
          <h2 className="sheet-title lc-2" id={titleId}>
            {title}
          </h2>
        )}
        {children}
      </div>
    </dialog>
  );
}
