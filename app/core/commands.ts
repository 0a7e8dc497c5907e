import type { Command, CommandKey, CommandType } from './actions';
import type { Handler, StoreAccess, Tools } from './tools';

/** What a handler does for each of its commands. */
export type CommandTable = {
  readonly [K in CommandType]?: (payload: Command<K>['payload'], store: StoreAccess, tools: Tools) => unknown;
};

/** The handler that owns one key: it does the work and passes no command of its own on. */
export const commandHandler =
  (owner: CommandKey, table: CommandTable): Handler =>
  (store, tools) =>
  (next) =>
  (action) => {
    const { meta, payload } = action as { meta?: Partial<Record<CommandKey, string>>; payload?: unknown };
    const name = meta?.[owner];
    if (!name) return next(action);
    const work = table[name as keyof CommandTable] as
      ((payload: unknown, store: StoreAccess, tools: Tools) => unknown) | undefined;
    const done = work?.(payload, store, tools);
    if (done instanceof Promise) done.catch(tools.fail);
  };
