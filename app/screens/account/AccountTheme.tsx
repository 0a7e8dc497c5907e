import { settingsCommandSetTheme, settingsSetState, settingsSetValue } from '../../settings/actions';
import type { Theme } from '../../settings/types';
import { CheckBox } from '../../ui/CheckBox';
import { ButtonGroup } from '../../ui/choices';
import { SettingsSection } from '../../ui/SettingsSection';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** Light or dark, or as the phone has it. */
export function AccountTheme() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const { themeOptions, user } = useAppSelector(({ settings }) => settings);
  const { theme, useMobileTheme, isMediaQuerySupported } = user;

  function follow(phone: boolean) {
    dispatch(settingsSetValue('useMobileTheme', phone));
    dispatch(settingsCommandSetTheme());
  }

  // the other theme chosen by hand ends following the phone; told at once, or a kill between two saves would undo it
  function choose(chosen: Theme) {
    dispatch(settingsSetState({ theme: chosen, useMobileTheme: useMobileTheme && chosen === theme }));
    dispatch(settingsCommandSetTheme());
  }

  return (
    <SettingsSection icon="fas fa-brush" title={translations.accountThemeTitle}>
      {isMediaQuerySupported && (
        <CheckBox
          title={translations.accountThemeUseMobileTheme}
          isChecked={useMobileTheme}
          onChange={follow}
        />
      )}
      <ButtonGroup
        options={themeOptions}
        value={theme}
        translations={translations}
        label={translations.accountThemeTitle}
        onChange={choose}
      />
    </SettingsSection>
  );
}
