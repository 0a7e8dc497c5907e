import type { Phone, TransferError } from '../../phone';
import type { EditionConfig } from '../core/edition';
import type { ActionLog } from '../core/actions';
import type { ErrorReport } from '../core/reports';
import type { RootState } from '../core/state';
import { getStateSubselectionForError, plainErrors, plainEntry } from './reported';
import { deviceHeader, isSignedIn, loginHeaders, type Headers } from './headers';

const QUIET = 350; // ms without a new error, before the reports go out
const QUEUE_LENGTH = 50;

interface StateReader {
  readonly getState: () => RootState;
}

export interface ErrorReporting {
  /** From now on reports carry the state, and the listener's login. */
  readonly configureErrorHandlerWithStore: (store: StateReader) => void;
  /** The handler of uncaught errors. */
  readonly errorHttpLogger: (
    message: unknown,
    source?: string,
    lineNumber?: number | string,
    columnNumber?: number | string,
    error?: unknown,
  ) => void;
  /** The handler of failures that nobody waited for: makes them uncaught errors. */
  readonly throwErrorFromUnhandlerRejection: (event: { readonly reason?: unknown }) => never;
  readonly reportCustomError: (text: string, record: unknown) => void;
  readonly transportErrorToBackend: (report: ErrorReport) => void;
  /** Reports a failure that nobody waited for as if it had not been caught. */
  readonly fail: (reason: unknown) => void;
}

/** Its JSON text, or nothing when it has none. */
function textOf(value: unknown): string {
  try {
    return JSON.stringify(value, plainErrors) ?? '';
  } catch {
    return '';
  }
}

const isTransferError = (reason: unknown): reason is TransferError =>
  typeof reason === 'object' && reason !== null && 'code' in reason && 'httpStatus' in reason;

function errorFrom(reason: unknown): Error {
  if (reason === undefined || reason === null) return new Error('Unhandled rejection without a reason');
  if (isTransferError(reason)) {
    const { message, code, httpStatus } = reason;
    return new Error(`Unhandled file transfer rejection: ${textOf({ message, code, httpStatus })}`);
  }
  if (reason instanceof Error) return reason;
  return new Error(
    typeof reason === 'string'
      ? `Unhandled rejection with a string reason: ${reason}`
      : `Unhandled rejection of unknown type: ${textOf(reason)}`,
  );
}

/** Tells the store of errors that nothing else has caught. Its own failures end here. */
export function createErrorReporting({
  phone,
  fetch,
  config,
  actionLog,
}: {
  readonly phone: Phone;
  readonly fetch: typeof globalThis.fetch;
  readonly config: EditionConfig;
  readonly actionLog: ActionLog;
}): ErrorReporting {
  let store: StateReader | null = null;
  let queue: ErrorReport[] = [];
  let stopTimer = () => {};

  const state = (): RootState | undefined => {
    try {
      return store?.getState();
    } catch {
      return undefined; // an error of a slice: the state cannot be read meanwhile
    }
  };

  function headers(): Headers {
    const { settings, user } = state() ?? {};
    return {
      'Content-type': 'application/json',
      'x-ksv-application': settings?.app?.applicationId ?? config.applicationId.toLowerCase(),
      'x-ksv-instance': settings?.app?.instanceId ?? '00000000-0000-0000-0000-000000000000',
      'x-ksv-version': settings?.app?.appVersion ?? '11.x.x',
      'x-ksv-device': deviceHeader(phone.device),
      'x-ksv-language': settings?.user.language ?? 'en',
      ...(user && isSignedIn(user) ? loginHeaders(user) : {}),
    };
  }

  async function post(report: ErrorReport) {
    const { apiEndpoint } = state()?.settings.app ?? config;
    await fetch(`${apiEndpoint}/Error`, { method: 'POST', headers: headers(), body: JSON.stringify(report) });
  }

  const transportErrorToBackend = (report: ErrorReport) => void post(report).catch(() => {});

  function send() {
    const reports = queue.reverse();
    queue = [];
    reports.forEach(transportErrorToBackend);
  }

  function enqueue(report: ErrorReport) {
    stopTimer();
    const last = queue.at(-1);
    if (!last?.cause || last.cause !== report.cause) queue = [...queue, report].slice(-QUEUE_LENGTH);
    stopTimer = phone.clock.after(QUIET, send);
  }

  const errorHttpLogger: ErrorReporting['errorHttpLogger'] = (
    message,
    source,
    lineNumber,
    columnNumber,
    error,
  ) => {
    try {
      const { message: text = null, stack = null } = (error ?? {}) as Partial<Error>;
      const present = state();
      const cause = typeof message === 'string' ? message : '';
      enqueue({
        exceptionString: error ? String(error) : 'No error object',
        exceptionJson: textOf({
          message: cause,
          error: { message: text, stack },
          source: {
            script: source ?? '',
            lineNumber: lineNumber ?? '',
            columnNumber: columnNumber ?? '',
          },
          actions: actionLog.map(plainEntry),
          state: present ? getStateSubselectionForError(present) : {},
        }),
        cause,
      });
    } catch (failure) {
      console.log('An error could not be reported', failure);
    }
  };

  const logError = (error: Error) => errorHttpLogger(error.message, error.stack, '', '', error);

  return {
    configureErrorHandlerWithStore(given) {
      store = given;
    },
    errorHttpLogger,
    throwErrorFromUnhandlerRejection({ reason }) {
      throw errorFrom(reason);
    },
    reportCustomError: (text, record) => logError(new Error(`${text}. Details: ${textOf(record)}`)),
    transportErrorToBackend,
    fail: (reason) => logError(errorFrom(reason)),
  };
}
