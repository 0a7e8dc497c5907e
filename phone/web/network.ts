import type { Network, NetworkType } from '../index';

export interface WebNetwork {
  readonly network: Network;
  /** Finds out whether the store answers, whatever the browser says. */
  probe(): Promise<void>;
}

/** A computer with nothing but its own loopback counts as offline, although a store on it answers. */
export function createWebNetwork(): WebNetwork {
  const connection = (navigator as { connection?: EventTarget & { readonly type?: string } }).connection;
  let asked = 0;
  let answers = false;

  async function probe() {
    const mine = ++asked;
    answers = false;
    if (navigator.onLine) return;
    // A HEAD request, since the service worker answers others from its store of the app's own files.
    const answered = await fetch('/', {
      method: 'HEAD',
      cache: 'no-store',
      signal: AbortSignal.timeout(5000),
    }).then(
      () => true,
      () => false,
    );
    if (mine === asked) answers = answered;
  }

  const changed = () => void probe();
  window.addEventListener('online', changed);
  window.addEventListener('offline', changed);
  connection?.addEventListener('change', changed);

  return {
    network: {
      get type(): NetworkType {
        if (!navigator.onLine && !answers) return 'none';
        const type = connection?.type;
        return type === 'cellular' || type === 'ethernet' ? type : 'wifi';
      },
    },
    probe,
  };
}
