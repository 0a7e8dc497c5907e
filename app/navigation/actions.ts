import { action } from '../core/actions';
import type { HeaderButtonConfig, HeaderConfig, HeaderVisibility, ScrollBackTarget, Section } from './types';
import type { AccountTabType } from './types';

declare module '../core/actions' {
  interface Actions {
    NAVIGATE_TO_SECTION: { readonly section: Section };
    NAVIGATE_TO_SUBSECTION: { readonly section: Section; readonly subsection?: string };
    NAVIGATION_SET_HEADER: {
      readonly title?: HeaderConfig['title'];
      readonly left?: HeaderButtonConfig;
      readonly right?: HeaderButtonConfig;
      readonly isFloating?: boolean;
    };
    NAVIGATION_SET_HEADER_SEARCH: undefined;
    NAVIGATION_CLEAR_HEADER_SEARCH: undefined;
    NAVIGATION_SET_HEADER_VISIBILITY: HeaderVisibility;
    NAVIGATION_RESET_HEADER_VISIBILITY: undefined;
    NAVIGATION_CLEAR_HEADER: undefined;
    SCROLL_BACK_TO: ScrollBackTarget;
    SCROLL_TO_TOP: { readonly section: Section };
  }
}

export const navigateToSection = (section: Section) => action('NAVIGATE_TO_SECTION', { section });
/** An unknown subsection, such as that of a category type the app does not know, changes nothing. */
export const navigateToSubsection = (section: Section, subsection?: string) =>
  action('NAVIGATE_TO_SUBSECTION', { section, subsection });

/** Replaces the whole header. */
export const navigationSetHeader = (
  title?: HeaderConfig['title'],
  left?: HeaderButtonConfig,
  right?: HeaderButtonConfig,
  isFloating?: boolean,
) => action('NAVIGATION_SET_HEADER', { title, left, right, isFloating });
export const navigationSetHeaderSearch = () => action('NAVIGATION_SET_HEADER_SEARCH');
export const navigationClearHeaderSearch = () => action('NAVIGATION_CLEAR_HEADER_SEARCH');
export const navigationSetHeaderVisibility = (
  isTransparent?: boolean,
  isSemiTransparent?: boolean,
  isFull?: boolean,
) => action('NAVIGATION_SET_HEADER_VISIBILITY', { isTransparent, isSemiTransparent, isFull });
export const navigationResetHeaderVisibility = () => action('NAVIGATION_RESET_HEADER_VISIBILITY');
export const navigationClearHeader = () => action('NAVIGATION_CLEAR_HEADER');

export const scrollBackTo = (section?: Section, subsection?: string, tabType?: AccountTabType) =>
  action('SCROLL_BACK_TO', { section, subsection, tabType });
export const scrollToTop = (section: Section) => action('SCROLL_TO_TOP', { section });
