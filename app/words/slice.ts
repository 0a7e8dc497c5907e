import { slice } from '../core/slice';
import type { LanguageState, TranslationTable } from './types';

/** The same state in the given language; texts that are still to come leave the present ones. */
const speak = (state: LanguageState, language: string | undefined): LanguageState => ({
  ...state,
  language,
  translations: state.allTranslations[language ?? ''] ?? state.translations,
});

export const language = slice<LanguageState>(
  { allTranslations: {}, translations: {} as TranslationTable },
  {
    TRANSLATIONS_LOADED: (state, { payload: { language, translations } }) =>
      speak(
        { ...state, allTranslations: { ...state.allTranslations, [language]: translations } },
        state.language,
      ),
    APP_STARTED: (state, { payload }) => speak(state, payload.settings.language),
    LANGUAGE_CHANGE: (state, { payload }) => speak(state, payload.language),
  },
);
