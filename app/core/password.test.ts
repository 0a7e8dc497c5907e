import { expect, test } from 'vitest';
import { decryptPassword, encodePassword, encryptPassword } from './password';

const key = Array.from({ length: 32 }, (_, index) => index);
const hidden = (text: string) => encryptPassword(text, key) ?? [];

test('the cipher is the standard one: its published example for keys of 256 bits', () => {
  const plain = '\x00\x11\x22\x33\x44\x55\x66\x77\x88\x99\xaa\xbb\xcc\xdd\xee\xff';
  expect(Buffer.from(hidden(plain)).toString('hex')).toBe('8ea2b7ca516745bfeafc49904b496089');
});

test.each([
  ['', 16],
  ['0042', 16],
  ['sixteen letters!', 16],
  ['seventeen letters', 32],
  ['Füße', 16],
  ['пароль 🔑 €', 32],
  ['\x01begins oddly', 16],
])('"%s" comes back from its %i stored numbers', (text, length) => {
  expect(hidden(text)).toHaveLength(length);
  expect(decryptPassword(hidden(text), key)).toBe(text);
});

test.each(['a text of more than one block', 'exactly thirty-two letters long!', 'sixteen letters!€uro'])(
  'what an older version stored is still read: "%s"',
  (text) => {
    const rest = Array.from(text.slice(16), (letter) => letter.charCodeAt(0));
    expect(decryptPassword([...hidden(text.slice(0, 16)), ...rest], key)).toBe(text);
  },
);

test('a damaged secret or a refused key gives no plain text and stops nothing', () => {
  expect(encryptPassword('secret', [1, 2, 3])).toBeNull();
  expect(decryptPassword(hidden('secret'), [1, 2, 3])).toBe('');
  expect(decryptPassword(null, key)).toBe('');
  expect(decryptPassword(hidden('secret').slice(0, 7), key)).not.toBe('secret');
});

test('a password travels as base64 of its web form', () => {
  expect(atob(encodePassword('ü b'))).toBe('%C3%BC%20b');
});
