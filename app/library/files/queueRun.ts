import type { StoreAccess, Tools } from '../../core/tools';
import type { LibraryState } from '../types';

type Step = (store: StoreAccess, tools: Tools) => Promise<void>;

/** Works step by step while there is something to do, at most once at a time: what is added meanwhile has its turn. */
export function createQueueRun(
  hasMore: (library: LibraryState) => boolean,
  step: Step,
): (store: StoreAccess, tools: Tools, end: () => unknown) => Promise<void> {
  let isRunning = false;
  return async (store, tools, end) => {
    if (isRunning) return;
    isRunning = true;
    try {
      while (hasMore(store.getState().library)) await step(store, tools);
    } finally {
      isRunning = false;
    }
    end();
  };
}
