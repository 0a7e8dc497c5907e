import { isSettingsPageShown } from '../../account/queries';
import { useHeader } from '../../frame/hooks';
import { useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { AccountMessages } from './AccountMessages';
import { AccountSettings } from './AccountSettings';

/** The root of the account section: the messages of the store or the settings. */
export function Account() {
  const { sectionAccount } = useTranslations();
  useHeader({ title: { title: sectionAccount } });
  return useAppSelector(isSettingsPageShown) ? <AccountSettings /> : <AccountMessages />;
}
