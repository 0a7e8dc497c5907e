/*
 * Draws the bar of section buttons and turns a tap into actions. Kids mode decides which sections
 * are listed; the present section, playing and downloading decide how a button looks. A tap gets
 * its actions from footerTap and dispatches them in turn, and a tap on the library while it is
 * open also calls setIsAtTop. ToSections finds the selected button through the class names set
 * here.
 */
import './Footer.css';
import { memo, useLayoutEffect, useRef, useState, type CSSProperties } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../core/state';
import { sections, type Section } from '../navigation/types';
import { classNames } from '../ui/helpers';
import { Icon } from '../ui/icons/Icon';
import { lookUp } from '../ui/names';
import { useAppDispatch, useAppSelector, useOpener } from '../ui/tools';
import { useTranslations } from '../ui/useTranslations';
import type { TextKey } from '../words/types';
import { footerTap } from './footerTaps';

/**
 * The satisfies clause makes a section without an entry a type error, while as const keeps each
 * title a literal key, so texts[title] below is checked.
 */
const buttons = {
  LIBRARY: { icon: 'fal fa-books', filled: 'fas fa-books', title: 'sectionLibrary' },
  CATALOG: { icon: 'fal fa-album-collection', filled: 'fas fa-album-collection', title: 'sectionCatalog' },
  PLAYER: { icon: 'fal fa-headphones-simple', filled: 'fas fa-headphones-simple', title: 'sectionPlayer' },
  DOWNLOADER: { icon: 'fal fa-cloud-arrow-down', filled: 'fas fa-cloud-download', title: 'sectionDownload' },
  ACCOUNT: { icon: 'fal fa-user', filled: 'fas fa-user', title: 'sectionAccount' },
} as const satisfies Record<Section, { icon: string; filled: string; title: TextKey }>;

const ofKidsMode: readonly Section[] = ['LIBRARY', 'PLAYER', 'ACCOUNT'];

const NARROW = 480; // px

/** Large type would not leave the titles their room; asked once, when they are first shown. */
function fontClass(title: Element | null | undefined): string | undefined {
  if (!title || document.documentElement.clientWidth > NARROW) return undefined;
  // 16 px counts as 100 percent. Titles at 20 px give 125 and the class for large type, 21 px give
  // 131.25 and the one for larger type, and 16 px give none.
  const percent = (parseFloat(getComputedStyle(title).fontSize) / 16) * 100;
  if (percent > 130) return 'larger-device-font';
  return percent > 100 ? 'large-device-font' : undefined;
}

export interface FooterButtonProps {
  readonly icon: string;
  readonly title: string;
  readonly section: Section;
  readonly selected?: boolean;
  readonly active?: boolean;
  readonly badge?: string;
  readonly titleClass?: string;
  readonly onClick: () => void;
}

export const FooterButton = (props: FooterButtonProps) => (
  <button
    type="button"
    className={classNames(
      'footer-button',
      `footer-button-${props.section.toLowerCase()}`,
      props.selected && 'selected',
      props.active && 'active',
    )}
    aria-current={props.selected ? 'page' : undefined}
    onClick={() => props.onClick()}
  >
    <Icon icon={props.icon} />
    <span className={classNames(lookUp.footerButtonTitle, props.titleClass)}>{props.title}</span>
    {props.badge && <span className="footer-badge">{props.badge}</span>}
  </button>
);

/** The way past a long page for whoever uses the keyboard; seen only in focus. */
export function ToSections() {
  const { goToSections } = useTranslations();
  // Moves the focus only and opens nothing. Where no button is selected, as on a section that kids
  // mode does not list, nothing happens.
  return (
    <button
      type="button"
      className="to-sections"
      onClick={() => document.querySelector<HTMLElement>('.footer-button.selected')?.focus()}
    >
      {goToSections}
    </button>
  );
}

export interface FooterProps {
  readonly section: Section;
  readonly playing: boolean;
  readonly downloading: boolean;
  readonly messageCount: number; // not read yet
  readonly isShifting: boolean;
  readonly setIsAtTop: (isAtTop: boolean) => void;
}

/** One button a section. */
export const Footer = memo(function Footer(props: FooterProps) {
  const { section, playing, downloading, messageCount, isShifting, setIsAtTop } = props;
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const open = useOpener();
  const texts = useTranslations();
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const shown = isKidsMode ? ofKidsMode : sections;
  const bar = useRef<HTMLElement>(null);
  const [titleClass, setTitleClass] = useState<string>();
  // Measured once, before the first paint, while the titles do not carry the class yet. A later
  // run would measure them with it.
  useLayoutEffect(
    () => setTitleClass(fontClass(bar.current?.querySelector(`.${lookUp.footerButtonTitle}`))),
    [],
  );

  function tap(tapped: Section) {
    const state = getState();
    // Settled before anything is dispatched: afterwards the section may be LIBRARY through this
    // very tap, and a first tap would pass for a second.
    const isLibraryAgain = tapped === 'LIBRARY' && state.navigation.section === tapped;
    for (const action of footerTap(tapped, state)) dispatch(action);
    if (isLibraryAgain) setIsAtTop(true);
  }

  // The number of buttons goes to the style sheet as a custom property: 3 in kids mode.
  return (
    <footer className={classNames('footer', isShifting && 'shifting')}>
      <nav ref={bar} style={{ '--footer-button-count': shown.length } as CSSProperties}>
        {shown.map((name) => {
          // Selected and active are separate: on the library page with a book playing, LIBRARY is
          // selected and PLAYER is active. The badge needs at least one unread message and never
          // shows in kids mode.
          const { icon, filled, title } = buttons[name];
          return (
            <FooterButton
              key={name}
              icon={name === section ? filled : icon}
              title={texts[title]}
              section={name}
              selected={name === section}
              active={(name === 'PLAYER' && playing) || (name === 'DOWNLOADER' && downloading)}
              badge={name === 'ACCOUNT' && messageCount > 0 && !isKidsMode ? String(messageCount) : undefined}
              titleClass={titleClass}
              onClick={() => open(() => tap(name))}
            />
          );
        })}
      </nav>
    </footer>
  );
});
