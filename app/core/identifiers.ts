import type { Chance } from '../../phone';

const characters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-';

/** An identifier of 21 characters for records that the phone makes. */
export const uniqueId = (chance: Chance): string =>
  Array.from(chance.bytes(21), (byte) => characters[byte & 63]).join('');

/** A random identifier of this installation, in groups of 8, 4, 4, 4 and 12 hexadecimal digits. */
export function generate(chance: Chance): string {
  const digits = Array.from(chance.bytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})(.{12})$/, '$1-$2-$3-$4-$5');
}
