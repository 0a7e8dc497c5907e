import { ecb } from '@noble/ciphers/aes.js';

const BLOCK = 16; // bytes
const AS_UTF8 = 1; // opens a text that is stored as UTF-8, not with a byte for each character

type Key = readonly number[];

function cipherWith(key: Key) {
  if ([16, 24, 32].includes(key.length)) return ecb(Uint8Array.from(key), { disablePadding: true });
  globalThis.alert?.('expandKey: Only key lengths of 16, 24 or 32 bytes allowed!');
  return null;
}

/** A byte for each character where all fit. */
function toBytes(text: string): readonly number[] {
  const codes = Array.from({ length: text.length }, (_, index) => text.charCodeAt(index));
  return codes[0] === AS_UTF8 || codes.some((code) => code > 255)
    ? [AS_UTF8, ...new TextEncoder().encode(text)]
    : codes;
}

function toBlocks(numbers: readonly number[]): Uint8Array {
  const blocks = new Uint8Array(Math.max(1, Math.ceil(numbers.length / BLOCK)) * BLOCK);
  blocks.set(numbers);
  return blocks;
}

/** A secret as the saved files hold it; null when the key is refused, never the plain text. */
export function encryptPassword(text: string, key: Key): number[] | null {
  const cipher = cipherWith(key);
  return cipher && Array.from(cipher.encrypt(toBlocks(toBytes(text))));
}

/** An older version enciphered the first block only and stored the codes of the further characters behind it. */
const isEarlierForm = (list: readonly number[]) =>
  list.length > BLOCK &&
  (list.length % BLOCK > 0 ||
    list.some((number) => number > 255) ||
    list.slice(BLOCK).every((number) => number >= 32 && number <= 126));

/** A damaged list gives some other text, never a failure. */
export function decryptPassword(list: readonly number[] | null | undefined, key: Key): string {
  const cipher = Array.isArray(list) && list.length > 0 ? cipherWith(key) : null;
  if (!list || !cipher) return '';
  const enciphered = isEarlierForm(list) ? BLOCK : list.length;
  const numbers = [...cipher.decrypt(toBlocks(list.slice(0, enciphered))), ...list.slice(enciphered)].filter(
    Boolean,
  );
  return numbers[0] === AS_UTF8
    ? new TextDecoder().decode(Uint8Array.from(numbers.slice(1)))
    : numbers.map((number) => String.fromCharCode(number)).join('');
}

/** A password as it travels in a request's header. */
export const encodePassword = (text: string): string => btoa(encodeURIComponent(text));
