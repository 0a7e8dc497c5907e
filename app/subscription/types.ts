export type PeriodId = number;

/** A period of the subscription; valid from its first moment to just before its last. */
export interface PlusPeriodRecord {
  readonly id: PeriodId | null;
  readonly validFrom: Date | null;
  readonly validTo: Date | null;
}

export interface PreviousPeriod {
  readonly id: PeriodId | null;
  readonly listenedSeconds: number;
  readonly synced?: boolean;
}

export interface PlusState {
  readonly isRunningSubscription: boolean;
  readonly currentPeriod: PlusPeriodRecord;
  readonly nextPeriod: PlusPeriodRecord;
  readonly listenedSecondsId: PeriodId | null; // the period that is being counted
  readonly listenedSeconds: number; // of recordings, with fractions
  readonly syncedSeconds: number; // the count that the store knows
  readonly previousPeriod: PreviousPeriod; // kept until the store has confirmed it
  readonly addingBookSucceeded: boolean;
  readonly removingBookSucceeded: boolean;
}

/** The content of plus.json. */
export type SavedPlus = Omit<PlusState, 'addingBookSucceeded' | 'removingBookSucceeded'>;

/** The seconds listened to in a period so far: a running total. */
export interface PlusSecondsRecord {
  readonly PeriodId: PeriodId;
  readonly Seconds: number;
}

export interface PlusSecondsAnswer {
  readonly PeriodId: PeriodId;
  readonly Synced?: boolean;
}

export interface ReceivedPeriod {
  readonly Id?: PeriodId;
  readonly ValidFrom?: string;
  readonly ValidTo?: string;
  readonly ListenedSeconds?: number;
}

/** What the store tells of the subscription with a synchronization. */
export interface PlusInfo {
  readonly IsRunning: boolean;
  readonly CurrentPeriod?: ReceivedPeriod | null;
  readonly NextPeriod?: ReceivedPeriod | null;
}

/** What the phone's own audio control has counted while it played without the app. */
export interface PlusContext {
  readonly listenedSeconds?: number;
  readonly listenedSecondsId?: PeriodId | null;
  readonly nextPeriod?: { readonly id?: PeriodId | null };
  readonly previousPeriod?: { readonly id?: PeriodId | null; readonly listenedSeconds?: number };
}

declare module '../core/state' {
  interface RootState {
    readonly plus: PlusState;
  }
}
