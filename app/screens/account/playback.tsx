/*
 * Holds the playback sections of the settings page: skipping, time display, sleep timer, fading
 * and speed. Each takes its options from the settings, its current value from the user's part of
 * them, and a setter made for one name, all through one shared hook. A change goes to the store
 * and returns as the new value. The speed section does more, since a change of its type may also
 * have to store a speed for the loaded title.
 */
import { settingsSetBookSpeed, settingsSetPodcastSpeed, settingsSetValue } from '../../settings/actions';
import type { SpeedType, UserSettings } from '../../settings/types';
import { CheckBox } from '../../ui/CheckBox';
import { Choice, SettingsSection } from '../../ui/SettingsSection';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** The settings with a way to store one of them. */
function useSettings() {
  const dispatch = useAppDispatch();
  const settings = useAppSelector(({ settings }) => settings);
  // Works in two steps, so it can be handed over as a change handler: set('undoSeconds') returns a
  // function, and calling that with 30 stores 30 under that name. The type parameter ties the
  // value to the name, so a wrong pairing does not compile.
  const set =
    <Name extends keyof UserSettings>(name: Name) =>
    (value: UserSettings[Name]) =>
      void dispatch(settingsSetValue(name, value));
  return { settings, user: settings.user, set };
}

/** How far the skip buttons of the player go. */
export function AccountSeek() {
  const translations = useTranslations();
  const { settings, user, set } = useSettings();
  // This section remains in kids mode, reduced to the number of seconds; the type of skipping is
  // left out.
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  return (
    <SettingsSection icon="fas fa-undo" title={translations.accountSeekTitle}>
      <Choice
        question={translations.accountSeekSeconds}
        options={settings.undoSecondsOptions}
        value={user.undoSeconds}
        onChange={set('undoSeconds')}
      />
      {!isKidsMode && (
        <Choice
          question={translations.accountSeekType}
          options={settings.seekTypeOptions}
          value={user.seekType}
          onChange={set('seekType')}
        />
      )}
    </SettingsSection>
  );
}

/** What the time beside the player's slider tells. */
export function AccountTime() {
  const translations = useTranslations();
  // The options lie in settings and the chosen value in user, which is settings.user; the other
  // sections follow the same split.
  const { settings, user, set } = useSettings();
  return (
    <SettingsSection icon="fas fa-clock" title={translations.accountTimeTitle}>
      <Choice
        question={translations.accountTimeType}
        options={settings.timeTypeOptions}
        value={user.timeType}
        onChange={set('timeType')}
        vertical
      />
    </SettingsSection>
  );
}

/** How a shake starts the sleep timer anew. */
export function AccountTimer() {
  const translations = useTranslations();
  // Sensitivity and vibration are stored under separate names, so changing one leaves the other as
  // it was.
  const { settings, user, set } = useSettings();
  return (
    <SettingsSection icon="fas fa-stopwatch" title={translations.accountTimerTitle}>
      <Choice
        question={translations.accountTimerSensitivity}
        options={settings.timerResetSensitivityOptions}
        value={user.timerResetSensitivity}
        onChange={set('timerResetSensitivity')}
      />
      <CheckBox
        title={translations.accountTimerVibrate}
        isChecked={user.vibrateOnReset}
        onChange={set('vibrateOnReset')}
      />
    </SettingsSection>
  );
}

/** How the sound fades before the sleep timer ends. */
export function AccountTimerFadeOut() {
  const translations = useTranslations();
  // Length and switch are independent: the seconds can still be chosen while fading is off, and
  // are kept when it is turned off.
  const { settings, user, set } = useSettings();
  return (
    <SettingsSection icon="fas fa-volume-low" title={translations.accountTimerFadeOutTitle}>
      <Choice
        question={translations.accountTimerFadeOutLabel}
        options={settings.timerFadeOutSecondsOptions}
        value={user.timerFadeOutSeconds}
        onChange={set('timerFadeOutSeconds')}
      />
      <CheckBox
        title={translations.accountTimerUseFadeOut}
        isChecked={user.timerUseFadeOut}
        onChange={set('timerUseFadeOut')}
      />
    </SettingsSection>
  );
}

/** One speed for all titles or one for each. */
export function AccountSpeed() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const { settings, user, set } = useSettings();
  // Tells whether the player has a title at all; without one there is no speed to carry over.
  const loaded = useAppSelector(({ player }) => player.loaded);
  const bookId = useAppSelector(({ player }) => player.bookId);
  const podcastId = useAppSelector(({ player }) => player.podcastId);

  // the title in the player keeps the speed at which it plays
  function choose(speedType: SpeedType) {
    // Stored in every case, before the conditions below end the function.
    set('speedType')(speedType);
    if (speedType !== 'SPEED_TYPE_PRIVATE' || !loaded) return;
    // Read from the render before the change, so speed is the common speed used until now.
    const { speed, speeds } = user;
    if (bookId) {
      // With a speed of 1.5 and 1 stored for book 12, book 12 gets 1.5. A book without an entry
      // gives undefined, which differs too and is stored; an equal value is not sent again.
      if (speeds[bookId] !== speed) dispatch(settingsSetBookSpeed(bookId, speed));
    } else if (podcastId && speeds[`P${podcastId}`] !== speed) {
      // Books and podcasts share one table, and the letter P keeps podcast 12 apart from book 12.
      // The prefix belongs to the lookup; the action takes the bare id.
      dispatch(settingsSetPodcastSpeed(podcastId, speed));
    }
  }

  // Uses choose instead of a plain setter, because storing the type alone would leave the loaded
  // title with its old entry or none.
  return (
    <SettingsSection icon="fas fa-bolt" title={translations.accountSpeedTitle}>
      <Choice
        question={translations.accountSpeedDetail}
        options={settings.speedTypeOptions}
        value={user.speedType}
        onChange={choose}
        vertical
      />
    </SettingsSection>
  );
}
