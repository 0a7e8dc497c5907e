// What can be heard, for the library and for the catalog, which each build on it.

/** One track of a book. Lengths are seconds, sizes bytes. */
export interface FileRecord {
  readonly Id: number;
  readonly Name?: string;
  readonly Size: number;
  readonly Length: number;
  readonly Listened?: boolean;
  readonly RunningSize?: number; // up to and with this track
  readonly RunningLength?: number;
  readonly RemainingSize?: number; // from this track on
  readonly RemainingLength?: number;
  readonly LocalPath?: string | null;
  readonly Downloaded?: boolean;
  readonly IsOnSdCard?: boolean;
  readonly Downloading?: boolean;
}

export interface EpisodeRecord {
  readonly Id: number;
  readonly Name?: string;
  readonly Info?: string; // with markup
  readonly Published?: string;
  readonly Duration?: number; // seconds
  readonly ImageUrl?: string;
  readonly Listened?: boolean;
  readonly LastPosition?: number; // seconds
  readonly PodcastId?: number;
  readonly Podcast?: string;
  readonly Author?: string;
}
