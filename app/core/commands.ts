import type { Command, CommandKey, CommandType } from './actions';
import { joinTables } from './tables';
import type { Handler, StoreAccess, Tools } from './tools';

/** What a handler does for each of its commands. */
export type CommandTable = {
  readonly [K in CommandType]?: (payload: Command<K>['payload'], store: StoreAccess, tools: Tools) => unknown;
};

/** The handler that owns one key: it does the work and passes no command of its own on. */
export function commandHandler(owner: CommandKey, ...tables: readonly CommandTable[]): Handler {
  const works = joinTables<(payload: never, store: StoreAccess, tools: Tools) => unknown>(tables);
  return (store, tools) => (next) => (action) => {
    const { meta, payload } = action as { meta?: Partial<Record<CommandKey, string>>; payload?: unknown };
    const name = meta?.[owner];
    if (!name) return next(action);
    const done = works.get(name)?.(payload as never, store, tools);
    if (done instanceof Promise) done.catch(tools.fail);
  };
}
