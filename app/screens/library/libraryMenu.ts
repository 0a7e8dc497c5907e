import type { Dispatch } from '../../core/tools';
import { librarySetIsRefreshing } from '../../library/actions';
import { scrollToTop } from '../../navigation/actions';
import type { ViewType } from '../../settings/types';
import { synchronize } from '../../synchronization/actions';
import type { TranslationTable } from '../../words/types';
import type { MenuSections } from './menuParts';

// The list's own menu; those of books, podcasts and folders are in `menus.ts`.

export const getRootLibraryMenuSections = (
  isGridView: boolean,
  toggleView: (view: ViewType) => void,
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSections => ({
  sections: [
    {
      buttons: [
        {
          icon: 'fas fa-rotate',
          title: texts.libraryRefresh,
          onClick() {
            dispatch(scrollToTop('LIBRARY'));
            dispatch(librarySetIsRefreshing(true));
            dispatch(synchronize());
          },
        },
        isGridView
          ? { icon: 'fas fa-list', title: texts.libraryOpenListView, onClick: () => toggleView('LIST_VIEW') }
          : {
              icon: 'fas fa-grid-2',
              title: texts.libraryOpenGridView,
              onClick: () => toggleView('GRID_VIEW'),
            },
      ],
    },
  ],
});
