import { expect, test } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import { historySetLastPosition } from '../history/actions';
import { enterKidsMode } from '../kids/switching';
import { librarySetState } from '../library/actions';
import { openApp } from '../testing/openApp';

const suitable = { ChildSuitable: true, TotalLength: 60, DownloadedLength: 60 };

test.each([
  { who: 'a listener', press: 'play', book: {}, section: 'PLAYER', resumed: true },
  { who: 'a listener', press: 'catalog', book: {}, section: 'CATALOG', resumed: false },
  { who: 'a child', press: 'play', book: suitable, section: 'PLAYER', resumed: true },
  { who: 'a child', press: 'play', book: {}, section: 'PLAYER', resumed: false },
  { who: 'a child', press: 'catalog', book: suitable, section: 'LIBRARY', resumed: false },
  { who: 'a listener', press: 'toString', book: {}, section: 'LIBRARY', resumed: false },
])('$who who presses "$press" on the home screen gets $section', async ({ who, press, book, ...then }) => {
  const phone = createMemoryPhone();
  phone.test.set.quickActions = true;
  const app = await openApp({ phone });
  expect(phone.test.seen.quickActions).toEqual([
    { type: 'play', title: 'Weiterhören', icon: 'Play' },
    { type: 'catalog', title: 'Hörbuch finden', icon: 'Search' },
  ]);
  await app.do(librarySetState({ books: [{ Id: 7, ...book }] }), historySetLastPosition(7, 1, 0));
  if (who === 'a child') await app.do(enterKidsMode());
  phone.test.pressQuickAction(press);
  await app.advance(0);
  expect(app.state.navigation.section).toBe(then.section);
  const resumed = app.application.tools.actionLog.some(({ type }) => type === 'PLAYER_COMMAND_RESUME_BOOK');
  expect(resumed).toBe(then.resumed);
});
