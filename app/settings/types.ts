import type { CompletedConfig } from '../core/edition';

export type Theme = 'LIGHT' | 'DARK';
export type SeekType = 'UNDO_REDO' | 'PREV_NEXT';
export type TimeType = 'TOTAL' | 'REMAINING' | 'REMAINING_PER_SPEED';
export type SpeedType = 'SPEED_TYPE_GLOBAL' | 'SPEED_TYPE_PRIVATE';
export type ViewType = 'LIST_VIEW' | 'GRID_VIEW';
export type BookInfo = 'RD' | 'R' | 'D' | 'L';

/** One choice of a group of buttons or a list. */
export interface OptionRecord<Value = unknown> {
  readonly value: Value;
  readonly translation?: string;
  readonly name?: string;
}

/** A place for downloads; the app's own storage comes first. */
export interface StorageRecord {
  readonly translation: 'storageApp' | 'storageExternal';
  readonly id: 'default' | number;
  readonly name: string;
  readonly path: string;
}

/** The whole content of settings.json. */
export interface UserSettings {
  readonly useGprs: boolean; // mobile data may be used
  readonly undoSeconds: number;
  readonly seekType: SeekType;
  readonly timeType: TimeType;
  readonly selectedState: string;
  readonly bookFilter: string;
  readonly bookSorting: string;
  readonly folderFilter?: string;
  readonly folderSorting: string;
  readonly bookInfo: BookInfo;
  readonly canAskForRatingOn: Date | null;
  readonly rated: boolean;
  readonly lastVersion: number;
  readonly displayRemainingTime: boolean;
  readonly loadingFinished: boolean;
  readonly synchronizePlayback: boolean;
  readonly timerResetSensitivity: number; // a smaller number feels a lighter shake
  readonly timerFadeOutSeconds: number;
  readonly timerUseFadeOut: boolean;
  readonly resetTimerOnMove: boolean;
  readonly vibrateOnReset: boolean;
  readonly enableTracking: boolean;
  readonly selectedStoragePath: string; // empty: the app's own storage
  readonly enablePush: boolean;
  readonly registrationId: string;
  readonly oneFingerControl: boolean;
  readonly lastSection: string;
  readonly speed: number;
  readonly speeds: Readonly<Record<string, number>>; // by book id, or "P" and the podcast's id
  readonly speedType: SpeedType;
  readonly theme: Theme;
  readonly useMobileTheme: boolean;
  readonly prefersDarkTheme: boolean;
  readonly isMediaQuerySupported?: boolean;
  readonly plusTimerMinutes: number;
  readonly usePlusTimer: boolean;
  readonly vibrateOnPlusTimerEnd: boolean;
  readonly viewType: ViewType;
  readonly kidsModePrevFilterType: string | null;
  readonly kidsModePrevViewType: ViewType | null;
  readonly kidsModePrevSpeed: number | null;
  readonly language: string;
  readonly storages: readonly StorageRecord[];
  readonly isNewerVersion?: boolean;
  readonly leaving?: string; // only in the file: whose logout has begun, for a start to end it
}

/** The edition's configuration and the identifier of this installation. */
export type AppSettings = CompletedConfig & { readonly instanceId: string };

export interface SettingsState {
  readonly timerResetSensitivityOptions: readonly OptionRecord<number>[];
  readonly timerFadeOutSecondsOptions: readonly OptionRecord<number>[];
  readonly undoSecondsOptions: readonly OptionRecord<number>[];
  readonly seekTypeOptions: readonly OptionRecord<SeekType>[];
  readonly timeTypeOptions: readonly OptionRecord<TimeType>[];
  readonly bookTextProgressOptions: readonly BookInfo[];
  readonly themeOptions: readonly OptionRecord<Theme>[];
  readonly plusTimerOptions: readonly OptionRecord<number>[];
  readonly speedTypeOptions: readonly OptionRecord<SpeedType>[];
  readonly user: UserSettings;
  readonly app?: AppSettings; // from the start on
  readonly languageOptions?: readonly OptionRecord<string>[];
}

declare module '../core/state' {
  interface RootState {
    readonly settings: SettingsState;
  }
}
