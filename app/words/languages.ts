/**
 * Language codes; formatDateToLocal puts the year first for EN alone.
 */
export const SK = 'sk';
export const CS = 'cs';
export const EN = 'en';
export const DE = 'de';
