/*
 * Two dialogs that take a folder name share one form, and the text being typed lives in the store,
 * not in a component. Each change is dispatched there, and on submit the form hands the stored
 * name to the callback its dialog passed in. One dialog either creates a folder from the selected
 * book ids or moves on to picking books; the other renames the displayed folder. The form and its
 * button are disabled while the name is empty.
 */
import type { ReactNode } from 'react';
import { hideModal } from '../../dialogs/actions';
import { getFolderAddTextByLang } from '../../folders/labels';
import { getDisplayedFolder } from '../../folders/queries';
import { Dialog } from '../../frame/Dialog';
import { CloseDialog } from '../../frame/dialogData';
import { Button } from '../../ui/Button';
import { Form, FormLabel } from '../../ui/Form';
import { Label } from '../../ui/Label';
import { lookUpId } from '../../ui/names';
import { TextBox } from '../../ui/TextBox';
import { useAppDispatch, useAppSelector, useOpener } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { addOrRemoveFolderBooks } from '../../dialogs/creators';
import { addFolder, updateFolder } from '../../folders/requests';
import { clearFolderName, setFolderName } from '../../folders/creators';

interface NameFormProps {
  readonly icon: string; // of the button
  readonly title: string;
  readonly onSubmit: (name: string) => void;
  readonly children?: ReactNode; // between field and button
}

function NameForm({ icon, title, onSubmit, children }: NameFormProps) {
  const dispatch = useAppDispatch();
  const { folderAddLabel, folderAddPlaceholder } = useTranslations();
  // The form sets no starting text of its own: it shows whatever folderName holds when it mounts,
  // and that same value is what gets submitted.
  const name = useAppSelector(({ folders }) => folders.folderName);
  return (
    <Form disabled={!name} onSubmit={() => onSubmit(name)}>
      <FormLabel htmlFor={lookUpId.folderName}>{folderAddLabel}</FormLabel>
      <TextBox
        id={lookUpId.folderName}
        type="TEXT"
        value={name}
        placeholder={folderAddPlaceholder}
        gainFocus
        onChange={(text) => dispatch(setFolderName(text))}
        onClear={() => dispatch(clearFolderName())}
      />
      {children}
      <Button submit type="FULL" style="GREEN" icon={icon} title={title} disabled={!name} />
    </Form>
  );
}

/** Names a new folder. It is made at once for the books that it was opened with, else its books are picked next. */
export function AddFolder() {
  const dispatch = useAppDispatch();
  const open = useOpener();
  const texts = useTranslations();
  const language = useAppSelector((state) => state.language.language);
  const bookIds = useAppSelector(({ folders }) => folders.selectedBookIds);
  // This one flag picks the icon, the button title, the text and the branch in goOn, so the button
  // does what it says. With two ids selected there is a check mark, the text is built for a count
  // of 2, and the folder is made at once.
  const hasBooks = bookIds.length > 0;

  function goOn(name: string) {
    if (!hasBooks) {
      // There is no folder yet that could be referred to, so the name itself travels on to the
      // picking step. addFolder is not dispatched on this path.
      open(() => dispatch(addOrRemoveFolderBooks(name, texts.folderAddClose, 'ADD_FOLDER', name)));
      return;
    }
    // The dialog is closed before the request is dispatched, so it neither waits for the outcome
    // nor shows it.
    dispatch(hideModal());
    dispatch(addFolder(name, bookIds));
  }
  return (
    <Dialog title={texts.folderAddHeadline} closeTitle={texts.folderAddClose}>
      <NameForm
        icon={hasBooks ? 'fas fa-check' : 'fas fa-plus'}
        title={hasBooks ? texts.folderAddButton : texts.folderAddBooksButton}
        onSubmit={goOn}
      >
        <Label padding="NONE" markup>
          {hasBooks ? getFolderAddTextByLang(language, bookIds.length, texts) : texts.folderAddDetail}
        </Label>
      </NameForm>
    </Dialog>
  );
}

/** Gives the folder whose page is open another name. */
export function UpdateFolder() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const folder = useAppSelector(getDisplayedFolder);
  // This stays below the hooks, because React needs the same hooks called on each render. It also
  // narrows folder, so Name and Uid can be read below without checks.
  if (!folder) return <CloseDialog />; // its page leaves by itself
  return (
    <Dialog title={<span className="lc-1">{folder.Name}</span>} closeTitle={texts.folderUpdateClose}>
      <NameForm
        icon="fas fa-pencil"
        title={texts.folderUpdateFolderButton}
        onSubmit={(name) => {
          // Uid tells which folder is meant, so the typed name is purely the new value.
          dispatch(updateFolder(folder.Uid, name));
          dispatch(hideModal());
        }}
      />
    </Dialog>
  );
}
