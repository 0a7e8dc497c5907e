/** The parameters of an address, each name and value as it is written there. */
export type Query = readonly (readonly [name: string, value: string])[];

/** A piece of an address in one way of writing. A plus sign, and an escape that means nothing, stay as they came. */
const rewrite = (text: string): string =>
  text.replace(/(?:%[\da-f]{2})+|[^%+]+/gi, (piece) => {
    try {
      return encodeURIComponent(decodeURIComponent(piece));
    } catch {
      return piece;
    }
  });

export const queryParse = (text: string): Query =>
  text
    .replace(/^\?/, '')
    .split('&')
    .filter(Boolean)
    .map((pair) => {
      const end = pair.includes('=') ? pair.indexOf('=') : pair.length;
      return [rewrite(pair.slice(0, end)), rewrite(pair.slice(end + 1))];
    });

export const queryStringify = (query: Query, prefix = ''): string =>
  query.length ? prefix + query.map(([name, value]) => `${name}=${value}`).join('&') : '';

interface AddressParts {
  readonly withoutQuery: string;
  readonly query: Query;
  readonly fragment: string; // with its "#"
}

export function separateQuery(address: string): AddressParts {
  const [, withoutQuery = '', query = '', fragment = ''] = /^([^?#]*)(\?[^#]*)?(#.*)?$/s.exec(address) ?? [];
  return { withoutQuery, query: queryParse(query), fragment };
}

export const joinQuery = ({ withoutQuery, query, fragment }: AddressParts): string =>
  withoutQuery + queryStringify(query, '?') + fragment;

/** What the listener's visit is counted under. */
export const KESTROVA = 'kestrova';
export const LIBRARY_SHARE = 'libraryshare';

/** Tells the web site that the visit comes from the app. What the address says itself counts more. */
export function enhanceQueryWithUtm(query: Query, campaign: string, utmMedium: string, rfid?: string): Query {
  const campaignQuery = Object.entries({
    utm_source: 'mobile',
    utm_medium: utmMedium,
    utm_campaign: campaign,
    fromapp: '1',
    ...(rfid && { rfid }),
  });
  const names = new Set(campaignQuery.map(([name]) => name));
  return [
    ...campaignQuery.flatMap(([name, value]): Query => {
      const own = query.filter((pair) => pair[0] === name);
      return own.length ? own : [[name, encodeURIComponent(value)]];
    }),
    ...query.filter(([name]) => !names.has(name)),
  ];
}
