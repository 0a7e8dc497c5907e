/*
 * Draws the rows of the downloads screen: a book in the queue, one that was begun and one bought
 * lately. All three lay themselves out with DownloadRow and hand it a function that builds the
 * menu. The last two start the download by dispatching downloaderCommandStartBook with the track
 * heard last. The begun row also has its tracks loaded while it is shown, since only they tell
 * whether an earlier one is missing, and gives them up when it goes, unless a download was started
 * from it.
 */
import { memo, useEffect, useRef, useState } from 'react';
import { downloaderCommandStartBook } from '../../downloads/actions';
import { libraryDeleteBookFiles, libraryCommandLoadBookFiles } from '../../library/creators';
import { getDownloadingText, progressRemainingDownloaded } from '../../library/books/progress';
import type { BookRecord } from '../../library/types';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { getDownloadBookMenuSections, getDownloadingBookMenuSections } from '../library/menus';
import { DownloadProgress, DownloadRow } from './DownloadRow';
import { isEarlierTrackMissing } from './lists';

interface RowProps {
  readonly book: BookRecord;
}

/** The menu of a book that can be downloaded; of one that was begun it offers more. */
function useDownloadMenu(
  book: BookRecord,
  begun?: { readonly isEarlierMissing: boolean; readonly onStart: () => void },
) {
  const { Id, DownloadedLength, LastListenedFile } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const settings = useAppSelector((state) => state.settings);
  const historyLength = useAppSelector(({ library }) => library.history.length);
  // A function is returned, not the sections, so the text about what remains is worked out only
  // when the menu is asked for.
  return () =>
    getDownloadBookMenuSections(
      Id,
      DownloadedLength,
      Boolean(begun?.isEarlierMissing),
      Boolean(begun),
      `${progressRemainingDownloaded(book, texts, settings)}.`,
      LastListenedFile,
      texts,
      historyLength,
      dispatch,
      begun?.onStart,
    );
}

/** A book that is being downloaded or waits for it. */
export const DownloaderBookInQueue = memo(function DownloaderBookInQueue({ book }: RowProps) {
  const { Id } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const settings = useAppSelector((state) => state.settings);
  const bookId = useAppSelector(({ downloader }) => downloader.bookId);
  // Rows of other books get null here, so a change from one track to the next redraws only the row
  // of the book that is loading.
  const fileId = useAppSelector(({ downloader }) => (downloader.bookId === Id ? downloader.fileId : null));
  // With an empty queue this is undefined compared with an id, hence false.
  const isFirst = useAppSelector(({ downloader }) => downloader.bookQueue[0]?.bookId === Id);
  const text = getDownloadingText(book, { bookId, fileId }, texts, settings);
  return (
    <DownloadRow
      book={book}
      getMenu={() => getDownloadingBookMenuSections(Id, !isFirst, text, texts, dispatch)}
    >
      <DownloadProgress book={book} isQueued isCurrent={bookId === Id} />
    </DownloadRow>
  );
});

/** A book whose download was begun; a tap goes on with it. */
export const DownloaderBookPartiallyDownloaded = memo(function DownloaderBookPartiallyDownloaded({
  book,
}: RowProps) {
  const { Id, Files, LastListenedFile } = book;
  const dispatch = useAppDispatch();
  const { downloaderContinue } = useTranslations();

  // what was found out stays while the tracks are not in memory
  const [isMissing, setIsMissing] = useState(false);
  // Absent and empty tracks both fall back on the last finding. With tracks 1 to 5, track 3 heard
  // last and track 2 not downloaded, the answer is true, and it stays true after the tracks have
  // been dropped.
  const isMissingNow = Files?.length ? isEarlierTrackMissing(book) : isMissing;
  // Setting state during render makes React render again at once, before the children are drawn.
  // The comparison ends this after one round, for then both values agree.
  if (isMissingNow !== isMissing) setIsMissing(isMissingNow);

  const isStarted = useRef(false);
  // Only the value of the first render counts. A row that appears with its tracks asks for no
  // loading, and tracks that arrive later do not change the mark.
  const hadFiles = useRef(Boolean(Files));
  useEffect(() => {
    if (!hadFiles.current) dispatch(libraryCommandLoadBookFiles(Id));
    // Runs when the row goes. The mark is a ref, so this reads its latest value and not the one
    // from the render in which the effect was set up.
    return () => {
      if (!isStarted.current) dispatch(libraryDeleteBookFiles(Id));
    };
  }, [dispatch, Id]);

  // The menu gets this as its onStart, so a start from there keeps the tracks just as a tap on the
  // row does.
  const noteStart = () => {
    isStarted.current = true;
  };
  // The mark comes before the dispatch: a requested book leaves this list, and the row's cleanup
  // must already find the mark set.
  function start() {
    noteStart();
    dispatch(downloaderCommandStartBook(Id, LastListenedFile));
  }
  const getMenu = useDownloadMenu(book, { isEarlierMissing: isMissingNow, onStart: noteStart });
  return (
    <DownloadRow book={book} getMenu={getMenu} startTitle={downloaderContinue} onStart={start}>
      <DownloadProgress book={book} />
    </DownloadRow>
  );
});

/** A book bought lately that was never downloaded; a tap begins with it. */
export const RecentlyPurchased = memo(function RecentlyPurchased({ book }: RowProps) {
  const { Id, LastListenedFile } = book;
  const dispatch = useAppDispatch();
  const { libraryStartDownload2 } = useTranslations();
  // Without a second argument the menu is built as for a book that was not begun: both flags are
  // false and there is no onStart.
  return (
    <DownloadRow
      book={book}
      hasNarrator
      getMenu={useDownloadMenu(book)}
      startTitle={libraryStartDownload2}
      onStart={() => dispatch(downloaderCommandStartBook(Id, LastListenedFile))}
    />
  );
});
