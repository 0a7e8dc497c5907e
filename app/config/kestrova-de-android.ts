import { ANDROID, type EditionConfig } from '../core/edition';

/** What a build sets. `store` is the web address of the store, without a path. */
export interface BuildSettings {
  readonly store: string;
  readonly credentialKey: readonly number[];
}

export const kestrovaDeAndroid = ({ store, credentialKey }: BuildSettings): EditionConfig => ({
  availableLanguages: ['de', 'en'],
  texts: {
    de: { first: () => import('../words/texts/de/first'), all: () => import('../words/texts/de') },
    en: { first: () => import('../words/texts/en/first'), all: () => import('../words/texts/en') },
  },
  filterLanguages: ['de', 'en'],
  defaultLanguage: 'de',
  availableCountries: [
    { id: 3, name: 'Deutschland' },
    { id: 4, name: 'Österreich' },
  ],

  operatingSystem: ANDROID,
  label: 'kestrova-de',
  applicationId: '7C1D9A52-3E0B-4F6A-9B8E-5A2F60D1C7E4',
  senderId: '482093571664',
  credentialKey,

  apiEndpoint: `${store}/de/api/audioplayer/v1`,
  webUrlTac: `${store}/{language}/Info/Page/2`,
  webUrlUserLicense: `${store}/{language}/Info/Page/4`,
  webUrlDefault: `${store}/{language}`,
  ratingUrl: 'market://details?id=test.kestrova.audioplayer',
  email: 'hilfe@kestrova.test',
  utmMedium: 'android',

  useRemoteControls: true,
  useBackgroundJs: false,
  usePowerManagement: true,
  useNativeAudioControl: false,
  stripFileProtocol: false,
  parsePaths: false,
  useDelayedSeek: true,
  ssoEnabled: true,
  deleteViaUrl: true,
  enableWebLinks: true,
  enableCreditPurchase: true,
  enableSamples: false,
  enableOnlinePurchase: true,
  enableCatalogTags: true,
  enableReviews: true,
  enableWishlist: true,
  enableSharing: true,
  enableTokavel: true,
  enableCatalogClubPlusSection: true,
  messagesFirstTab: true,
  registrationEnabled: true,
  catalogLinkEnabled: true,
  enablePushSettings: true,
});
