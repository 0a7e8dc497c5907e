import { IOS } from '../../config/types';
import { appSettings } from '../../settings/queries';
import { DropDown } from '../../ui/choices';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { languageChange } from '../../words/actions';
import { SettingsSection } from './SettingsSection';

/** The app's version and its language. */
export function AccountApp() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const { operatingSystem, appVersion } = useAppSelector(appSettings);
  const languages = useAppSelector(({ settings }) => settings.languageOptions) ?? [];
  const language = useAppSelector(({ settings }) => settings.user.language);
  return (
    <SettingsSection
      icon={operatingSystem === IOS ? 'fab fa-app-store-ios' : 'fab fa-google-play'}
      title={`${translations.accountAppTitle} (${translations.accountAppVersion} ${appVersion})`}
    >
      {languages.length > 1 && (
        <DropDown
          options={languages}
          value={language}
          translations={translations}
          label={translations.catalogLanguage}
          onChange={(code) => dispatch(languageChange(code))}
        />
      )}
    </SettingsSection>
  );
}
