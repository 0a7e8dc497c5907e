/*
 * Turns a hand-written table of drafts into complete Book records. sampleBooks passes each row to
 * makeBook, which fills the gaps with values computed from the id, so the same id and now give the
 * same generated values. Two tracks are then altered in the finished records, since a draft states
 * only how many tracks there are and how long each one is. The ids are fixed points: extras.ts and
 * people.ts refer to them by number.
 */
import type { Book } from '../state.ts';
import { DAY, euros, makeBook, type Draft } from './makers.ts';

/**
 * Lengths are in seconds, and the second number in tracks is the length of one track, not of the
 * book. Book 3 gets 42 tracks of 720 seconds, 8.4 hours in all; book 1 writes plain seconds, 3
 * times 20.
 */
const minutes = (count: number) => count * 60;
/**
 * A draft without a Language becomes 'de' in makeBook. The language also decides the track names:
 * 'en' gives Chapter 1, while both 'de' and 'fr' give Kapitel 1.
 */
const en = { Language: 'en' };

/**
 * A row needs only tracks and text; a missing by or read leaves Authors or Narrators empty, as in
 * books 15 and 6. Price has three cases: left out, it is computed from the id; null stays null and
 * turns streamed off, as in book 20; euros with two amounts sets a separate discounted one, as in
 * book 17. Each line of text becomes an escaped paragraph in Detail, unless the row brings its own
 * Detail, which replaces the generated one unchanged.
 */
const drafts: [id: number, name: string, draft: Draft][] = [
  [
    1,
    'Kurz vor dem Komma',
    {
      by: ['Henrike Ambersloh'],
      read: 'Falko Immerstein',
      tracks: [3, 20],
      text: 'Eine Minute, drei Sätze und eine Pause, auf die alle warten.\nDas kürzeste Hörbuch, das je zu Ende gehört wurde.',
    },
  ],
  [
    2,
    'Salz im Getriebe der Sterne',
    {
      by: ['Corvin Tassilhof'],
      read: 'Ilvie Karmesin',
      tracks: [4, 12],
      text: 'Auf der Raumstation Hallig 9 knirscht es, und niemand weiß, wo.\nEine kurze Geschichte über große Maschinen.',
    },
  ],
  [
    3,
    'Nebel über Brackenfleet',
    {
      by: ['Jorun Haverstedt'],
      read: 'Runa Selkenbrandt',
      tracks: [42, minutes(12)],
      text: 'Der Leuchtturmwärter ist verschwunden, sein Tee ist noch warm.\nKommissarin Wiebke Oltmann kennt in Brackenfleet jeden, und genau das ist das Problem.\nDer erste Fall an der Küste.',
    },
  ],
  [
    4,
    'Zwölf Winter in Oberknarrenbach',
    {
      by: ['Ottokar Findeklee'],
      read: 'Dagobert Wiesenruh',
      tracks: [26, minutes(65)],
      text: 'Ein Dorf, ein Gasthof, zwölf Winter.\nDie große Chronik einer Familie, die nie fortwollte und doch nie ankam.',
    },
  ],
  [
    5,
    'Die Tochter des Glockengießers von Harmsund',
    {
      by: ['Bertine Oldenkropp'],
      read: 'Runa Selkenbrandt',
      tracks: [1, minutes(95)],
      text: 'Harmsund, 1712: Eine Glocke schweigt, und nur Maren weiß, warum.',
    },
  ],
  [
    6,
    'moosgrün',
    {
      by: ['Edda Rauschenpfad'],
      tracks: [5, minutes(3)],
      text: 'Fünf Gedichte über das, was langsam wächst.\nVon niemandem gelesen, nur vom Wald.',
    },
  ],
  [
    7,
    '1001 Brotkrumen',
    {
      by: ['Mirle Quastenberg', 'Tilo Wackernusk'],
      read: 'Falko Immerstein',
      tracks: [9, minutes(18)],
      attachments: 3,
      text: 'Zwei Bäcker, ein Ofen und die Frage, wer die Krumen zählt.\nMit Rezepten zum Nachbacken im Begleitheft.',
    },
  ],
  [
    8,
    'Ämter, Akten, Abendrot',
    {
      by: ['Tilo Wackernusk'],
      read: 'Dagobert Wiesenruh',
      tracks: [14, minutes(22)],
      attachments: 1,
      text: 'Herr Lindner hat noch drei Wochen bis zur Rente und einen Antrag, den es nicht geben darf.',
    },
  ],
  [
    9,
    'Kapitän Flunkerbart und die Marmeladeninsel',
    {
      by: ['Selmina Drostefurt'],
      read: 'Ilvie Karmesin',
      tracks: [3, 30],
      ChildSuitable: true,
      text: 'Volle Fahrt voraus! Kapitän Flunkerbart schwört, dass es die Insel gibt. Sein Papagei schwört das Gegenteil.',
    },
  ],
  [
    10,
    'Lulumuk sucht den Mond',
    {
      by: ['Selmina Drostefurt'],
      read: 'Ilvie Karmesin',
      tracks: [4, minutes(5)],
      ChildSuitable: true,
      sample: [{ Id: 1, Name: 'Hörprobe', Length: 45 }],
      text: 'Gestern war er noch da. Lulumuk packt einen Keks ein und geht den Mond suchen.',
    },
  ],
  [
    11,
    'Tangwald: Erstes Licht',
    {
      by: ['Corvin Tassilhof'],
      read: 'Runa Selkenbrandt',
      tracks: [6, minutes(10)],
      ForPlus: true,
      text: 'Unter den Wellen steht ein Wald, und in ihm brennt Licht.\nDer Auftakt der Tangwald-Chroniken.',
    },
  ],
  [
    12,
    'Tangwald: Zweite Flut',
    {
      by: ['Corvin Tassilhof'],
      read: 'Runa Selkenbrandt',
      tracks: [18, minutes(21)],
      ForSubscription: true,
      sample: [
        { Id: 1, Name: 'Hörprobe 1', Length: 40 },
        { Id: 2, Name: 'Hörprobe 2', Length: 40 },
      ],
      text: 'Das Wasser steigt, und Isa muss sich entscheiden, für welche Seite der Oberfläche.',
    },
  ],
  [
    13,
    "The Clockmender's Ferry",
    {
      ...en,
      by: ['Wystan Pemberquill'],
      read: 'Marnie Duskett',
      tracks: [12, minutes(25)],
      text: 'The ferry leaves at noon, whenever that is.\nA river, a broken clock and a passenger who has been waiting since spring.',
    },
  ],
  [
    14,
    'Bold & <b>Brackish</b>',
    {
      ...en,
      by: ['Orla <i>Thistlecombe</i>'],
      read: 'Percival Underhay',
      tracks: [4, minutes(2)],
      cover: false,
      text: 'Four short tales in which <b>nothing</b> is what it is marked as & everyone notices.',
    },
  ],
  [
    15,
    'URL and NAME: A Love Story',
    {
      ...en,
      read: 'Marnie Duskett',
      tracks: [3, minutes(9)],
      text: 'They met in a template. URL was always going somewhere; NAME was always being called.',
    },
  ],
  [
    16,
    'Saltmarsh Arithmetic',
    {
      ...en,
      by: ['Dorrit Vanewick'],
      read: 'Percival Underhay',
      tracks: [70, minutes(4)],
      text: 'Seventy small lessons from a village school that the tide visits twice a day.',
    },
  ],
  [
    17,
    'Tangwald: Dritter Ruf',
    {
      by: ['Corvin Tassilhof'],
      read: 'Runa Selkenbrandt',
      tracks: [24, minutes(20)],
      ForPlus: true,
      Price: euros(12.5, 9.99),
      text: 'Drei Rufe hat der Wald, sagen die Alten. Den dritten hat noch niemand beantwortet.\nIsa kehrt zurück, doch unter Wasser zählt die Zeit anders.\nDas Finale der Tangwald-Chroniken.',
    },
  ],
  [
    18,
    'Das Amt für vergessene Handschuhe',
    {
      by: ['Mirle Quastenberg'],
      read: 'Falko Immerstein',
      tracks: [8, minutes(15)],
      Price: euros(7.95, 0),
      text: 'Jeder zweite Handschuh landet hier. Frau Brömmel kennt sie alle beim Namen.',
      Detail:
        '<p>Jeder zweite Handschuh landet hier. Frau Brömmel kennt sie alle beim Namen. Mehr davon gibt es <a href="/de/Info/News">in unserer <b>Sammlung</b></a>.</p>',
    },
  ],
  [
    19,
    'Grundkurs Gelassenheit für Ungeduldige',
    {
      by: ['Henrike Ambersloh'],
      read: 'Dagobert Wiesenruh',
      tracks: [11, minutes(17)],
      ForSubscription: true,
      Abridged: true,
      text: 'Elf Lektionen, die sofort wirken. Fast sofort.',
    },
  ],
  [
    20,
    'A Teaspoon of Thunder',
    {
      ...en,
      by: ['Hesper Loxmarn'],
      read: 'Marnie Duskett',
      tracks: [10, minutes(31)],
      Price: null,
      text: 'Every storm begins in somebody’s kitchen.',
    },
  ],
  [
    21,
    'Forty Maps of Nowhere Much',
    {
      ...en,
      by: ['Wystan Pemberquill'],
      read: 'Percival Underhay',
      tracks: [15, minutes(28)],
      ratings: [
        { sum: 0, count: 0 },
        { sum: 0, count: 0 },
        { sum: 0, count: 0 },
      ],
      text: 'An atlas of places that turned out to be smaller than promised.',
    },
  ],
  [
    22,
    'Quietly, the Badgers',
    {
      ...en,
      by: ['Orla Thistlecombe'],
      read: 'Marnie Duskett',
      tracks: [7, minutes(26)],
      streamed: false,
      text: 'The badgers have a plan. It is a long one, and it involves the parish council.',
    },
  ],
  [
    23,
    'Trois pommes pour Zélindre',
    {
      Language: 'fr',
      by: ['Amabel Fontrouvère'],
      tracks: [5, minutes(12)],
      Price: null,
      text: 'Trois pommes, une fée et un voisin trop curieux.',
      Detail: 'Trois pommes, une fée et un voisin trop curieux.',
    },
  ],
  [
    24,
    'The Last Lamplighter of Pennywhistle Row, or How the Fog Learned to Read',
    {
      ...en,
      by: ['Dorrit Vanewick'],
      read: 'Percival Underhay',
      tracks: [20, minutes(33)],
      text: 'The fog came every night, and one night it stayed for the story.',
      Detail:
        '<p>The fog came every night.</p><script>document.title = "fog"</script><img src="/media/covers/0.jpg" onerror="document.title = \'fog\'"><p onclick="document.title = \'fog\'">One night it <a href="javascript:document.title=\'fog\'">stayed for the story</a>.</p>',
    },
  ],
];

/**
 * Every call builds new books and tracks, so changing those leaves the table alone. Objects
 * written in a draft, such as Price, sample or ratings, are passed on by reference and shared
 * between calls; give a book a new object rather than changing one of these in place.
 */
export function sampleBooks(now: number): Book[] {
  // This issue date takes the place of the one makeBook would compute. Book 1 lies 29 days before
  // now and book 24 six days, so a higher id means a newer book, and an id above 30 would lie in
  // the future. The draft is spread last, so a row could still set its own issued.
  const books = drafts.map(([id, name, draft]) =>
    makeBook(id, name, now, { issued: now - (30 - id) * DAY, ...draft }),
  );
  // Track ids start at 1 without gaps, so track 4 sits at index 3. Both numbers must exist: an
  // unknown book, or a track past the last one, makes the assignments below throw.
  const track = (book: number, id: number) => books.find(({ Id }) => Id === book)!.tracks[id - 1]!;
  // This is the last of four tracks. Its Length stays at 12, so the two values differ here.
  track(2, 4).sounds = 9;
  // Replaces the generated name Chapter 2. The markup characters stay as written, because makeBook
  // escapes only the paragraphs it makes from text.
  track(14, 2).Name = 'Salt & <b>vinegar</b>';
  return books;
}
