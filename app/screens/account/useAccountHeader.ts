import { useHeader, usePageBack } from '../../frame/hooks';
import { navigateToSection, scrollBackTo } from '../../navigation/actions';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** The header of a page that the settings open. Its arrow and the phone's back key lead there unless told otherwise. */
export function useAccountHeader(title: string, goElsewhere?: () => void): void {
  const dispatch = useAppDispatch();
  const { headerBack } = useTranslations();
  function goToSettings() {
    dispatch(navigateToSection('ACCOUNT'));
    dispatch(scrollBackTo('ACCOUNT'));
  }
  const goBack = goElsewhere ?? goToSettings;
  useHeader({
    title: { title },
    leftButton: { icon: 'fal fa-arrow-left', title: headerBack, textless: true, onClick: goBack },
  });
  usePageBack(goBack);
}
