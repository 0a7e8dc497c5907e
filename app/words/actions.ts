import { action, type Dispatch, type FunctionAction } from '../core/actions';
import { specific } from './texts/editions';
import type { TranslationTable } from './types';

declare module '../core/actions' {
  interface Actions {
    TRANSLATIONS_LOADED: { readonly language: string; readonly translations: TranslationTable };
    LANGUAGE_CHANGE: { readonly language: string };
  }
}

const tables: Readonly<Record<string, () => Promise<{ readonly texts: TranslationTable }>>> = {
  de: () => import('./texts/de'),
  en: () => import('./texts/en'),
};

/** Brings the texts of a language, in the words of the edition. */
export async function loadLanguage(language: string, edition: string, dispatch: Dispatch): Promise<void> {
  const load = tables[language];
  if (!load) throw new Error(`No texts in language ${language}`);
  const translations = { ...(await load()).texts, ...specific[edition]?.[language] };
  dispatch(action('TRANSLATIONS_LOADED', { language, translations }, { log: false }));
}

/** Changes the language; what is shown follows as soon as the texts are there. */
export const languageChange =
  (language: string): FunctionAction =>
  (dispatch, getState, { config, fail }) => {
    dispatch(action('LANGUAGE_CHANGE', { language }));
    if (!getState().language.allTranslations[language])
      loadLanguage(language, config.label, dispatch).catch(fail);
  };
