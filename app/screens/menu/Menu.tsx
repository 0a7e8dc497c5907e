/*
 * Draws the store's menu in a bottom sheet, keeping a copy of its last open state for title and
 * sections while the live isOpen decides whether the sheet is up and whether taps count.
 */
import { useState } from 'react';
import { Sheet } from '../../frame/Sheet';
import { menuSetIsOpen } from '../../sheets/actions';
import { menuSetIsSupplementaryMaterialsOpen } from '../../sheets/creators';
import { lookUp } from '../../ui/names';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { MenuSections } from './MenuSection';

/** The one menu of the app. Whoever opens it says what it offers. */
export function Menu() {
  const dispatch = useAppDispatch();
  const { menuClose } = useTranslations();
  const menu = useAppSelector((state) => state.menu);
  const { isOpen, isSupplementaryMaterialsOpen } = menu;
  const [shown, setShown] = useState(menu);
  // Setting state while drawing makes React draw again at once, before the children see the old
  // menu; the comparison by reference keeps this from looping.
  if (isOpen && shown !== menu) setShown(menu); // it slides away with what it held

  const close = () => {
    dispatch(menuSetIsOpen(false));
    if (isSupplementaryMaterialsOpen) dispatch(menuSetIsSupplementaryMaterialsOpen(false));
  };
  return (
    <Sheet
      isOpen={isOpen}
      onClose={close}
      closeTitle={menuClose}
      title={shown.title ?? undefined}
      extraClass={lookUp.bottomSheet}
    >
      <MenuSections sections={shown.sections} isOpen={isOpen} />
    </Sheet>
  );
}
