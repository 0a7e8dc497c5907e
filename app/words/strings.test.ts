/*
 * Checks the text helpers on short examples, among them two functions called removeDiacritics that
 * treat letters such as Ł differently.
 */
import { expect, test } from 'vitest';
import { removeDiacritics as plainLetters } from './diacritics';
import {
  cleanAndSplitDetail,
  getTranslationByCount,
  isValidEmail,
  parseTargetUrl,
  removeDiacritics,
  removeLeadingSymbols,
  removeTargetAttribute,
  splitInfo,
} from './strings';

// The pattern may match anywhere, so spaces and a double @ pass. It needs a character before the
// @, one between @ and dot, and one after the dot.
test.each([
  ['mara@quellmoor.test', true],
  [' mara@@quellmoor.test ', true],
  ['mara@quellmoor', false],
  ['mara@quellmoor.', false],
  ['@quellmoor.test', false],
  ['mara@.test', false],
  [undefined, false],
])('%s is an e-mail address: %s', (text, valid) => {
  expect(isValidEmail(text)).toBe(valid);
});

test('a search hears no accents; a file name keeps only plain letters', () => {
  // Ł and ß do not decompose into a letter and an accent, so they stay.
  expect(removeDiacritics('Čtení řůý, Łódź, Straße')).toBe('Cteni ruy, Łodz, Straße');
  expect(plainLetters('Hörbuch Łódź, Straße, Æon, œuvre 1')).toBe('Horbuch Lodz, Strase, AEon, œuvre 1');
  // Č is outside A to Z and goes with the symbols.
  expect(removeLeadingSymbols('… „Čas')).toBe('as');
});

test('a description is shown by its first paragraph, with links that stay in the app', () => {
  const html = '<p>One&amp;nbsp;<a TARGET="_blank" href="/Genre/12">x</a></p><p />\n<p>Two</p>';
  // The cut follows the first closing tag, after the empty paragraph is removed.
  expect(cleanAndSplitDetail(html)).toEqual(['<p>One&nbsp;<a  href="/Genre/12">x</a></p>', '\n<p>Two</p>']);
  expect(cleanAndSplitDetail('plain')).toEqual(['plain', '']);
  expect(removeTargetAttribute('<a target="_blank" class="big">')).toBe('<a  class="big">');
  expect(parseTargetUrl('https://here.test/Genre/12', 'https://here.test')).toBe('/Genre/12');
  // The origin must be followed by a slash, so a longer host name is left whole.
  expect(parseTargetUrl('https://here.tests/Genre/12', 'https://here.test')).toBe(
    'https://here.tests/Genre/12',
  );
  expect(splitInfo('a\r\nb')).toEqual(['a', 'b']);
});

test('a number picks its form of a text', () => {
  const forms = { one: '1', few: '2-4', many: '5' };
  const form = (count?: number) => getTranslationByCount(count, forms, 'one', 'few', 'many');
  // 1.5 lies between 1 and 5 and takes the middle form; 21 does not count as 1.
  expect([0, 1, 1.5, 2, 4, 5, 21, undefined].map(form)).toEqual([
    '5',
    '1',
    '2-4',
    '2-4',
    '2-4',
    '5',
    '5',
    '5',
  ]);
});
