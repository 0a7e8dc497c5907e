import type { ShareSheet } from '../index';
import { element, follow } from './element';

const words = {
  de: { title: 'Teilen', copy: 'Kopieren', copied: 'Kopiert', mail: 'E-Mail', close: 'Schließen' },
  en: { title: 'Share', copy: 'Copy', copied: 'Copied', mail: 'E-mail', close: 'Close' },
};

const canShare = (data: ShareData) => 'share' in navigator && (navigator.canShare?.(data) ?? true);

/** A browser without a share function of its own gets this small sheet. */
function showSheet(message: string, subject: string, link: string): void {
  const text = words[navigator.language.startsWith('de') ? 'de' : 'en'];
  const dark = matchMedia('(prefers-color-scheme: dark)').matches;
  const dialog = element('dialog', {
    width: 'min(24rem, calc(100% - 3rem))',
    margin: 'auto',
    padding: '1.5rem',
    border: '0',
    borderRadius: '1.75rem',
    font: '1rem system-ui, sans-serif',
    background: dark ? '#24221f' : '#fffdf8',
    color: dark ? '#ece7dc' : '#212529',
  });
  dialog.setAttribute('aria-label', text.title);
  const said = element('p', { margin: '0 0 0.5rem', overflowWrap: 'anywhere' });
  said.textContent = message;
  const address = element('p', { margin: '0 0 1.5rem', overflowWrap: 'anywhere', fontWeight: '700' });
  address.textContent = link;
  const buttons = element('div', { display: 'flex', flexWrap: 'wrap', gap: '0.5rem' });

  const whole = `${message}\n${link}`;
  const button = (caption: string, press: (button: HTMLButtonElement) => void) => {
    const made = element('button', {
      minHeight: '2.75rem',
      padding: '0 1rem',
      border: '0',
      borderRadius: '10rem',
      background: dark ? '#322f2a' : '#ebe6da',
      color: 'inherit',
      font: 'inherit',
      cursor: 'pointer',
    });
    made.type = 'button';
    made.textContent = caption;
    made.addEventListener('click', () => press(made));
    buttons.append(made);
  };
  button(text.copy, (pressed) => {
    navigator.clipboard.writeText(whole).then(
      () => (pressed.textContent = text.copied),
      () => getSelection()?.selectAllChildren(address), // refused: ready to be copied by hand
    );
  });
  button(text.mail, () => {
    const letter = `subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(whole)}`;
    follow(`mailto:?${letter}`);
  });
  button(text.close, () => dialog.close());

  dialog.addEventListener('close', () => dialog.remove());
  dialog.append(said, address, buttons);
  document.body.append(dialog);
  dialog.showModal();
}

/** `read` gives a stored file whole, so that the app may delete it afterwards. */
export function createWebShare(read: (address: string) => Promise<File>): ShareSheet {
  return {
    shareLink(message, subject, link) {
      const data = { title: subject, text: message, url: link };
      if (canShare(data))
        navigator.share(data).catch((error: unknown) => {
          // Closing the sheet is an answer; a refusal (the tap was too long ago) leaves the small sheet.
          if ((error as DOMException).name !== 'AbortError') showSheet(message, subject, link);
        });
      else showSheet(message, subject, link);
    },
    async shareFiles({ message, subject, files }) {
      try {
        const contents = await Promise.all(files.map(read));
        const data = { title: subject, text: message, files: contents };
        if (canShare(data)) {
          await navigator.share(data);
          return true;
        }
        for (const content of contents) {
          const address = URL.createObjectURL(content);
          follow(address, { download: content.name });
          setTimeout(() => URL.revokeObjectURL(address), 60_000);
        }
        return true;
      } catch {
        return false;
      }
    },
  };
}
