import type { Phone, StoredItem } from '../../phone';
import type { CompletedConfig } from './edition';

interface Settings {
  readonly app?: Pick<CompletedConfig, 'stripFileProtocol' | 'parsePaths' | 'persistentStorageFilePath'>;
}

const SHELL_ROOT = 'cdvfile://localhost/persistent/';

/** The address under which a stored file is kept in the records. */
export const getEntryLocalPath = ({ app }: Settings, entry: StoredItem): string =>
  app?.stripFileProtocol ? entry.address.replace('file://', '') : entry.nativeAddress || entry.address;

/** What follows "documents" and its separator; nothing where paths are taken as they are. */
function partBehindDocuments({ app }: Settings, path: string | null | undefined): string | null {
  const start = app?.parsePaths && path ? path.search(/documents/i) : -1;
  return path && start >= 0 ? path.slice(start + 'documents/'.length) : null;
}

export function getLocalPath<Path extends string | null | undefined>(
  settings: Settings,
  path: Path,
): Path | string {
  const part = partBehindDocuments(settings, path);
  return part === null ? path : SHELL_ROOT + part;
}

export const getRelativePath = <Path extends string | null | undefined>(
  settings: Settings,
  path: Path,
): Path | string => partBehindDocuments(settings, path) ?? path;

/** The address under which the page shows a stored file. */
export function getPathUsingFileProtocol<Path extends string | null | undefined>(
  { app }: Settings,
  path: Path,
  addresses: Phone['addresses'],
): Path | string {
  return path ? addresses.toPage(path.replace(SHELL_ROOT, () => app?.persistentStorageFilePath ?? '')) : path;
}
