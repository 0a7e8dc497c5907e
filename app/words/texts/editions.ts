/*
 * Holds the wordings that belong to a single edition, looked up first by the edition's label and
 * then by language. An entry is partial: the German part has no libraryShareSubject although the
 * English one does, so whoever reads it must have another text ready for a key that is left out.
 */
import type { TranslationTable } from '../types';

/**
 * The compiler takes any string as a language here, but one without an entry gives undefined at
 * run time.
 */
type EditionTexts = Readonly<Record<string, Partial<TranslationTable>>>;

/** What an edition says in its own words, by its label and the language. */
export const specific: Readonly<Record<string, EditionTexts>> = {
  'kestrova-de': {
    en: {
      headingPlayer: 'Audiobooks - Kestrova',
      accountLoginInfo: 'Enter your Kestrova credentials.',
      catalogOpenWeb: 'See more on Kestrova web site',
      libraryShareSubject: 'NAME is a great audiobook from the Kestrova web shop',
      libraryShareMessage:
        'I am listening to the audiobook NAME and recommend it. You will find it in the Kestrova web shop.',
      catalogShareSubject: 'NAME is a great audiobook from the Kestrova web shop',
      catalogShareMessage: 'I found the audiobook NAME in the Kestrova web shop. What do you think of it?',
    },
    de: {
      headingPlayer: 'Hörbücher - Kestrova',
      accountLoginInfo: 'Geben Sie Ihre Kestrova-Anmeldeinformationen ein.',
      catalogOpenWeb: 'Mehr sehen auf der Kestrova Webseite',
      libraryShareMessage:
        'Ich höre gerade das Hörbuch NAME und kann es Ihnen empfehlen. Sie finden es im Webshop von Kestrova.',
      catalogShareSubject: 'NAME ist ein großartiges Hörbuch aus dem Webshop von Kestrova',
      catalogShareMessage:
        'Ich liebe es, mir etwas von NAME auf Kestrova anzuhören. Was denken Sie? Wollen Sie es auch ausprobieren?',
    },
  },
};
