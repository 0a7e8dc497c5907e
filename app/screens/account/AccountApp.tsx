/*
 * Draws the settings section with the app's version, the choice of language and the ways out to
 * the store page and to a feedback letter. Which parts appear depends on the state: the number of
 * languages, the flag for a newer version and whether somebody is signed in. The update button and
 * the rating button lead to the same ratingUrl. The feedback button takes the same path with a
 * mailto address, so the outward taps here all end in openUrlInWebBrowser.
 */
import type { RootState } from '../../core/state';
import { IOS } from '../../core/edition';
import { isSignedIn } from '../../server/headers';
import { appSettings } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { DropDown } from '../../ui/choices';
import { Label } from '../../ui/Label';
import { SettingsSection } from '../../ui/SettingsSection';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { openUrlInWebBrowser } from '../../web/actions';
import { languageChange } from '../../words/actions';

/** A letter to the store's support, which says in its subject what it is about. */
function getFeedbackAddress(state: RootState): string {
  // A selector on the whole state, since it needs both the settings and the texts of the present
  // language.
  const { email, operatingSystem, appVersion } = appSettings(state);
  const texts = state.language.translations;
  const subject = operatingSystem === IOS ? texts.ratingEmailSubjectiOS : texts.ratingEmailSubjectAndroid;
  // With appVersion 2.1 the subject ends in the app's name and the version, as in "(Name, 2.1)".
  return `mailto:${email}?subject=${subject} (${texts.appName}, ${appVersion})`;
}

/** The app's version and its language, and what its makers would like to hear. */
export function AccountApp() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const { operatingSystem, appVersion, ratingUrl } = useAppSelector(appSettings);
  // A missing list counts as an empty one. The choice is drawn from two languages up, so 0 and 1
  // both leave it out.
  const languages = useAppSelector(({ settings }) => settings.languageOptions) ?? [];
  const { language, isNewerVersion } = useAppSelector(({ settings }) => settings.user);
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  const feedbackAddress = useAppSelector(getFeedbackAddress);
  const storeIcon = operatingSystem === IOS ? 'fab fa-app-store-ios' : 'fab fa-google-play';
  // Returns a handler and dispatches nothing by itself, so open(ratingUrl) can be called while
  // drawing.
  const open = (address: string) => () => dispatch(openUrlInWebBrowser(address));
  return (
    <SettingsSection
      icon={storeIcon}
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
      {isNewerVersion && (
        <>
          <Label padding="NONE">{translations.accountAppUpdateAvailable}</Label>
          <Button
            type="FULL"
            style="GREEN"
            fullWidth
            icon={storeIcon}
            title={translations.accountAppUpdateButton}
            onClick={open(ratingUrl)}
          />
        </>
      )}
      {signedIn && (
        <div>
          <Button
            style={isNewerVersion ? 'GREEN' : 'BLUE'}
            icon="fal fa-star"
            title={translations.accountAppRate}
            onClick={open(ratingUrl)}
          />
          <Button
            icon="fal fa-envelope"
            title={translations.accountAppSendFeedback}
            onClick={open(feedbackAddress)}
          />
        </div>
      )}
    </SettingsSection>
  );
}
