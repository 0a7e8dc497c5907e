import { createNotes } from './remembered';

const texts = createNotes<string>();
const PIECE = 250_000; // characters

/**
 * The JSON text of a list whose records are replaced, never changed in place: a record's text is kept,
 * so that a list of thousands with one change is quickly written again.
 */
export function listToJson<T extends object>(
  list: readonly T[],
  saved: (record: T) => unknown,
): readonly string[] {
  const pieces: string[] = [];
  let piece = '[';
  for (const record of list) {
    let text = texts.get(record);
    if (text === undefined) {
      text = JSON.stringify(saved(record));
      texts.set(record, text);
    }
    if (piece.length > PIECE) {
      pieces.push(piece);
      piece = '';
    }
    piece += piece === '[' ? text : `,${text}`;
  }
  return [...pieces, `${piece}]`];
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Takes over the text of a record that has just been read, so that its list is quick to write from the start. */
export const keepJson = (record: object, text: string) => void texts.set(record, text);

/** The same for a copy that differs only in what is not saved. */
export function carryJson<T extends object>(from: object, copy: T): T {
  const text = texts.get(from);
  if (text !== undefined) texts.set(copy, text);
  return copy;
}
