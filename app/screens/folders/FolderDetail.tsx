/*
 * Shows the page of the folder whose uid the store names as displayed, or leads back when there is
 * no such folder. The page first enters itself in the library's history and draws its list only
 * once it stands there. A folder holds mere ids, so they are checked against the library before
 * they become rows. Header, menu and way back are set by hooks that run in each render, ahead of
 * the returns for an empty page.
 */
import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { useStore } from 'react-redux';
import type { Actions } from '../../core/actions';
import type { RootState } from '../../core/state';
import { addOrRemoveFolderBooks } from '../../dialogs/creators';
import { clearDisplayedFolderUid } from '../../folders/creators';
import { getNoFilteredBooksTitleByFilterType } from '../../folders/labels';
import { getDisplayedFolder } from '../../folders/queries';
import type { FolderRecord } from '../../folders/types';
import { usePageBack } from '../../frame/hooks';
import type { ScreenInputs } from '../../frame/types';
import { libraryAddToHistory, librarySetActiveTab } from '../../library/actions';
import { haveSame } from '../../library/books/sameBooks';
import { libraryFilterType } from '../../library/constants';
import { removeFromHistory } from '../../library/creators';
import { LIBRARY_TYPE_BOOK, type LibraryGroup } from '../../library/types';
import { navigateToSection, scrollBackTo, scrollToTop } from '../../navigation/actions';
import { Button } from '../../ui/Button';
import { EmptyFace } from '../../ui/EmptyFace';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { LibraryList } from '../library/LibraryList';
import { getFolderDetailMenuSections } from '../library/menus';
import { useLibrarySetHeader } from '../library/useLibrarySetHeader';
import { useMenu } from '../menu/useMenu';

type Inputs = Pick<ScreenInputs, 'scrollTop' | 'articleRef' | 'moveTo'>;

export function FolderDetail(inputs: Inputs) {
  const dispatch = useAppDispatch();
  const uid = useAppSelector(({ folders }) => folders.displayedFolderUid);
  const folder = useAppSelector(getDisplayedFolder);
  // The effect does nothing when it is set up; only its cleanup counts. That runs when the page
  // goes or the uid changes, and the action carries the uid of the folder being left, not of one
  // that may have followed.
  useLayoutEffect(
    () => () => {
      if (uid !== null) dispatch(clearDisplayedFolderUid(uid));
    },
    [dispatch, uid],
  );
  // The key mounts a new page for each folder, so what useVisit remembers of one is not taken over
  // by the next.
  return folder ? <FolderPage key={folder.Uid} folder={folder} {...inputs} /> : <MissingFolder />;
}

/** It was deleted, here or elsewhere: back to the others. */
function MissingFolder() {
  const dispatch = useAppDispatch();
  // Dispatching has to wait until the render is over. The tab is chosen before the section is
  // entered, and the scrolling comes last, when the section is the right one.
  useEffect(() => {
    dispatch(librarySetActiveTab('FOLDERS'));
    dispatch(navigateToSection('LIBRARY'));
    dispatch(scrollToTop('LIBRARY'));
  }, [dispatch]);
  return null;
}

/**
 * Both parts must match: another folder's page has the same subsection, and currentItem may be
 * missing.
 */
const isOnWayBack = ({ library: { currentItem } }: RootState, uid: string) =>
  currentItem?.subsection === 'FOLDER_DETAIL' && currentItem.id === uid;

/**
 * Puts the folder on the way back, or finds its place there: its list may have changed since, and has moved that
 * place by now. Tells whether it stands there.
 */
function useVisit({ Uid }: FolderRecord, scrollTop: number): boolean {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  // Keeps the scroll position of the first render, which belongs to the page one came from. Later
  // values are this page's own; as dependencies they would also run the effect again with each
  // scroll.
  const [cameFrom] = useState(scrollTop);
  // The history is read with getState and is no dependency. Going back takes the entry off, and an
  // effect that followed the history would at once add it again.
  useLayoutEffect(() => {
    if (isOnWayBack(getState(), Uid)) dispatch(scrollBackTo('LIBRARY', 'FOLDER_DETAIL'));
    else {
      // The place to return to goes into the history, then the new page begins at its top. A
      // folder that was already on the way back does not come here and keeps its place.
      dispatch(libraryAddToHistory(cameFrom, 'FOLDER_DETAIL', Uid));
      dispatch(scrollToTop('LIBRARY'));
    }
  }, [dispatch, getState, Uid, cameFrom]);
  // Read through a subscription, so it turns true after the effect has added the entry, and the
  // page renders again with its list.
  return useAppSelector((state) => isOnWayBack(state, Uid));
}

/**
 * One array for all renders: a fresh one as default would make every memo that depends on it run
 * anew.
 */
const none = [] as const;

const haveSameIds = haveSame('Id');

/** Tells which books the library holds: a folder may name others. */
function useHeldBooks(): ReadonlySet<number> {
  // Only a change in the ids gives a new array, so progress in some book does not build the set
  // again.
  const books = useAppSelector(({ library }) => library.books, haveSameIds);
  return useMemo(() => new Set(books.map(({ Id }) => Id)), [books]);
}

/** Fills the folder's menu. Returns what opens the choice of books to add. */
function useFolderMenu({ Uid, Name, BookIds = none }: FolderRecord): () => void {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const texts = useTranslations();
  const request = (
    actionType: 'ADD_BOOKS_TO_FOLDER' | 'DELETE_BOOKS_FROM_FOLDER',
    closeTitle: string,
  ): Actions['ADD_OR_REMOVE_FOLDER_BOOKS'] => ({ title: Name, closeTitle, actionType, payload: Uid });
  const adding = request('ADD_BOOKS_TO_FOLDER', texts.folderAddBooksClose);
  // The library is looked at when the sections are built, without a subscription. Adding makes
  // sense only if some book is not in the folder: with books 1, 2 and 3 and a folder of 1 and 2
  // the flag is true, with all three in it false.
  useMenu(Uid, () => {
    const held = new Set(BookIds);
    return getFolderDetailMenuSections(
      Uid,
      getState().library.books.some(({ Id }) => !held.has(Id)),
      BookIds.length > 0,
      adding,
      request('DELETE_BOOKS_FROM_FOLDER', texts.folderRemoveBooksClose),
      texts,
      dispatch,
    ).sections;
  });
  // Opens the same request that the menu offers for adding, so the button on the empty page and
  // the menu entry lead to one dialog.
  return () =>
    dispatch(addOrRemoveFolderBooks(adding.title, adding.closeTitle, adding.actionType, adding.payload));
}

function FolderPage({ folder, scrollTop, articleRef, moveTo }: Inputs & { readonly folder: FolderRecord }) {
  const { Uid, Name, BookIds = none, FilteredBookIds = none } = folder;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const language = useAppSelector((state) => state.language.language);
  const view = useAppSelector(({ library }) => library.view);
  const filter = useAppSelector(({ folders }) => folders.filter.current?.type ?? libraryFilterType.FULL);
  // The filtered ids count only while a filter is set; without one they are not looked at.
  const shownIds = filter === libraryFilterType.FULL ? BookIds : FilteredBookIds;

  const isEntered = useVisit(folder, scrollTop);
  useLibrarySetHeader(Name, { right: { menu: { isMenu: true, id: Uid } } });
  usePageBack(() => dispatch(removeFromHistory()));
  const addBooks = useFolderMenu(folder);
  const held = useHeldBooks();
  // Keeps the order of the folder and leaves out what the library does not hold: 5, 9 and 7 become
  // 5 and 7 if 9 is unknown. The list gets the same array until the ids or the library change.
  const items = useMemo(
    () => shownIds.filter((id) => held.has(id)).map((id) => ({ id, type: LIBRARY_TYPE_BOOK })),
    [shownIds, held],
  );
  const groups = useMemo<readonly LibraryGroup[]>(() => [{ key: 'FOLDER', items }], [items]);

  // Asks about all books of the folder, not the filtered ones, so this page and its button appear
  // only if the folder has nothing to show under any filter. A folder that names only unknown
  // books counts as empty too.
  if (!BookIds.some((id) => held.has(id)))
    return (
      <EmptyFace
        head={<Label type="LARGER">{texts.folderNoBooksTitle}</Label>}
        text={texts.folderNoBooksDetail}
      >
        <Button
          type="FULL"
          style="GREEN"
          icon="fas fa-plus"
          title={texts.folderAddBooksButton}
          onClick={addBooks}
        />
      </EmptyFace>
    );
  // The folder has books, but the filter lets none through, so the text names the filter and there
  // is no button to add.
  if (!items.length)
    return (
      <EmptyFace
        head={<Label type="LARGER">{getNoFilteredBooksTitleByFilterType(filter, texts, language)}</Label>}
        text={texts.folderNoFilteredBooksDetail}
      />
    );
  // not before it stands on the way back, from where the list takes its place
  return isEntered ? (
    <LibraryList
      id={`FOLDER ${Uid}`}
      groups={groups}
      view={view}
      folder={folder}
      scrollerRef={articleRef}
      moveTo={moveTo}
    />
  ) : null;
}
