import type { AppWindow, Stop } from '../../phone';
import { commandHandler } from '../core/commands';
import type { Handler } from '../core/tools';
import { hideModal } from '../dialogs/actions';
import { errorNotice, successNotice } from '../notices/actions';
import { appSettings } from '../settings/queries';
import { userCommandCheckOAuthLogin } from './creators';
import { userOAuthLogin } from './requests';
import { LOGIN_FAILED, LOGIN_SUCCEEDED } from './types';

const POLL_PERIOD = 3000;
const POLL_LIMIT = 200;

/** Signing in on a web page of the store, which some editions offer instead of the form. */
export const userMiddleware: Handler = (store, tools) => {
  const { dispatch, getState } = store;
  const { phone } = tools;
  let stopPolling: Stop | undefined; // of the sign-in that runs

  function stop() {
    stopPolling?.();
    stopPolling = undefined;
  }

  function end(notice: Parameters<typeof dispatch>[0]) {
    stop();
    if (getState().modal.currentModal) dispatch(hideModal());
    dispatch(notice);
  }

  const failed = () => errorNotice('accountLoginFailed', 5000);

  function poll() {
    stop();
    let ticks = 0;
    stopPolling = phone.clock.every(POLL_PERIOD, () => {
      ticks += 1;
      if (ticks < POLL_LIMIT) dispatch(userCommandCheckOAuthLogin());
      else end(failed());
    });
    return stopPolling;
  }

  /** Closed by the listener before the sign-in has ended, the window ends it. */
  function follow(page: AppWindow, polling: Stop, returnAddress: string | undefined) {
    let closedByApp = false;
    page.on('loadStart', ({ address }) => {
      if (address !== returnAddress) return;
      closedByApp = true;
      page.close();
    });
    page.on('exit', () => {
      if (closedByApp || stopPolling !== polling) return;
      stop();
      dispatch(errorNotice('loginFailedCancelled', 5000));
    });
  }

  return commandHandler('user', {
    USER_COMMAND_HANDLE_OAUTH_LOGIN: () => {
      const state = getState();
      const { url } = state.user.oAuthLoginWorkflow;
      const { oauthInExternalBrowser, appProtocol } = appSettings(state);
      if (oauthInExternalBrowser) {
        phone.browser.open(url);
        poll();
        return;
      }
      try {
        const caption = state.language.translations.catalogMobileOrderBackToApp;
        follow(phone.windows.open(url, `closebuttoncaption=${caption}`), poll(), appProtocol);
      } catch {
        end(failed()); // no web address
      }
    },

    USER_COMMAND_CHECK_OAUTH_LOGIN: () => {
      const { code } = getState().user.oAuthLoginWorkflow;
      if (code === LOGIN_SUCCEEDED) end(successNotice('accountLoginSuccess', 5000));
      else if (code === LOGIN_FAILED) end(failed());
      else dispatch(userOAuthLogin());
    },

    USER_COMMAND_CANCEL_INTERVAL: stop,
  })(store, tools);
};
