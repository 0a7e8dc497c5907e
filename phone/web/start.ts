export interface StartSteps {
  /** Nothing may be written before it has ended. */
  readonly cleanFiles: () => Promise<void>;
  /** Device hints and network. */
  readonly lookAround: () => Promise<unknown>;
  readonly ready: () => void;
}

const PATIENCE = 5000; // ms to wait for the service worker
const AGAIN = 3000; // ms until one that did not come is asked for again; each time twice as long

/** One step after the other; a step that fails is logged, so that the app always starts. */
export async function start({ cleanFiles, lookAround, ready }: StartSteps): Promise<void> {
  const steps = {
    'a lock of its own': beAlone,
    'the service worker': beServed,
    'clean files': cleanFiles,
    'lasting storage': askForLastingStorage,
    'a look around': lookAround,
  };
  for (const [name, step] of Object.entries(steps)) {
    try {
      await step();
    } catch (error) {
      console.error(`The start goes on without: ${name}`, error);
    }
  }
  ready();
  void askForBuild();
}

/** Files are written whole, so two running copies of the app would undo each other's data. */
async function beAlone(): Promise<void> {
  // Safari wakes a page that was left, but without its lock: another copy may have written since
  window.addEventListener('pageshow', ({ persisted }) => persisted && location.reload());
  let note: HTMLElement | undefined;
  let isWaiting = true;
  // after a reload the lock is free at once, though a slow phone may tell so late
  const shown = setTimeout(async () => {
    if (!(await isWaitedFor())) return;
    const { createNote } = await import('./elsewhere'); // fetched when it is needed
    if (isWaiting) document.body.append((note = createNote()));
  }, 300);
  try {
    await new Promise<void>((resolve, reject) => {
      navigator.locks
        .request('phone', () => {
          resolve();
          return new Promise(() => {}); // kept until the page is closed
        })
        .catch(reject);
    });
  } finally {
    isWaiting = false;
    clearTimeout(shown);
    note?.remove();
  }
}

const register = (address: string) => navigator.serviceWorker.register(address, { updateViaCache: 'none' });

/** On a new phone the worker comes first that has nothing of the app to load. */
const registered = async () =>
  (await navigator.serviceWorker.getRegistration()) ?? (await register('/worker.js?first'));

/** Beside the open app comes the worker that opens it without a network; on a poor line it takes several tries. */
async function askForBuild(distance = AGAIN): Promise<void> {
  const kept = await registered()
    .then(() => register('/worker.js'))
    .catch(() => undefined);
  // not every browser looks for a new build by itself, or still has a waiting worker after it was ended
  kept?.update().then(
    () => kept.installing ?? (kept.waiting ?? kept.active)?.postMessage('keep', []),
    () => {},
  );
  if (!(kept?.waiting ?? kept?.active)?.scriptURL.endsWith('/worker.js'))
    setTimeout(() => void askForBuild(2 * distance), distance);
}

async function beServed(): Promise<void> {
  const { serviceWorker } = navigator;
  await registered();
  if (serviceWorker.controller) return;
  const controlled = controllerChange();
  // a page loaded past the cache is controlled only after the worker has claimed it
  void serviceWorker.ready.then(({ active }) => active?.postMessage('claim', []));
  if (!(await controlled)) throw new Error('It does not answer.');
}

async function askForLastingStorage(): Promise<void> {
  // the answer is not awaited: some browsers ask the user
  if (!(await navigator.storage.persisted())) void navigator.storage.persist();
}

/** Whether one page waits until another, which holds the phone, is closed. */
async function isWaitedFor(): Promise<boolean> {
  const { pending = [] } = await navigator.locks.query();
  return pending.some(({ name }) => name === 'phone');
}

/** Whether another worker took over within the time one waits for it. */
const controllerChange = () =>
  new Promise<boolean>((resolve) => {
    const timer = setTimeout(() => resolve(false), PATIENCE);
    const changed = () => {
      clearTimeout(timer);
      resolve(true);
    };
    navigator.serviceWorker.addEventListener('controllerchange', changed, { once: true });
  });
