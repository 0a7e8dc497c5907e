/*
 * Opens a Firefox tab for the browser tests, with a sound server of its own. The server starts
 * first, Firefox is then pointed at its socket, and the returned functions steer the page. Socket
 * and profile both lie under `home`.
 */
import { access } from 'node:fs/promises';
import { launch } from 'puppeteer-core';
import { answered, startProgram } from './processes';
import type { OpenTab } from './tab';

export const openFirefox: OpenTab = async (home) => {
  const socket = `${home}/sound`;
  const modules = ['module-null-sink', `module-native-protocol-unix auth-anonymous=1 socket=${socket}`];
  const sound = startProgram(home, [
    'pulseaudio',
    '-n',
    '--daemonize=no',
    '--exit-idle-time=-1',
    ...modules.flatMap((name) => ['-L', name]),
  ]);
  await answered(() => access(socket)); // Firefox plays nothing without a sound device
  const browser = await launch({
    browser: 'firefox',
    executablePath: '/usr/bin/firefox-esr',
    userDataDir: `${home}/profile`,
    defaultViewport: { width: 390, height: 844 },
    env: { ...process.env, HOME: home, PULSE_SERVER: `unix:${socket}` },
    extraPrefsFirefox: { 'media.autoplay.default': 0, 'intl.accept_languages': 'de-DE' },
  });
  const page = await browser.newPage();
  return {
    goto: async (address) => void (await page.goto(address)),
    evaluate: page.evaluate.bind(page),
    tap: (x, y) => page.mouse.click(x, y),
    pressBack: async () => void (await page.goBack()),
    async close() {
      // The browser goes first, as it still uses the sound server.
      await browser.close();
      sound.stop();
    },
  };
};
