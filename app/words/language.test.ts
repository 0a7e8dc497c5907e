/*
 * Feeds the language slice with the actions that loadLanguage dispatches, so that loading, the
 * edition's own words and the choice of the shown texts are tested together. The last test
 * compares the German, Slovak and Czech tables with the English one.
 */
import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import { buildSettings } from '../config/build';
import { kestrovaDeAndroid } from '../config/kestrova-de-android';
import { loadLanguage } from './actions';
import { getTranslationByCount } from './strings';
import { texts as czech } from './texts/cs';
import { texts as slovak } from './texts/sk';
import { language } from './slice';
import type { LanguageState, TextKey, TranslationTable } from './types';

/**
 * Applies the actions one after another; each gets the state the one before left, and a fixed
 * time.
 */
const run = (state: LanguageState | undefined, ...actions: readonly unknown[]) =>
  actions.reduce<LanguageState | undefined>(
    (before, action) => language(before, action as Action, new Date(0)),
    state,
  ) as LanguageState;

const edition = kestrovaDeAndroid(buildSettings({}, 'http://localhost'));
/**
 * Collects the dispatched actions instead of applying them, so a test decides when the texts
 * arrive.
 */
const load = async (code: string) => {
  const loaded: unknown[] = [];
  await loadLanguage(code, edition, (action) => void loaded.push(action));
  return loaded;
};
const change = (code: string) => ({ type: 'LANGUAGE_CHANGE', payload: { language: code } });

test('the app goes on speaking German until the English texts have come, unless German is wanted again', async () => {
  // The texts come before any language is set and are only stored; APP_STARTED then picks them.
  const german = run(undefined, ...(await load('de')), {
    type: 'APP_STARTED',
    payload: { settings: { language: 'de' } },
  });
  expect(german.translations.accountLoginAction).toBe('Anmelden');
  const waiting = run(german, change('en'));
  // The identical object, not a copy: without English texts the slice keeps the present ones.
  expect(waiting.translations).toBe(german.translations);

  const english = await load('en');
  expect(run(waiting, ...english).translations.accountLoginAction).toBe('Log in');
  // English arrives after the return to German. It is stored, but the language in the state
  // decides what is shown.
  expect(run(waiting, change('de'), ...english).translations).toBe(german.translations);
});

test('an edition says some things in its own words', async () => {
  // No language is chosen here, so the texts are read from allTranslations, where the edition's
  // words have already replaced the general ones.
  const { allTranslations } = run(undefined, ...(await load('de')), ...(await load('en')));
  expect(allTranslations.en?.headingPlayer).toBe('Audiobooks - Kestrova');
  expect(allTranslations.de?.libraryShareSubject).toBe(
    'NAME ist ein großartiges Hörbuch aus unserem Webshop',
  );
});

/** What is put together of pieces, as the screens do it with 3 books; the pieces of a language may part their marks elsewhere. */
const joined = (texts: TranslationTable, language: string) => {
  // A count of 3 picks the form for two to four.
  const count = (one: string, few: string, many: string) =>
    getTranslationByCount(3, texts as never, one, few, many);
  const selected = count('folderSelectedBooks1', 'folderSelectedBooks234', 'folderSelectedBooks5');
  const added = count(
    'folderAddFolderBooksDetail1',
    'folderAddFolderBooksDetail234',
    'folderAddFolderBooksDetail5',
  );
  const { folderAddFolderBooksDetail: to, folderSelectedBooksStart: start } = texts;
  // Slovak and Czech put the folder part before the number, the others after it.
  return ['sk', 'cs'].includes(language)
    ? `${to} ${added}3 ${selected}.`
    : `${start}3 ${selected} ${added} ${to}.`;
};
/**
 * These pieces are left out of the comparison key by key and checked as a joined sentence instead.
 */
const inPieces = /^(folderAddFolderBooksDetail|folderSelectedBooks)/;

test('every language has the same texts, with the same inserted names and the same markup', async () => {
  const { allTranslations } = run(undefined, ...(await load('de')), ...(await load('en')));
  // Sorted, because word order may differ between languages; a leading space counts too, as it
  // matters where texts are joined.
  const marks = (text = '') => [text.match(/<\/?[bp]>|\bNAME\b/g)?.toSorted(), text.startsWith(' ')];
  const { en, de } = allTranslations as Readonly<Record<string, TranslationTable>>;
  const keys = Object.keys(en!) as TextKey[];
  // Slovak and Czech come straight from their tables, without the edition's words.
  for (const [language, texts] of Object.entries({ de: de!, sk: slovak, cs: czech })) {
    const different = keys.filter(
      (key) => !inPieces.test(key) && JSON.stringify(marks(texts[key])) !== JSON.stringify(marks(en![key])),
    );
    // The language is compared along with the list so that a failure names it.
    expect([language, different]).toEqual([language, []]);
    // Slovak alone may have one key that English lacks.
    expect(Object.keys(texts).filter((key) => !(key in en!))).toEqual(
      language === 'sk' ? ['libraryNoBooksDetailTvr'] : [],
    );
    expect(marks(joined(texts, language))).toEqual(marks(joined(en!, 'en')));
  }
});
