import { useEffect } from 'react';
import { isSettingsPageShown } from '../../account/queries';
import { navigationSetHeader } from '../../navigation/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { AccountMessages } from './AccountMessages';
import { AccountSettings } from './AccountSettings';

/** The root of the account section: the messages of the store or the settings. */
export function Account() {
  const dispatch = useAppDispatch();
  const { sectionAccount } = useTranslations();
  useEffect(() => {
    dispatch(navigationSetHeader({ title: sectionAccount }));
  }, [dispatch, sectionAccount]);
  return useAppSelector(isSettingsPageShown) ? <AccountSettings /> : <AccountMessages />;
}
