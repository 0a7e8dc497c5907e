import { expect, it } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import { getLocalPath, getRelativePath } from '../core/paths';
import type { RootState } from '../core/state';
import { downloadFile, downloadImage } from './fileDownloads';

const state = {
  settings: {
    app: { apiEndpoint: 'https://store.test', applicationId: 'app', instanceId: 'phone', appVersion: '1' },
    user: { language: 'de' },
  },
  user: { login: 'mara@quellmoor.test', password: 'geheim' },
} as unknown as RootState;

async function fetchTrack(kept: boolean) {
  const phone = createMemoryPhone();
  phone.test.downloads.serve('https://store.test/File/3?bookId=12', { body: 'sound' });
  const root = phone.files.openRoot();
  await phone.test.advance(0);
  const path = downloadFile(await root, 12, 3, state, phone.downloads.create(), () => kept, phone);
  const ended = path.catch((error: Error) => error.message);
  await phone.test.advance(60_000);
  return { phone, ended: await ended };
}

it('A track lies in its book’s folder, fetched in the listener’s name', async () => {
  const { phone, ended } = await fetchTrack(true);
  expect(ended).toBe('file:///persistent/12/3.mp3');
  expect(phone.test.files.text('file:///persistent/12/3.mp3')).toBe('sound');
  expect(Object.keys(phone.test.downloads.log[0]!.headers).sort()).toEqual([
    'x-ksv-application',
    'x-ksv-device',
    'x-ksv-instance',
    'x-ksv-language',
    'x-ksv-login',
    'x-ksv-password-ext',
  ]);
});

it('A track that is not kept is taken away again', async () => {
  const { phone, ended } = await fetchTrack(false);
  expect(ended).toBe('Download not kept: 5 bytes have arrived.');
  expect(phone.test.files.text('file:///persistent/12/3.mp3')).toBeNull();
});

it('A cover is fetched without a word about the listener', async () => {
  const phone = createMemoryPhone();
  phone.test.downloads.serve('https://covers.test/12.jpg', { body: 'picture\0' });
  const path = downloadImage('12.jpg', 'https://covers.test/12.jpg', state.settings, phone);
  await phone.test.advance(60_000);
  expect(await path).toBe('file:///persistent/Images/12.jpg');
  expect(phone.test.downloads.log[0]!.headers).toEqual({});
});

it('A page that comes in a cover’s place is not kept', async () => {
  const phone = createMemoryPhone();
  phone.test.downloads.serve('https://covers.test/12.jpg', { body: '<html>Moved</html>' });
  const path = downloadImage('12.jpg', 'https://covers.test/12.jpg', state.settings, phone);
  const ended = path.catch((error: Error) => error.message);
  await phone.test.advance(60_000);
  expect(await ended).toBe('Cover not kept: it is no picture.');
  expect(phone.test.files.text('file:///persistent/Images/12.jpg')).toBeNull();
});

it.each([
  [true, '/var/Documents/12/34.mp3', 'cdvfile://localhost/persistent/12/34.mp3', '12/34.mp3'],
  [true, '/elsewhere/34.mp3', '/elsewhere/34.mp3', '/elsewhere/34.mp3'],
  [false, '/var/Documents/12/34.mp3', '/var/Documents/12/34.mp3', '/var/Documents/12/34.mp3'],
  [true, null, null, null],
])('Where paths are parsed (%s), %s is kept in its moving form', (parsePaths, path, local, relative) => {
  const settings = { app: { parsePaths, stripFileProtocol: false, persistentStorageFilePath: '' } };
  expect([getLocalPath(settings, path), getRelativePath(settings, path)]).toEqual([local, relative]);
});
