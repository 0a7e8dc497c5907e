/*
 * Checks how the phone's side of the app handles the back button, addresses that lead outside,
 * windows inside the app and shared files. In each check `phone` is used as the app would use it
 * and `user` does or reports what the person holding it does or gets. What a part returns is set
 * against `see`. Events come later than the calls that cause them, hence the waits between steps.
 */
import type { Check } from './stage';

export const appChecks: readonly Check[] = [
  {
    name: 'One back press calls those who wait for it when it comes',
    parts: [
      async ({ phone, user, wait }) => {
        const calls: string[] = [];
        // On the first press A takes B off and adds C, yet neither is called: B is gone before its
        // turn, and C has to wait for the next press. On the second press `calls` already has two
        // entries after A's push, so C is not added again.
        phone.events.on('backButton', () => {
          calls.push('A');
          stopB();
          if (calls.length === 1) phone.events.on('backButton', () => calls.push('C'));
        });
        const stopB = phone.events.on('backButton', () => calls.push('B'));
        await user.pressBack();
        await wait(300);
        // A copy, because `calls` goes on growing with the second press.
        const first = [...calls];
        await user.pressBack();
        await wait(300);
        return [first, calls];
      },
    ],
    see: [['A'], ['A', 'A', 'C']],
  },
  {
    name: 'Only pages, letters and calls leave the app',
    parts: [
      async ({ phone, user, wait, address, serve }) => {
        for (const page of ['page', 'page?late']) await serve(page, { body: 'A page' });
        // The last one is a bare relative address and is refused as well. `refused` lists each
        // address up to its first question mark, so this one appears as "page".
        const scripts = ['javascript:document.title="?"', 'data:text/html,<script>1</script>', 'page?key=1'];
        for (const wrong of [...scripts, 'blob:https://a.test/1', 'file:///persistent/a.json', ''])
          phone.browser.open(wrong);
        await wait(300);
        const before = await user.opened();
        phone.browser.open(address('page'));
        phone.browser.open('mailto:help@store.test?subject=Hello');
        // An address may also be a promise; this one is known 300 ms after the call.
        phone.browser.open(wait(300).then(() => address('page?late')));
        let opened: readonly string[] = [];
        // Asks up to 600 times, 100 ms apart, which is about a minute, and stops as soon as three
        // are open.
        for (let beat = 0; beat < 600 && opened.length < 3; beat += 1) {
          await wait(100);
          opened = await user.opened();
        }
        // Sorted, because the order in which they open is not part of the check.
        const names = opened.map((one) => one.replace(address(''), '')).toSorted();
        return { before, opened: names, refused: await user.refused() };
      },
    ],
    see: {
      before: [],
      opened: ['mailto:help@store.test?subject=Hello', 'page', 'page?late'],
      refused: [
        'javascript:document.title="',
        'data:text/html,<script>1</script>',
        'page',
        'blob:https://a.test/1',
        'file:///persistent/a.json',
        '',
      ],
    },
  },
  {
    name: 'A window inside the app tells its pages and its end once, whoever closes it',
    parts: [
      async ({ phone, user, wait, ownAddress }) => {
        const told: string[] = [];
        const open = () => {
          const shown = phone.windows.open(
            ownAddress('icons/app.svg?sso=1'),
            'closebuttoncaption=Back, please',
          );
          shown.on('loadStop', (page) => told.push(page.address.replace(ownAddress(''), '')));
          shown.on('exit', () => told.push('exit'));
          return shown;
        };
        phone.events.on('backButton', () => told.push('back'));
        const first = open();
        await wait(500);
        await user.goOn(ownAddress('icons/app-192.png?order=2'));
        await wait(500);
        await user.closeWindow();
        // The user has closed this window already, so the app's own call must not tell a second
        // "exit".
        first.close();
        await wait(300);
        const second = open();
        await wait(500);
        second.close();
        second.close();
        // Stands before the second "exit" in `see`: `close` returns first and the end is told
        // later, once for both calls.
        told.push('closed');
        await wait(300);
        await user.pressBack();
        await wait(300);
        return told;
      },
    ],
    see: [
      'icons/app.svg?sso=1',
      'icons/app-192.png?order=2',
      'exit',
      'icons/app.svg?sso=1',
      'closed',
      'exit',
      'back',
    ],
  },
  {
    name: 'A shared file may be deleted as soon as it counts as shared',
    parts: [
      async ({ phone, user, wait }) => {
        const file = await (await phone.files.openRoot()).file('Lesezeichen.txt', true);
        const text = 'Schöne Stelle\n'.repeat(10_000);
        await file.write(text);
        const share = { message: 'My bookmarks', subject: 'Bookmarks' };
        const shared = await phone.share.shareFiles({ ...share, files: [file.address] });
        // Removed the moment sharing has succeeded. The receiver must still get all 140,000
        // characters, and the second try, with the file gone, must give false and deliver nothing.
        await file.remove();
        const missing = await phone.share.shareFiles({ ...share, files: [file.address] });
        await wait(1000);
        return [shared, missing, (await user.received()).map((one) => one === text)];
      },
    ],
    see: [true, false, [true]],
  },
];
