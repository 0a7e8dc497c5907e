import { aList, aNumber, aRecord, aText } from '../core/reading';
import type { EpisodeRecord, FileRecord } from '../server/types';
import type {
  BookFlagAnswer,
  BookPositionRecord,
  BookRecord,
  ContributorRecord,
  DownloadedFileRef,
  PodcastEpisodesPage,
  PodcastRecord,
  RemovedBookRecord,
  RemovedFilesRecord,
} from './types';

// A field that a page draws belongs here: a record in place of its text would bring the page down.
const people = aList(aRecord<ContributorRecord>({}, { First: aText, Last: aText, Name: aText }));
const bookFields = { Info: aText, Authors: people, Narrators: people, Attachments: aList(aText) };

const aTrack = aRecord<FileRecord>({ Id: aNumber, Size: aNumber, Length: aNumber }, { Name: aText });
export const aBook = aRecord<BookRecord>(
  { Id: aNumber, Name: aText },
  { ...bookFields, Files: aList(aTrack) },
);
export const aPodcast = aRecord<PodcastRecord>(
  { Id: aNumber, Name: aText },
  { Author: aText, Info: aText, NewEpisodeCount: aNumber },
);

// as this phone has saved them: one that lacks something is still the listener's
export const aSavedBook = aRecord<BookRecord>(
  { Id: aNumber },
  { Name: aText, ...bookFields, DownloadedRanges: aList(aRecord()) },
);
export const aSavedTrack = aRecord<FileRecord>({ Id: aNumber });
export const aSavedPodcast = aRecord<PodcastRecord>(
  { Id: aNumber },
  { Name: aText, Author: aText, Info: aText },
);

const downloadedFiles = aList(aRecord<DownloadedFileRef>({ id: aNumber }));
export const aRemovedBook = aRecord<RemovedBookRecord>({ id: aNumber, downloadedFiles });
export const aBookOfRemovedFiles = aRecord<RemovedFilesRecord>({ bookId: aNumber, downloadedFiles });

export const aPosition = aRecord<BookPositionRecord>({
  BookId: aNumber,
  FileIndex: aNumber,
  FilePosition: aNumber,
});
export const aFlagAnswer = aRecord<BookFlagAnswer>({ Id: aNumber });

export const anEpisode = aRecord<EpisodeRecord>(
  { Id: aNumber },
  {
    Name: aText,
    Info: aText,
    Podcast: aText,
    Author: aText,
    ImageUrl: aText,
    Published: aText,
    Duration: aNumber,
    LastPosition: aNumber,
  },
);
export const anEpisodesPage = aRecord<PodcastEpisodesPage>({
  Id: aNumber,
  Episodes: aRecord<PodcastEpisodesPage['Episodes']>({
    Items: aList(anEpisode),
    TotalCount: aNumber,
    StartIndex: aNumber,
    PageSize: aNumber,
  }),
});
