export interface PinSetupWorkflow {
  readonly step: number; // 1: choose the PIN, 2: type it again
  readonly pinInput: string | null;
  readonly confirmPinInput: string | null;
  readonly error: string | null;
}

export interface PinEntryWorkflow {
  readonly pin: string | null;
  readonly error: string | null;
}

export interface PinMailWorkflow {
  readonly isSending: boolean;
  readonly isSent: boolean;
  readonly error: boolean | null;
}

export interface PinChangeWorkflow {
  readonly step: number; // 1: the present PIN, 2: the new one, 3: the new one again
  readonly currentPinInput: string | null;
  readonly newPinInput: string | null;
  readonly confirmPinInput: string | null;
  readonly error: string | null;
}

export interface KidsModeState {
  readonly isActive: boolean;
  readonly pin: string | null; // four digits
  readonly isPinSetup: boolean;
  readonly pinSetupAsked: boolean;
  readonly pinRequired: boolean;
  readonly pinSetupWorkflow: PinSetupWorkflow;
  readonly pinEntryWorkflow: PinEntryWorkflow;
  readonly sendMailForPinResetWorkflow: PinMailWorkflow;
  readonly pinChangeWorkflow: PinChangeWorkflow;
  readonly knownPin: string | null; // the last one that the user knows, while a new one is on its way by mail
}

/** The content of kids.json; the PIN is enciphered. */
export type SavedKidsMode = Pick<
  KidsModeState,
  'isActive' | 'isPinSetup' | 'pinSetupAsked' | 'pinRequired'
> & { readonly pin: readonly number[] | null };

declare module '../core/state' {
  interface RootState {
    readonly kidsMode: KidsModeState;
  }
}
