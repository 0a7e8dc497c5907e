import { action, command } from '../core/actions';
import type { UserSettings } from './types';

declare module '../core/actions' {
  interface Actions {
    SETTINGS_SET_STATE: Partial<UserSettings>;
    SETTINGS_SET_VALUE: { readonly name: string; readonly value: unknown };
    SETTINGS_SET_PREFERRED_THEME: { readonly prefersDark: boolean };
    SETTINGS_SET_BOOK_SPEED: { readonly bookId: number; readonly speed: number };
    SETTINGS_SET_PODCAST_SPEED: { readonly podcastId: number; readonly speed: number };
  }
  interface Commands {
    SETTINGS_COMMAND_GET_ROOT_FOLDERS: undefined;
    SETTINGS_COMMAND_START_DISABLE_OPTIMIZATIONS: undefined;
    SETTINGS_COMMAND_DISABLE_OPTIMIZATIONS: undefined;
    SETTINGS_COMMAND_SET_THEME: undefined;
  }
}

export const settingsSetState = (state: Partial<UserSettings>) => action('SETTINGS_SET_STATE', state);
export const settingsSetValue = <K extends keyof UserSettings>(name: K, value: UserSettings[K]) =>
  action('SETTINGS_SET_VALUE', { name, value });
export const settingsSetPreferredTheme = (prefersDark: boolean) =>
  action('SETTINGS_SET_PREFERRED_THEME', { prefersDark });
export const settingsSetBookSpeed = (bookId: number, speed: number) =>
  action('SETTINGS_SET_BOOK_SPEED', { bookId, speed });
export const settingsSetPodcastSpeed = (podcastId: number, speed: number) =>
  action('SETTINGS_SET_PODCAST_SPEED', { podcastId, speed });

export const settingsCommandGetRootFolders = () => command('settings', 'SETTINGS_COMMAND_GET_ROOT_FOLDERS');
export const settingsCommandStartDisableOptimizations = () =>
  command('settings', 'SETTINGS_COMMAND_START_DISABLE_OPTIMIZATIONS');
export const settingsCommandDisableOptimizations = () =>
  command('settings', 'SETTINGS_COMMAND_DISABLE_OPTIMIZATIONS');
export const settingsCommandSetTheme = () => command('settings', 'SETTINGS_COMMAND_SET_THEME');
