import type { FollowUps } from '../core/rules';
import { errorNotice, spinnerNotice, successNotice } from '../notices/actions';
import { synchronizeLater } from '../synchronization/actions';

const addingFailed = () => errorNotice('accountPlusAddingBookFailure', 5000);
const removingFailed = () => errorNotice('accountPlusRemovingBookFailure', 5000);

export const subscriptionRules: FollowUps = {
  ADD_PLUS_BOOK_TO_LIBRARY_START: [() => spinnerNotice('accountPlusAddingBookProgress')],
  ADD_PLUS_BOOK_TO_LIBRARY_SUCCESS: ({ plus }) =>
    plus.addingBookSucceeded
      ? [() => successNotice('accountPlusAddingBookSuccess'), () => synchronizeLater(5000)]
      : [addingFailed],
  ADD_PLUS_BOOK_TO_LIBRARY_FAILURE: [addingFailed],

  REMOVE_PLUS_BOOK_FROM_LIBRARY_START: [() => spinnerNotice('accountPlusRemovingBookProgress')],
  REMOVE_PLUS_BOOK_FROM_LIBRARY_SUCCESS: ({ plus }) =>
    plus.removingBookSucceeded
      ? [() => successNotice('accountPlusRemovingBookSuccess'), () => synchronizeLater(3000)]
      : [removingFailed],
  REMOVE_PLUS_BOOK_FROM_LIBRARY_FAILURE: [removingFailed],
};
