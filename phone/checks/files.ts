/*
 * Tests the phone's files with checks held as data: parts that run against a stage, and the value
 * the last part must give. The parts open the root folder, work through the objects they get and
 * return texts, sizes or failure codes, which outcome turns into plain values. Two checks also
 * expect the root to hold nothing at their end, so they need a phone that starts without files.
 */
import type { Files } from '../index';
import { outcome, type Check } from './stage';

const wrongNames = ['..', '.', 'a/b', 'a\\b', '', 'a\u0007b', 'a.crswap'];

const names = async (files: Files) => (await (await files.openRoot()).list()).map(({ name }) => name).sort();

export const fileChecks: readonly Check[] = [
  {
    name: 'A short text over a long one leaves nothing of the long one',
    parts: [
      async ({ phone }) => {
        const file = await (await phone.files.openRoot()).file('list.json', true);
        // The second write starts before the first has ended, so the two must take effect in the
        // order of the calls. 12,000 characters are followed by five, which make 6 bytes because ö
        // takes two in UTF-8.
        const writes = [file.write('a long text '.repeat(1000)), file.write('schön')];
        await Promise.all(writes);
        const content = await file.open();
        return [content.size, await content.text()];
      },
    ],
    see: [6, 'schön'],
  },
  {
    name: 'A very long text keeps every character, also those of two codes',
    parts: [
      async ({ phone }) => {
        const file = await (await phone.files.openRoot()).file('list.json', true);
        // The dot moves the pairs of codes to odd places: they start at 1, 3, 5 and so on. Cutting
        // the text at an even place would split a pair and spoil that character.
        const text = `.${'🎧'.repeat(1_100_000)}`;
        await file.write(text);
        return (await (await file.open()).text()) === text;
      },
    ],
    see: true,
  },
  {
    name: 'A file that is rewritten without pause is always read whole',
    parts: [
      async ({ phone }) => {
        const file = await (await phone.files.openRoot()).file('list.json', true);
        // Length and content both give the version away: 2 becomes 101 twos, 200 becomes 10,001
        // entries. A text cut short or mixed from two versions equals none of them.
        const version = (n: number) => JSON.stringify(Array(1 + n * 50).fill(n));
        await file.write(version(0));
        let writing = true;
        const written = (async () => {
          for (let n = 1; n <= 200; n += 1) await file.write(version(n));
          writing = false;
        })();
        const wrong: unknown[] = [];
        let reads = 0;
        while (writing) {
          const text = await file.open().then(
            (content) => content.text(),
            (error) => String(error),
          );
          if (text !== version(parseInt(text.slice(1), 10))) wrong.push(text.slice(0, 80));
          reads += 1;
        }
        await written;
        // More than five reads show that reading and writing did overlap; otherwise an empty list
        // of wrong texts would prove little.
        return { wrong, reads: reads > 5, last: (await (await file.open()).text()) === version(200) };
      },
    ],
    see: { wrong: [], reads: true, last: true },
  },
  {
    name: 'A name that would leave its folder is refused, and nothing is made',
    parts: [
      async ({ phone }) => {
        const root = await phone.files.openRoot();
        const codes = new Set<unknown>();
        for (const name of wrongNames)
          for (const create of [false, true])
            for (const found of [root.file(name, create), root.folder(name, create)])
              codes.add(await outcome(found));
        // The slashes show only once %2F is decoded, which gives ../../a, so the name has to be
        // judged after decoding.
        codes.add(await outcome(phone.files.resolve('file:///persistent/12/..%2F..%2Fa')));
        return [[...codes], await names(phone.files)];
      },
    ],
    see: [[2], []],
  },
  {
    name: 'Looking for something in a folder that is missing makes nothing',
    parts: [
      async ({ phone }) => {
        const root = await phone.files.openRoot();
        const folder = await root.folder('12', true);
        const file = await folder.file('1.mp3', true);
        const refused = await outcome(folder.remove());
        await file.remove();
        await folder.remove();
        const codes = [
          await outcome(root.folder('12')),
          await outcome(root.file('12')),
          await outcome(folder.file('1.mp3', true)),
          await outcome(folder.list()),
          await outcome(folder.remove()),
          await outcome(file.open()),
          await outcome(file.write('x')),
          await outcome(file.remove()),
          await outcome(phone.files.resolve('file:///persistent/12/1.mp3')),
        ];
        return [refused, codes, await names(phone.files)];
      },
    ],
    see: [6, Array(9).fill(1), []],
  },
  {
    name: 'A saved address finds the same file after a restart',
    parts: [
      async ({ phone }) => {
        const folder = await (await phone.files.openRoot()).folder('Ä 100% & more', true);
        // Here %20 is part of the name itself and becomes %2520 in the address, so an address must
        // be decoded exactly once.
        const file = await folder.file('größe #1?%20.txt', true);
        await file.write('here');
        return file.nativeAddress;
      },
      async ({ phone }, address: string) => {
        const read = async (from: string) => {
          const found = await phone.files.resolve(from);
          return found.isFolder ? null : [found.name, found.address, await (await found.open()).text()];
        };
        return [await read(address), await read(address.replace('file://', ''))];
      },
    ],
    see: [1, 2].map(() => [
      'größe #1?%20.txt',
      'file:///persistent/%C3%84%20100%25%20%26%20more/gr%C3%B6%C3%9Fe%20%231%3F%2520.txt',
      'here',
    ]),
  },
];
