import { useCallback, useEffect, useMemo, useRef, useSyncExternalStore } from 'react';
import { ANDROID } from '../core/edition';
import { navigationSetHeader } from '../navigation/actions';
import type { HeaderConfig } from '../navigation/types';
import { useAppDispatch, useAppSelector, useTools } from '../ui/tools';

/**
 * What a press of the phone's back key does while a screen or dialog is shown. The handler is renewed
 * only when a dialog opens or closes: all handlers hear of one press, and each goes by what it saw then.
 */
export function useBackButton(goBack: () => void, isEverywhere = false): void {
  const { phone } = useTools();
  const isHeard = useAppSelector(({ settings }) => isEverywhere || settings.app?.operatingSystem === ANDROID);
  const currentModal = useAppSelector(({ modal }) => modal.currentModal);
  useEffect(() => {
    // oxlint-disable-next-line react/exhaustive-effect-dependencies
    if (isHeard) return phone.events.on('backButton', goBack);
    // oxlint-disable-next-line react-hooks/exhaustive-deps
  }, [phone, isHeard, currentModal]);
}

/** The same for a page: a press while a dialog or a sheet lies above it is not for the page. */
export function usePageBack(goBack: () => void, isEverywhere = false): void {
  const isDialogOpen = useAppSelector(({ modal }) => modal.currentModal !== null);
  useBackButton(() => {
    if (!isDialogOpen && !document.querySelector(':modal')) goBack();
  }, isEverywhere);
}

/** What stands in the header while a screen is shown; it follows the language. */
export function useHeader(header: HeaderConfig): void {
  const dispatch = useAppDispatch();
  const latest = useRef(header);
  useEffect(() => {
    latest.current = header;
  });
  const words = JSON.stringify(header); // all but what the buttons do
  useEffect(() => {
    const { title, leftButton, rightButton, isFloating } = JSON.parse(words) as HeaderConfig;
    const left = leftButton && { ...leftButton, onClick: () => latest.current.leftButton?.onClick() };
    const right = rightButton && { ...rightButton, onClick: () => latest.current.rightButton?.onClick() };
    dispatch(navigationSetHeader(title, left, right, isFloating));
  }, [dispatch, words]);
}

/** Whether the query holds, and whether the browser tells when that changes. */
export function useMediaQuery(query: string): {
  readonly matches: boolean;
  readonly isMediaQuerySupported: boolean;
} {
  const list = useMemo(() => (typeof matchMedia === 'function' ? matchMedia(query) : null), [query]);
  const isMediaQuerySupported = typeof list?.addEventListener === 'function';
  const subscribe = useCallback(
    (changed: () => void) => {
      if (!isMediaQuerySupported) return () => {};
      list?.addEventListener('change', changed);
      return () => list?.removeEventListener('change', changed);
    },
    [list, isMediaQuerySupported],
  );
  const matches = useSyncExternalStore(subscribe, () => list?.matches ?? false);
  useEffect(() => {
    if (!list) console.error('matchMedia is not supported in this browser.');
    else if (!isMediaQuerySupported) console.error('Media query listener is not supported in this browser.');
  }, [list, isMediaQuerySupported]);
  return { matches, isMediaQuerySupported };
}

// Nobody calls this at present.
/** The value at the drawing before this one. */
export function usePrevious<T>(value: T): T | undefined {
  const previous = useRef<T>(undefined);
  useEffect(() => {
    previous.current = value;
  }, [value]);
  // oxlint-disable-next-line react/refs
  return previous.current;
}
