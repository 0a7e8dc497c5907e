import type { Action } from '../core/actions';

export interface MenuButtonRecord {
  readonly icon?: string;
  readonly title: string;
  readonly onClick: () => void;
  readonly detail?: string; // a second, smaller line
  readonly shouldConfirm?: boolean; // acts on the second tap
  readonly isMain?: boolean;
  readonly isDropdown?: boolean; // opens and closes a part of the menu, which stays open
  readonly dropdownOpen?: boolean;
  readonly onDropdownClose?: () => void;
  readonly disabled?: boolean;
  readonly style?: string;
}

export interface MenuSectionRecord {
  readonly title?: string;
  readonly detail?: string; // markup
  readonly buttons: readonly MenuButtonRecord[];
}

/** Picking several books or folders at once. */
export interface SelectMenuState {
  readonly isOpen: boolean;
  readonly selectingBooks?: boolean; // otherwise folders
  readonly selectedCount: number;
  readonly totalCount: number;
  readonly selectAllAction: Action | null;
  readonly unselectAllAction: Action | null;
}

/** The one menu of the app, which rises from the bottom edge. */
export interface MenuState {
  readonly isOpen: boolean;
  readonly id: string | number | null; // whose menu it is
  readonly title: string | null;
  readonly sections: readonly MenuSectionRecord[];
  readonly isSupplementaryMaterialsOpen: boolean;
  readonly selectMenu: SelectMenuState;
}

export type FilterSortType = 'FILTER' | 'SORT';
/** The list on which the filter and sort sheet acts. */
export type FilterSortContext =
  'LIBRARY' | 'CATALOG' | 'CATALOG_PODCASTS' | 'CATALOG_SEARCH' | 'LIBRARY_FOLDERS';

export interface FilterSortSheetState {
  readonly isOpen: boolean;
  readonly type: FilterSortType;
  readonly context: FilterSortContext;
}

declare module '../core/state' {
  interface RootState {
    readonly menu: MenuState;
    readonly filterSortSheet: FilterSortSheetState;
  }
}
