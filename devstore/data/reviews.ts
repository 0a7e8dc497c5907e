/*
 * Holds listeners' reviews in a compact form and expands them into stored reviews when a state is
 * made. The position of a draft in the list decides its id and its age, so the order of the list
 * is data too. Press quotes are kept apart, as a plain table keyed by book id, and need no
 * expansion.
 */
import type { StoredReview } from '../state.ts';
import { DAY } from './makers.ts';

interface Draft {
  book: number;
  title: string;
  nick: string;
  /**
   * The order counts: `makeReviews` reads these by index into Overall, Performance and Story.
   */
  stars: [overall: number, performance: number, story: number];
  text: string;
  votes?: [up: number, down: number];
  spoiler?: true;
  team?: true;
}

/**
 * Append new drafts at the end; one inserted further up shifts the ids and dates of those after
 * it. Book 17 has four reviews, among them the one from the team and the one with a spoiler.
 */
const drafts: Draft[] = [
  {
    book: 17,
    title: 'Das Meer hat das letzte Wort',
    nick: 'Ilse vom Laden',
    stars: [5, 5, 4],
    team: true,
    text: 'Selten endet eine Reihe so still und so richtig. Runa Selkenbrandt liest, als hielte sie die Luft an.',
  },
  {
    book: 17,
    title: 'Die beste Stimme unter Wasser',
    nick: 'Tiefenrausch',
    stars: [5, 5, 5],
    votes: [12, 1],
    text: 'Ich habe drei Nächte lang gehört und bin am Morgen jedes Mal mit nassen Füßen aufgewacht, so kam es mir vor.',
  },
  {
    book: 17,
    title: 'Also doch der Fährmann',
    nick: 'Weiß es schon',
    stars: [4, 4, 3],
    votes: [3, 9],
    spoiler: true,
    text: 'Dass der Fährmann den dritten Ruf selbst ausgestoßen hat, war mir seit dem zweiten Band klar.',
  },
  {
    book: 17,
    title: 'Zu viel Tang',
    nick: 'Landratte',
    stars: [2, 4, 2],
    votes: [1, 6],
    text: 'Schön gelesen, aber nach dem zehnten Algenwald wollte ich an Land.',
  },
  {
    book: 3,
    title: 'Ein Tee, ein Toter, ein Genuss',
    nick: 'Deichgräfin',
    stars: [4, 5, 4],
    votes: [7, 0],
    text: 'Genau richtig für einen Abend mit Wind am Fenster.',
  },
  {
    book: 16,
    title: 'Small lessons, large heart',
    nick: 'Mudlark',
    stars: [5, 4, 5],
    votes: [4, 0],
    text: 'One chapter a day keeps the tide away.',
  },
];

/**
 * The first review is 10 days old and each further one 13 days older, so the fourth is 10 + 3 * 13
 * = 49 days old. Missing votes count as 0 and 0, and a missing spoiler mark becomes false, but
 * `team` is left out entirely unless it is set.
 */
export const makeReviews = (now: number): StoredReview[] =>
  drafts.map(({ book, title, nick, stars, text, votes = [0, 0], spoiler, team }, index) => ({
    Id: index + 1,
    BookId: book,
    Title: title,
    Nick: nick,
    Date: new Date(now - (10 + index * 13) * DAY).toISOString(),
    Detail: text,
    Overall: stars[0],
    Performance: stars[1],
    Story: stars[2],
    SpoilerAlert: spoiler ?? false,
    UpVotes: votes[0],
    DownVotes: votes[1],
    ...(team && { team }),
  }));

/** What newspapers wrote; plain text. */
export const pressReviews: Record<number, { Detail: string; Url?: string; Host?: string }[]> = {
  17: [
    {
      Detail: 'Ein Finale, das man nicht hört, sondern taucht.',
      Url: '/de/Info/News',
      Host: 'Brackenfleeter Bote',
    },
    { Detail: 'Wer Wasser fürchtet, fürchtet sich hier sehr gern.' },
  ],
};
