type Text = string | null | undefined;

/** An address shape somewhere in the text: what stands around it is the store's to judge. */
export const isValidEmail = (text: Text): boolean => /[^@]@[^.]+\../.test(text ?? '');
export const isValidPassword = (text: Text): boolean => (text ?? '').length >= 6;
export const isValidConfirmCode = (text: Text): boolean => (text ?? '').length >= 8;

/** Letters without their accents, as a search compares them. */
export const removeDiacritics = (text: Text): string =>
  (text ?? '').normalize('NFD').replace(/[\u0300-\u036f]/g, '');

export const splitInfo = (text: Text): string[] => (text ?? '').replaceAll('\r', '').split('\n');
export const replaceNonBreakingSpaces = (text: Text): string => (text ?? '').replaceAll('\u00a0', ' ');

/** Links in the store's texts open inside the app, whatever window they ask for. */
export const removeTargetAttribute = (html: Text): string =>
  (html ?? '').replace(/target="[A-Za-z\d\s":;.()\-,_]*"/gi, '');

export const getParagraphCount = (html: Text): number => (html ?? '').split('<p>').length - 1;

/** A description as its first paragraph and the rest. */
export function cleanAndSplitDetail(html: Text): [first: string, rest: string] {
  const clean = removeTargetAttribute(html).replaceAll('&amp;nbsp;', '&nbsp;').replaceAll('<p />', '');
  const end = clean.indexOf('</p>');
  const length = end < 0 ? clean.length : end + '</p>'.length;
  return [clean.slice(0, length), clean.slice(length)];
}

export function addClassNameToLinks(html: Text, className: string): string {
  const { body } = new DOMParser().parseFromString(html ?? '', 'text/html');
  for (const link of body.querySelectorAll('a')) link.classList.add(className);
  return body.innerHTML;
}

/** A link in a store's text as the text has it: a relative one arrives with the page's origin in front. */
export const parseTargetUrl = (url: Text, pageOrigin: string): string =>
  url?.startsWith(`${pageOrigin}/`) ? url.slice(pageOrigin.length) : (url ?? '');

/** The text for one thing, for two to four, or for any other number of them. */
export function getTranslationByCount<Key extends string>(
  count: number | null | undefined,
  translations: { readonly [K in Key]?: string },
  key1: Key,
  key234: Key,
  key5: Key,
): string | undefined {
  if (count === 1) return translations[key1];
  return translations[count && count > 1 && count < 5 ? key234 : key5];
}

// Nobody calls these at present.
export const removeLeadingSymbols = (text: Text): string => (text ?? '').replace(/^[^A-Za-z0-9]+/, '');
export const capitalize = (text: Text): string =>
  (text ?? '').charAt(0).toUpperCase() + (text ?? '').slice(1);
