import type { TranslationTable } from '../words/types';
import { useAppSelector } from './tools';

/** The texts in the language that the listener reads now. */
export const useTranslations = (): TranslationTable =>
  useAppSelector(({ language }) => language.translations);
