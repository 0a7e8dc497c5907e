/*
 * Sorts the books of a catalogue into genres, series, tags and publishers. Most shelves start with
 * a few hand-picked ids and are topped up with generated books to a wanted length, beginning at
 * different places so that their contents differ. The tag of short titles is computed from track
 * lengths instead, and publishers divide up the books by a number derived from the id.
 */
import type { Book, Shelf, State } from '../state.ts';
import type { Words } from '../types.ts';
import { mixed } from './makers.ts';

/**
 * Picked from State, so that the result can be spread straight into a new state.
 */
type Shelves = Pick<State, 'genres' | 'series' | 'tags' | 'publishers'>;

/**
 * The titles are the same in both languages; only the word between them changes.
 */
const links = (de: boolean) =>
  `<a href="/de/Audiobook/3">Nebel über Brackenfleet</a> ${de ? 'und' : 'and'} <a href="/de/Serie/2">Brackenfleet ermittelt</a>`;
const crime: Words = {
  de: `<p>Jemand fehlt, jemand lügt, und irgendwo brennt noch Licht. Hier stehen unsere Kriminalfälle, von der stillen Sorte mit Tee bis zu der anderen, nach der man die Tür zweimal abschließt.</p><p>Wer neu ist, beginnt am besten an der Küste: mit ${links(true)}. Danach führt jeder Weg weiter ins Watt, ins Gebirge oder in das Archiv eines Amtes, in dem seit Jahren niemand mehr nach dem Rechten gesehen hat.</p><p>Alle Fälle werden aufgeklärt. Fast alle.</p>`,
  en: `<p>Someone is missing, someone is lying, and somewhere a light is still on. These are our cases, from the quiet sort with tea to the other sort, after which one locks the door twice.</p><p>New here? Begin at the coast: with ${links(false)}. From there every path leads on to the mudflats, the mountains or the archive of an office where nobody has looked for years.</p><p>All cases are solved. Nearly all.</p>`,
};

/** The catalogue's lists. Their lengths stand at the borders of paging: 50, 51, 100 and 120 books. */
export function makeShelves(books: Book[]): Shelves {
  // Ids above 1000 are the generated books. When a catalogue has none, a shelf ends after its own
  // ids: Crime then holds 3 and 8 instead of 120 books.
  const fillers = books.filter(({ Id }) => Id > 1000);
  // Track lengths are in seconds; a book without tracks counts as 0 minutes.
  const minutes = ({ tracks }: Book) => tracks.reduce((sum, { Length }) => sum + Length, 0) / 60;

  /** Takes the named books, and then made up ones from a place on until the list is full. */
  const shelf = (id: number, name: Words, length: number, own: number[], from = 0, of = fillers): Shelf => ({
    id,
    name,
    books: [...own, ...[...of.slice(from), ...of.slice(0, from)].map(({ Id }) => Id)].slice(0, length),
  });
  // Series draw on one language only, and their starting place counts within that filtered list.
  const german = fillers.filter(({ Language }) => Language === 'de');
  const english = fillers.filter(({ Language }) => Language === 'en');
  // English titles come from all books, German ones below from the generated books alone. As the
  // English ones stand first, cutting the tag to 14 drops German titles before them.
  const short = books.filter((book) => minutes(book) < 180 && book.Language === 'en');
  const quick = [...short, ...german.filter((book) => minutes(book) < 180)].map(({ Id }) => Id);

  // History takes its three own ids, then generated books from index 60 on, going back to the
  // start if they run out, until it has 51. Poetry has length 0 and stays empty on purpose of its
  // number. Crime alone carries a `detail` text.
  return {
    genres: [
      { ...shelf(1, { de: 'Krimi', en: 'Crime' }, 120, [3, 8]), detail: crime },
      shelf(2, 'Fantasy', 100, [11, 12, 17, 10, 13, 24], 30),
      shelf(3, { de: 'Historisches', en: 'History' }, 51, [5, 4, 16], 60),
      shelf(4, { de: 'Kinderbuch', en: 'For children' }, 50, [9, 10, 23], 90),
      shelf(5, 'Science-Fiction', 12, [2, 20], 20),
      shelf(6, { de: 'Sachbuch', en: 'Non-fiction' }, 7, [19, 7, 21], 50),
      shelf(7, { de: 'Humor', en: 'Humour' }, 1, [18]),
      shelf(8, { de: 'Lyrik', en: 'Poetry' }, 0, []),
    ],
    series: [
      shelf(1, 'Tangwald-Chroniken', 3, [11, 12, 17]),
      shelf(2, 'Brackenfleet ermittelt', 9, [3], 10, german),
      shelf(3, 'The Ferry Books', 4, [13], 5, english),
    ],
    tags: [
      shelf(1, { de: 'Für lange Bahnfahrten', en: 'For long train rides' }, 51, [4, 3, 17, 24], 40),
      shelf(2, { de: 'Zum Einschlafen', en: 'To fall asleep' }, 20, [6, 10], 75),
      shelf(3, { de: 'Regentag', en: 'Rainy day' }, 8, [18, 22, 5], 100),
      shelf(4, 'Under Three Hours', 14, quick),
    ],
    publishers: ['Verlag Quirlewind', 'Murmelhafen Audio', 'Otter & Inkhorn'].map((name, index) => ({
      id: index + 1,
      name,
      books: books.filter(({ Id }) => mixed(Id, 3) === index).map(({ Id }) => Id),
    })),
  };
}
