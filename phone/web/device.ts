import type { Device, Locale } from '../index';

interface Hints {
  readonly brands: readonly { readonly brand: string; readonly version: string }[];
  readonly mobile: boolean;
  getHighEntropyValues(names: readonly string[]): Promise<{
    readonly model?: string;
    readonly platform?: string;
    readonly platformVersion?: string;
  }>;
}

/** The four texts travel in a request header, which carries plain ASCII only. */
const plain = (text: string | undefined, otherwise: string) =>
  text?.replace(/[^ -~]/g, '').trim() || otherwise;

/** Browsers without hints name their system only inside a long text. */
const systems: readonly (readonly [string, RegExp])[] = [
  ['Android', /Android ([\d.]+)/],
  ['iOS', /(?:iPhone|iPad).* OS ([\d_]+)/],
  ['Windows', /Windows NT ([\d.]+)/],
  ['macOS', /Mac OS X ([\d_.]+)/],
  ['Linux', /Linux()/],
];

function fromAgent(agent: string) {
  for (const [platform, pattern] of systems) {
    const found = pattern.exec(agent);
    if (found) return { platform, platformVersion: found[1]?.replaceAll('_', '.') };
  }
  return {};
}

const brandOf = (hints: Hints | undefined, agent: string) =>
  hints?.brands.find(({ brand }) => !/not.?a.?brand|^chromium$/i.test(brand))?.brand ??
  hints?.brands.find(({ brand }) => /^chromium$/i.test(brand))?.brand ??
  /(Firefox|Safari)/.exec(agent)?.[1];

export interface WebDevice {
  readonly device: Device;
  readonly locale: Locale;
  /** "Brand on System", as the user's other devices show it. */
  name(): string;
  /** Asks the browser for its hints; to be awaited before `deviceReady`. */
  read(): Promise<void>;
}

export function createWebDevice(): WebDevice {
  const agent = navigator.userAgent;
  const hints = (navigator as { userAgentData?: Hints }).userAgentData;
  const brand = plain(brandOf(hints, agent), 'Browser');
  const known = fromAgent(agent);
  let device = describe(known);

  function describe(values: { model?: string; platform?: string; platformVersion?: string }): Device {
    return {
      manufacturer: brand,
      model: plain(values.model, hints?.mobile ? 'Phone' : 'Desktop'),
      platform: plain(values.platform, 'Web'),
      version: plain(values.platformVersion, '0'),
    };
  }

  const language = async () => ({ value: navigator.languages[0] ?? navigator.language });

  return {
    get device() {
      return device;
    },
    locale: { localeName: language, preferredLanguage: language },
    name: () => `${device.manufacturer} on ${device.platform}`,
    async read() {
      if (hints)
        device = describe({
          ...known,
          ...(await hints.getHighEntropyValues(['model', 'platform', 'platformVersion'])),
        });
    },
  };
}
