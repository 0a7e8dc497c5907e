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

/**
 * Installs packages of Debian; elsewhere the script ends and says what it needs.
 * @param {string} what
 * @param {string[]} packages
 */
function installFromDebian(what, packages, otherwise = '') {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) {
    console.error(
      `The browser runs need ${what}. Install it (Debian: apt-get install ${packages.join(' ')})${otherwise}.`,
    );
    process.exit(1);
  }
  console.log(`Installing ${what}`);
  const quiet = {
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    stdio: ['ignore', 'ignore', 'inherit'],
  };
  run('apt-get', ['update', '-qq'], quiet);
  run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages], quiet);
}

export function installBrowser() {
  if (chromium()) return;
  // without that font the pages would stand in fixed-width letters
  installFromDebian('Chromium', ['chromium', 'fonts-dejavu-core'], ' or name it in CHROMIUM');
}

/** Firefox with a sound device, and WebKit with a screen: the nearest thing to an iPhone. */
export function installOtherBrowsers() {
  const window = 'webkit2gtk-driver gir1.2-webkit2-4.1 python3-gi xvfb dbus';
  const sound = 'pulseaudio gstreamer1.0-plugins-good gstreamer1.0-plugins-bad gstreamer1.0-libav';
  const packages = ['firefox-esr', ...window.split(' '), ...sound.split(' ')];
  if (spawnSync('dpkg', ['--status', ...packages]).status !== 0)
    installFromDebian('Firefox and WebKit', packages);
}
