/*
 * Turns menu records into sections of buttons and decides when a tapped one acts. MenuSections
 * holds the state: which button has had its first tap, and whether an action is already on its
 * way. A tap goes up from MenuButton with the button's number and record; handleTap then arms the
 * button, runs a dropdown's handler at once, or lets act close the menu and run the handler after
 * SHEET_GONE. The armed button comes back down as confirmButton and is compared with each button
 * when the sections are drawn.
 */
import './menu.css';
import { useRef, useState } from 'react';
import { SHEET_GONE } from '../../frame/Sheet';
import { menuSetIsOpen } from '../../sheets/actions';
import type { MenuButtonRecord, MenuSectionRecord } from '../../sheets/types';
import { Button } from '../../ui/Button';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { Label } from '../../ui/Label';
import { useAppDispatch, useTools } from '../../ui/tools';
import type { ButtonStyle } from '../../ui/types';
import { useTranslations } from '../../ui/useTranslations';

/** Both count from 1: the second button of the first section is 12. */
export const getMenuButtonId = (index: number, sectionId: number): number => Number(`${sectionId}${index}`);

/** The button that acts on its next tap. */
interface ConfirmButton {
  readonly id: number;
  readonly title: string;
}

/** A size may change while its button waits for the second tap; any other title is another button. */
const withoutSize = (title: string) => title.replace(/ \(\d+ MB\)$/, '');

/**
 * Only the title drawn now is stripped here, as the stored one already went through withoutSize:
 * "Delete (12 MB)" is kept as "Delete" and still matches "Delete (15 MB)". The title is compared
 * besides the id because a refilled menu may hold another button at the same position.
 */
const isSame = (button: ConfirmButton | undefined, id: number, title: string) =>
  button?.id === id && button.title === withoutSize(title);

interface MenuButtonProps extends MenuButtonRecord {
  readonly isArmed: boolean;
  readonly onTap: () => void;
}

function MenuButton(props: MenuButtonProps) {
  const { icon, title, detail, isMain, isDropdown, dropdownOpen, disabled, style, isArmed, onTap } = props;
  const { menuConfirmText } = useTranslations();
  // An armed button asks for the second tap in place of its detail; a main button has no second
  // line, so there the question replaces the title.
  const secondLine = isArmed ? menuConfirmText : detail;
  if (isMain)
    return (
      <Button
        type="FULL"
        style={isArmed ? 'RED' : (style as ButtonStyle)}
        icon={icon}
        title={isArmed ? menuConfirmText : title}
        disabled={disabled}
        extraClass={isArmed ? 'armed' : undefined}
        onClick={onTap}
      />
    );
  return (
    <button
      type="button"
      className={classNames('menu-button', isArmed && 'armed')}
      disabled={disabled}
      aria-expanded={isDropdown ? Boolean(dropdownOpen) : undefined}
      onClick={onTap}
    >
      {icon && <Icon icon={icon} outline />}
      <span className="menu-words">
        {title}
        {secondLine && <small aria-live="polite">{secondLine}</small>}
      </span>
      {isDropdown && <Icon icon={dropdownOpen ? 'fas fa-chevron-up' : 'fas fa-chevron-down'} />}
    </button>
  );
}

interface MenuSectionProps extends MenuSectionRecord {
  readonly sectionId: number; // from 1
  readonly confirmButton: ConfirmButton | undefined;
  readonly onTap: (id: number, button: MenuButtonRecord) => void;
}

const MenuSection = ({ title, detail, buttons, sectionId, confirmButton, onTap }: MenuSectionProps) => (
  <section className="menu-section">
    {title && <h3 className="menu-head">{title}</h3>}
    {detail && (
      <Label type="SMALL" extraClass="menu-detail" markup>
        {detail}
      </Label>
    )}
    <div className={classNames('menu-block', buttons.some(({ isMain }) => isMain) && 'menu-block-main')}>
      {buttons.map((button, index) => {
        const id = getMenuButtonId(index + 1, sectionId);
        return (
          <MenuButton
            key={id}
            {...button}
            isArmed={isSame(confirmButton, id, button.title)}
            onTap={() => onTap(id, button)}
          />
        );
      })}
    </div>
  </section>
);

export interface MenuSectionsProps {
  readonly sections: readonly MenuSectionRecord[];
  readonly isOpen: boolean;
}

/** The sections of a menu. What is tapped acts once the menu has gone; until then it takes no other tap. */
export function MenuSections({ sections, isOpen }: MenuSectionsProps) {
  const dispatch = useAppDispatch();
  const { clock } = useTools().phone;
  const [confirmButton, setConfirmButton] = useState<ConfirmButton>();
  // A ref rather than state: a second tap must see it at once, even before the next drawing.
  const isWaiting = useRef(false);
  const [wasOpen, setWasOpen] = useState(isOpen);
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen);
    if (isOpen) setConfirmButton(undefined); // not sooner: it slides away as it was
  }

  // Takes the handlers out of the record at the tap, so a menu filled anew or emptied during the
  // wait does not change what runs. onClick comes before onDropdownClose.
  function act({ onClick, dropdownOpen, onDropdownClose }: MenuButtonRecord) {
    isWaiting.current = true;
    dispatch(menuSetIsOpen(false));
    clock.after(SHEET_GONE, () => {
      isWaiting.current = false;
      onClick();
      if (dropdownOpen) onDropdownClose?.();
    });
  }
  function handleTap(id: number, button: MenuButtonRecord) {
    if (isWaiting.current || !isOpen) return;
    // The first tap on a button with shouldConfirm only arms it, and arming another takes its
    // place, as one is held at a time. The second tap falls through to the branches below.
    if (button.shouldConfirm && !isSame(confirmButton, id, button.title))
      setConfirmButton({ id, title: withoutSize(button.title) });
    else if (button.isDropdown) button.onClick();
    else act(button);
  }
  return sections.map((section, index) => (
    <MenuSection
      key={index}
      {...section}
      sectionId={index + 1}
      confirmButton={confirmButton}
      onTap={handleTap}
    />
  ));
}
