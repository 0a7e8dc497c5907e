import { expect, test } from 'vitest';
import { createMemoryFiles } from '../memory/files';
import { createMemoryTime } from '../memory/time';
import { createDownloads } from './downloads';

test.each([
  ['before its file is replaced', 10, 'ABORTED', 0],
  ['while its file is being replaced', 30, 'arrived', 1],
])('A transfer aborted %s tells truly whether the file is there', async (_, abortedAt, told, replaced) => {
  const time = createMemoryTime(0);
  const files = createMemoryFiles(time);
  files.controls.put('file:///persistent/1/1.mp3', '');
  const pass = (ms: number) => new Promise<void>((done) => time.after(ms, done));
  let times = 0;
  const { create } = createDownloads(
    files,
    async ({ replace }) => {
      await pass(20);
      await replace(async () => {
        await pass(20);
        times += 1;
      });
    },
    time.later,
  );
  const transfer = create();
  const outcome = transfer.start('https://store.test/1', 'file:///persistent/1/1.mp3').then(
    () => 'arrived',
    (error: Error) => error.message.split(':')[0],
  );
  time.after(abortedAt, transfer.abort);
  await time.advance(100);
  expect(await outcome).toBe(told);
  expect(times).toBe(replaced);
});

test('A file is removed also when the last byte of its transfer has just come', async () => {
  const time = createMemoryTime(0);
  const stored = createMemoryFiles(time);
  stored.controls.put('file:///persistent/1/1.mp3', '');
  const { create } = createDownloads(
    stored,
    async ({ replace }) => {
      await new Promise<void>((done) => time.after(20, done));
      await replace(async () => {});
    },
    time.later,
  );
  const seen: string[] = [];
  const note = (what: string) => () => seen.push(what);
  create().start('https://store.test/1', 'file:///persistent/1/1.mp3').then(note('arrived'), note('aborted'));
  time.after(10, async () => {
    const file = await stored.files.resolve('file:///persistent/1/1.mp3');
    if (!file.isFolder) await file.remove().then(note('removed'));
  });
  await time.advance(100);
  expect(seen.toSorted()).toEqual(['aborted', 'removed']);
});
