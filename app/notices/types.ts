import type { TextKey } from '../words/types';

export const ICON_SPIN = 'spin'; // the icon turns

export const INFO = 'INFO';
export const SUCCESS = 'SUCCESS';
export const WARNING = 'WARNING';
export const ERROR = 'ERROR';
export type NoticeType = typeof INFO | typeof SUCCESS | typeof WARNING | typeof ERROR;

export interface NoticeRecord {
  readonly type: NoticeType;
  readonly icon: string | null;
  readonly animation: typeof ICON_SPIN | null;
  readonly title: string | null; // shown as it is
  readonly translation: TextKey | null; // otherwise the text of this key
  readonly invisible: boolean; // only read out
}

declare module '../core/state' {
  interface RootState {
    readonly notification: { readonly current: NoticeRecord | null };
  }
}
