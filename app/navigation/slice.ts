import { slice } from '../core/slice';
import { allSubsections, sections, type NavigationState, type Section, type Subsection } from './types';

const isSection = (name: string | undefined): name is Section => sections.includes(name as Section);
const isSubsection = (name: string | undefined): name is Subsection =>
  allSubsections.includes(name as Subsection);

const show = (navigation: NavigationState, section: Section, subsection?: Subsection): NavigationState => ({
  ...navigation,
  section,
  subsection,
});

export const navigation = slice<NavigationState>(
  { section: 'LIBRARY', scrollBackTo: {} },
  {
    APP_STARTED: (navigation, { payload: { settings } }) =>
      isSection(settings.lastSection) ? show(navigation, settings.lastSection) : navigation,
    NAVIGATE_TO_SECTION: (navigation, { payload: { section } }) =>
      isSection(section) ? show(navigation, section) : navigation,
    NAVIGATE_TO_SUBSECTION: (navigation, { payload: { section, subsection } }) =>
      isSection(section) && isSubsection(subsection) ? show(navigation, section, subsection) : navigation,
    USER_LOGIN_SUCCESS: (navigation) => show(navigation, 'LIBRARY'),
    USER_PRE_LOGOUT_COMPLETED: ({ title }) => ({ section: 'ACCOUNT', title, scrollBackTo: {} }),

    NAVIGATION_SET_HEADER: (navigation, { payload: { title, left, right, isFloating } }) => ({
      ...navigation,
      title,
      leftButton: left,
      rightButton: right,
      isFloating,
      search: undefined,
    }),
    NAVIGATION_CLEAR_HEADER: (navigation) => ({
      ...navigation,
      title: undefined,
      leftButton: undefined,
      rightButton: undefined,
      isFloating: undefined,
      search: undefined,
    }),
    NAVIGATION_SET_HEADER_SEARCH: (navigation) => ({ ...navigation, search: true }),
    NAVIGATION_CLEAR_HEADER_SEARCH: (navigation) => ({ ...navigation, search: undefined }),
    NAVIGATION_SET_HEADER_VISIBILITY: (navigation, { payload }) => ({ ...navigation, ...payload }),
    NAVIGATION_RESET_HEADER_VISIBILITY: (navigation) => ({
      ...navigation,
      isTransparent: undefined,
      isSemiTransparent: undefined,
      isFull: undefined,
    }),

    SCROLL_BACK_TO: (navigation, { payload }) => ({ ...navigation, scrollBackTo: { ...payload } }),
    SCROLL_TO_TOP: (navigation, { payload: { section } }) => ({
      ...navigation,
      scrollToTop: section,
      scrollBackTo: {},
    }),
  },
);
