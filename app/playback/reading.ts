import { aList, aNumber, aRecord, aText } from '../core/reading';
import { aBookCard } from '../server/blocks';
import { secondsAnswers } from '../subscription/reading';
import type {
  BookListenedReply,
  ListenedCategory,
  ListensReply,
  PlaylistEpisode,
  SyncedListen,
} from './types';

export const listenAnswers = aList(aRecord<SyncedListen>({ Uid: aText }));
export const aListensReply = aRecord<ListensReply>(
  {},
  { Listens: listenAnswers, PlusSeconds: secondsAnswers },
);

const aCategory = aRecord<ListenedCategory>({ Books: aList(aBookCard) }, { Name: aText });
export const aBookListenedReply = aRecord<BookListenedReply>(
  {},
  { Book: aRecord({ Id: aNumber }), Categories: aList(aCategory) },
);

const aPlaylistEpisode = aRecord<PlaylistEpisode>(
  { Id: aNumber, PodcastId: aNumber },
  { Name: aText, Podcast: aText, Author: aText, ImageUrl: aText, Duration: aNumber, LastPosition: aNumber },
);
export const aPlaylist = aRecord<{ Episodes: readonly PlaylistEpisode[] }>({
  Episodes: aList(aPlaylistEpisode),
});
/** Without an address nothing can be played. */
export const aPlayAddress = aRecord<{ PlayUrl: string }>({ PlayUrl: (value) => aText(value) || undefined });
