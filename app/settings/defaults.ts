import type { SettingsState, UserSettings } from './types';

const numbers = (...values: number[]) => values.map((value) => ({ value }));

/** The choices that the settings screens and menus offer. */
export const options = {
  timerResetSensitivityOptions: [
    { translation: 'timerSensitivitySmall', value: 2 },
    { translation: 'timerSensitivityMedium', value: 8 },
    { translation: 'timerSensitivityLarge', value: 15 },
  ],
  timerFadeOutSecondsOptions: numbers(3, 5, 10, 15, 30),
  undoSecondsOptions: numbers(5, 10, 15, 30, 60),
  seekTypeOptions: [
    { translation: 'accountSeekOptionSeconds', value: 'UNDO_REDO' },
    { translation: 'accountSeekOptionFiles', value: 'PREV_NEXT' },
  ],
  timeTypeOptions: [
    { translation: 'accountTimeTotal', value: 'TOTAL' },
    { translation: 'accountTimeRemaining', value: 'REMAINING' },
    { translation: 'accountTimeRemainingPerSpeed', value: 'REMAINING_PER_SPEED' },
  ],
  bookTextProgressOptions: ['RD', 'R', 'D', 'L'],
  themeOptions: [
    { translation: 'accountLightTheme', value: 'LIGHT' },
    { translation: 'accountDarkTheme', value: 'DARK' },
  ],
  plusTimerOptions: numbers(30, 60, 120),
  speedTypeOptions: [
    { translation: 'accountSpeedGlobal', value: 'SPEED_TYPE_GLOBAL' },
    { translation: 'accountSpeedPrivate', value: 'SPEED_TYPE_PRIVATE' },
  ],
} satisfies Partial<SettingsState>;

export const defaultUser: UserSettings = {
  useGprs: false,
  undoSeconds: 30,
  seekType: 'UNDO_REDO',
  timeType: 'TOTAL',
  selectedState: 'D',
  bookFilter: 'U',
  bookSorting: 'N',
  folderSorting: 'N',
  bookInfo: 'RD',
  canAskForRatingOn: null, // a prompt may come at once
  rated: false,
  lastVersion: 3,
  displayRemainingTime: false,
  loadingFinished: false,
  synchronizePlayback: true,
  timerResetSensitivity: 8,
  timerFadeOutSeconds: 5,
  timerUseFadeOut: true,
  resetTimerOnMove: true,
  vibrateOnReset: false,
  enableTracking: true,
  selectedStoragePath: '',
  enablePush: true,
  registrationId: '',
  oneFingerControl: false,
  lastSection: 'LIBRARY',
  speed: 1,
  speeds: {},
  speedType: 'SPEED_TYPE_GLOBAL',
  theme: 'LIGHT',
  useMobileTheme: true,
  prefersDarkTheme: false,
  plusTimerMinutes: 30,
  usePlusTimer: true,
  vibrateOnPlusTimerEnd: true,
  viewType: 'LIST_VIEW',
  kidsModePrevFilterType: null,
  kidsModePrevViewType: null,
  kidsModePrevSpeed: null,
  language: 'de',
  storages: [],
};
