import { FileErrorCode, type FileError } from '../index';

/** The names from the root down, as they were given: ["persistent", "12", "34.mp3"]. */
export type Path = readonly string[];

export const APP_ROOT = 'persistent';

/** Kept by browsers for files that are just being written. */
const scratchName = /\.crswap$/i;

export function fileError(code: number, what: string): FileError {
  const reason = Object.entries(FileErrorCode).find(([, value]) => value === code)?.[0] ?? 'UNKNOWN';
  return Object.assign(new Error(`${reason}: ${what}`), { code });
}

function checkName(name: string): string {
  if (!name || name === '.' || name === '..' || /[/\\\p{Cc}\p{Cs}]/u.test(name) || scratchName.test(name))
    throw fileError(FileErrorCode.BAD_NAME, JSON.stringify(name));
  return name;
}

export const inFolder = (folder: Path, name: string): Path => [...folder, checkName(name)];

export const addressOf = (path: Path, isFolder = false) =>
  `file:///${path.map(encodeURIComponent).join('/')}${isFolder ? '/' : ''}`;

export function pathOf(address: string): Path {
  const names = address
    .replace(/^file:\/\//, '')
    .replace(/^\//, '')
    .replace(/\/$/, '')
    .split('/');
  try {
    return names.map((name) => checkName(decodeURIComponent(name)));
  } catch {
    throw fileError(FileErrorCode.BAD_NAME, address);
  }
}
