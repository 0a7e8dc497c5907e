import type { Handler, Tools } from './tools';

type Handlers<Name extends string> = { readonly [K in Name]: Handler };

export interface Gaps<Name extends string> {
  /** For a handler whose work stands in `meta` under this name: the work waits for it. */
  readonly keep: (name: Name) => Handler;
  /** Puts all handlers into their places; then what has waited is done, in the order in which it came. */
  readonly fill: (handlers: Handlers<Name>) => void;
}

/** Places in the chain of one run of the app whose handlers come later. */
export function createGaps<Name extends string>({ fail }: Pick<Tools, 'fail'>): Gaps<Name> {
  const fillings: ((handlers: Handlers<Name>) => void)[] = [];
  const waiting: (() => void)[] = [];
  return {
    keep: (name) => (store, tools) => (next) => {
      let handle = (action: unknown): void => {
        const { meta } = action as { readonly meta?: Readonly<Record<string, unknown>> };
        if (meta?.[name]) waiting.push(() => handle(action));
        else next(action);
      };
      fillings.push((handlers) => {
        handle = handlers[name](store, tools)(next);
      });
      return (action) => handle(action);
    },
    fill(handlers) {
      for (const put of fillings.splice(0)) put(handlers);
      for (const run of waiting.splice(0))
        try {
          run();
        } catch (error) {
          fail(error);
        }
    },
  };
}
