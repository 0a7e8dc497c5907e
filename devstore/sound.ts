/** One MP3 frame each of 24 bytes and 24 ms, humming a tone of its own; repeated it makes a track. */
const TONES = [
  'fff314c00000401b10000842fcfa00000000000000000000',
  'fff314c00000481f10000842fcfd00000000000000000000',
  'fff314c00000502310000842fcfe80000000000000000000',
  'fff314c00000582710000842fcff40000000000000000000',
  'fff314c00000602b10000842fcffa0000000000000000000',
  'fff314c00000702f10000842fcffc8000000000000000000',
  'fff314c00000783710000842fcfff4000000000000000000',
  'fff314c00000883f10000842fcfffd000000000000000000',
].map((frame) => Buffer.from(frame, 'hex'));

const FRAME_BYTES = 24;
const FRAME_SECONDS = 0.024;

export const soundSize = (seconds: number) => Math.round(seconds / FRAME_SECONDS) * FRAME_BYTES;

/** The sound of a track, from one byte up to another. */
export function sound(track: number, from: number, to: number): Uint8Array<ArrayBuffer> {
  const start = from % FRAME_BYTES;
  const bytes = new Uint8Array(start + to - from);
  const frame = TONES[track % TONES.length]!;
  for (let at = 0; at < bytes.length; at += FRAME_BYTES) bytes.set(frame.subarray(0, bytes.length - at), at);
  return bytes.subarray(start);
}
