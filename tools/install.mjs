import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { chromium } from './chromium.mjs';

export const root = fileURLToPath(new URL('..', import.meta.url));

/**
 * Runs a command in the project's folder and ends the whole script when it fails.
 * @param {string} command
 * @param {string[]} args
 */
export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, { cwd: root, stdio: 'inherit', ...options });
  if (error) console.error(error.message);
  if (status !== 0) process.exit(status ?? 1);
}

/** Installs the packages of the lock file unless just these are there already. */
export function installPackages() {
  const wanted = createHash('sha256')
    .update(readFileSync(`${root}package-lock.json`))
    .digest('hex');
  const mark = `${root}node_modules/.installed`;
  if (existsSync(mark) && readFileSync(mark, 'utf8') === wanted) return;
  console.log('Installing packages');
  run('npm', ['ci', '--no-audit', '--no-fund', '--ignore-scripts']); // none of them needs one
  mkdirSync(`${root}node_modules`, { recursive: true });
  writeFileSync(mark, wanted);
}

export function installBrowser() {
  if (chromium()) return;
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) {
    console.error(
      'The browser runs need Chromium. Install it (Debian: apt-get install chromium) or name it in CHROMIUM.',
    );
    process.exit(1);
  }
  console.log('Installing Chromium');
  const quiet = {
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    stdio: ['ignore', 'ignore', 'inherit'],
  };
  const wanted = ['chromium', 'fonts-dejavu-core']; // without that font the pages would stand in fixed-width letters
  run('apt-get', ['update', '-qq'], quiet);
  run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...wanted], quiet);
}
