/** A book that waits for its tracks, from `fileId` on. */
export interface DownloadQueueEntry {
  readonly bookId: number;
  readonly fileId: number;
  readonly addToFront: boolean;
}

/** The track in transfer; its fields are set and emptied together. */
export interface CurrentDownload {
  readonly bookId: number | null;
  readonly bookName: string | null;
  readonly bookAuthor: string | null;
  readonly bookImagePath: string | null;
  readonly fileId: number | null;
  readonly fileName: string | null;
}

/** Never saved: what a restart needs stands in the books and their tracks. */
export interface DownloaderState extends CurrentDownload {
  readonly downloading: boolean; // the queue is being worked on
  readonly isFileDownloading: boolean; // one track is in transfer
  readonly bookQueue: readonly DownloadQueueEntry[];
}

declare module '../core/state' {
  interface RootState {
    readonly downloader: DownloaderState;
  }
}
