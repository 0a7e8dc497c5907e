import type { OpenApp } from './openApp';

/** The notices that come from now on, in their order. */
export function watchNotices({ application: { store } }: OpenApp): string[] {
  const seen: string[] = [];
  let last = store.getState().notification.current;
  store.subscribe(() => {
    const { current } = store.getState().notification;
    if (current && current !== last) seen.push(current.translation ?? current.title ?? '');
    last = current;
  });
  return seen;
}
