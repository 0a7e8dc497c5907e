import { expect, test } from 'vitest';
import { activateTokavel } from './account/giftCards';
import { fetchBook } from './catalog/actions';
import { catalogSetSelectedBook } from './catalog/creators';
import { addToWishlist, getSample } from './catalog/requests';
import type { Dispatchable } from './core/tools';
import { hideModal } from './dialogs/actions';
import { confirmUser, openSpeed } from './dialogs/creators';
import { addFolder } from './folders/requests';
import { enterKidsMode } from './kids/switching';
import { navigateToSection, navigateToSubsection } from './navigation/actions';
import { userConfirmUser } from './session/requests';
import { addPlusBookToLibrary } from './subscription/requests';
import { openSignedIn } from './testing/downloads';

const atGiftCards = navigateToSubsection('ACCOUNT', 'TOKAVEL_ACTIVATION');
const cases: readonly {
  readonly what: string;
  readonly path: string;
  readonly asks: readonly Dispatchable[];
  readonly goesOn: readonly Dispatchable[];
  readonly shown: string;
}[] = [
  {
    what: 'a gift card offers several books',
    path: '/Tokavel',
    asks: [atGiftCards, activateTokavel('KARTE-WAHL')],
    goesOn: [enterKidsMode(), navigateToSection('LIBRARY')],
    shown: 'LIBRARY',
  },
  {
    what: 'a gift card has given its book',
    path: '/Tokavel',
    asks: [atGiftCards, activateTokavel('KARTE-EINS')],
    goesOn: [navigateToSection('PLAYER')],
    shown: 'PLAYER',
  },
  {
    what: 'a folder is there',
    path: '/Folders',
    asks: [addFolder('Zoo', [1, 2])],
    goesOn: [enterKidsMode(), navigateToSection('LIBRARY')],
    shown: 'LIBRARY',
  },
  {
    what: 'an address is confirmed',
    path: '/ConfirmUser',
    asks: [navigateToSection('PLAYER'), confirmUser(), userConfirmUser('1234')],
    goesOn: [hideModal(), openSpeed()],
    shown: 'PLAYER MODAL_PLAYER_SPEED',
  },
];

test.each(cases)('told late that $what, whoever has gone on stays there', async (late) => {
  const app = await openSignedIn();
  const shown = () =>
    [app.state.navigation.section, app.state.navigation.subsection, app.state.modal.currentModal]
      .filter(Boolean)
      .join(' ');
  const release = await app.shop.rule(late.path, { hold: true });
  await app.do(...late.asks);
  await app.do(...late.goesOn);
  expect(shown()).toBe(late.shown);
  await release();
  await app.advance(0);
  expect(shown()).toBe(late.shown);
});

test.each([
  ['InWishlist', addToWishlist(21), 21],
  ['IsSample', getSample(18), 18],
  ['IsPlus', addPlusBookToLibrary(17), 17],
] as const)('%s stays true, though the page comes late from before that', async (field, take, id) => {
  const app = await openSignedIn();
  await app.do(catalogSetSelectedBook(id, ''), fetchBook(id));
  const release = await app.shop.rule(`/Book/${id}`, { hold: true });
  await app.do(fetchBook(id));
  await app.do(take);
  await release();
  await app.advance(0);
  expect(app.state.catalog.selectedBook[field]).toBe(true);
});
