/*
 * Answers the request in which a phone reports its changes and fetches its library at once. The
 * report is written to the account first and the reply built from the result, so a phone gets its
 * own changes back in the same answer.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { bookmarksFor, takeBookmarks } from './bookmarks.ts';
import { libraryBook, listed } from './books.ts';
import { bookmark, id, listened, localMinute, marks, messageDates, uid } from './forms.ts';
import { takeMarks } from './library.ts';
import { plusInfo, positionsOf, takeListening } from './listening.ts';
import { takeMessageDates, toMessage } from './messages.ts';
import { libraryPodcast } from './podcasts.ts';
import { read, signedIn, view, type Env } from './store.ts';

/**
 * The empty tuple for `Books` accepts nothing but `[]`. A request that breaks the form is refused
 * whole, before anything is taken.
 */
const request = z.object({
  Fetch: z.object({
    Messages: z.array(z.object({ Id: id })),
    Bookmarks: z.array(z.object({ Uid: uid, Deleted: localMinute.optional() })),
    Books: z.tuple([]),
    IncludeFilesForArchived: z.boolean(),
  }),
  Sync: z.object({
    Listen: listened,
    Messages: z.array(messageDates),
    Bookmarks: z.array(bookmark),
    ListenedBooks: marks,
    ArchivedBooks: marks,
  }),
});

export const synchronization = new Hono<Env>().post('/Synchronization', async (c) => {
  const account = signedIn(c);
  const { Fetch, Sync } = await read(c, request);

  const { Listens, PlusSeconds } = takeListening(c, account, Sync.Listen);
  const confirmed = {
    Listen: Listens,
    PlusSeconds,
    Messages: takeMessageDates(account, Sync.Messages),
    Bookmarks: takeBookmarks(account, Sync.Bookmarks),
    ListenedBooks: takeMarks(account, 'Listened', Sync.ListenedBooks),
    ArchivedBooks: takeMarks(account, 'Archived', Sync.ArchivedBooks),
  };

  const seen = view(c);
  // Messages that the phone names as read are not sent to it again.
  const readThere = new Set(Fetch.Messages.map(({ Id }) => Id));
  return c.json({
    Fetch: {
      Books: [...account.library].flatMap(([bookId, owned]) => {
        // A book that is no longer listed is left out of the reply, but stays in the library.
        const book = listed(seen, bookId);
        // Archived books come without their tracks unless the phone asks for them.
        const withFiles = !owned.Archived || Fetch.IncludeFilesForArchived;
        return book ? [libraryBook(book, owned, withFiles, seen)] : [];
      }),
      Podcasts: [...account.podcasts].map(([podcastId, since]) => libraryPodcast(podcastId, since, seen)),
      Folders: account.folders,
      LastPositions: positionsOf(account),
      Bookmarks: bookmarksFor(account, [...Fetch.Bookmarks, ...Sync.Bookmarks]),
      Messages: account.messages
        .filter(({ Id }) => !readThere.has(Id))
        .map((message) => toMessage(message, seen)),
    },
    Sync: confirmed,
    PlusInfo: plusInfo(account, seen.now),
    UpdateInfo: { IsNewer: account.IsNewer },
  });
});
