import type { State } from '../state.ts';

type Shelves = Pick<State, 'genres' | 'series' | 'tags' | 'publishers'>;

export const makeShelves = (): Shelves => ({
  genres: [],
  series: [{ id: 1, name: 'Tangwald-Chroniken', books: [11, 12, 17] }],
  tags: [],
  publishers: ['Verlag Quirlewind', 'Murmelhafen Audio', 'Otter & Inkhorn'].map((name, index) => ({
    id: index + 1,
    name,
    books: [],
  })),
});
