export const sections = ['LIBRARY', 'CATALOG', 'PLAYER', 'DOWNLOADER', 'ACCOUNT'] as const;
export type Section = (typeof sections)[number];

/** The screens inside the sections. */
export const allSubsections = [
  'REGISTRATION',
  'STORAGE',
  'BOOK_DETAIL',
  'PODCAST_DETAIL',
  'EPISODE_DETAIL',
  'RATING',
  'REVIEW',
  'BOOK_REVIEWS',
  'TOKAVEL_ACTIVATION',
  'TOKAVEL_COLLECTION',
  'GENRES_LIST',
  'SERIES_LIST',
  'TAGS_LIST',
  'PODCASTS_LIST',
  'GENRE',
  'TAG',
  'SERIE',
  'WISHLIST',
  'SUGGESTIONS',
  'PODCASTS',
  'AUTHOR',
  'NARRATOR',
  'PUBLISHER',
  'ADVANCED_SEARCH',
  'PLUS_DETAIL',
  'CLUB_DETAIL',
  'FOLDER_DETAIL',
] as const;
export type Subsection = (typeof allSubsections)[number];

export const catalogCollectionSubsections = [
  'GENRES_LIST',
  'TAGS_LIST',
  'SERIES_LIST',
] as const satisfies readonly Subsection[];

/** Pages that list the books of one category. */
export const catalogCategorySubsections = [
  'GENRE',
  'TAG',
  'SERIE',
  'WISHLIST',
  'SUGGESTIONS',
  'AUTHOR',
  'NARRATOR',
  'PUBLISHER',
] as const satisfies readonly Subsection[];

export const isCategorySubsection = (subsection: Subsection | undefined): boolean =>
  (catalogCategorySubsections as readonly (Subsection | undefined)[]).includes(subsection);

/** Whether the page begins with a large cover, which lights the wall behind it, under a floating header. */
export const isTitlePage = ({ section, subsection }: Pick<NavigationState, 'section' | 'subsection'>) =>
  subsection === 'BOOK_DETAIL' || (section === 'LIBRARY' && subsection === 'PODCAST_DETAIL');

export interface HeaderButtonConfig {
  readonly icon: string;
  readonly title: string;
  readonly onClick: () => void;
  readonly textless?: boolean; // the title is only read out
}

/** What a screen asks of the header. */
export interface HeaderConfig {
  readonly title?: { readonly title: string };
  readonly leftButton?: HeaderButtonConfig;
  readonly rightButton?: HeaderButtonConfig;
  readonly isFloating?: boolean; // it lies above the content
  readonly search?: true; // the library's search field takes its place
}

/** How the header looks above a title page; at most one is set. */
export interface HeaderVisibility {
  readonly isTransparent?: boolean;
  readonly isSemiTransparent?: boolean;
  readonly isFull?: boolean;
}

/** The two pages at the root of the account section. */
export type AccountTabType = 'MESSAGES' | 'SETTINGS';

/** The screen whose place in its page is to come back. Each request is a new record, even for the same screen. */
export interface ScrollBackTarget {
  readonly section?: Section;
  readonly subsection?: string;
  readonly tabType?: AccountTabType;
}

export interface NavigationState extends HeaderConfig, HeaderVisibility {
  readonly section: Section;
  readonly subsection?: Subsection; // none: the section's own screen
  readonly scrollBackTo: ScrollBackTarget;
  readonly scrollToTop?: Section;
}

declare module '../core/state' {
  interface RootState {
    readonly navigation: NavigationState;
  }
}
