import { createContext, use } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '../core/state';
import type { Dispatch, Tools } from '../core/tools';

/** The tools of this run of the app, for what a component must ask the phone while it draws. */
export const ToolsContext = createContext<Tools | null>(null);

export function useTools(): Tools {
  const tools = use(ToolsContext);
  if (!tools) throw new Error('No tools around this component');
  return tools;
}

/**
 * For a tap that opens a page. The browser often hands over a tap just before it draws, which then need not
 * wait for the page.
 */
export function useOpener(): (open: () => void) => void {
  const { clock } = useTools().phone;
  return (open) => void clock.after(0, open);
}

export const useAppSelector = useSelector.withTypes<RootState>();
export const useAppDispatch = useDispatch as unknown as () => Dispatch;
