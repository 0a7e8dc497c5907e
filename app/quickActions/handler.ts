import { commandHandler } from '../core/commands';
import type { StoreAccess } from '../core/tools';
import { findBook, isChildSuitableBook } from '../library/queries';
import { navigateToSection } from '../navigation/actions';
import { playerCommandResumeBook } from '../playback/actions';

/** Kids mode offers no way to the catalog, and only its own books. */
function act(type: string, { dispatch, getState }: StoreAccess): void {
  const { history, kidsMode, library, player } = getState();
  if (type === 'catalog' && !kidsMode.isActive) dispatch(navigateToSection('CATALOG'));
  if (type !== 'play') return;
  const book = findBook(library, history.lastBookId);
  if (!player.playing && book && (!kidsMode.isActive || isChildSuitableBook(book)))
    dispatch(playerCommandResumeBook(book.Id));
  dispatch(navigateToSection('PLAYER'));
}

export const threeDeeMiddleware = commandHandler('threeDee', {
  INITIALIZE_3D_TOUCH: (_payload, store, { phone: { quickActions } }) =>
    quickActions.whenAvailable(() => {
      const { translations: texts } = store.getState().language;
      quickActions.set([
        { type: 'play', title: texts.threeDeeMenuPlayerTitle, icon: 'Play' },
        { type: 'catalog', title: texts.threeDeeMenuCatalogTitle, icon: 'Search' },
      ]);
      quickActions.onPress((type) => act(type, store));
    }),
});
