import { applyMiddleware, legacy_createStore, type Middleware, type Store } from 'redux';
import { withExtraArgument } from 'redux-thunk';
import { account } from './account/slice';
import { bookmark } from './bookmarks/slice';
import { catalog } from './catalog/slice';
import { actionLogMiddleware } from './core/actionLog';
import type { Action } from './core/actions';
import { followUpHandler } from './core/followUps';
import { comesLater } from './core/lateParts';
import { createGaps, type Gaps } from './core/gaps';
import type { Reducer } from './core/slice';
import type { RootState } from './core/state';
import type { Dispatch, Handler, Tools } from './core/tools';
import { modal } from './dialogs/slice';
import { downloader } from './downloads/slice';
import { folders } from './folders/slice';
import { history } from './history/slice';
import { kidsMode } from './kids/slice';
import { library } from './library/slice';
import { message } from './messages/slice';
import { migration } from './migrations/slice';
import { navigation } from './navigation/slice';
import { notification } from './notices/slice';
import { player } from './playback/slice';
import { followUps } from './rules';
import { persistenceMiddleware } from './rules/persistence';
import { user } from './session/slice';
import { settingsMiddleware } from './settings/handler';
import { settings } from './settings/slice';
import { filterSortSheet, menu } from './sheets/slice';
import { app } from './startup/slice';
import { plus } from './subscription/slice';
import { synchronization } from './synchronization/slice';
import { language } from './words/slice';

const slices = {
  account,
  app,
  bookmark,
  catalog,
  downloader,
  filterSortSheet,
  folders,
  history,
  kidsMode,
  language,
  library,
  menu,
  message,
  migration,
  modal,
  navigation,
  notification,
  player,
  settings,
  plus,
  synchronization,
  user,
} satisfies { [K in keyof RootState]: Reducer<RootState[K]> } & Record<string, unknown>;

const getLaterHandlers = comesLater(async () => (await import('./laterHandlers')).createLaterHandlers);
type LaterHandlers = Awaited<ReturnType<Awaited<ReturnType<typeof getLaterHandlers>>>>;

/** Who sees an action, in this order; after them it is taken by the slices. `keep` holds the place of one that comes later. */
const chain = ({ keep }: Gaps<keyof LaterHandlers>): readonly Handler[] => [
  actionLogMiddleware,
  keep('player'),
  keep('downloader'),
  keep('library'),
  settingsMiddleware,
  keep('url'), // requests
  keep('catalog'),
  persistenceMiddleware,
  followUpHandler(followUps),
  keep('notification'),
  keep('openWeb'),
  keep('share'),
  keep('storage'),
  keep('threeDee'),
  keep('app'),
  keep('user'),
];

export interface AppStore {
  readonly dispatch: Dispatch;
  readonly getState: () => RootState;
  readonly subscribe: Store['subscribe'];
  /** Brings the handlers that come later. Until then their work waits. */
  readonly complete: () => Promise<void>;
}

/** The state of a run of the app, and the one road by which it changes. */
export function configureStore(tools: Tools): AppStore {
  const names = Object.keys(slices) as (keyof RootState)[];
  const reduce = (state: Partial<RootState> | undefined, action: Action): RootState => {
    const now = new Date(tools.phone.clock.now());
    let changed = state === undefined;
    const next: Record<string, unknown> = {};
    for (const name of names) {
      const reducer = slices[name] as Reducer<unknown>;
      next[name] = reducer(state?.[name], action, now);
      changed ||= next[name] !== state?.[name];
    }
    return (changed ? next : state) as unknown as RootState;
  };

  const gaps = createGaps<keyof LaterHandlers>(tools);
  const handlers = chain(gaps).map((handler): Middleware => (store) => (next) => {
    const handle = handler(store as never, tools)(next);
    return (action) => void handle(action);
  });
  const store = legacy_createStore(
    reduce as never,
    applyMiddleware(...handlers, withExtraArgument(tools) as Middleware),
  ) as unknown as AppStore;
  return { ...store, complete: async () => gaps.fill(await (await getLaterHandlers())(tools.config)) };
}
