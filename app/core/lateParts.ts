const fetches: (() => Promise<void>)[] = [];

/**
 * What the first picture can do without. It is fetched right after it, ahead of the first tap, or when
 * asked for; who asks waits until it is there, also after a failure.
 */
export function comesLater<T>(fetch: () => Promise<T>): () => Promise<T> {
  let arrive!: (part: T) => void;
  const arrived = new Promise<T>((resolve) => (arrive = resolve));
  let running: Promise<void> | undefined;
  const run = () =>
    (running ??= fetch().then(arrive, (error) => {
      running = undefined;
      throw error;
    }));
  fetches.push(run);
  return () => {
    run().catch(() => {});
    return arrived;
  };
}

/** To be called when the first picture stands, and again for as long as it fails. */
export const fetchTheRest = async (): Promise<void> => void (await Promise.all(fetches.map((run) => run())));
