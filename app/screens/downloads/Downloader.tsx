/*
 * Draws the downloads section: a notice for those signed out, a way to the catalog for an empty
 * library, or up to three lists of books. The lists are derived on each render from the library's
 * books, the download queue and the clock, and none of them is stored. Beside that, a watcher
 * compares each new queue with the one before and scrolls the section to its top when a book has
 * joined.
 */
import './Downloader.css';
import { useEffect, useRef, useState } from 'react';
import { catalogClearHistory, catalogClearSearchQuery } from '../../catalog/actions';
import { downloaderCommandStopDownload } from '../../downloads/actions';
import { useHeader, usePageBack } from '../../frame/hooks';
import { navigateToSection, scrollToTop } from '../../navigation/actions';
import { isSignedIn } from '../../server/headers';
import { Button } from '../../ui/Button';
import { EmptyFace } from '../../ui/EmptyFace';
import { Heading } from '../../ui/layout';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { SignedOut } from '../account/SignedOut';
import { createCandidates, getDownloadLists } from './lists';
import { DownloaderBookInQueue, DownloaderBookPartiallyDownloaded, RecentlyPurchased } from './rows';

/** A book that is new in the queue stands at the top of the section: there it comes into view. */
function useQueueWatch(): void {
  const dispatch = useAppDispatch();
  const queue = useAppSelector(({ downloader }) => downloader.bookQueue);
  // Starts with the queue found on mounting, so that opening the section doesn't count its books
  // as new.
  const before = useRef(queue);
  useEffect(() => {
    // The known ids must be gathered before the next line replaces the queue they come from. Going
    // from books 4 and 7 to 7 and 4, or to 7 alone, scrolls nothing; going to 9, 7 and 4 does,
    // because 9 wasn't known.
    const known = new Set(before.current.map(({ bookId }) => bookId));
    before.current = queue;
    if (queue.some(({ bookId }) => !known.has(bookId))) dispatch(scrollToTop('DOWNLOADER'));
  }, [dispatch, queue]);
}

/** The section of what is being downloaded and what could be. */
export function Downloader() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  // Podcasts count too: a library with podcasts and no books gets the lists, not the hint to visit
  // the catalog.
  const isEmpty = useAppSelector(({ library }) => !library.books.length && !library.podcasts.length);

  useHeader({ title: { title: texts.sectionDownload } });
  useQueueWatch();
  usePageBack(() => dispatch(scrollToTop('DOWNLOADER')), true);

  // Being signed out is checked first, so an empty library then shows the notice about signing in.
  if (!signedIn) return <SignedOut text={texts.downloaderNotLoggedIn} />;
  return isEmpty ? <NoBooks /> : <Lists />;
}

function NoBooks() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const hasHistory = useAppSelector(({ catalog }) => catalog.catalogHistory.length > 0);
  const isSearched = useAppSelector(({ catalog }) => Boolean(catalog.search.query));
  // Brings the user to the catalog without the history and search query of an earlier visit. Each
  // is cleared only if there is something to clear.
  function openCatalog() {
    dispatch(navigateToSection('CATALOG'));
    if (hasHistory) dispatch(catalogClearHistory());
    if (isSearched) dispatch(catalogClearSearchQuery());
  }
  return (
    <EmptyFace text={texts.downloaderEmptyLibrary}>
      <Button type="FULL" style="GREEN" icon="fal fa-books" title={texts.goToCatalog} onClick={openCatalog} />
    </EmptyFace>
  );
}

function Lists() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { clock } = useTools().phone;
  // React calls `createCandidates` once and keeps the function it returns. That function has to
  // live as long as the component, because it reuses its earlier work for books that haven't
  // changed; made anew on each render, it would start from nothing.
  const [getCandidates] = useState(createCandidates);
  const books = useAppSelector(({ library }) => library.books);
  const queue = useAppSelector(({ downloader }) => downloader.bookQueue);
  const downloading = useAppSelector(({ downloader }) => downloader.downloading);

  // Read on each render, not by a timer: a book that grows too old for a list leaves it at the
  // next render.
  const now = new Date(clock.now());
  const lists = getDownloadLists(getCandidates(books, now), queue, now);
  const { partiallyDownloaded, recentlyPurchased } = lists;
  // The queue may hold books while nothing is being transferred; they are then not shown as
  // downloading.
  const currentlyDownloading = downloading ? lists.currentlyDownloading : [];
  // Recent purchases are not considered here, so the notice that nothing is downloading can stand
  // above a list of them.
  const isIdle = !currentlyDownloading.length && !partiallyDownloaded.length;
  return (
    <div className="downloads">
      {currentlyDownloading.length > 0 && (
        <section className="downloads-part">
          <Heading title={texts.downloaderDownloadingTitle} />
          {currentlyDownloading.map((book) => (
            <DownloaderBookInQueue key={book.Id} book={book} />
          ))}
          {currentlyDownloading.length > 1 && (
            <Button
              type="FULL"
              icon="fas fa-times-circle"
              title={texts.downloaderStopAll}
              onClick={() => dispatch(downloaderCommandStopDownload())}
            />
          )}
        </section>
      )}
      {isIdle && (
        <EmptyFace text={texts.downloaderNotDownloading}>
          <Button
            type="FULL"
            style="GREEN"
            icon="fal fa-books"
            title={texts.goToLibrary}
            onClick={() => dispatch(navigateToSection('LIBRARY'))}
          />
        </EmptyFace>
      )}
      {partiallyDownloaded.length > 0 && (
        <section className="downloads-part">
          <Heading title={texts.downloaderPreviouslyDownloadingTitle} />
          {partiallyDownloaded.map((book) => (
            <DownloaderBookPartiallyDownloaded key={book.Id} book={book} />
          ))}
        </section>
      )}
      {recentlyPurchased.length > 0 && (
        <section className="downloads-part">
          <Heading title={texts.downloaderRecentlyAdded} />
          {recentlyPurchased.map((book) => (
            <RecentlyPurchased key={book.Id} book={book} />
          ))}
        </section>
      )}
    </div>
  );
}
