/*
 * Shows a panel with the number of picked items, a link to pick all or none, and the sections from
 * the same menu state that the sheet draws. SelectMenu mounts the panel only while
 * selectMenu.isOpen is set, so its local state starts afresh with each opening. MenuSections is
 * told that it is permanently open, so taps here are held back only while an action is waiting.
 */
import './menu.css';
import { createPortal } from 'react-dom';
import { useMediaQuery } from '../../frame/hooks';
import { useOpenDialog } from '../../frame/openDialog';
import { selectMenuSelectAll, selectMenuUnselectAll } from '../../sheets/creators';
import type { SelectMenuState } from '../../sheets/types';
import { Button } from '../../ui/Button';
import { lookUp } from '../../ui/names';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { getTranslationByCount } from '../../words/strings';
import { MenuSections } from './MenuSection';

const LOW = '(max-height: 24rem)'; // as in the style sheets

/**
 * With 3 of 10 picked it offers to pick all, with 10 of 10 to pick none; 0 of 0 also counts as all
 * picked. The actions come from the store, and a click does nothing while the one needed is
 * absent.
 */
function SelectAll({ selectedCount, totalCount, selectAllAction, unselectAllAction }: SelectMenuState) {
  const dispatch = useAppDispatch();
  const { selectAll, unselectAll } = useTranslations();
  return selectedCount === totalCount ? (
    <Button
      type="LINK"
      icon="fas fa-xmark"
      title={unselectAll}
      onClick={() => unselectAllAction && dispatch(selectMenuUnselectAll(unselectAllAction.type))}
    />
  ) : (
    <Button
      type="LINK"
      icon="fas fa-check"
      title={selectAll}
      onClick={() =>
        selectAllAction && dispatch(selectMenuSelectAll(selectAllAction.type, selectAllAction.payload))
      }
    />
  );
}

function SelectPanel({ selectMenu }: { readonly selectMenu: SelectMenuState }) {
  const texts = useTranslations();
  const sections = useAppSelector(({ menu }) => menu.sections);
  const { selectedCount, totalCount, selectingBooks } = selectMenu;
  const word = getTranslationByCount(
    selectedCount,
    texts,
    selectingBooks ? 'selectedBook1' : 'selectedFolder1',
    'selectedBook234',
    'selectedBook5',
  );
  const [dialog] = useOpenDialog();
  // otherwise it would cover most of the list
  const isPartOfList = useMediaQuery(LOW).matches;
  // Goes into the body of the open dialog on a low screen, else into the dialog itself, and into
  // the page when no dialog is open; the first target found wins.
  return createPortal(
    <div className={`select-panel ${lookUp.bottomSheet} ${lookUp.selectMenu}`} role="group" tabIndex={-1}>
      <div className="select-head">
        <p aria-live="polite">
          <b>{selectedCount}</b> / {totalCount} {word}
        </p>
        <SelectAll {...selectMenu} />
      </div>
      <MenuSections sections={sections} isOpen />
    </div>,
    (isPartOfList && dialog?.querySelector(`.${lookUp.dialogBody}`)) || dialog || document.body,
  );
}

/** Beside a list in which several items are picked: how many there are, and what is done with them. */
export function SelectMenu() {
  const selectMenu = useAppSelector(({ menu }) => menu.selectMenu);
  return selectMenu.isOpen ? <SelectPanel selectMenu={selectMenu} /> : null;
}
