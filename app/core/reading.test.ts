/*
 * One nested reader of books is tried on fitting and unfitting values: what fits comes back as the
 * same object, the rest trimmed or as undefined.
 */
import { expect, test } from 'vitest';
import { aList, aNumber, aRecord, aText } from './reading';

const aBook = aRecord<{ Id: number; Name?: string; Authors?: readonly { Name: string }[] }>(
  { Id: aNumber },
  { Name: aText, Authors: aList(aRecord<{ Name: string }>({ Name: aText })) },
);

test('what is told from outside comes in its shape or not at all', () => {
  const whole = { Id: 1, Name: 'Nebel', Authors: [{ Name: 'Marnie' }], Extra: null };
  // `toBe`, because a value that fits must not be copied; `Extra`, named nowhere, does not count
  // against it.
  expect(aBook(whole)).toBe(whole);
  const missing = { Id: 1 };
  expect(aBook(missing)).toBe(missing);
  // The wrong `Name` costs only itself, and the list keeps its one good entry.
  expect(aBook({ Id: 1, Name: 5, Authors: [null, { Name: 'Marnie' }, 'x'] })).toEqual({
    Id: 1,
    Authors: [{ Name: 'Marnie' }],
  });
  for (const wrong of [null, 5, [], {}, { Id: '1' }]) expect(aBook(wrong)).toBeUndefined();
  expect(aList(aBook)([null, { Id: 2 }, {}])).toEqual([{ Id: 2 }]);
  // Having a length is not enough: only a real array is a list.
  expect(aList(aBook)({ length: 0 })).toBeUndefined();
});
