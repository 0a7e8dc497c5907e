/*
 * Loads what `serve` offers into a stored file and checks the file, the error and what the server
 * was asked for. A transfer is first created and then started, so it can be aborted before, during
 * or after its run; `start` gives the stored file or fails with a numbered error. `outcome` makes
 * either a plain value that fits into `see`. Where a transfer is to be caught halfway, the track
 * is served over a second and the test steps in after half of it.
 */
import type { Files, StoredFile, TransferError } from '../index';
import { outcome, type Check } from './stage';

/**
 * 18 × 20,000 = 360,000 characters, all ASCII, so the length is also the size in bytes that the
 * first check expects.
 */
const track = 'bytes of a track, '.repeat(20_000);

/**
 * Transfers need a file that is there already, so folder and file are created here. The addresses
 * written out in the checks rely on these two names.
 */
async function emptyFile(files: Files): Promise<StoredFile> {
  const folder = await (await files.openRoot()).folder('12', true);
  return folder.file('34.mp3', true);
}

const read = async (file: StoredFile) => (await file.open()).text();

export const downloadChecks: readonly Check[] = [
  {
    name: 'A track arrives whole, asked for with the given headers alone',
    parts: [
      async ({ phone, address, serve, requests }) => {
        await serve('track', { body: track });
        const file = await emptyFile(phone.files);
        const loaded = await phone.downloads
          .create()
          .start(address('track'), file.address, { 'X-Track': '34', 'x-name': 'Kröger' });
        const [headers = {}] = await requests('track');
        // Headers that a browser adds by itself differ, so just those are kept that the app has
        // set or that could tell who asks. The names arrive in lower case.
        const own = Object.keys(headers)
          .filter((name) => /^x-|cookie|authorization|referer/.test(name))
          .sort();
        return [
          loaded.address,
          (await loaded.open()).size,
          (await read(loaded)) === track,
          own,
          headers['x-track'],
        ];
      },
    ],
    see: ['file:///persistent/12/34.mp3', track.length, true, ['x-name', 'x-track'], '34'],
  },
  {
    name: 'A refusal or a broken connection leaves the file as it was',
    parts: [
      async ({ phone, address, serve }) => {
        const file = await emptyFile(phone.files);
        // Known content, so that a failed transfer that had emptied or begun to overwrite the file
        // would show at the end.
        await file.write('before');
        await serve('cut', { body: track, cut: true });
        await serve('file', { body: track });
        for (const status of [401, 404, 500]) await serve(`${status}`, { status, body: track });
        const fail = async (path: string, target = file.address, headers = {}) => {
          const transfer = phone.downloads.create();
          const error = await transfer.start(address(path), target, headers).then(
            () => null,
            (error: TransferError) => error,
          );
          // For "cut" the status is left out of the comparison and true stands in its place. Had a
          // transfer succeeded, both entries would be undefined and the check would fail.
          return [error?.code, path === 'cut' || error?.httpStatus];
        };
        // One after the other on the same file, which is read last. "Łódź" has letters beyond
        // Latin-1, which a header cannot carry, unlike the ö in the check above. The last two
        // targets are a file that does not exist and a folder; neither is created.
        return [
          await fail('401'),
          await fail('404'),
          await fail('500'),
          await fail('cut'),
          await fail('file', file.address, { 'x-name': 'Łódź' }),
          await fail('file', 'file:///persistent/12/35.mp3'),
          await fail('file', 'file:///persistent/12/'),
          await read(file),
        ];
      },
    ],
    see: [[1, 401], [1, 404], [1, 500], [19, true], [19, null], [2, null], [2, null], 'before'],
  },
  {
    name: 'An aborted transfer fails once and later, and its file can be removed at once',
    parts: [
      async ({ phone, address, serve, wait }) => {
        await serve('track', { body: track, ms: 1000 });
        const seen: unknown[] = [];
        const file = await emptyFile(phone.files);
        const transfer = phone.downloads.create();
        const ended = outcome(transfer.start(address('track'), file.address)).then((code) => seen.push(code));
        await wait(500);
        transfer.abort();
        transfer.abort();
        // Noted right after both aborts. As `see` has "aborted" before a single 20, the failure
        // must come later and just once.
        seen.push('aborted');
        const removed = await outcome(file.remove());
        await ended;
        // Longer than the rest of the answer would take, so a late write that brought the file
        // back would be found.
        await wait(1000);
        return [seen, removed, await outcome(phone.files.resolve(file.address))];
      },
    ],
    see: [['aborted', 20], 'done', 1],
  },
  {
    name: 'Removing a file ends the transfer into it',
    parts: [
      async ({ phone, address, serve, wait }) => {
        await serve('track', { body: track, ms: 1000 });
        const file = await emptyFile(phone.files);
        const ended = outcome(phone.downloads.create().start(address('track'), file.address));
        await wait(500);
        // Nobody calls `abort` here; the removal alone must end the transfer, with the same code
        // 20.
        await file.remove();
        await wait(1000);
        return [await ended, await outcome(phone.files.resolve(file.address))];
      },
    ],
    see: [20, 1],
  },
  {
    name: 'A transfer aborted before its start asks for nothing; after its end nothing happens',
    parts: [
      async ({ phone, address, serve, requests, wait }) => {
        await serve('unwanted', { body: track });
        const file = await emptyFile(phone.files);
        const early = phone.downloads.create();
        early.abort();
        const code = await outcome(early.start(address('unwanted'), file.address));
        // Counted before the second transfer, which asks for the same address.
        const asked = (await requests('unwanted')).length;
        const late = phone.downloads.create();
        await late.start(address('unwanted'), file.address);
        // The transfer has ended, so this must leave the loaded file whole.
        late.abort();
        await wait(50);
        return [code, asked, (await read(file)) === track];
      },
    ],
    see: [20, 0, true],
  },
];
