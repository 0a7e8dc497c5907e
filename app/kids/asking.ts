import type { FunctionAction } from '../core/tools';
import { isChildSuitableBook } from '../library/queries';
import { enterKidsMode, exitKidsMode } from './switching';
import {
  attemptExitKidsMode,
  initiateKidsModePinSetup,
  kidsModeAskPinSetup,
  kidsModeHandleNoChildSuitableBooks,
} from './creators';

/** The way into kids mode: past the questions that are still open. */
export const askToEnterKidsMode = (): FunctionAction => (dispatch, getState) => {
  const { library, kidsMode } = getState();
  if (!library.books.some(isChildSuitableBook)) return dispatch(kidsModeHandleNoChildSuitableBooks());
  if (!kidsMode.pinSetupAsked) return dispatch(kidsModeAskPinSetup());
  dispatch(kidsMode.pinRequired && !kidsMode.isPinSetup ? initiateKidsModePinSetup() : enterKidsMode());
};

/** The way out: past the PIN, where one guards it. */
export const askToExitKidsMode = (): FunctionAction => (dispatch, getState) => {
  const { pinRequired, isPinSetup } = getState().kidsMode;
  dispatch(pinRequired && isPinSetup ? attemptExitKidsMode() : exitKidsMode());
};
