import { expect, test } from 'vitest';
import { dominantColor } from './images';

const grey = (value: number) => `rgb(${value},${value},${value})`;
const seen = (count: number, color: string) => Array.from({ length: count }, () => color);

const WHITE = grey(255);
const BLACK = grey(0);
const LIGHT = grey(188); // luminance 0.50
const MIDDLE = grey(149); // 0.30

test.each([
  ['the grey of a plain grey cover', seen(529, MIDDLE), MIDDLE],
  ['the one soft colour among white and black', [...seen(500, WHITE), ...seen(28, BLACK), MIDDLE], MIDDLE],
  ['a light colour that is frequent', [...seen(100, WHITE), ...seen(5, LIGHT), ...seen(4, MIDDLE)], LIGHT],
  ['no light colour that is rare', [...seen(100, WHITE), ...seen(4, LIGHT), MIDDLE], MIDDLE],
  ['white where everything is white', seen(529, WHITE), WHITE],
  ['the rarest that is not black', [...seen(300, WHITE), ...seen(3, LIGHT), ...seen(200, BLACK)], LIGHT],
  ['black where everything is black', seen(529, BLACK), BLACK],
])('a page takes from its cover %s', (_, colors, color) => {
  expect(dominantColor(colors)).toBe(color);
});
