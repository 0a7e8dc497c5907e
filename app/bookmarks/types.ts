/** A place in a book that the listener has marked. What else the store sends with it is kept and sent back. */
export interface BookmarkRecord {
  readonly Uid: string;
  readonly BookId: number;
  readonly FileId: number;
  readonly Position: number; // whole seconds within the track
  readonly Note: string;
  readonly Created: Date | null;
  readonly Synced?: boolean; // without it the store has not confirmed the record
  readonly Deleted?: Date | null; // set: the record only tells other devices of the deletion
}

/** A bookmark as it travels, its dates as texts. */
export type SentBookmark = Omit<BookmarkRecord, 'Created' | 'Deleted'> & {
  readonly Created: string;
  readonly Deleted?: string;
};

/** What the store answers about a bookmark; fields that it leaves out stay as they are. */
export type BookmarkAnswer = Partial<SentBookmark> & { readonly Uid: string };

export interface BookmarkState {
  readonly bookmarks: readonly BookmarkRecord[]; // deleted ones included
  readonly bookmarkPosition: number; // seconds, may have a fraction
  readonly currentBookmark: BookmarkRecord | null;
  readonly bookmarksSyncing?: boolean; // an upload is out
}

declare module '../core/state' {
  interface RootState {
    readonly bookmark: BookmarkState;
  }
}
