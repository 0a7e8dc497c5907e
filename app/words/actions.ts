import { action } from '../core/actions';
import type { Dispatch, FunctionAction } from '../core/tools';
import type { EditionConfig, LanguageTexts } from '../core/edition';
import { specific } from './texts/editions';
import type { TranslationTable } from './types';

declare module '../core/actions' {
  interface Actions {
    TRANSLATIONS_LOADED: { readonly language: string; readonly translations: TranslationTable };
    LANGUAGE_CHANGE: { readonly language: string };
  }
}

type Edition = Pick<EditionConfig, 'label' | 'texts'>;

function find(language: string, { texts }: Edition): LanguageTexts {
  const found = texts[language];
  if (!found) throw new Error(`No texts in language ${language}`);
  return found;
}

/** The texts of a language have come, and are told in the words of the edition. */
const loaded = (language: string, { label }: Edition, texts: Partial<TranslationTable>) => {
  const translations = { ...texts, ...specific[label]?.[language] } as TranslationTable;
  return action('TRANSLATIONS_LOADED', { language, translations }, { log: false });
};

let tellAllTexts!: () => void;
/** All texts of one language are there. Whatever the first picture does without waits for them. */
export const allTexts = new Promise<void>((resolve) => (tellAllTexts = resolve));

/** Brings the texts that the first picture names. */
export async function loadFirstTexts(language: string, edition: Edition, dispatch: Dispatch): Promise<void> {
  const { firstTexts } = await find(language, edition).first();
  dispatch(loaded(language, edition, firstTexts));
}

export async function loadLanguage(language: string, edition: Edition, dispatch: Dispatch): Promise<void> {
  const { texts } = await find(language, edition).all();
  dispatch(loaded(language, edition, texts));
  tellAllTexts();
}

/** Changes the language; what is shown follows as soon as the texts are there. */
export const languageChange =
  (language: string): FunctionAction =>
  (dispatch, getState, { config, fail }) => {
    dispatch(action('LANGUAGE_CHANGE', { language }));
    if (!getState().language.allTranslations[language]) loadLanguage(language, config, dispatch).catch(fail);
  };
