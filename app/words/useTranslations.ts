import { useSelector } from 'react-redux';
import type { RootState } from '../core/state';
import type { TranslationTable } from './types';

/** The texts in the language that the listener reads now. */
export const useTranslations = (): TranslationTable =>
  useSelector((state: RootState) => state.language.translations);
