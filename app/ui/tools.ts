import { createContext, use } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '../core/actions';
import type { RootState } from '../core/state';
import type { Tools } from '../core/tools';

/** The tools of this run of the app, for what a component must ask the phone while it draws. */
export const ToolsContext = createContext<Tools | null>(null);

export function useTools(): Tools {
  const tools = use(ToolsContext);
  if (!tools) throw new Error('No tools around this component');
  return tools;
}

export const useAppSelector = useSelector.withTypes<RootState>();
export const useAppDispatch = useDispatch as unknown as () => Dispatch;
