import type { PageAddresses } from '../index';

export const MARKER = '/stored/';

/** `version` counts a file's changes; `run` tells the runs of the app apart. */
export const createPageAddresses = (version: (address: string) => number, run: string): PageAddresses => ({
  marker: MARKER,
  toPage: (address) =>
    /^file:\/\/\/[^/]+\/./.test(address)
      ? `${MARKER}${address.slice('file:///'.length)}?v=${run}.${version(address)}`
      : address,
});
