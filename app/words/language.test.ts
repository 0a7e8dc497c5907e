import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import { loadLanguage } from './actions';
import { language } from './slice';
import type { LanguageState } from './types';

const run = (state: LanguageState | undefined, ...actions: readonly unknown[]) =>
  actions.reduce<LanguageState | undefined>(
    (before, action) => language(before, action as Action, new Date(0)),
    state,
  ) as LanguageState;

const load = async (code: string) => {
  const loaded: unknown[] = [];
  await loadLanguage(code, 'kestrova-de', (action) => void loaded.push(action));
  return loaded;
};
const change = (code: string) => ({ type: 'LANGUAGE_CHANGE', payload: { language: code } });

test('the app goes on speaking German until the English texts have come, unless German is wanted again', async () => {
  const german = run(undefined, ...(await load('de')), {
    type: 'APP_STARTED',
    payload: { settings: { language: 'de' } },
  });
  expect(german.translations.accountLoginAction).toBe('Anmelden');
  const waiting = run(german, change('en'));
  expect(waiting.translations).toBe(german.translations);

  const english = await load('en');
  expect(run(waiting, ...english).translations.accountLoginAction).toBe('Log in');
  expect(run(waiting, change('de'), ...english).translations).toBe(german.translations);
});

test('an edition says some things in its own words', async () => {
  const { allTranslations } = run(undefined, ...(await load('de')), ...(await load('en')));
  expect(allTranslations.en?.headingPlayer).toBe('Audiobooks - Kestrova');
  expect(allTranslations.de?.libraryShareSubject).toBe(
    'NAME ist ein großartiges Hörbuch aus unserem Webshop',
  );
});

test('every language has the same inserted names and the same markup in each text', async () => {
  const { allTranslations } = run(undefined, ...(await load('de')), ...(await load('en')));
  const marks = (text = '') => [text.match(/<\/?[bp]>|\bNAME\b/g)?.toSorted(), text.startsWith(' ')];
  const { en, de } = allTranslations as Record<string, Record<string, string>>;
  const different = Object.keys({ ...en, ...de }).filter(
    (key) => JSON.stringify(marks(en?.[key])) !== JSON.stringify(marks(de?.[key])),
  );
  expect(different).toEqual([]);
});
