import type { Clock } from '../../phone';
import { breathe } from '../core/breath';

const PIECE = 128 * 1024; // bytes that are read at once

const [QUOTE, BACKSLASH, COMMA] = [0x22, 0x5c, 0x2c];
const [LIST, LIST_END, RECORD, RECORD_END] = [0x5b, 0x5d, 0x7b, 0x7d];
const LONG = 3; // how deep the lists lie that may be long: in a record within the reply's own

/** Takes a JSON text piece by piece and reads the entries of its long lists as they come. */
function createPieceReader(readAhead: (entry: unknown) => unknown) {
  const lists: unknown[][] = [];
  let frame = ''; // the text with the number of each such list instead of its entries
  let waiting = ''; // the beginning of an entry
  let depth = 0;
  let isInList = false;
  let isInText = false;
  let isEscaped = false;

  const readEntries = (text: string) => {
    for (const entry of JSON.parse(`[${text}]`)) {
      readAhead(entry);
      lists.at(-1)!.push(entry);
    }
  };

  function take(piece: string): void {
    let start = 0; // of what has not been passed on
    let end = 0; // of the last whole entry
    for (let at = 0; at < piece.length; at += 1) {
      const code = piece.charCodeAt(at);
      if (isInText) {
        if (isEscaped) isEscaped = false;
        else if (code === BACKSLASH) isEscaped = true;
        else if (code === QUOTE) isInText = false;
      } else if (code === QUOTE) isInText = true;
      else if (code === COMMA) {
        if (isInList && depth === LONG) end = at;
      } else if (code === LIST || code === RECORD) {
        depth += 1;
        if (code === RECORD || depth !== LONG) continue;
        isInList = true;
        frame += piece.slice(start, at + 1) + lists.length;
        lists.push([]);
        start = at + 1;
      } else if (code === LIST_END || code === RECORD_END) {
        if (isInList && depth === LONG) {
          readEntries(waiting + piece.slice(start, at));
          waiting = '';
          isInList = false;
          start = at;
        }
        depth -= 1;
      }
    }
    if (isInList && end > start) {
      readEntries(waiting + piece.slice(start, end));
      waiting = '';
      start = end + 1;
    }
    if (isInList) waiting += piece.slice(start);
    else frame += piece.slice(start);
  }

  function finish(): unknown {
    const whole = JSON.parse(frame);
    for (const part of Object.values(whole ?? {}))
      for (const [name, value] of Object.entries(part ?? {}))
        if (Array.isArray(value)) (part as Record<string, unknown>)[name] = lists[value[0]];
    return whole;
  }
  return { take, finish };
}

/** Reads on; where the browser can do so, it hands over no more than a piece, always in the same memory. */
function readerOf(body: ReadableStream<Uint8Array>): () => Promise<ReadableStreamReadResult<Uint8Array>> {
  try {
    const reader = body.getReader({ mode: 'byob' });
    let memory = new ArrayBuffer(PIECE);
    return async () => {
      const read = await reader.read(new Uint8Array(memory));
      if (read.value) memory = read.value.buffer;
      return read as ReadableStreamReadResult<Uint8Array>;
    };
  } catch {
    const reader = body.getReader();
    return () => reader.read();
  }
}

/** Reads a reply that may tell of thousands of books: between its pieces the page does what the listener asks. */
export async function readLongReply(
  { body }: Response,
  readAhead: (entry: unknown) => unknown,
  clock: Clock,
): Promise<unknown> {
  const { take, finish } = createPieceReader(readAhead);
  const decoder = new TextDecoder();
  const readOn = body && readerOf(body);
  let taken = 0; // bytes since the last breath
  while (readOn) {
    const { done, value } = await readOn();
    if (done) break;
    for (let start = 0; start < value.length; start += PIECE) {
      const piece = value.subarray(start, start + PIECE);
      taken += piece.length;
      if (taken > PIECE) {
        await breathe(clock);
        taken = piece.length;
      }
      take(decoder.decode(piece, { stream: true }));
    }
  }
  take(decoder.decode());
  return finish();
}
