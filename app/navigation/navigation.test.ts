import { expect, test } from 'vitest';
import { catalogSetSelectedBook, catalogSetSelectedCategory } from '../catalog/creators';
import { openUserLogout } from '../dialogs/creators';
import { userLogin } from '../session/actions';
import { userLogout } from '../session/creators';
import { openApp, type OpenApp } from '../testing/openApp';
import {
  navigateToSection,
  navigateToSubsection,
  navigationSetHeader,
  navigationSetHeaderSearch,
  scrollToTop,
} from './actions';

const screen = ({ state }: OpenApp) => [state.navigation.section, state.navigation.subsection];

test('the app opens in the section that was chosen last; signing in and out leads elsewhere', async () => {
  let app = await openApp();
  expect(screen(app)).toEqual(['LIBRARY', undefined]);
  await app.do(navigateToSection('ACCOUNT'), navigateToSubsection('ACCOUNT', 'REGISTRATION'));
  expect(screen(app)).toEqual(['ACCOUNT', 'REGISTRATION']);
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  expect(screen(app)).toEqual(['LIBRARY', undefined]);

  app = await app.restart();
  expect(screen(app)).toEqual(['ACCOUNT', undefined]);
  await app.do(navigateToSection('PLAYER'), navigationSetHeader({ title: 'Player' }));
  await app.do(navigationSetHeaderSearch(), openUserLogout(), userLogout());
  await app.advance(1000);
  expect(app.state.navigation).toEqual({
    section: 'ACCOUNT',
    title: { title: 'Player' },
    scrollBackTo: {},
  });
  expect(app.state.modal.currentModal).toBeNull();
});

test('a link into the catalog opens its page; one of an unknown kind opens none', async () => {
  const app = await openApp();
  await app.do(catalogSetSelectedBook(7, 'Ebbe'));
  expect(screen(app)).toEqual(['CATALOG', 'BOOK_DETAIL']);
  await app.do(catalogSetSelectedCategory(3, 'Meer', '/Genre/3', 'Category'));
  expect(screen(app)).toEqual(['CATALOG', 'GENRE']);
  for (const type of ['Banner', 'constructor']) {
    await app.do(catalogSetSelectedCategory(3, 'Meer', undefined, type));
    expect(screen(app)).toEqual(['CATALOG', 'GENRE']);
  }
});

test('each wish to see the top is a new one', async () => {
  const app = await openApp();
  await app.do(scrollToTop('LIBRARY'));
  const { scrollBackTo } = app.state.navigation;
  await app.do(scrollToTop('LIBRARY'));
  expect(app.state.navigation.scrollBackTo).not.toBe(scrollBackTo);
});
