import type { Cases } from '../core/slice';
import { failureReasons, type AccountState, type GiftCard } from './types';

export const noGiftCard: GiftCard = {
  code: '',
  activating: false,
  book: {},
  tokavelCollection: [],
  failureReason: null,
};

export const giftCardCases: Cases<AccountState> = {
  ACTIVATE_TOKAVEL_START: (account) => ({ ...account, activating: true }),
  ACTIVATE_TOKAVEL_SUCCESS: (account, { payload, meta }) => {
    const { Success, FailureReason, Book = {}, Books = [] } = payload;
    const failureReason = Success ? null : FailureReason || failureReasons.UNKNOWN_ERROR;
    const isChoice = failureReason === failureReasons.BOOK_MUST_BE_SELECTED;
    return {
      ...account,
      code: (isChoice && meta?.body?.Code) || account.code, // the next card's may have been typed meanwhile
      activating: false,
      book: Book,
      tokavelCollection: isChoice ? Books : [],
      failureReason,
    };
  },
  ACTIVATE_TOKAVEL_FAILURE: (account) => ({ ...account, activating: false }),
  SET_TOKAVEL_CODE: (account, { payload: { code } }) => ({ ...account, code: code.toUpperCase() }),
  CLEAR_TOKAVEL_CODE: (account) => ({ ...account, code: '', failureReason: null }),
  CLEAR_TOKAVEL_FAILURE_REASON: (account) => ({ ...account, failureReason: null }),
};
