import { expect, test } from 'vitest';
import type { Dispatchable } from '../../core/tools';
import type { DownloaderState } from '../../downloads/types';
import type { BookRecord } from '../../library/types';
import { aBook } from '../../testing/books';
import { texts } from '../../words/texts/en';
import { getBookDetailMenuSections } from './bookMenus';

const TRACK = 1_056_000; // seconds, and as many bytes: a little over a MB
const downloader = { bookQueue: [{ bookId: 7, fileId: 1, addToFront: false }] } as unknown as DownloaderState;

/** The buttons of a book's own menu, and what the one with this title sends. */
function openMenu(book: BookRecord) {
  const sent: Dispatchable[] = [];
  const edition = { enableReviews: true, enableSharing: true };
  const { sections } = getBookDetailMenuSections(book, [], edition, downloader, 7, false, texts, (action) =>
    sent.push(action),
  );
  const buttons = sections.flatMap((section) => section.buttons);
  return {
    titles: buttons.map(({ title }) => title),
    choose(start: string) {
      buttons.find(({ title }) => title.startsWith(start))!.onClick();
      return sent.map((action) => ('type' in action ? action : undefined));
    },
  };
}

const heard = (book: BookRecord, ...tracks: number[]): BookRecord => ({
  ...book,
  Files: book.Files?.map((file) => ({ ...file, Listened: tracks.includes(file.Id) })),
});
const inTheThirdTrack = { RemainingLength: 2 * TRACK - 10 };

test.each<[string, BookRecord, readonly string[]]>([
  ['bought', aBook(7, []), ['Mark as finished', 'Move to archive']],
  [
    'put away',
    aBook(7, [], { Listened: true, Archived: true }),
    ['Mark as unfinished', 'Retrieve from archive'],
  ],
  ['a preview', aBook(7, [], { IsSample: true }), ['Remove Preview']],
  ['a preview taken into PLUS', aBook(7, [], { IsSample: true, IsPlus: true }), ['Remove from PLUS']],
  ['taken out of PLUS', aBook(7, [], { IsSample: true, IsPlus: true, RemovedFromLibrary: true }), []],
  [
    'heard into its third track',
    heard(aBook(7, [TRACK, TRACK, TRACK, TRACK], { IsSample: true, ...inTheThirdTrack }), 1, 2),
    ['Delete the finished part (3 MB)', 'Delete all (5 MB)', 'Remove Preview'],
  ],
  [
    'heard into its second track',
    heard(aBook(7, [TRACK, TRACK], { IsSample: true, RemainingLength: 10 }), 1),
    ['Delete all (3 MB)', 'Remove Preview'],
  ],
])('A book that is %s can be tidied up accordingly', (_kind, book, expected) => {
  expect(openMenu(book).titles.slice(2)).toEqual(expected);
});

test('Deleting the finished part ends before the track in which the listener stands', () => {
  const book = heard(aBook(7, [TRACK, TRACK, TRACK, TRACK], inTheThirdTrack), 1, 2, 4);
  expect(openMenu(book).choose('Delete the finished part')).toMatchObject([
    { payload: { bookId: 7, fromFileId: 1, toFileId: 2 } },
  ]);
});

test('A preview that plays and loads stops doing so before it goes', () => {
  const book = aBook(7, [], { IsSample: true, DownloadRequested: new Date(0) });
  expect(openMenu(book).choose('Remove Preview')).toMatchObject([
    { type: 'PLAYER_COMMAND_STOP' },
    { type: 'DOWNLOADER_COMMAND_STOP_BOOK' },
    { type: 'DELETE_SAMPLE' },
  ]);
});
