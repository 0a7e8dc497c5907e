import { element } from './element';

const texts: Readonly<Record<string, string>> = {
  cs: 'Aplikace už je otevřená v jiném okně. Tady se spustí, jakmile to druhé zavřeš.',
  de: 'Die App ist schon in einem anderen Fenster offen. Hier startet sie, sobald jenes geschlossen ist.',
  en: 'The app is already open in another window. It starts here as soon as that one is closed.',
  sk: 'Aplikácia je už otvorená v inom okne. Tu sa spustí, hneď ako to druhé zavrieš.',
};

/** Tells why this window stays empty; in the browser's language, since the app does not yet know its own. */
export function createNote(): HTMLElement {
  const note = element('p', {
    position: 'fixed',
    inset: '0',
    zIndex: '2147483647',
    margin: '0',
    padding: '40vh 2em 0',
    background: 'var(--ground, Canvas)',
    color: 'var(--ink, CanvasText)',
    font: '1rem system-ui, sans-serif',
    textAlign: 'center',
  });
  note.setAttribute('role', 'status');
  const [language = ''] = navigator.language.split('-');
  note.textContent = texts[language] ?? texts.en!;
  return note;
}
