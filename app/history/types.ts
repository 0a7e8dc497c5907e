/** Where listening to a book last stopped on this phone. */
export interface HistoryLastPosition {
  readonly bookId: number;
  readonly fileId: number;
  readonly position: number; // seconds
  readonly time: Date;
  readonly order?: number; // of all places noted here; clocks may differ, or be put back
}

export interface HistoryBookEntry {
  readonly files: Readonly<Record<string, true | 1>>; // the tracks that have been heard
  readonly last?: HistoryLastPosition;
}

export interface HistoryRecord {
  readonly version: number;
  readonly books: Readonly<Record<string, HistoryBookEntry>>;
  readonly lastBookId?: number;
  readonly order?: number; // of the place noted last
}

declare module '../core/state' {
  interface RootState {
    readonly history: HistoryRecord;
  }
}
