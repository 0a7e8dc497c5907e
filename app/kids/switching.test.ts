import { expect, test } from 'vitest';
import type { Action, Dispatchable } from '../core/actions';
import type { RootState } from '../core/state';
import { settings } from '../settings/slice';
import type { UserSettings } from '../settings/types';
import { kidsMode } from './slice';
import { enterKidsMode, exitKidsMode } from './switching';

const now = new Date(0);
const nothing = { type: '' } as unknown as Action;
const wholeBook = { Id: 3, ChildSuitable: true, DownloadedLength: 600, TotalLength: 600 };

/** The app as far as kids mode changes it, with what it has asked of the others. */
function appWith(user: Partial<UserSettings>, player: object = {}, books: object[] = [wholeBook]) {
  const initial = settings(undefined, nothing, now);
  let state = {
    settings: { ...initial, user: { ...initial.user, ...user } },
    kidsMode: kidsMode(undefined, nothing, now),
    library: { books, currentItem: null },
    downloader: { downloading: false },
    player,
  } as unknown as RootState;
  const asked: string[] = [];
  const dispatch = (action: Dispatchable) => {
    if (typeof action === 'function') return void action(dispatch, () => state, undefined as never);
    asked.push(action.type);
    state = {
      ...state,
      settings: settings(state.settings, action as Action, now),
      kidsMode: kidsMode(state.kidsMode, action as Action, now),
    };
  };
  return {
    dispatch,
    asked,
    get user() {
      return state.settings.user;
    },
    get isActive() {
      return state.kidsMode.isActive;
    },
  };
}

test.each([
  [{ viewType: 'LIST_VIEW', speed: 1.5, bookFilter: 'D' }],
  [{ viewType: 'GRID_VIEW', speed: 1, bookFilter: 'U' }],
  [{ viewType: 'LIST_VIEW', speed: 1, bookFilter: 'U', speedType: 'SPEED_TYPE_PRIVATE' }],
] as [Partial<UserSettings>][])(
  'a child gets the grid at normal speed, the parent gets back %o',
  (before) => {
    const app = appWith(before);
    app.dispatch(enterKidsMode());
    expect(app.isActive).toBe(true);
    expect(app.user).toMatchObject({ viewType: 'GRID_VIEW', speed: 1, bookFilter: 'KIDS' });
    app.dispatch(exitKidsMode());
    expect(app.isActive).toBe(false);
    expect(app.user).toMatchObject(before);
  },
);

test.each([
  ['a book for children plays on', { loaded: true, bookId: 3 }, [wholeBook], false],
  ['a podcast stops', { loaded: true, podcastId: 3 }, [], true],
  ['a sample stops', { loaded: true, bookId: 3 }, [{ ...wholeBook, IsSample: true }], true],
  ['a book with a missing track stops', { bookId: 3 }, [{ ...wholeBook, DownloadedLength: 599 }], true],
])('when kids mode begins, %s', (_name, player, books, stops) => {
  const app = appWith({}, player, books);
  app.dispatch(enterKidsMode());
  expect(app.asked.includes('PLAYER_COMMAND_STOP')).toBe(stops);
});
