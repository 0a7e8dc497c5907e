/*
 * Sets the header of an inner library page through the shared header hook. The left button steps
 * back in the library's history and then runs the caller's own handler, if there is one. The right
 * button is derived anew in each render from the options and may be absent.
 */
import { useHeader } from '../../frame/hooks';
import { removeFromHistory } from '../../library/creators';
import type { HeaderButtonConfig } from '../../navigation/types';
import { openMenu } from '../../sheets/actions';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

export interface LibraryHeaderButtons {
  readonly left?: { readonly onClick: () => void }; // after the step back
  readonly right?: {
    readonly menu?: {
      readonly isMenu: boolean;
      readonly id: number | string; // whose menu it opens
      readonly isFloating?: boolean; // the header lies above the page
    };
    readonly icon?: string;
    readonly title?: string;
    readonly onClick?: () => void;
  };
}

/** The header of the library's inner pages: the way back, the title, and a menu or another button. */
export function useLibrarySetHeader(title: string, { left, right }: LibraryHeaderButtons = {}): void {
  const dispatch = useAppDispatch();
  const { headerBack, headerMenu } = useTranslations();

  const getRightButton = (): HeaderButtonConfig | undefined => {
    const { menu, icon, title: buttonTitle = '', onClick } = right ?? {};
    // A menu wins over an icon button given along with it. With `isMenu` false the icon button
    // still gets its chance.
    if (menu?.isMenu)
      return {
        icon: 'fas fa-ellipsis',
        title: headerMenu,
        textless: true,
        // The menu receives the page's title, not `buttonTitle`.
        onClick: () => dispatch(openMenu(menu.id, title)),
      };
    // An icon without a handler, or a handler without an icon, gives no button.
    return icon && onClick ? { icon, title: buttonTitle, onClick } : undefined;
  };
  useHeader({
    title: { title },
    leftButton: {
      icon: 'fas fa-chevron-left',
      title: headerBack,
      textless: true,
      onClick() {
        dispatch(removeFromHistory());
        left?.onClick();
      },
    },
    rightButton: getRightButton(),
    isFloating: right?.menu?.isFloating,
  });
}
