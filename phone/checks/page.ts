/*
 * Sets up the phone in a web page and opens it to the browser run through window. The query gives
 * the address of the store, the number of cards and, if wanted, a check to start by itself. The
 * stage reaches the store by fetch and passes what a person does on to userDoes, which the run has
 * to provide.
 */
import type { WebTestHook } from '../controls';
import { createWebPhone } from '../web';
import { checks } from './all';
import type { Stage, User } from './stage';

/** What the browser run gives to the page. */
declare global {
  interface Window {
    userDoes(deed: keyof User, address?: string): Promise<never>;
    phone: Stage['phone'];
    phoneTest: WebTestHook;
    sounds: HTMLMediaElement[]; // as the phone has played them
    checkEnded(result: unknown): void;
    runCheck(name: string, part: number, before: unknown): Promise<unknown>;
  }
}

window.sounds = [];
const { play } = HTMLMediaElement.prototype;
// Replaced before the phone is made. An ordinary function is needed, since this is the element
// being played; one played twice is listed twice.
HTMLMediaElement.prototype.play = function () {
  window.sounds.push(this);
  return play.call(this);
};

const settings = new URLSearchParams(location.search);
const phone = createWebPhone({
  appVersion: '1.2.3',
  appStoreScheme: 'market',
  pushAddress: null,
  externalRoots: Number(settings.get('cards')),
  testHook: true,
});

const address = (path: string) => `${settings.get('store')}/${path}`;

const stage: Stage = {
  phone,
  wait: (ms) => new Promise((resolve) => setTimeout(resolve, ms)),
  address,
  serve: async (path, reply) =>
    void (await fetch(address(path), { method: 'PUT', body: JSON.stringify(reply) })),
  requests: async (path) => (await fetch(address(`${path}/requests`))).json(),
  ownAddress: (path) => `${location.origin}/${path}`,
  user: {
    pressBack: () => window.userDoes('pressBack'),
    goOn: (address) => window.userDoes('goOn', address),
    closeWindow: () => window.userDoes('closeWindow'),
    opened: () => window.userDoes('opened'),
    refused: () => window.userDoes('refused'),
    received: () => window.userDoes('received'),
    touch: () => window.userDoes('touch'),
    takeSound: () => window.userDoes('takeSound'),
    giveSoundBack: () => window.userDoes('giveSoundBack'),
    volume: () => window.userDoes('volume'),
    keepsWorking: () => window.userDoes('keepsWorking'),
  },
};

window.phone = phone;
// The page keeps no results between parts, so the caller hands over the earlier one. An unknown
// name or part gives undefined instead of an error.
window.runCheck = async (name, part, before) =>
  checks.find((check) => check.name === name)?.parts[part]?.(stage, before as never);

let starts = 0;
phone.events.on('deviceReady', () => {
  starts += 1;
  document.body.dataset.ready = String(starts);
  const check = settings.get('check');
  // Index 1 is the second part, run as soon as the phone is ready and without an earlier result.
  // The first part must have done its work before this page was loaded.
  if (check) void window.runCheck(check, 1, undefined).then(window.checkEnded);
});
