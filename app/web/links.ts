import type { SystemBrowser } from '../../phone';

type Click = Pick<MouseEvent, 'target' | 'defaultPrevented' | 'preventDefault'>;

/** A tap on a link in the store's texts opens outside; the app itself never follows one. */
export function openAnchorInSystemWebBrowser(event: Click, browser: SystemBrowser): void {
  const link = event.target instanceof Element ? event.target.closest('a') : null;
  if (!link || event.defaultPrevented) return; // a control has dealt with it
  event.preventDefault();
  const address = link.getAttribute('href');
  if (address) browser.open(address);
}
