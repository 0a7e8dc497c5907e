import type { texts } from './texts/en';

export type TextKey = keyof typeof texts;

export type TranslationTable = Readonly<Record<TextKey, string>> & {
  readonly libraryNoBooksDetailTvr?: string; // one edition's, in Slovak alone
};

export interface LanguageState {
  readonly allTranslations: Readonly<Record<string, TranslationTable>>; // of the languages loaded so far
  readonly language?: string; // from the start on, as are its texts
  readonly translations: TranslationTable; // at the very start only those that the first picture names
}

declare module '../core/state' {
  interface RootState {
    readonly language: LanguageState;
  }
}
