import { failureReasons } from '../account/types';
import type { FollowUps } from '../core/rules';
import { libraryExpect } from '../library/actions';
import { navigateToSection, navigateToSubsection, scrollToTop } from '../navigation/actions';
import { errorNotice, INFO, notificationDisplay, spinnerNotice, SUCCESS } from '../notices/actions';
import { expectUnlessRefused } from './expecting';

const activationFailed = () => errorNotice('tokavelActivationFailure', 3000);

export const accountRules: FollowUps = {
  ACTIVATE_TOKAVEL_START: [() => spinnerNotice('tokavelActivationProgress')],
  ACTIVATE_TOKAVEL_SUCCESS: ({
    account: { book, failureReason },
    language: { translations },
    navigation,
  }) => {
    // whoever is elsewhere by now stays there, a child too
    const isAwaited = navigation.subsection?.startsWith('TOKAVEL_');
    if (failureReason === failureReasons.BOOK_MUST_BE_SELECTED)
      return [
        () =>
          notificationDisplay(INFO, 'fas fa-info-circle', null, null, 'tokavelActivationSelectBook', 3000),
        () => isAwaited && navigateToSubsection('ACCOUNT', 'TOKAVEL_COLLECTION'),
        () => isAwaited && scrollToTop('ACCOUNT'),
      ];
    if (failureReason === failureReasons.TOKAVEL_ALREADY_REGISTERED)
      return [activationFailed, () => libraryExpect()]; // the answer that gave its book may have been lost
    if (failureReason) return [activationFailed];
    const { tokavelActivationSuccessStart: start, tokavelActivationSuccessEnd: end } = translations;
    const words = [start, book.Name, end].filter(Boolean).join(' ');
    return [
      () => notificationDisplay(SUCCESS, 'fas fa-check-circle', null, words, null, 3000),
      () => libraryExpect(book.Id),
      () => isAwaited && navigateToSection('LIBRARY'),
    ];
  },
  ACTIVATE_TOKAVEL_FAILURE: (_state, { payload }) => [activationFailed, expectUnlessRefused(payload)],
};
