import { action, request } from '../core/actions';
import { aList, aNumber, aRecord, aText } from '../core/reading';
import type { OfferedBook, TokavelActivationReply } from './types';

declare module '../core/actions' {
  interface Actions {
    SET_TOKAVEL_CODE: { readonly code: string };
    CLEAR_TOKAVEL_CODE: undefined;
    CLEAR_TOKAVEL_FAILURE_REASON: undefined;
    ACTIVATE_TOKAVEL_START: undefined;
    ACTIVATE_TOKAVEL_SUCCESS: TokavelActivationReply;
    ACTIVATE_TOKAVEL_FAILURE: Failure;
  }
  interface RequestBodies {
    ACTIVATE_TOKAVEL_SUCCESS: { readonly Code: string };
  }
}

export const setTokavelCode = (code: string) => action('SET_TOKAVEL_CODE', { code });
export const clearTokavelCode = () => action('CLEAR_TOKAVEL_CODE');
export const clearTokavelFailureReason = () => action('CLEAR_TOKAVEL_FAILURE_REASON');

const anOffer = aRecord<OfferedBook>({ Id: aNumber }, { Name: aText, Info: aText, ImageUrl: aText });

/** Redeems a gift card; of one that offers several books, for the chosen one. */
export const activateTokavel = (Code: string, BookId?: number) =>
  request('ACTIVATE_TOKAVEL', {
    url: '/Tokavel',
    method: 'post',
    body: { Code, ...(BookId && { BookId }) },
    read: aRecord<TokavelActivationReply>(
      {},
      { FailureReason: aText, Book: aRecord({}, { Id: aNumber, Name: aText }), Books: aList(anOffer) },
    ),
  });
