import { aBookmark } from '../bookmarks/reading';
import { aList, aNumber, aRecord, aText, readOnce } from '../core/reading';
import { aFolder } from '../folders/reading';
import { aBook, aFlagAnswer, aPodcast, aPosition } from '../library/reading';
import { aMessage } from '../messages/reading';
import { listenAnswers } from '../playback/reading';
import { aPlusInfo, secondsAnswers } from '../subscription/reading';
import type { SyncResponseBody } from './types';

type Part<K extends keyof SyncResponseBody> = NonNullable<SyncResponseBody[K]>;

/** There may be thousands. */
export const aToldBook = readOnce(aBook);

/** What the store answers to a synchronization; each of its lists may be missing. */
export const aSyncAnswer = aRecord<SyncResponseBody>(
  {},
  {
    Fetch: aRecord<Part<'Fetch'>>(
      {},
      {
        Books: aList(aToldBook),
        Podcasts: aList(aPodcast),
        Folders: aList(aFolder),
        LastPositions: aList(aPosition),
        Bookmarks: aList(aBookmark),
        Messages: aList(aMessage),
      },
    ),
    Sync: aRecord<Part<'Sync'>>(
      {},
      {
        Listen: listenAnswers,
        PlusSeconds: secondsAnswers,
        Messages: aList(aRecord<{ Id: number; Synced?: boolean }>({ Id: aNumber })),
        Bookmarks: aList(aRecord<{ Uid: string; Synced?: boolean }>({ Uid: aText })),
        ListenedBooks: aList(aFlagAnswer),
        ArchivedBooks: aList(aFlagAnswer),
      },
    ),
    PlusInfo: aPlusInfo,
    UpdateInfo: aRecord(),
  },
);
