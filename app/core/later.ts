const all: (() => Promise<unknown>)[] = [];

/** What the first picture can do without. It is fetched right after it, ahead of the first tap, or when asked for. */
export function comesLater<T>(fetch: () => Promise<T>): () => Promise<T> {
  let fetched: Promise<T> | undefined;
  const get = () =>
    (fetched ??= fetch().catch((error) => {
      fetched = undefined; // the next one to ask tries again
      throw error;
    }));
  all.push(get);
  return get;
}

/** To be called when the first picture stands. What cannot be fetched now is fetched when it is needed. */
export const fetchTheRest = () => all.forEach((get) => void get().catch(() => {}));
