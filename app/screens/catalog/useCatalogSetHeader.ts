import { catalogSliceFromHistory } from '../../catalog/creators';
import { useHeader, usePageBack } from '../../frame/hooks';
import { useAppDispatch, useOpener } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** The header of the catalog's inner pages; the phone's back key does what its arrow does, then `onClick`. */
export function useCatalogSetHeader(title: string, onClick?: () => void, isFloating?: boolean): void {
  const dispatch = useAppDispatch();
  const { headerBack } = useTranslations();
  const open = useOpener();
  const goBack = () => {
    dispatch(catalogSliceFromHistory());
    onClick?.();
  };
  usePageBack(goBack);
  useHeader({
    title: { title },
    leftButton: {
      icon: 'fas fa-chevron-left',
      title: headerBack,
      textless: true,
      onClick: () => open(goBack),
    },
    isFloating,
  });
}
