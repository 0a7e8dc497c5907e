import { createHub } from '../common/hub';
import type { AppWindow, AppWindows, Clock, Network, WindowEvent } from '../index';
import { isWebAddress } from '../common/outside';
import type { WebEvents } from './events';
import { element } from './element';

type WindowHub = ReturnType<
  typeof createHub<Record<'loadStart' | 'loadStop' | 'loadError' | 'exit', WindowEvent>>
>;

interface Look {
  readonly toolbarcolor?: string;
  readonly closebuttoncolor?: string;
  readonly closebuttoncaption?: string;
}

/** The caption stands last and may itself hold commas. */
export function readOptions(options: string): Look {
  const [, pairs = '', caption] = /^(.*?)(?:(?:^|,)closebuttoncaption=(.*))?$/s.exec(options)!;
  return {
    ...Object.fromEntries(pairs.split(',').map((pair) => pair.split('=', 2))),
    closebuttoncaption: caption,
  };
}

/** Nothing for a foreign page, which keeps its address to itself. */
function readAddress(page: Window | null): string | undefined {
  try {
    return page?.location.href;
  } catch {
    return undefined;
  }
}

function tellLoaded(address: string | undefined, hub: WindowHub): void {
  if (!address || address === 'about:blank') return;
  hub.raise('loadStart', { address });
  hub.raise('loadStop', { address });
}

export function createWebWindows(
  later: (run: () => void) => void,
  clock: Clock,
  network: Network,
  events: WebEvents,
): AppWindows {
  /** A page of the app's own address, in a frame over the whole app. */
  function openFrame(address: string, options: string, hub: WindowHub, exit: () => void): () => void {
    const look = readOptions(options);
    const dialog = element('dialog', {
      display: 'flex',
      flexDirection: 'column',
      position: 'fixed',
      inset: '0',
      width: '100%',
      height: '100%',
      maxWidth: 'none',
      maxHeight: 'none',
      margin: '0',
      padding: '0',
      border: '0',
      background: '#fff',
    });
    const bar = element('div', {
      background: look.toolbarcolor ?? '#212529',
      // clear of the phone's notch, as the page is below
      padding:
        'env(safe-area-inset-top) max(0.5rem, env(safe-area-inset-right)) 0 max(0.5rem, env(safe-area-inset-left))',
      flex: 'none',
    });
    const button = element('button', {
      minHeight: '2.75rem',
      padding: '0 1rem',
      border: '0',
      background: 'none',
      font: '1rem system-ui, sans-serif',
      cursor: 'pointer',
      color: look.closebuttoncolor ?? '#fff',
    });
    button.type = 'button';
    button.textContent = look.closebuttoncaption || '×';
    const frame = element('iframe', {
      flex: '1',
      border: '0',
      margin: '0 env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left)',
    });
    const setName = (name: string) => {
      frame.title = name;
      dialog.ariaLabel = name;
    };
    setName(location.hostname);
    // a bank that refuses to stand in a frame needs a window, which frames inside it may lead on
    frame.setAttribute(
      'sandbox',
      'allow-scripts allow-forms allow-same-origin allow-popups allow-popups-to-escape-sandbox',
    );
    frame.referrerPolicy = 'same-origin';
    frame.src = address;

    let pages = 0; // each after the first has an entry of its own in the history, above the spare ones
    frame.addEventListener('load', () => {
      pages += 1;
      setName(frame.contentDocument?.title || location.hostname); // a foreign page has no document here
      tellLoaded(readAddress(frame.contentWindow), hub);
    });
    button.addEventListener('click', exit);
    dialog.addEventListener('cancel', (event) => {
      event.preventDefault();
      exit();
    });
    events.setBackTarget(() => {
      pages = 0; // the press has led out of them
      exit();
    });

    bar.append(button);
    dialog.append(bar, frame);
    document.body.append(dialog);
    dialog.showModal();
    return () => {
      events.setBackTarget(null);
      dialog.close(); // gives the focus back
      dialog.remove();
      if (pages > 1) events.renewBackEntries();
    };
  }

  /** A foreign page, in a window of its own. It tells nothing until it has led back to the app's own address. */
  function openWindow(address: string, hub: WindowHub, exit: () => void): () => void {
    const opened = window.open('about:blank', '_blank');
    if (!opened) throw new Error('The browser opened no window.');
    opened.opener = null; // it must not steer the app
    opened.location.replace(address);
    let last: string | undefined;
    const stop = clock.every(500, () => {
      if (opened.closed) return exit();
      const shown = readAddress(opened);
      if (shown !== last) tellLoaded(shown, hub);
      last = shown;
    });
    return () => {
      stop();
      opened.close();
    };
  }

  return {
    open(address, options): AppWindow {
      if (!isWebAddress(address)) throw new Error('Only web pages open inside the app.');
      const inner = createHub<Record<'loadStart' | 'loadStop' | 'loadError' | 'exit', WindowEvent>>();
      let open = true;
      const hub: WindowHub = { ...inner, raise: (event, value) => open && inner.raise(event, value) };
      const finish = () => {
        open = false;
        remove();
      };
      const exit = () => {
        if (!open) return;
        finish();
        inner.raise('exit', { address: '' });
      };
      const offline = network.type === 'none';
      const remove =
        new URL(address).origin === location.origin
          ? openFrame(address, options, hub, exit)
          : openWindow(address, hub, exit);
      if (offline) later(() => hub.raise('loadError', { address, details: 'offline' }));
      return {
        on: inner.on,
        close() {
          if (!open) return;
          finish();
          later(() => inner.raise('exit', { address: '' }));
        },
      };
    },
  };
}
