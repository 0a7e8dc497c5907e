import { createContext, createElement, use, type ReactNode } from 'react';
import type { TranslationTable } from '../words/types';
import { useAppSelector } from './tools';

const Translations = createContext<TranslationTable>(undefined!);

/** Listens once for all components below it: hundreds of them name texts, and the store changes all the time. */
export const TranslationsProvider = ({ children }: { readonly children: ReactNode }) =>
  createElement(Translations, { value: useAppSelector(({ language }) => language.translations) }, children);

/** The texts in the language that the listener reads now. */
export const useTranslations = (): TranslationTable => use(Translations);
