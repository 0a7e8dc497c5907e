const texts = new WeakMap<object, string>();

/**
 * The JSON text of a list whose records are replaced, never changed in place: a record's text is kept,
 * so that a list of thousands with one change is quickly written again.
 */
export function listToJson<T extends object>(list: readonly T[], saved: (record: T) => unknown): string {
  const parts = list.map((record) => {
    let text = texts.get(record);
    if (text === undefined) {
      text = JSON.stringify(saved(record));
      texts.set(record, text);
    }
    return text;
  });
  return `[${parts.join(',')}]`;
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Takes over the text of a record that has just been read, so that its list is quick to write from the start. */
export const keepJson = (record: object, text: string) => void texts.set(record, text);
