/*
 * Builds the podcasts of the sample catalogue and the categories that list them. Short drafts,
 * four written by hand and the rest generated when the module loads, are turned into full podcasts
 * by one function that works out episodes, descriptions and ratings from numbers. Publishing times
 * are counted back from the `now` the caller passes, so the newest episodes stay recent whatever
 * the clock says. The categories are derived from the finished podcasts and have to be built after
 * them.
 */
import type { Podcast, Shelf, StoredEpisode } from '../state.ts';
import { DAY, mixed, range } from './makers.ts';

const HOUR = DAY / 24;

const subjects = [
  'Knöpfe und ihre Feinde',
  'Warum Nebel leise ist',
  'Der Mann, der Treppen sammelte',
  'Brief an eine Laterne',
  'Fünf\u00a0Arten, Tee zu vergessen',
  'Die Karte im Schuhkarton',
  'Regen, von oben betrachtet',
  'Ein Abend ohne Uhr',
  'Was der Fährmann wusste',
  'Moos auf dem Dach',
  'Die längste Bank der Welt',
  'Nr.\u00a0100 und andere Zahlen',
];
const lines = [
  'Heute geht es um etwas, das alle kennen und niemand benennen kann.',
  'Zu Gast ist jemand, der es sein Leben lang gesammelt hat.',
  'Wir hören alte Aufnahmen und eine neue Frage.',
  'Mehr dazu steht in <a href="/de/Info/News">unseren Notizen</a>.',
  'Außerdem: Post von euch.',
];

/** Descriptions have one, three or ten lines. */
const describe = (number: number) => {
  // Episode 4 gives 4 % 3 = 1 and so three lines. Episode 5 gets ten, more than there are
  // sentences, which is why the index below wraps around.
  const length = [1, 3, 10][number % 3]!;
  return range(length)
    .map((line) => `<p>${lines[(number + line) % lines.length]}</p>`)
    .join('');
};

/**
 * Capitalised fields pass into the podcast as they are; the lower-case ones are used up while
 * building it.
 */
interface Draft {
  Id: number;
  Name: string;
  Author: string;
  Info?: string;
  episodes: number;
  every: number; // days between two episodes
  duration(number: number): number;
}

function makePodcast({ episodes, every, duration, ...podcast }: Draft, now: number): Podcast {
  // Podcast 7 has 120 episodes: number 120 gets the id 7120 and came out 5 hours before `now`,
  // number 119 three days earlier. Ids stay distinct as long as a podcast has fewer than 1000
  // episodes.
  const episode = (number: number): StoredEpisode => ({
    id: podcast.Id * 1000 + number,
    name: `${number}. ${subjects[(number + podcast.Id) % subjects.length]}`,
    info: describe(number),
    published: now - (episodes - number) * every * DAY - 5 * HOUR,
    duration: duration(number),
  });
  return {
    ...podcast,
    episodes: range(episodes).map(episode).reverse(),
    popularity: mixed(podcast.Id, 10_000),
    rating: 3 + mixed(podcast.Id + 1, 21) / 10,
  };
}

const own: Draft[] = [
  {
    Id: 7,
    Name: 'Zwirn und Zwieback',
    Author: 'Edda Rauschenpfad',
    episodes: 120,
    every: 3,
    Info: 'Gespräche über Dinge, die zusammenhalten.\nJeden dritten Tag, meist mit Krümeln.',
    // Durations are in seconds.
    duration: (number) => 60 * (30 + mixed(number, 31)),
  },
  {
    Id: 8,
    Name: 'Nachtbus nach Nirgendkirchen',
    Author: 'Tilo Wackernusk',
    episodes: 51,
    every: 7,
    Info: 'Die letzte Fahrt des Tages, und immer steigt jemand ein.',
    duration: () => 25 * 60,
  },
  {
    Id: 9,
    Name: 'Slow Weather Gazette',
    Author: 'Hesper Loxmarn',
    episodes: 50,
    every: 2,
    Info: 'Ten minutes of weather, told as slowly as it happens.',
    duration: () => 10 * 60,
  },
  {
    Id: 12,
    Name: 'Drei Minuten Moos',
    Author: 'Henrike Ambersloh',
    episodes: 3,
    every: 1,
    duration: () => 40,
  },
];

const firsts = [
  'Laut',
  'Halb',
  'Ganz',
  'Sehr',
  'Beinah',
  'Fast',
  'Immer',
  'Selten',
  'Stets',
  'Wieder',
  'Kaum',
  'Morgens',
];
const seconds = [
  'wach',
  'gedacht',
  'leise',
  'unterwegs',
  'am Fenster',
  'im Regen',
  'zu Hause',
  'daneben',
  'am Wasser',
  'gut',
];

/**
 * The first word changes from place to place, the second after twelve places: place 12 is "Laut
 * wach", place 13 "Halb gedacht".
 */
const fillers: Draft[] = range(120).map((place) => ({
  Id: 2000 + place,
  Name: `${firsts[place % 12]} ${seconds[Math.floor((place - 1) / 12)]}`,
  Author: ['Thea Wispelhorn', 'Lorenz Mohnkamp', 'Gesa Birkenstieg', 'Tamsin Oakapple'][place % 4]!,
  Info: 'Ein kleiner Podcast über das, was sonst niemand erzählt.',
  episodes: 2 + mixed(place, 9),
  every: 7,
  duration: (number) => 60 * (10 + mixed(place + number, 40)),
}));

export const makePodcasts = (now: number, withFillers: boolean): Podcast[] =>
  [...own, ...(withFillers ? fillers : [])].map((draft) => makePodcast(draft, now));

export const podcastCategories = (podcasts: Podcast[]): Shelf[] => {
  // Filler ids lie above 2000. Without fillers this is empty, and the categories keep just 7, 8, 9
  // and 12.
  const made = podcasts.filter(({ Id }) => Id > 2000).map(({ Id }) => Id);
  // The first category gets 1 + 119 = 120 ids, the second 1 + 49 = 50. The third starts at index
  // 118, the last one the first category takes, so that podcast is in both.
  return [
    { id: 1, name: { de: 'Wissen', en: 'Knowledge' }, books: [7, ...made.slice(0, 119)] },
    { id: 2, name: { de: 'Alltag', en: 'Everyday life' }, books: [8, ...made.slice(0, 49)] },
    { id: 3, name: { de: 'Natur', en: 'Nature' }, books: [9, 12, ...made.slice(118, 120)] },
  ];
};
