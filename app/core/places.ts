import type { CommandKey } from './actions';
import type { Handler, Tools } from './tools';

type Handlers<Owner extends CommandKey> = { readonly [K in Owner]: Handler };

export interface Places<Owner extends CommandKey> {
  /** The place of a handler: it passes on what others do, and keeps its own commands until the handler is there. */
  readonly keep: (owner: Owner) => Handler;
  /** Puts all handlers into their places; then what was kept is done, in the order in which it came. */
  readonly fill: (handlers: Handlers<Owner>) => void;
}

/** Places in the chain of one run of the app whose handlers come later. */
export function createPlaces<Owner extends CommandKey>({ fail }: Pick<Tools, 'fail'>): Places<Owner> {
  const fillings: ((handlers: Handlers<Owner>) => void)[] = [];
  const kept: (() => void)[] = [];
  return {
    keep: (owner) => (store, tools) => (next) => {
      let handle = (action: unknown): void => {
        const { meta } = action as { readonly meta?: Partial<Record<CommandKey, string>> };
        if (meta?.[owner]) kept.push(() => handle(action));
        else next(action);
      };
      fillings.push((handlers) => {
        handle = handlers[owner](store, tools)(next);
      });
      return (action) => handle(action);
    },
    fill(handlers) {
      for (const put of fillings.splice(0)) put(handlers);
      for (const run of kept.splice(0))
        try {
          run();
        } catch (error) {
          fail(error);
        }
    },
  };
}
