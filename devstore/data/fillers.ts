/*
 * Generates books in bulk from word lists, without random numbers, so the same arguments give the
 * same books again. fillerBooks counts the ids up from first; fillerBook derives language and
 * title from the zero-based place, and people, sentences, lengths and flags from the id. makeBook
 * adds the rest.
 */
import type { Book } from '../state.ts';
import { makeBook, mixed, range } from './makers.ts';

/**
 * The nouns are all neuter, because titles start with a fixed 'Das' and the adjective endings
 * match it. Each language has 16 adjectives and 16 nouns, which the title arithmetic in fillerBook
 * relies on.
 */
const german = {
  adjectives:
    'blaue stille letzte verlorene singende gläserne halbe geheime nasse schiefe fliegende hölzerne schlafende kleine ferne goldene'.split(
      ' ',
    ),
  nouns:
    'Postamt Boot Fenster Orchester Gasthaus Telegramm Karussell Teehaus Leuchtfeuer Gewitter Alphabet Museum Klavier Kontor Segel Uhrwerk'.split(
      ' ',
    ),
};
const english = {
  adjectives:
    'Patient Crooked Silver Borrowed Sleeping Paper Hidden Northern Velvet Broken Wandering Hollow Polite Seventh Distant Copper'.split(
      ' ',
    ),
  nouns:
    'Kettle Harbour Lantern Orchard Staircase Umbrella Compass Sparrow Almanac Chimney Meadow Parcel Teacup Bridge Garden Window'.split(
      ' ',
    ),
};

const people = {
  de: [
    'Henrike Ambersloh',
    'Ottokar Findeklee',
    'Jorun Haverstedt',
    'Bertine Oldenkropp',
    'Lorenz Mohnkamp',
    'Thea Wispelhorn',
    'Gesa Birkenstieg',
  ],
  en: [
    'Hesper Loxmarn',
    'Dorrit Vanewick',
    'Wystan Pemberquill',
    'Ambrose Fennimore',
    'Tamsin Oakapple',
    'Lettice Moorhen',
  ],
};
const voices = {
  de: ['Falko Immerstein', 'Ilvie Karmesin', 'Runa Selkenbrandt', 'Dagobert Wiesenruh'],
  en: ['Marnie Duskett', 'Percival Underhay'],
};

const sentences = {
  de: [
    'Niemand in der Stadt erinnert sich, wann es zuletzt geöffnet hatte.',
    'Dann kommt ein Brief ohne Absender, und alles gerät in Bewegung.',
    'Wer einmal hineingeht, findet nicht mehr denselben Weg hinaus.',
    'Eine Geschichte über Geduld, Regen und sehr guten Kuchen.',
    'Am Ende bleibt eine Frage offen, und das ist gut so.',
    'Erzählt mit leisem Witz und einem großen Herzen für Nebenfiguren.',
  ],
  en: [
    'Nobody in town remembers when it last worked.',
    'Then a letter arrives without a sender, and everything begins to move.',
    'Whoever goes in once never finds the same way out.',
    'A story about patience, rain and very good cake.',
    'One question stays open in the end, and that is as it should be.',
    'Told with quiet wit and a large heart for minor characters.',
  ],
};

/** Books out of two word lists, two thirds German; everything about one follows from its place and id. */
export const fillerBooks = (first: number, count: number, now: number, form: Form = {}): Book[] =>
  range(count).map((place) => fillerBook(first + place - 1, place - 1, now, form));

interface Form {
  tracks?: number;
  sentences?: number;
  unlisted?: boolean;
}

function fillerBook(id: number, place: number, now: number, form: Form): Book {
  const Language = place % 3 === 1 ? 'en' : 'de';
  const { adjectives, nouns } = Language === 'en' ? english : german;
  const pairs = adjectives.length * nouns.length;
  // Counts within one language without gaps: English has places 1, 4, 7 and gets 0, 1, 2; German
  // has places 0, 2, 3, 5 and gets 0, 1, 2, 3.
  const index = Language === 'en' ? Math.floor(place / 3) : place - Math.ceil(place / 3);
  const volume = Math.floor(index / pairs);
  const noun = nouns[index % nouns.length]!;
  // The same noun returns every 16 steps. By then index * 5 has the same remainder again, so only
  // the first term moves on, by one adjective. All 256 pairs thus come up once before a title
  // returns with the number 2. Index 1 gives 'Das gläserne Boot'.
  const adjective = adjectives[(Math.floor(index / nouns.length) + index * 5) % adjectives.length]!;
  const name = `${Language === 'en' ? 'The' : 'Das'} ${adjective} ${noun}${volume ? ` ${volume + 1}` : ''}`;
  // Six is the number of sentences per language; a form that asks for more starts over, so ten
  // lines repeat the first four.
  const lines = range(form.sentences ?? 2).map((line) => sentences[Language][(id + line) % 6]!);
  // Without a form, a book has 6 to 20 tracks of 480 to 1800 seconds, as mixed excludes its upper
  // bound.
  return makeBook(id, name, now, {
    Language,
    by: [people[Language][mixed(id, people[Language].length)]!],
    read: voices[Language][mixed(id + 9, voices[Language].length)]!,
    tracks: [form.tracks ?? 6 + mixed(id + 2, 15), 60 * (8 + mixed(id + 4, 23))],
    ForPlus: id % 4 === 0,
    ForSubscription: id % 5 === 0,
    text: lines.join(' '),
    ...(form.unlisted && { unlisted: true }),
  });
}
