import { commandHandler } from '../core/commands';
import { BOOKS } from '../core/fileNames';
import type { Handler } from '../core/tools';
import { openAppRating } from '../dialogs/creators';
import { getListenedFilesCount } from '../history/queries';
import { synchronize } from '../synchronization/actions';
import { appSetBooksJsonEmpty } from './actions';
import { watchReturns } from './returning';

/** So many tracks must have been heard before the app asks to be rated. */
export const MIN_FILES_TO_ASK = 5;

const commands = commandHandler('app', {
  RATE_APP: (_payload, { dispatch, getState }, { phone }) => {
    const { settings, history, kidsMode } = getState();
    const { rated, canAskForRatingOn } = settings.user;
    if (kidsMode.isActive || rated || (canAskForRatingOn && canAskForRatingOn.getTime() > phone.clock.now()))
      return;
    if (getListenedFilesCount(history, MIN_FILES_TO_ASK) >= MIN_FILES_TO_ASK) dispatch(openAppRating());
  },

  CHECK_BOOKS_JSON_AND_SYNCHRONIZE: async (_payload, { dispatch, getState }, { saving }) => {
    const { booksJsonIsEmpty } = getState().app;
    const books = await saving.load(BOOKS).catch(() => null);
    const isEmpty = !Array.isArray(books) || !books.length;
    if (isEmpty || booksJsonIsEmpty) dispatch(appSetBooksJsonEmpty(isEmpty));
    dispatch(synchronize());
  },
});

export const appMiddleware: Handler = (store, tools) => {
  watchReturns(store, tools);
  return commands(store, tools);
};
