import type { Book, StoredTrack } from '../state.ts';
import type { Person, Price } from '../types.ts';

export const DAY = 86_400_000;

export const range = (length: number) => Array.from({ length }, (_, index) => index + 1);

/** An even mixture of numbers, the same every time: 0 up to, but not including, `below`. */
export function mixed(seed: number, below: number): number {
  let value = Math.imul(seed ^ 0x9e3779b9, 0x85ebca6b);
  value = Math.imul(value ^ (value >>> 13), 0xc2b2ae35);
  return ((value ^ (value >>> 16)) >>> 0) % below;
}

/** "Mirle Quastenberg" as a record; the id follows from the name, so that it is the same in every book. */
export function person(name: string): Person {
  const at = name.indexOf(' ');
  const seed = [...name].reduce((sum, letter) => Math.imul(sum, 31) + letter.codePointAt(0)!, 7);
  return { First: name.slice(0, at), Last: name.slice(at + 1), Id: 100 + mixed(seed, 1_000_000), Name: name };
}

export const tracks = (count: number, seconds: number, language: string): StoredTrack[] =>
  range(count).map((Id) => ({
    Id,
    Name: `${language === 'en' ? 'Chapter' : 'Kapitel'} ${Id}`,
    Length: seconds,
  }));

export const euros = (Amount: number, DiscountedAmount = Amount): Price => ({
  Amount,
  DiscountedAmount,
  Currency: 'EUR',
});

const escape = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;');

export interface Draft extends Partial<Omit<Book, 'Id' | 'Name' | 'tracks' | 'Authors' | 'Narrators'>> {
  by?: string[];
  read?: string;
  tracks: [count: number, seconds: number];
  text: string; // a line a paragraph
}

/** A book out of what is special about it; the rest follows from its id. */
export function makeBook(Id: number, Name: string, now: number, draft: Draft): Book {
  const {
    by = [],
    read,
    tracks: [count, seconds],
    text,
    Language = 'de',
    ...rest
  } = draft;
  const ratings = 5 + mixed(Id, 60);
  const stars = (kind: number) => ({
    sum: Math.round(ratings * (3.2 + mixed(Id * 7 + kind, 17) / 10)),
    count: ratings,
  });
  const Price = rest.Price === undefined ? euros(4.95 + mixed(Id + 11, 16)) : rest.Price;
  return {
    Id,
    Name,
    Authors: by.map(person),
    Narrators: read ? [person(read)] : [],
    Language,
    tracks: tracks(count, seconds, Language),
    Info: text,
    Detail: text
      .split('\n')
      .map((line) => `<p>${escape(line)}</p>`)
      .join(''),
    ShortInfo: text.split('\n')[0]!,
    ForSubscription: false,
    ForPlus: false,
    ChildSuitable: false,
    attachments: 0,
    streamed: Price !== null,
    IssueYear: new Date(now).getUTCFullYear() - mixed(Id + 5, 9),
    issued: now - (3 + mixed(Id + 3, 900)) * DAY,
    popularity: mixed(Id + 1, 10_000),
    ratings: [stars(0), stars(1), stars(2)],
    ...rest,
    Price,
  };
}
