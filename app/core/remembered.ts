export interface Notes<T> {
  get(owner: object): T | undefined;
  set(owner: object, note: T): void;
}

/**
 * Keeps something beside an object, unseen by others and not copied with it. A WeakMap does the same, but
 * with one entry for each of thousands of books it makes the page stand still while memory is cleared up.
 */
export function createNotes<T>(): Notes<T> {
  const key = Symbol('note');
  return {
    get: (owner) => (owner as { readonly [key]?: T })[key],
    set: (owner, value) => void Object.defineProperty(owner, key, { value, configurable: true }),
  };
}
