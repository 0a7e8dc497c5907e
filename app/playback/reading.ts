import { aList, aNumber, aRecord, aText } from '../core/reading';
import { secondsAnswers } from '../subscription/reading';
import type { BookListenedReply, ListenedCategory, ListensReply, SyncedListen } from './types';

export const listenAnswers = aList(aRecord<SyncedListen>({ Uid: aText }));
export const aListensReply = aRecord<ListensReply>(
  {},
  { Listens: listenAnswers, PlusSeconds: secondsAnswers },
);

const aCategory = aRecord<ListenedCategory>({ Books: aList(aRecord({ Id: aNumber })) }, { Name: aText });
export const aBookListenedReply = aRecord<BookListenedReply>(
  {},
  { Book: aRecord({ Id: aNumber }), Categories: aList(aCategory) },
);
