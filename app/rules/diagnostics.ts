import type { FollowUps } from '../core/rules';
import { errorNotice, spinnerNotice, successNotice } from '../notices/actions';

const progress = () => spinnerNotice('accountDiagnosticsSendProgress');
const success = () => successNotice('accountDiagnosticsSendSuccess');
const failure = () => errorNotice('accountDiagnosticsSendFailure', 5000);

export const diagnosticsRules: FollowUps = {
  SEND_APP_DIAGNOSTICS_START: [progress],
  SEND_APP_DIAGNOSTICS_SUCCESS: [success],
  SEND_APP_DIAGNOSTICS_FAILURE: [failure],
  SEND_AUDIO_DIAGNOSTICS_START: [progress],
  SEND_AUDIO_DIAGNOSTICS_SUCCESS: [success],
  SEND_AUDIO_DIAGNOSTICS_FAILURE: [failure],
};
