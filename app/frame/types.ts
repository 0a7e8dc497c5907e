import type { ComponentType, Ref, RefObject } from 'react';
import type { OpenModal } from '../dialogs/types';
import type { Section, Subsection } from '../navigation/types';
import type { FilterSortContext } from '../sheets/types';

/** How the bar above the library's list and the bars below it look while the list is scrolled. */
export interface Shifting {
  readonly isShifting: boolean; // the bar floats above the list
  readonly isShiftUp: boolean; // it has slid out of sight
}

/** What the content area offers to the screens in it. */
export interface ScreenInputs extends Shifting {
  readonly scrollTop: number; // px: where the screen before this one was left
  readonly articleRef: RefObject<HTMLElement | null>; // what scrolls
  readonly listControlRef: RefObject<HTMLElement | null>; // the bar above the library's list
  readonly imgContainerRef: Ref<HTMLElement>; // around the cover of a library book or podcast page
  readonly nameRef: Ref<HTMLElement>; // around that page's title
  readonly handlePauseScrolling: () => void;
  readonly moveTo: (top: number) => void; // px: keeps in place what is read while the list around it changes
}

export interface ScreenProps extends ScreenInputs {
  readonly section: Section;
  readonly subsection: Subsection | undefined; // none: the section's own screen
}

export interface DialogProps {
  readonly type: OpenModal['currentModal'];
}

export interface ListControlProps extends Partial<Shifting> {
  readonly context: FilterSortContext;
  readonly reference?: Ref<HTMLElement>;
}

/** What the app puts into its frame. */
export interface FrameParts {
  readonly Screen: ComponentType<ScreenProps>;
  readonly AccountTabBar: ComponentType;
  readonly ListControl: ComponentType<ListControlProps>;
  readonly MiniPlayer: ComponentType<{ readonly isShifting: boolean }>;
  readonly Sheets: ComponentType;
  readonly Dialog: ComponentType<DialogProps>;
}
