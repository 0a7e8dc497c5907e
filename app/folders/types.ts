import type { FilterState, LibraryFilterType, LibrarySortType, SortState } from '../library/lists/options';

/** Fields that are not named here are kept as the store sent them. */
export interface FolderRecord {
  readonly Uid: string;
  readonly Name: string;
  readonly BookIds?: readonly number[]; // in display order; none: empty
  readonly Length?: number; // minutes, computed on the phone
  readonly FilteredBookIds?: readonly number[]; // those that pass the present filter
}

export interface FoldersState {
  readonly folders: readonly FolderRecord[]; // saved in folders.json
  readonly serverFolders?: readonly FolderRecord[]; // the store's list until it is merged; none: nothing new
  readonly isAheadOfStore?: boolean; // the store has taken a change since it was asked for its list
  readonly displayedFolderUid: string | null;
  readonly folderName: string;
  readonly folderNameInNotification: string;
  readonly selectedBookIds: readonly number[];
  readonly selectedFolderUids: readonly string[];
  readonly updateLengths: readonly string[]; // folders whose length must be computed again
  readonly filter: FilterState<LibraryFilterType>;
  readonly sort: SortState<LibrarySortType>;

  // how the last request of each kind ended
  readonly addFolderSuccess?: boolean;
  readonly addFolderUid?: string | null;
  readonly updateFolderSuccess?: boolean;
  readonly deleteFolderSuccess?: boolean;
  readonly addBooksToFolderSuccess?: boolean;
  readonly addBooksToFolderCount?: number;
  readonly addBooksToFolderUid?: string | null;
  readonly setBookFoldersSuccess?: boolean;
  readonly setBookFoldersCount?: number;
  readonly setBookFoldersUids?: readonly string[] | null;
  readonly deleteBooksFromFolderSuccess?: boolean;
  readonly deleteBooksFromFolderCount?: number;
  readonly deleteBooksFromFolderUid?: string | null;
}

declare module '../core/state' {
  interface RootState {
    readonly folders: FoldersState;
  }
}
