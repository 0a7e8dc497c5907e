/*
 * Gathers facts about the phone, the app and the account, lists them, and offers to send them in
 * one of two reports. The same report object feeds the list and both senders, so what is shown and
 * what is sent come from the same render. A click dispatches the report or, when signed out, an
 * error notice, and closes the dialog either way.
 */
import './AppDiagnosticsModal.css';
import {
  getFailedToLoadedFileNames,
  sendAppDiagnostics,
  sendPlayerDiagnostics,
  type DiagnosticsReport,
} from '../../account/diagnostics';
import type { FunctionAction } from '../../core/tools';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { errorNotice } from '../../notices/actions';
import { getConnectionType } from '../../server/connection';
import { isSignedIn } from '../../server/headers';
import { appSettings } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** What the store's support may ask for, and the two reports that bring it there. */
export function AppDiagnosticsModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { phone, actionLog } = useTools();
  const { device, network } = phone;
  const { deviceName, carrier, appVersion, instanceId } = useAppSelector(appSettings);
  const language = useAppSelector(({ settings }) => settings.user.language);
  const user = useAppSelector(({ user }) => user);
  // The names of these files appear in the list but are not a field of the report.
  const failedToLoad = useAppSelector(({ app }) => app.failedToLoad);

  // Credits that are missing or zero become an empty text. The action log is handed over as it is,
  // not copied.
  const report: DiagnosticsReport = {
    manufacturer: device.manufacturer,
    model: device.model,
    platform: device.platform,
    version: device.version,
    deviceName,
    connection: `${network.type} / ${getConnectionType(network)}`,
    carrier,
    appVersion,
    language,
    instanceId,
    login: user.login,
    credits: user.Credits || '',
    actions: actionLog,
  };
  // Empty entries are dropped when the list is drawn. Lines joined from two values always hold at
  // least their separator, so that filter can remove just the device name, the instance id or the
  // file names.
  const facts = [
    `${report.manufacturer} ${report.model}`,
    `${report.platform} ${report.version}`,
    deviceName,
    `${report.connection} / ${carrier}`,
    `${appVersion} ${language}`,
    instanceId,
    `${report.login} / ${report.credits}`,
    getFailedToLoadedFileNames(Object.keys(failedToLoad)),
  ];
  // Takes an action and returns the click handler. The action is created while rendering, but
  // dispatched at the click, and only for a signed-in listener.
  const send = (sending: FunctionAction) => () => {
    // without an account the store takes no report
    dispatch(isSignedIn(user) ? sending : errorNotice('accountDiagnosticsSendFailure', 5000));
    // Runs after the notice too, so a refused report does not leave the dialog open.
    dispatch(hideModal());
  };
  return (
    <Dialog title={texts.accountDiagnosticsHeadline} closeTitle={texts.accountDiagnosticsClose}>
      <ul className="diagnosis">
        {facts.filter(Boolean).map((fact) => (
          <li key={fact}>{fact}</li>
        ))}
      </ul>
      <div className="dialog-buttons">
        <Button
          type="FULL"
          style="BLUE"
          icon="fas fa-magnifying-glass-chart"
          title={texts.accountDiagnosticsSend}
          onClick={send(sendAppDiagnostics(report))}
        />
        <Button
          icon="fas fa-stethoscope"
          title={texts.accountPlayerDiagnosticsSend}
          onClick={send(sendPlayerDiagnostics(report))}
        />
      </div>
    </Dialog>
  );
}
