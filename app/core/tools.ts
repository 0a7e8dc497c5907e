import type { Phone } from '../../phone';
import type { EditionConfig } from './edition';
import type { Action, ActionLog, Command, RequestAction } from './actions';
import type { Disk } from './disk';
import type { ErrorReport } from './reports';
import type { Saving } from './saving';
import type { RootState } from './state';

/** What handlers and function actions work with; made once for each run of the app. */
export interface Tools {
  readonly phone: Phone;
  readonly fetch: typeof globalThis.fetch;
  readonly config: EditionConfig;
  readonly disk: Disk;
  readonly saving: Saving;
  readonly actionLog: ActionLog;
  /** Style classes of the page's body. */
  readonly toggleClass: (name: string, on: boolean) => void;
  /** Tells the store of a problem at once; never fails. */
  readonly report: (report: ErrorReport) => void;
  /** Tells the store of a problem that raised no error, with what is known of it. */
  readonly reportCustomError: (text: string, record: unknown) => void;
  /** For a failure that nobody waits for: as if it had not been caught. */
  readonly fail: (error: unknown) => void;
}

/** Work that reads the state or waits; run at the end of the chain. */
export type FunctionAction = (dispatch: Dispatch, getState: () => RootState, tools: Tools) => unknown;

export type Dispatchable = Action | Command | RequestAction | FunctionAction;
export type Dispatch = (action: Dispatchable) => void;

export interface StoreAccess {
  readonly dispatch: Dispatch;
  readonly getState: () => RootState;
}

/** One link of the chain. It passes what is not its own on at once, before anything that waits. */
export type Handler = (
  store: StoreAccess,
  tools: Tools,
) => (next: (action: unknown) => void) => (action: unknown) => void;
