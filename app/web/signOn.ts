import type { EditionConfig } from '../core/edition';
import type { RootState } from '../core/state';
import type { Tools } from '../core/tools';
import { getHeaders, isSignedIn } from '../server/headers';
import { appSettings } from '../settings/queries';
import { enhanceQueryWithUtm, joinQuery, KESTROVA, separateQuery } from './addresses';

/** A page opens without a sign-on token that takes longer, in ms. */
const TOKEN_LIMIT = 1500;

type Session = Pick<RootState, 'settings' | 'user'>;
type Net = Pick<Tools, 'fetch' | 'phone'>;

/** Whoever gets the token can sign in as the listener: only the store's own hosts do. */
export function isStoreAddress(
  address: string,
  {
    apiEndpoint,
    webUrlDefault,
    signOnHosts = [],
  }: Pick<EditionConfig, 'apiEndpoint' | 'webUrlDefault' | 'signOnHosts'>,
): boolean {
  if (!URL.canParse(address)) return false;
  const { origin, protocol, host } = new URL(address);
  if (origin === new URL(apiEndpoint).origin) return true;
  const store = new URL(webUrlDefault).host.replace(/^www\./, '');
  return (
    protocol === 'https:' && (host === store || host.endsWith(`.${store}`) || signOnHosts.includes(host))
  );
}

async function askForToken(session: Session, { fetch, phone }: Net): Promise<string> {
  const reply = await fetch(`${appSettings(session).apiEndpoint}/SingleSignOn`, {
    method: 'POST',
    headers: getHeaders({ ...session, loginNeeded: true }, phone.device),
  });
  const token = (await reply.json())?.SsoToken;
  return typeof token === 'string' ? token : '';
}

/** The token, or nothing when there is none in time. */
async function getToken(session: Session, net: Net): Promise<string> {
  let stop = () => {};
  const late = new Promise<string>((end) => {
    stop = net.phone.clock.after(TOKEN_LIMIT, () => end(''));
  });
  const token = await Promise.race([askForToken(session, net).catch(() => ''), late]);
  stop();
  return token;
}

/** The address as it is opened: with the campaign, and such that the listener is signed in there too. */
export function getAuthenticatedUrl(
  address: string,
  session: Session,
  enhanceWithUtm: boolean,
  enhanceWithSso: boolean,
  net: Net,
): string | Promise<string> {
  const app = appSettings(session);
  const parts = separateQuery(address);
  const query = enhanceWithUtm ? enhanceQueryWithUtm(parts.query, KESTROVA, app.utmMedium) : parts.query;
  const plain = joinQuery({ ...parts, query });
  if (!enhanceWithSso || !app.ssoEnabled || !isSignedIn(session.user) || !isStoreAddress(address, app))
    return plain;
  return getToken(session, net).then((token) =>
    token
      ? joinQuery({
          ...parts,
          query: [['sso', encodeURIComponent(token)], ...query.filter(([name]) => name !== 'sso')],
        })
      : plain,
  );
}
