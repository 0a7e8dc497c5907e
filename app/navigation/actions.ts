import { action, command } from '../core/actions';

export const LIBRARY = 'LIBRARY';
export const CATALOG = 'CATALOG';
export const PLAYER = 'PLAYER';
export const DOWNLOADER = 'DOWNLOADER';
export const ACCOUNT = 'ACCOUNT';
export const sections = [LIBRARY, CATALOG, PLAYER, DOWNLOADER, ACCOUNT] as const;
export type Section = (typeof sections)[number];

declare module '../core/actions' {
  interface Actions {
    NAVIGATE_TO_SECTION: { readonly section: Section };
    NAVIGATE_TO_SUBSECTION: { readonly section: Section; readonly subsection: string };
    SCROLL_TO_TOP: { readonly section: Section };
    SCROLL_BACK_TO: { readonly section: Section; readonly subsection?: string; readonly tabType?: string };
  }
  interface Commands {
    INITIALIZE_3D_TOUCH: undefined;
  }
}

export const navigateToSection = (section: Section) => action('NAVIGATE_TO_SECTION', { section });
export const navigateToSubsection = (section: Section, subsection: string) =>
  action('NAVIGATE_TO_SUBSECTION', { section, subsection });
export const scrollToTop = (section: Section) => action('SCROLL_TO_TOP', { section });
export const scrollBackTo = (section: Section, subsection?: string, tabType?: string) =>
  action('SCROLL_BACK_TO', { section, subsection, tabType });
/** Offers the home screen's quick actions where the phone has them. */
export const initialize3DTouch = () => command('threeDee', 'INITIALIZE_3D_TOUCH');
