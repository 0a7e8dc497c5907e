import type { RootState } from './state';

/** Every action type with its payload. Each subject adds its own. */
export interface Actions {}

/** Every command type with its payload: work for the handler that owns it, never seen by a slice. */
export interface Commands {}

/** What was sent by the request that an action reports, for the types whose readers need it. */
export interface RequestBodies {}

export type ActionType = keyof Actions;
export type CommandType = keyof Commands;

/** The key under which the owner of a command finds it. */
export type CommandKey =
  | 'player'
  | 'downloader'
  | 'library'
  | 'settings'
  | 'catalog'
  | 'notification'
  | 'openWeb'
  | 'share'
  | 'storage'
  | 'threeDee'
  | 'app'
  | 'user';

export interface LogSwitches {
  readonly log?: false; // the action log leaves the action out
  readonly logPayload?: false; // the action log keeps the type without its payload
}

export interface LogEntry {
  readonly type: string;
  readonly time: Date;
  readonly payload?: unknown;
}

/** The last actions, oldest first. In memory only. */
export type ActionLog = LogEntry[];

export type ActionMeta<Body = unknown> = LogSwitches & {
  readonly body?: Body;
  readonly key?: string; // of the request
  readonly abort?: AbortController;
};

type BodyOf<K> = K extends keyof RequestBodies ? RequestBodies[K] : unknown;

/** One thing that happened. `Action` alone is any of them, told apart by `type`. */
export type Action<K extends ActionType = ActionType> = {
  [T in K]: {
    readonly type: T;
    readonly payload: Actions[T];
    readonly meta?: ActionMeta<BodyOf<T>>;
    readonly error?: true;
  };
}[K];

export type Command<K extends CommandType = CommandType> = {
  [T in K]: {
    readonly type: T;
    readonly payload: Commands[T];
    readonly meta: LogSwitches & { readonly [Key in CommandKey]?: T };
  };
}[K];

export type Method = 'get' | 'post' | 'put' | 'delete';

/** What the request handler needs to know to send a request and to report its course. */
export interface RequestMeta extends LogSwitches {
  readonly url: string | ((state: RootState) => string);
  readonly method?: Method;
  /** A function takes it from the state in which the request goes out. */
  readonly body?: unknown;
  /** Under which types its course is reported. */
  readonly actions: {
    readonly start: ActionType;
    readonly success: ActionType;
    readonly failure: ActionType;
  };
  readonly loginNeeded?: boolean; // true unless told otherwise
  readonly emailNeeded?: boolean;
  readonly abortable?: boolean;
  readonly noResponse?: boolean; // a reply without JSON counts as the empty record
  /** The reply may be long: it is taken in pieces, and this looks at each entry of its lists as it comes. */
  readonly readAhead?: (entry: unknown) => unknown;
  /** Of several requests with one key only the newest reports its end. */
  readonly key?: string;
  /** Brings the reply into its shape (`core/reading.ts`); one that has no such shape counts as a failure. */
  readonly read?: (reply: unknown) => unknown;
  readonly limit?: number; // ms, after which the request is cancelled; none unless set
}

export interface RequestAction {
  readonly type: string;
  readonly meta: RequestMeta;
}

/** The payload of every failure action of a request. */
export interface Failure {
  readonly error: unknown;
}

type Rest<P, M> = undefined extends P ? [payload?: P, meta?: M] : [payload: P, meta?: M];

export function action<K extends ActionType>(
  type: K,
  ...[payload, meta]: Rest<Actions[K], ActionMeta<BodyOf<K>>>
): Action<K> {
  return {
    type,
    ...(payload === undefined ? {} : { payload }),
    ...(meta ? { meta } : {}),
  } as unknown as Action<K>;
}

export function command<K extends CommandType>(
  owner: CommandKey,
  type: K,
  ...[payload, meta]: Rest<Commands[K], LogSwitches>
): Command<K> {
  return {
    type,
    ...(payload === undefined ? {} : { payload }),
    meta: { ...meta, [owner]: type },
  } as unknown as Command<K>;
}

/** So long may a request be on its way, in ms, before it counts as failed. */
export const REQUEST_LIMIT = 30_000;

type Reported = { [K in ActionType]: K extends `${infer T}_START` ? T : never }[ActionType];
type Told<T extends string> = `${T}_SUCCESS` extends ActionType ? Actions[`${T}_SUCCESS`] : undefined;
type Reader<Reply> = { readonly read: (reply: unknown) => Reply | undefined };
type Asked<Reply> = Omit<RequestMeta, 'actions' | 'read'> &
  (undefined extends Reply ? Partial<Reader<Reply>> : Reader<Reply>);

/** As most are declared: its course is reported under its own type, with _START, _SUCCESS and _FAILURE at the end. */
export function request<T extends Reported>(type: T, meta: Asked<Told<T>>): RequestAction;
export function request(type: string, meta: RequestMeta): RequestAction;
export function request(type: string, meta: Partial<RequestMeta>): RequestAction {
  const actions = { start: `${type}_START`, success: `${type}_SUCCESS`, failure: `${type}_FAILURE` };
  return { type, meta: { actions, ...meta } as RequestMeta };
}
