/*
 * Folds away the tools for rescanning the library, resetting the app and opening the diagnostics.
 * The outer component knows only whether the fold is open, the inner one which button is armed.
 * The first two tools need a second tap before they dispatch anything; diagnostics open at once.
 */
import { useState } from 'react';
import { openAppDiagnostics } from '../../dialogs/creators';
import { libraryCommandLoadBooksFiles } from '../../library/actions';
import { libraryCommandRescanLibrary } from '../../library/creators';
import { isSignedIn } from '../../server/headers';
import { resetApp } from '../../startup/actions';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { SettingsSection } from '../../ui/SettingsSection';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** Tools for when something is broken, folded away. What was armed is not when it is opened again. */
export function Maintenance() {
  // Folding takes AccountMaintenance out of the tree, and its armed state goes with it. Hiding it
  // by style instead would leave a button armed.
  const texts = useTranslations();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Button
        type="LINK"
        size="LARGE"
        textless
        extraClass="maintenance-fold"
        icon={isOpen ? 'fas fa-chevron-up' : 'fas fa-chevron-down'}
        title={isOpen ? texts.accountMaintenanceHide : texts.accountMaintenanceExpand}
        expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      />
      {isOpen && <AccountMaintenance />}
    </>
  );
}

/**
 * The rescan is offered only to somebody signed in; reset and diagnostics are there for everyone.
 */
function AccountMaintenance() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  // One value for both buttons, so at most one is armed. After a tap on scan, a tap on reset moves
  // 'scan' to 'reset': nothing is run, and scan needs two taps again.
  const [armed, setArmed] = useState<'scan' | 'reset' | null>(null);
  // Wraps the work of a second tap and disarms afterwards, so that a third tap arms again instead
  // of repeating the work.
  const fire = (work: () => void) => () => {
    work();
    setArmed(null);
  };
  return (
    <SettingsSection icon="fas fa-cog" title={texts.accountMaintenanceTitle}>
      <Label markup padding="NONE">
        {texts.accountMaintenanceLabel}
      </Label>
      <div>
        {signedIn && (
          <Armed
            icon="fas fa-archive"
            title={texts.accountMaintenanceScanButton}
            armedTitle={texts.accountMaintenanceScanConfirmButton}
            isArmed={armed === 'scan'}
            onArm={() => setArmed('scan')}
            onFire={fire(() => dispatch(libraryCommandLoadBooksFiles(libraryCommandRescanLibrary)))}
          />
        )}
        <Armed
          icon="fas fa-redo"
          title={texts.accountMaintenanceResetButton}
          armedTitle={texts.accountMaintenanceResetConfirmButton}
          isArmed={armed === 'reset'}
          onArm={() => setArmed('reset')}
          onFire={fire(() => dispatch(resetApp()))}
        />
        <Button
          icon="fas fa-magnifying-glass-chart"
          title={texts.accountDiagnosticsOpen}
          onClick={() => dispatch(openAppDiagnostics())}
        />
      </div>
    </SettingsSection>
  );
}

/**
 * Armed holds no state of its own: the parent says through isArmed which of the two handlers the
 * next tap calls.
 */
interface ArmedProps {
  readonly icon: string;
  readonly title: string;
  readonly armedTitle: string;
  readonly isArmed: boolean;
  readonly onArm: () => void;
  readonly onFire: () => void;
}

/** The first tap arms it, the second one counts. */
const Armed = ({ icon, title, armedTitle, isArmed, onArm, onFire }: ArmedProps) => (
  <Button
    type={isArmed ? 'FULL' : 'WHITE'}
    style={isArmed ? 'DARK-RED' : 'DARK'}
    icon={icon}
    title={isArmed ? armedTitle : title}
    extraClass={isArmed ? 'armed' : undefined}
    onClick={isArmed ? onFire : onArm}
  />
);
