/*
 * Fetches missing cover images through two queues of ids kept in the library state, one for books
 * and one for podcasts. One command fills both queues from the records without an ImagePath, the
 * other drains them in a single run. Each step takes an id off its queue, downloads the image and
 * stores the path only if the record still asks for that same address.
 */
import type { CommandTable } from '../../core/commands';
import { getLocalPath } from '../../core/paths';
import type { StoreAccess, Tools } from '../../core/tools';
import { downloadImage } from '../../server/fileDownloads';
import { librarySetState } from '../actions';
import {
  imagesReloaded,
  librarySetPodcastState,
  libraryCommandDownloadNextImage,
  librarySetBookState,
} from '../creators';
import type { LibraryState } from '../types';
import { createQueueRun } from './queueRun';

interface Cover {
  readonly kind: 'book' | 'podcast';
  readonly id: number;
}

const withoutCover = (records: LibraryState['books'] | LibraryState['podcasts']) =>
  records.filter(({ ImagePath }) => !ImagePath).map(({ Id }) => Id);

const hasMore = (library: LibraryState) =>
  library.downloadMissingImagesQueue.length + library.downloadMissingPodcastImagesQueue.length > 0;

/** Books come before podcasts. What is taken is not tried again if it fails. */
function takeNext({ dispatch, getState }: StoreAccess): Cover {
  const { downloadMissingImagesQueue: books, downloadMissingPodcastImagesQueue: podcasts } =
    getState().library;
  const kind = books.length ? 'book' : 'podcast';
  // Taken off before the download starts, so the queues shrink even when it fails and the run
  // comes to an end. Books [4, 9] and podcasts [2] are served as 4, 9, 2.
  dispatch(
    librarySetState(
      books.length
        ? { downloadMissingImagesQueue: books.slice(1) }
        : { downloadMissingPodcastImagesQueue: podcasts.slice(1) },
    ),
  );
  // The id exists because the run asks hasMore right before each step; on two empty queues this
  // would be undefined.
  return { kind, id: (books.length ? books : podcasts)[0]! };
}

async function fetchNext(store: StoreAccess, tools: Tools): Promise<void> {
  const { dispatch, getState } = store;
  const { kind, id } = takeNext(store);
  // Looked up afresh at each call, since the record can change or vanish while the download is
  // awaited.
  const find = () => {
    const { books, podcasts } = getState().library;
    return (kind === 'book' ? books : podcasts).find(({ Id }) => Id === id);
  };
  const record = find();
  if (!record) return;
  // The prefix keeps book 7 (7.jpg) and podcast 7 (P7.jpg) from overwriting each other.
  const name = kind === 'book' ? `${id}.jpg` : `P${id}.jpg`;
  const { settings } = getState();
  // Stays null when the download fails, and the record is then left as it was.
  let ImagePath: string | null = null;
  try {
    if (!record.ImageUrl) throw new Error('There is no address');
    ImagePath = await downloadImage(name, record.ImageUrl, settings, tools.phone);
  } catch {
    console.log(`Failed to download ${kind} image ${id}`);
  }
  const now = getState().user.leaving ? undefined : find();
  if (!now) await tools.disk.removeImage(name).catch(() => {}); // the item has left meanwhile, or the listener
  if (!ImagePath || now?.ImageUrl !== record.ImageUrl) return; // the next run fetches a new one
  const state = { ImagePath, ImageLocalPath: getLocalPath(settings, ImagePath) };
  if (kind === 'podcast') dispatch(librarySetPodcastState(id, state));
  else dispatch(librarySetBookState(id, { ...state, Color: null })); // that of the former cover
}

/** Fetches the covers that are missing, one after another. */
export function createCoverCommands(): CommandTable {
  const run = createQueueRun(hasMore, fetchNext);
  return {
    LIBRARY_COMMAND_DOWNLOAD_MISSING_IMAGES: ({ migrating }, { dispatch, getState }) => {
      const { books, podcasts, downloadingMissingImages } = getState().library;
      dispatch(
        librarySetState({
          downloadingMissingImages: true,
          downloadMissingImagesQueue: withoutCover(books),
          downloadMissingPodcastImagesQueue: withoutCover(podcasts),
        }),
      );
      // The flag was read before the dispatch above set it. When a run is under way, it simply
      // goes on with the refilled queues.
      if (!downloadingMissingImages) dispatch(libraryCommandDownloadNextImage(migrating));
    },
    LIBRARY_COMMAND_DOWNLOAD_NEXT_IMAGE: ({ migrating }, store, tools) =>
      run(store, tools, () => {
        store.dispatch(librarySetState({ downloadingMissingImages: false }));
        if (migrating) store.dispatch(imagesReloaded());
      }),
  };
}
