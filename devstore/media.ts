/*
 * Serves sounds, pictures and booklets, generating sounds and booklets when they are asked for.
 * The public routes take a number from the file name, look up what it belongs to and answer 404 if
 * there is nothing. Samples and episodes share a stream that understands byte ranges, while the
 * tracks of owned books need a signed-in account and are sent whole.
 */
import { Hono } from 'hono';
import { listed, soundSeconds, tracksFor } from './books.ts';
import { picture } from './pictures.ts';
import { sound, soundSize } from './sound.ts';
import { refuse, signedIn, type Ctx, type Env } from './store.ts';

const SAMPLE_SECONDS = 30;

/**
 * Takes the first run of digits, so "sample-12.mp3" gives 12 and not the 3 of the ending. Without
 * digits the result is NaN.
 */
const numberIn = (name: string) => Number(/\d+/.exec(name)?.[0]);

/** Sound as a stream that can be entered anywhere. */
function stream(c: Ctx, track: number, seconds: number) {
  // The size follows from the seconds alone, so a range can be checked before any sound is made.
  const size = soundSize(seconds);
  const headers = {
    'content-type': 'audio/mpeg',
    'accept-ranges': 'bytes',
    'access-control-allow-origin': '*',
  };
  // Only a single range is understood. Anything else, such as several ranges or "bytes=-", gets
  // the whole sound with status 200.
  const range = /^bytes=(\d*)-(\d*)$/.exec(c.req.header('range') ?? '');
  if (!range || (!range[1] && !range[2])) {
    return c.body(sound(track, 0, size), 200, { ...headers, 'content-length': String(size) });
  }
  // Without a first number the second one counts from the end: "bytes=-300" of 1000 bytes starts
  // at 700. Asking for more than there is starts at 0.
  const from = range[1] ? Number(range[1]) : Math.max(0, size - Number(range[2]));
  // The header names the last byte, while "to" is the one after it: "bytes=0-99" gives 100 and a
  // length of 100. An end beyond the sound is cut to its size.
  const to = range[1] && range[2] ? Math.min(size, Number(range[2]) + 1) : size;
  // Reached when the range starts at or behind the end, or when its end lies before its start.
  if (from >= to) return c.body(null, 416, { ...headers, 'content-range': `bytes */${size}` });
  return c.body(sound(track, from, to), 206, {
    ...headers,
    'content-length': String(to - from),
    'content-range': `bytes ${from}-${to - 1}/${size}`,
  });
}

/** A PDF of one page with one line. */
function booklet(line: string): Uint8Array<ArrayBuffer> {
  // Parentheses enclose the text in a PDF and the backslash escapes, so all three need a backslash
  // in front.
  const text = `BT /F 20 Tf 60 760 Td (${line.replace(/[\\()]/g, '\\$&')}) Tj ET`;
  // An object's number is its place in this list plus one, and references such as "3 0 R" rely on
  // it. The stream's Length may count characters because the file is written as latin1, one byte
  // for each.
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    '<</Type/Pages/Kids[3 0 R]/Count 1>>',
    '<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>>',
    `<</Length ${text.length}>>stream\n${text}\nendstream`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica/Encoding/WinAnsiEncoding>>',
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    // The offset has to be taken before the object is appended. It is a byte offset for the same
    // reason as the Length.
    const place = file.length;
    file += `${index + 1} 0 obj${object}endobj\n`;
    // Each entry must be exactly 20 bytes long, hence the padding and the space before the line
    // break.
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const start = file.length;
  // The 6 stands for the five objects and the free entry 0. Both places change when an object is
  // added.
  file += `xref\n0 6\n0000000000 65535 f \n${places.join('')}trailer<</Size 6/Root 1 0 R>>\nstartxref\n${start}\n%%EOF`;
  return new Uint8Array(Buffer.from(file, 'latin1'));
}

const send = async (c: Ctx, kind: 'covers' | 'podcast-covers' | 'banners') => {
  const wanted = numberIn(c.req.param('file') ?? '');
  const found = await picture(c.env.store.state, kind, wanted);
  if (!found) throw refuse(404, 'There is no such picture.');
  return c.body(found.bytes, 200, {
    'content-type': found.type,
    'content-length': String(found.bytes.length),
    'access-control-allow-origin': '*',
    'cache-control': 'no-cache', // so that every fetch of the app stands in the log
  });
};

/** The store's files that need no login. */
export const media = new Hono<Env>()
  .get('/streams/:id{sample-\\d+\\.mp3}', (c) => {
    const book = listed(c.env.store, numberIn(c.req.param('id')));
    if (!book?.streamed) throw refuse(404, 'There is no such sample.');
    return stream(c, book.Id, SAMPLE_SECONDS);
  })
  .get('/streams/:id{episode-\\d+\\.mp3}', (c) => {
    const wanted = numberIn(c.req.param('id'));
    // The address names no podcast, so the episode is searched for in all of them.
    const episode = Object.values(c.env.store.state.podcasts)
      .flatMap(({ episodes }) => episodes)
      .find(({ id }) => id === wanted);
    if (!episode) throw refuse(404, 'There is no such episode.');
    return stream(c, episode.id, episode.duration);
  })
  .get('/attachments/:file{\\d+-\\d+\\.pdf}', (c) => {
    const [bookId, number] = (/(\d+)-(\d+)/.exec(c.req.param('file')) ?? []).slice(1).map(Number);
    const book = listed(c.env.store, bookId!);
    // Booklets count from 1: a book with 2 attachments has numbers 1 and 2, and 0 is refused by
    // the falsy test.
    if (!book || !number || number > book.attachments) throw refuse(404, 'There is no such booklet.');
    return c.body(booklet(`${book.Name} (${number})`), 200, { 'content-type': 'application/pdf' });
  })
  .get('/:kind{covers|podcast-covers|banners}/:file{\\d+\\.(jpg|webp|avif)}', (c) =>
    send(c, c.req.param('kind') as 'covers'),
  );

/** The tracks of an account's own books. */
export const files = new Hono<Env>().get('/File/:track{\\d+}', (c) => {
  const account = signedIn(c);
  const bookId = Number(c.req.query('bookId'));
  const book = listed(c.env.store, bookId);
  const owned = account.library.get(bookId);
  // A listed book that is not owned answers 403; an unlisted one falls through to the 404 below.
  if (book && !owned) throw refuse(403, 'The book is not in the library.');
  const track = book && owned && tracksFor(book, owned).find(({ Id }) => Id === Number(c.req.param('track')));
  if (!track || track.withdrawn) throw refuse(404, 'There is no such track.');
  const size = soundSize(soundSeconds(track));
  return c.body(sound(track.Id, 0, size), 200, {
    'content-type': 'audio/mpeg',
    'content-length': String(size),
  });
});
