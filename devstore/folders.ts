/*
 * Serves the folders in which a signed-in account groups its books: create, rename, delete, and
 * change what is in them. Folders live on the account and are found by the `Uid` the client chose.
 * A folder that is not found is reported as `Synced: false` in an ordinary answer rather than as
 * an error status. Several routes check the format of a `Date` and then make no use of it.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { bookIds, id, localMinute, uid } from './forms.ts';
import { read, signedIn, type Env } from './store.ts';

const refused = { Synced: false };

export const folders = new Hono<Env>()
  .post('/Folders', async (c) => {
    const account = signedIn(c);
    const { Uid, Name, BookIds } = await read(
      c,
      z.object({ Uid: uid, Name: z.string(), Date: localMinute, BookIds: bookIds.default([]) }),
    );
    // Sending the same folder twice is harmless: the second request changes neither name nor books
    // and is answered with the folder as it is stored.
    let folder = account.folders.find((known) => known.Uid === Uid);
    if (!folder) account.folders.push((folder = { Uid, Name, BookIds: [...new Set(BookIds)] }));
    return c.json({ ...folder, Synced: true });
  })

  .put('/Folders', async (c) => {
    const account = signedIn(c);
    const { Uid, Name } = await read(c, z.object({ Uid: uid, Name: z.string() }));
    const folder = account.folders.find((known) => known.Uid === Uid);
    if (!folder) return c.json({ Uid, ...refused });
    folder.Name = Name;
    return c.json({ Uid, Name, Synced: true });
  })

  .delete('/Folders', async (c) => {
    const account = signedIn(c);
    const { Uid } = await read(c, z.object({ Uid: uid, Date: localMinute }));
    // An unknown Uid also counts as synced, since the folder is gone either way.
    account.folders = account.folders.filter((known) => known.Uid !== Uid);
    return c.json({ Uid, Synced: true });
  })

  .post('/FolderBooks', async (c) => {
    const account = signedIn(c);
    const { Uid, BookIds } = await read(c, z.object({ Uid: uid, BookIds: bookIds, Date: localMinute }));
    const folder = account.folders.find((known) => known.Uid === Uid);
    if (!folder) return c.json({ Uid, ...refused });
    // The set keeps the order and drops repeats: [3, 5] with [5, 8] becomes [3, 5, 8]. The answer
    // repeats the ids that were sent, not the whole folder.
    folder.BookIds = [...new Set([...folder.BookIds, ...BookIds])];
    return c.json({ Uid, BookIds, Synced: true });
  })

  .put('/FolderBooks', async (c) => {
    const account = signedIn(c);
    const { BookId, FolderUids } = await read(
      c,
      z.object({ BookId: id, FolderUids: z.array(uid), Date: localMinute }),
    );
    // All folders are checked before the first one is touched, so a refused request changes
    // nothing.
    if (FolderUids.some((Uid) => !account.folders.some((known) => known.Uid === Uid)))
      return c.json({ BookId, ...refused });
    // `FolderUids` is the complete list of folders for this book. It is taken out of the ones not
    // named, and an empty list removes it from all of them.
    for (const folder of account.folders) {
      const wanted = FolderUids.includes(folder.Uid);
      if (!wanted) folder.BookIds = folder.BookIds.filter((known) => known !== BookId);
      else if (!folder.BookIds.includes(BookId)) folder.BookIds = [...folder.BookIds, BookId];
    }
    return c.json({ BookId, FolderUids, Synced: true });
  })

  .delete('/FolderBooks', async (c) => {
    const account = signedIn(c);
    const { Uid, BookIds } = await read(c, z.object({ Uid: uid, BookIds: bookIds, Date: localMinute }));
    const folder = account.folders.find((known) => known.Uid === Uid);
    if (!folder) return c.json({ Uid, ...refused });
    // Ids that are not in the folder are ignored.
    folder.BookIds = folder.BookIds.filter((known) => !BookIds.includes(known));
    return c.json({ Uid, BookIds, Synced: true });
  });
