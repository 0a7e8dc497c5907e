import type { FunctionAction } from '../core/tools';
import { prepare } from '../core/remembered';
import { librarySetFoundBooks } from '../library/actions';
import { findMatching } from '../library/lists/searching';
import { scrollToTop } from '../navigation/actions';

const FRAME = 20; // ms

/** Looks for what has been typed, in short steps, so that the letter itself is seen at once. */
export const searchLibrary =
  (query: string): FunctionAction =>
  (dispatch, getState, { phone: { clock } }) => {
    const next = (step: () => void) =>
      clock.after(FRAME, () => {
        if (getState().library.search.query === query) step(); // nobody has typed on
      });
    next(() => {
      prepare(findMatching, getState().library, query);
      next(() => {
        dispatch(librarySetFoundBooks(query));
        dispatch(scrollToTop('LIBRARY'));
      });
    });
  };
