import type { SystemBrowser } from '../../phone';
import type { RootState } from '../core/state';
import { appSettings } from '../settings/queries';

type Click = Pick<MouseEvent, 'target' | 'defaultPrevented' | 'preventDefault'>;
type Settings = Pick<RootState, 'settings'>;

/** The first page of the store's web site, in the listener's language. */
const getHome = (state: Settings) =>
  appSettings(state).webUrlDefault.replace('{language}', state.settings.user.language);

/** An address of the store's texts in full: there it may name a page of its web site alone. */
export function getFullAddress(address: string | undefined, state: Settings): string {
  const home = getHome(state);
  if (!address) return home;
  return URL.canParse(address) || !URL.canParse(address, home) ? address : new URL(address, home).href;
}

/** A tap on a link in the store's texts opens outside; the app itself never follows one. */
export function openAnchorInSystemWebBrowser(event: Click, browser: SystemBrowser, state: Settings): void {
  const link = event.target instanceof Element ? event.target.closest('a') : null;
  if (!link || event.defaultPrevented) return; // a control has dealt with it
  event.preventDefault();
  const address = link.getAttribute('href');
  if (address) browser.open(getFullAddress(address, state));
}
