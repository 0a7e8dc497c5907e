import { action, type Dispatch, type FunctionAction } from '../core/actions';
import { specific } from './texts/editions';
import type { TranslationTable } from './types';

declare module '../core/actions' {
  interface Actions {
    TRANSLATIONS_LOADED: { readonly language: string; readonly translations: TranslationTable };
    LANGUAGE_CHANGE: { readonly language: string };
  }
}

interface Language {
  readonly first: () => Promise<{ readonly firstTexts: Partial<TranslationTable> }>;
  readonly all: () => Promise<{ readonly texts: TranslationTable }>;
}
const languages: Readonly<Record<string, Language>> = {
  de: { first: () => import('./texts/de/first'), all: () => import('./texts/de') },
  en: { first: () => import('./texts/en/first'), all: () => import('./texts/en') },
};

function find(language: string): Language {
  const found = languages[language];
  if (!found) throw new Error(`No texts in language ${language}`);
  return found;
}

/** The texts of a language have come, and are told in the words of the edition. */
const loaded = (language: string, edition: string, texts: Partial<TranslationTable>) => {
  const translations = { ...texts, ...specific[edition]?.[language] } as TranslationTable;
  return action('TRANSLATIONS_LOADED', { language, translations }, { log: false });
};

let tellAllTexts!: () => void;
/** All texts of one language are there. Whatever the first picture does without waits for them. */
export const allTexts = new Promise<void>((resolve) => (tellAllTexts = resolve));

/** Brings the texts that the first picture names. */
export async function loadFirstTexts(language: string, edition: string, dispatch: Dispatch): Promise<void> {
  const { firstTexts } = await find(language).first();
  dispatch(loaded(language, edition, firstTexts));
}

/** Brings all texts of a language. */
export async function loadLanguage(language: string, edition: string, dispatch: Dispatch): Promise<void> {
  const { texts } = await find(language).all();
  dispatch(loaded(language, edition, texts));
  tellAllTexts();
}

/** Changes the language; what is shown follows as soon as the texts are there. */
export const languageChange =
  (language: string): FunctionAction =>
  (dispatch, getState, { config, fail }) => {
    dispatch(action('LANGUAGE_CHANGE', { language }));
    if (!getState().language.allTranslations[language])
      loadLanguage(language, config.label, dispatch).catch(fail);
  };
