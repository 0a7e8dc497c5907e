export const CATEGORY_PAGE_SIZE = 50;

const words = [
  'PodcastCategory',
  'Genre',
  'Tag',
  'Serie',
  'Wishlist',
  'Recommended',
  'Author',
  'Narrator',
  'Publisher',
];
const anyWord = new RegExp(words.join('|'), 'gi');
const parts = /^((?:https?:)?\/\/[^/?#]*)?([^?#]*)(.*)$/s;

/** The address under which the store gives a list page by page. */
export function replaceUrlWithPaged(url = ''): string {
  const [, host = '', path = '', query = ''] = parts.exec(url) ?? [];
  if (path.includes('Paged')) return url;
  const paged = path.replace(
    anyWord,
    (found) => `Paged${words.find((word) => word.toLowerCase() === found.toLowerCase())}`,
  );
  return host + paged + query;
}

/** One page of a list, in the order and under the filter named. */
export function getPageAddress(url: string | undefined, settings: Readonly<Record<string, string>>): string {
  const address = replaceUrlWithPaged(url);
  const query = new URLSearchParams({ count: `${CATEGORY_PAGE_SIZE}`, ...settings });
  return `${address}${address.includes('?') ? '&' : '?'}${query}`;
}
