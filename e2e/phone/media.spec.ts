/*
 * Tests the phone's media player and its remote controls inside a real page. The first test stores
 * a long track and seeks in it after a long pause, noting the callbacks in the order they come.
 * The second catches the handlers that the page gives to the browser's media session and calls
 * them itself.
 */
import { expect, test } from './test';

test('a stored book plays on after a seek that comes long after the last request', async ({
  page,
  store,
  openPhone,
}) => {
  store.serve('track', { sound: 90 * 60 });
  await openPhone(page);
  const told = await page.evaluate(async (source) => {
    const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
    const folder = await (await window.phone.files.openRoot()).folder('12', true);
    const file = await folder.file('34.mp3', true);
    await window.phone.downloads.create().start(source, file.address);
    const told: unknown[] = [];
    // The end, error and status callbacks write into one list, so an unexpected end or error would
    // show up in the comparison.
    const tell = (what: unknown) => told.push(what);
    const media = window.phone.media.create(
      file.address,
      () => tell('end'),
      () => tell('error'),
      tell,
    );
    media.play({ playWhileLocked: true });
    await wait(75_000);
    // Seeking takes milliseconds while `_position` is in seconds: 89 minutes are 5,340,000 here,
    // and three seconds later the position must be past 5,341.
    media.seekTo(89 * 60_000);
    await wait(3000);
    return [...told, media._position > 89 * 60 + 1, Math.round(media.getDuration())];
  }, `${store.address}/track`);
  expect(told).toEqual(['running', 'seeked', true, 90 * 60]);
});

test('each button outside the app gives its command once', async ({ page, openPhone }) => {
  // No run can press the keys of a phone's lock screen, so the handlers given to the browser are called.
  await page.addInitScript(() => {
    // Set before the page's own scripts run, or their handlers would go to the browser unseen.
    const handlers: Record<string, MediaSessionActionHandler | null> = {};
    Object.assign(window, { handlers });
    navigator.mediaSession.setActionHandler = (action, handler) => {
      handlers[action] = handler;
    };
  });
  await openPhone(page);
  const [commands, shown] = await page.evaluate(async () => {
    const { handlers } = window as unknown as { handlers: Record<string, () => void> };
    const commands: unknown[] = [];
    window.phone.bridge.exec((command) => commands.push(command), null, 'RemoteControls', 'setCallback', []);
    for (const press of Object.values(handlers)) press();
    const info = ['Album', 'Artist', 'Song', 'file:///persistent/Images/1.jpg', 5, 60, 30, true];
    window.phone.bridge.exec(null, null, 'RemoteControls', 'setAudioInfo', info);
    const { metadata, playbackState } = navigator.mediaSession;
    const { title, artist, album, artwork } = metadata!;
    return [commands, [title, artist, album, new URL(artwork[0]!.src).pathname, playbackState]];
  });
  // Sorted, since the order in which the handlers were registered does not matter; a command given
  // twice would still lengthen the list.
  expect(commands.toSorted()).toEqual(['NEXT', 'PAUSE', 'PLAY', 'PREV', 'REDO', 'STOP', 'UNDO']);
  expect(shown).toEqual(['Song', 'Artist', 'Album', '/stored/persistent/Images/1.jpg', 'playing']);
});
