import { createContext, use, type Dispatch } from 'react';

/**
 * The element of the open dialog, which each dialog tells of itself. Whatever lies behind it is covered and
 * can be neither tapped nor read out, so what concerns the listener meanwhile is drawn in it.
 */
export const OpenDialogContext = createContext<
  readonly [element: HTMLElement | null, tell: Dispatch<HTMLElement | null>]
>([null, () => undefined]);

export const useOpenDialog = () => use(OpenDialogContext);
