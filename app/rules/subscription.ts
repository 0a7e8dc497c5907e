import type { FollowUps } from '../core/rules';
import { libraryExpect } from '../library/actions';
import { errorNotice, spinnerNotice, successNotice } from '../notices/actions';
import { synchronizeLater } from '../synchronization/actions';
import { fetchBookAgain } from './catalog';
import { expectUnlessRefused } from './expecting';

const addingFailed = () => errorNotice('accountPlusAddingBookFailure', 5000);
const removingFailed = () => errorNotice('accountPlusRemovingBookFailure', 5000);

export const subscriptionRules: FollowUps = {
  ADD_PLUS_BOOK_TO_LIBRARY_START: [() => spinnerNotice('accountPlusAddingBookProgress')],
  ADD_PLUS_BOOK_TO_LIBRARY_SUCCESS: ({ plus }, { meta }) =>
    plus.addingBookSucceeded
      ? [
          () => successNotice('accountPlusAddingBookSuccess'),
          () => libraryExpect(meta?.body?.BookId, 'PLUS'),
          fetchBookAgain(meta?.body?.BookId),
        ]
      : [addingFailed],
  ADD_PLUS_BOOK_TO_LIBRARY_FAILURE: (_state, { payload }) => [addingFailed, expectUnlessRefused(payload)],

  REMOVE_PLUS_BOOK_FROM_LIBRARY_START: [() => spinnerNotice('accountPlusRemovingBookProgress')],
  REMOVE_PLUS_BOOK_FROM_LIBRARY_SUCCESS: ({ plus }, { meta }) =>
    plus.removingBookSucceeded
      ? [
          () => successNotice('accountPlusRemovingBookSuccess'),
          () => synchronizeLater(3000),
          fetchBookAgain(meta?.body?.BookId),
        ]
      : [removingFailed],
  REMOVE_PLUS_BOOK_FROM_LIBRARY_FAILURE: [removingFailed],
};
