/*
 * Calls the merge directly, without a store or a phone, on a small known library and a made-up
 * answer of the store. The table of book cases shares one known book whose two tracks of length 20
 * are downloaded, and a further test covers podcasts. Both start from an input in which nothing is
 * known or told.
 */
import { expect, test } from 'vitest';
import { aBook } from '../../testing/books';
import type { BookRecord, PodcastRecord } from '../types';
import { mergeBooksAndPodcasts, type MergeInput } from './merging';

const nothing: MergeInput = {
  books: [],
  podcasts: [],
  serverBooks: [],
  serverPodcasts: [],
  delayedFiles: {},
  archivedBooks: [],
  listenedBooks: [],
  archivedSinceSync: [],
  listenedSinceSync: [],
  booksPosition: [],
  mergeArchived: false,
};

/** A book as the store tells it, with tracks of these lengths. */
const told = (lengths: readonly number[], more: Partial<BookRecord> = {}): BookRecord => ({
  Id: 1,
  Name: 'Book 1',
  Files: aBook(1, lengths).Files!.map(({ Id, Name, Size, Length }) => ({ Id, Name, Size, Length })),
  ...more,
});
/**
 * A Date object is truthy even at time zero, so mergeMark sees a mark that still waits to be
 * confirmed.
 */
const date = new Date(0);

// A row gives a name, changes to the known book, the told book and what must come out. With the
// archived row the told empty list is ignored because mergeArchived is false, so the downloaded
// length stays 20 + 20 = 40.
test.each<[string, Partial<BookRecord>, BookRecord, object]>([
  ['a track of another length', {}, told([20, 30]), { Files: [{ Downloaded: true }, { Downloaded: false }] }],
  ['a track in front', {}, told([20, 20, 20]), { TotalLength: 60, DownloadedLength: 40 }],
  ['no tracks of a book in the archive', {}, told([], { Archived: true }), { DownloadedLength: 40 }],
  [
    'the mark that it has not taken yet',
    { Archived: true, ArchivedDate: date, Listened: true, ListenedDate: date },
    told([20, 20], { Archived: false, Listened: false }),
    { Archived: true, ArchivedDate: date, Listened: true, ListenedDate: date },
  ],
  ['a preview as bought', { IsSample: true }, told([20, 20]), { IsSample: undefined }],
  ['the end of the subscription', { IsPlus: true }, told([20, 20]), { IsPlus: undefined }],
  [
    'another cover',
    { ImageUrl: '/a', ImagePath: '/1.jpg', ImageLocalPath: '/1.jpg', Color: '#abc' },
    told([20, 20], { ImageUrl: '/b' }),
    { ImageUrl: '/b', ImagePath: null, ImageLocalPath: '/1.jpg', Color: null },
  ],
])('When the store tells %s, the book follows and keeps its downloads', (_name, fields, now, expected) => {
  // Empty people match a told book that names none, since keepPeople takes a missing list as an
  // empty one.
  const book = aBook(1, [20, 20], { Authors: [], Narrators: [], ...fields });
  const { books, removedFilesFromBooks } = mergeBooksAndPodcasts({
    ...nothing,
    books: [book],
    serverBooks: [now],
  });
  // Matching an array checks its length too, so the book may be neither doubled nor dropped.
  expect(books).toMatchObject([expected]);
  expect(removedFilesFromBooks).toEqual([]);
});

test('Podcasts come and go with the subscription, and one that stays loses nothing it does not have to', () => {
  const podcast = (Id: number, more: Partial<PodcastRecord> = {}): PodcastRecord => ({
    Id,
    Name: 'Funk',
    ...more,
  });
  const { podcasts } = mergeBooksAndPodcasts({
    ...nothing,
    podcasts: [podcast(1), podcast(2, { ImageUrl: '/a', ImagePath: '/P2.jpg', Episodes: [{ Id: 5 }] })],
    serverPodcasts: [podcast(3), podcast(2, { ImageUrl: '/a', NewEpisodeCount: 4 })],
  });
  // Kept podcasts come before new ones: 1 is no longer told and goes, 2 keeps its cover and
  // episodes, 3 gets zero counts by default.
  expect(podcasts).toMatchObject([
    { Id: 2, ImagePath: '/P2.jpg', NewEpisodeCount: 4, Episodes: [{ Id: 5 }] },
    { Id: 3, NewEpisodeCount: 0, RemainingLength: 0 },
  ]);
});
