import type { Clock } from '../../phone';
import type { Action, RequestAction, RequestMeta } from '../core/actions';
import { isRecord } from '../core/json';
import type { RootState } from '../core/state';
import type { Dispatch, Handler } from '../core/tools';
import { appSettings } from '../settings/queries';
import { plusInfoReceived } from '../subscription/creators';
import { getHeaders, isStaying } from './headers';
import { readLongReply } from './longReplies';
import { authenticationFailed, credentialsMissing, userInfoReceived } from './actions';

/** A reply whose status is no success. */
class StatusError extends Error {
  readonly reply: Pick<Response, 'status' | 'statusText' | 'headers'>;

  constructor({ status, statusText, headers }: Response) {
    super(statusText || `Status ${status}`);
    this.name = 'StatusError';
    this.reply = { status, statusText, headers };
  }
}

function validateResponseCode(reply: Response, refused: () => void): void {
  if (reply.ok) return;
  if (reply.status === 401) refused();
  throw new StatusError(reply);
}

function processResponseHeaders({ headers }: Response, dispatch: Dispatch): void {
  const read = (name: string, received: (record: Record<string, unknown>) => Action) => {
    const text = headers.get(name);
    if (text === null) return;
    let record: unknown;
    try {
      record = JSON.parse(text);
    } catch {
      record = null;
    }
    if (isRecord(record)) dispatch(received(record));
    else console.log(`Failed to parse ${name} header`);
  };
  read('x-ksv-user-info', userInfoReceived);
  read('x-ksv-plus-info', plusInfoReceived);
}

async function processResponse(
  reply: Response,
  { noResponse, readAhead }: RequestMeta,
  clock: Clock,
): Promise<unknown> {
  try {
    return readAhead ? await readLongReply(reply, readAhead, clock) : JSON.parse(await reply.text());
  } catch (error) {
    if (noResponse) return {};
    throw error;
  }
}

/** The address in full; the time at its end keeps caches out. */
function addressOf({ url }: RequestMeta, state: RootState, now: number): string {
  const path = typeof url === 'function' ? url(state) : url;
  const address = /^https?:\/\//.test(path) ? path : appSettings(state).apiEndpoint + path;
  return `${address}${address.includes('?') ? '&' : '?'}_=${now}`;
}

const originOf = (address: string) => new URL(address).origin;

/** Settles as the work does, or fails at once when the request is cancelled. */
function unlessAborted<T>(signal: AbortSignal | undefined, work: Promise<T>): Promise<T> {
  if (!signal) return work;
  const aborted = new Promise<never>((_, reject) => {
    signal.addEventListener('abort', () => reject(signal.reason), { once: true });
    if (signal.aborted) reject(signal.reason);
  });
  return Promise.race([work, aborted]);
}

/** Sends every request and reports its start and its one end as actions. */
export const callApiMiddleware: Handler = ({ dispatch, getState }, { phone, fetch, fail }) => {
  const newest = new Map<string, RequestMeta>(); // of each key
  let session = 0; // which listener asks

  const report = (type: string, payload: unknown, rest: object) =>
    dispatch({ type, payload, ...rest } as unknown as Action);

  async function send(
    meta: RequestMeta,
    state: RootState,
    body: unknown,
    abort: AbortController | undefined,
  ) {
    const { method = 'get', actions, key, read, limit } = meta;
    const { clock, device } = phone;
    const started = session;
    let address = '';
    let succeeded = false;

    const isOutdated = () => key !== undefined && newest.get(key) !== meta;
    const hasLeft = () => started !== session;
    const checkWanted = () => {
      if (isOutdated()) throw new Error('A newer request has taken its place');
      if (hasLeft()) throw new Error('The listener who asked has left');
    };

    const refused = () => {
      const { user, kidsMode } = getState();
      // she may have signed in anew since, or under another address
      const { login, password } = state.user;
      if (user.login === login && user.password === password)
        dispatch(authenticationFailed(kidsMode.isActive));
    };

    const stopLimit = limit && clock.after(limit, () => abort?.abort());
    try {
      address = addressOf(meta, state, clock.now());
      const isStore = originOf(address) === originOf(appSettings(state).apiEndpoint);
      console.log(`URL: ${address}`);
      const reply = await unlessAborted(
        abort?.signal,
        fetch(address, {
          method: method.toUpperCase(),
          headers: {
            Accept: 'application/json',
            'Content-Type': 'application/json',
            ...getHeaders({ ...state, loginNeeded: isStore && isStaying(state) }, device),
          },
          ...(body !== undefined && method !== 'get' && { body: JSON.stringify(body) }),
          ...(abort && { signal: abort.signal }),
        }),
      );
      checkWanted();
      // another host may bring a list, but it says nothing of the listener
      validateResponseCode(reply, isStore ? refused : () => {});
      if (isStore) processResponseHeaders(reply, dispatch);
      const told = await unlessAborted(abort?.signal, processResponse(reply, meta, clock));
      checkWanted();
      const result = read ? read(told) : told;
      if (result === undefined) throw new Error('The reply is not what was asked for');
      succeeded = true;
      report(actions.success, result, { meta: { body, key, logPayload: false } });
    } catch (error) {
      console.log(`Dispatched action failed for ${address}`, error);
      const isReported = succeeded && actions.success === actions.failure; // one type for both ends comes once
      if (isOutdated() || hasLeft() || isReported) return;
      report(actions.failure, { error }, { meta: { body, key }, error: true });
    } finally {
      if (stopLimit) stopLimit();
      if (key !== undefined && newest.get(key) === meta) newest.delete(key);
    }
  }

  return (next) => (action) => {
    const { type, meta } = action as Partial<RequestAction>;
    if (!meta?.url) {
      if (type === 'USER_PRE_LOGOUT_COMPLETED') session += 1;
      next(action);
      return;
    }
    const state = getState();
    const { loginNeeded = true, emailNeeded, abortable, limit, actions, key } = meta;
    if ((loginNeeded && !isStaying(state)) || (emailNeeded && !state.user.login)) {
      dispatch(credentialsMissing());
      return;
    }
    if (key !== undefined) newest.set(key, meta);
    const body: unknown = typeof meta.body === 'function' ? meta.body(state) : meta.body;
    const abort = abortable || limit ? new AbortController() : undefined;
    report(actions.start, undefined, { meta: { body, key, ...(abortable && { abort }) } });
    send(meta, state, body, abort).catch(fail);
  };
};
