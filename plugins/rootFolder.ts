import { operation, type Answered, type Bridge, type Refused } from './bridge';

const service = 'RootFolder';

/** An external place for files. */
export interface RootFolder {
  readonly name: string;
  readonly path: string;
}

export const getRootFolders = operation<readonly RootFolder[]>(service, 'getRootFolders');
/** The same list, asked for again when the app comes back. */
export const registerRootFolders = (
  bridge: Bridge,
  success: Answered<readonly RootFolder[]>,
  error: Refused,
) => bridge.exec(success, error, service, 'getRootFolders', [true]);
