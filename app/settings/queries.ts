import { BRENNHOLT_SK, TALVORIN } from '../core/edition';
import type { RootState } from '../core/state';
import type { AppSettings, OptionRecord, StorageRecord } from './types';

export const getStorageOptions = (storages: readonly StorageRecord[]): OptionRecord<string>[] =>
  storages.map(({ translation, name, path }) => ({ translation, name, value: path }));

/** The choices for downloads: the app's own storage, then each root that the phone reports. */
export const storageRecords = (
  roots: readonly { readonly name: string; readonly path: string }[],
): StorageRecord[] => [
  { translation: 'storageApp', id: 'default', name: '', path: '' },
  ...roots.map(({ name, path }, id) => ({ translation: 'storageExternal' as const, id, name, path })),
];

/** The edition's settings, which are there from the start on. */
export function appSettings(state: Pick<RootState, 'settings'>): AppSettings {
  const { app } = state.settings;
  if (!app) throw new Error('The app has not started yet');
  return app;
}

/** Some editions know listeners only through the store's web page. */
export const signsInOnWebSite = (state: Pick<RootState, 'settings'>): boolean =>
  [BRENNHOLT_SK, TALVORIN].includes(appSettings(state).label);
