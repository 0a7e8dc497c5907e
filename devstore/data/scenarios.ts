/*
 * Defines the named starting situations of the store and switches a running store to one of them.
 * A scenario is a function from a moment to a complete new state: it builds the catalogue, adds
 * accounts and then adjusts them. Because the state is built afresh on loading, changes made under
 * one scenario do not reach the next. Loading also resets clock, rules, mail and log.
 */
import type { Account, State } from '../state.ts';
import type { Store } from '../store.ts';
import { removeRules } from '../rules.ts';
import { sampleBooks } from './books.ts';
import { fillerBooks } from './fillers.ts';
import { DAY } from './makers.ts';
import { addHugeLibrary, addMara, addOthers, setTwelve } from './people.ts';
import { makePodcasts, podcastCategories } from './podcasts.ts';
import { makeReviews } from './reviews.ts';
import { makeShelves } from './shelves.ts';

/**
 * Should two items share an Id, the later one wins.
 */
const byId = <T extends { Id: number }>(items: T[]): Record<number, T> =>
  Object.fromEntries(items.map((item) => [item.Id, item]));

/**
 * The maps are created anew on each call, so two states never share them. Shelves and podcast
 * categories are worked out from the same lists that go into the tables.
 */
function catalogue(now: number, withFillers = true): State {
  const books = [...sampleBooks(now), ...(withFillers ? fillerBooks(1001, 130, now) : [])];
  const podcasts = makePodcasts(now, withFillers);
  return {
    accounts: [],
    books: byId(books),
    podcasts: byId(podcasts),
    podcastCategories: podcastCategories(podcasts),
    ...makeShelves(books),
    reviews: makeReviews(now),
    votes: new Map(),
    payments: new Map(),
    devices: new Map(),
    registrations: new Map(),
    tokens: new Map(),
    resets: new Map(),
    external: new Map(),
    cards: new Map(),
    count: 100,
  };
}

/**
 * `change` runs when the main account exists but before the others are added.
 */
function standard(now: number, change: (mara: Account, state: State) => void = () => {}): State {
  const state = catalogue(now);
  change(addMara(state, now), state);
  addOthers(state, now, true);
  return state;
}

interface Scenario {
  about: string;
  clock?: number;
  make(now: number): State;
}

export const scenarios = {
  standard: { about: 'All sample data.', make: (now) => standard(now) },
  'no-subscription': {
    about: "Mara's subscription ended yesterday, and she has no credits.",
    make: (now) =>
      standard(now, (mara) => {
        // Whatever periods the account had, they now run from 31 days ago to yesterday, 30 days in
        // all.
        mara.Credits = 0;
        mara.periods = mara.periods.map((period) => ({ ...period, from: now - 31 * DAY, to: now - DAY }));
      }),
  },
  'period-end': {
    about: "Mara's period ends in 60 seconds; the next one is announced.",
    make: (now) =>
      standard(now, (mara) => {
        // The two periods meet exactly at `end`, so there is neither a gap nor an overlap when the
        // minute is over. The second takes the next id and starts with 0 seconds used.
        const end = now + 60_000;
        const [period] = mara.periods;
        mara.periods = [
          { ...period!, from: end - 30 * DAY, to: end },
          { ...period!, id: period!.id + 1, from: end, to: end + 30 * DAY, seconds: 0 },
        ];
      }),
  },
  small: {
    about: 'Mara with books 1 and 2, and nothing made up to fill the lists.',
    make: (now) => {
      const state = catalogue(now, false);
      addMara(state, now, [1, 2]);
      addOthers(state, now, false);
      return state;
    },
  },
  twelve: {
    about: 'A Wednesday in 2031: Mara with books 1 to 12 and three podcasts, bought on fixed days.',
    clock: Date.UTC(2031, 11, 31, 12),
    make: (now) => standard(now, (mara, state) => setTwelve(state, mara, now)),
  },
  huge: {
    about: 'Mara with 10,000 books.',
    make: (now) => {
      const state = catalogue(now);
      addHugeLibrary(state, addMara(state, now, []), now);
      return state;
    },
  },
  blank: { about: 'No accounts.', make: (now) => catalogue(now) },
} satisfies Record<string, Scenario>;

export type ScenarioName = keyof typeof scenarios;

/** Begins anew: nothing of what happened before is left but open push streams. */
export function loadScenario(store: Store, name: ScenarioName, now?: number) {
  // The annotation widens the type, since `clock` is missing from the other scenarios.
  const { clock, make }: Scenario = scenarios[name];
  // The clock must be set before `make` asks for the time below. A moment passed in wins over the
  // scenario's own; with neither, null returns to the real clock.
  store.setClock(now ?? clock ?? null);
  removeRules(store, () => true);
  store.mail = [];
  store.log = [];
  store.received = 0;
  store.state = make(store.now());
}
