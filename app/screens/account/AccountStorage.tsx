/*
 * Shows the space taken by downloads and lets the listener choose storage and mobile data use. The
 * used space is computed from the library's book list and decides between a button to the STORAGE
 * subsection and a plain note. Both settings go straight to the store by name and come back
 * through the selectors.
 */
import { useMemo } from 'react';
import { ANDROID } from '../../core/edition';
import { haveSame } from '../../library/books/sameBooks';
import { calculateStorageUsed, MB } from '../../library/books/lengths';
import { navigateToSubsection } from '../../navigation/actions';
import { isSignedIn } from '../../server/headers';
import { settingsSetValue } from '../../settings/actions';
import { getStorageOptions } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { CheckBox } from '../../ui/CheckBox';
import { Label } from '../../ui/Label';
import { Choice, SettingsSection } from '../../ui/SettingsSection';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/**
 * Serves as the equality check of the book selector, so a new book list that passes as equal
 * causes no render and no new sum.
 */
const takeSameSpace = haveSame('DownloadedSize');

/** How much the downloaded books take, and where and by which connection others come. */
export function AccountStorage() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  // Before settings.app is there, this is false and the choice of a storage path stays hidden.
  const isAndroid = useAppSelector(({ settings }) => settings.app?.operatingSystem === ANDROID);
  const { storages, selectedStoragePath, useGprs } = useAppSelector(({ settings }) => settings.user);
  const books = useAppSelector(({ library }) => library.books, takeSameSpace);
  // Zero is falsy and shows the note without a button; 350 puts "(350" and the unit into the
  // button's title. The memo holds as long as the selector returns the same list.
  const used = useMemo(() => calculateStorageUsed(books), [books]);

  return (
    <SettingsSection icon="fas fa-cloud-download" title={texts.accountStorageTitle}>
      {signedIn &&
        (used ? (
          <Button
            icon="fas fa-dolly"
            title={`${texts.accountStorageMemoryAction} (${used} ${MB})`}
            onClick={() => dispatch(navigateToSubsection('ACCOUNT', 'STORAGE'))}
          />
        ) : (
          <Label padding="NONE">{texts.accountStorageNoBooks}</Label>
        ))}
      {signedIn && isAndroid && (
        <Choice
          question={texts.accountStorageStorage}
          options={getStorageOptions(storages)}
          value={selectedStoragePath}
          onChange={(path) => dispatch(settingsSetValue('selectedStoragePath', path))}
          vertical
        />
      )}
      <CheckBox
        title={texts.accountStorageMobile}
        isChecked={useGprs}
        onChange={(isChecked) => dispatch(settingsSetValue('useGprs', isChecked))}
      />
    </SettingsSection>
  );
}
