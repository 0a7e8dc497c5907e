import type { AccountTabType } from '../navigation/types';
import type { TextKey } from '../words/types';

export interface AccountTabItem {
  readonly type: AccountTabType;
  readonly icon: string;
  readonly translation: TextKey;
  readonly isSelected?: boolean;
}

export interface AccountTabs {
  readonly items: readonly AccountTabItem[]; // as they stand in the tab bar
  readonly current: AccountTabItem;
}

/** The id of the element that the settings page is to bring into view. */
export type ScrollTarget = 'plus-timer' | 'login-form';

/** Why a gift card did not give its book; the store may know reasons that the app does not. */
export const failureReasons = {
  TOKAVEL_DOES_NOT_EXIST: 'TokavelDoesNotExist',
  TOKAVEL_IS_NOT_ACTIVE: 'TokavelIsNotActive',
  TOKAVEL_WITH_NO_DOWNLOAD_LEFT: 'TokavelWithNoDownloadLeft',
  BOOK_MUST_BE_SELECTED: 'BookMustBeSelected',
  TOKAVEL_ALREADY_REGISTERED: 'TokavelAlreadyRegistered',
  TOKAVEL_REGISTERED_TO_SOMEONE_ELSE: 'TokavelRegisteredToSomeoneElse',
  UNKNOWN_ERROR: 'UnknownError',
} as const;

/** A book of which a gift card offers several. */
export interface OfferedBook {
  readonly Id: number;
  readonly Name?: string;
  readonly Info?: string;
  readonly ImageUrl?: string;
}

export interface TokavelActivationReply {
  readonly Success?: boolean;
  readonly FailureReason?: string;
  readonly Book?: { readonly Id?: number; readonly Name?: string };
  readonly Books?: readonly OfferedBook[];
}

/** The gift card that is being redeemed. */
export interface GiftCard {
  readonly code: string; // in capitals
  readonly activating: boolean;
  readonly book: NonNullable<TokavelActivationReply['Book']>; // that it has given
  readonly tokavelCollection: readonly OfferedBook[]; // that it offers
  readonly failureReason: string | null;
}

export interface AccountState extends GiftCard {
  readonly tabs: AccountTabs;
  readonly scrollToElement: ScrollTarget | null;
}

declare module '../core/state' {
  interface RootState {
    readonly account: AccountState;
  }
}
