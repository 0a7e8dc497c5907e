import { expect, test } from 'vitest';
import { openUsed } from '../../testing/usedPhone';
import { librarySetBookArchived } from '../creators';

test('The store hears at once of a book put into the archive, and the last word counts', async () => {
  const app = await openUsed();
  await app.do(librarySetBookArchived(1, true), librarySetBookArchived(1, false));
  await app.advance(1000);

  const sent = await app.shop.received('/ArchivedBook');
  expect(sent.map(({ method, body }) => [method, body])).toEqual([
    ['PUT', [{ Id: 1, Set: true, Date: expect.stringMatching(/Z$/) }]],
    ['PUT', [{ Id: 1, Set: false, Date: expect.stringMatching(/Z$/) }]],
  ]);
  const [book] = app.state.library.books;
  expect(book).toMatchObject({ Id: 1, Archived: false, ArchivedDate: null });
});
