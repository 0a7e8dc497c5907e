const PIECE = 250_000; // characters

/** The JSON text of a long list from those of its records, in pieces. */
export function listToJson(records: readonly string[]): readonly string[] {
  const pieces: string[] = [];
  let piece = '[';
  for (const text of records) {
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
