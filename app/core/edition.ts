export const ANDROID = 'Android';
export const IOS = 'iOS';
export type OperatingSystem = typeof ANDROID | typeof IOS;

/** Editions whose screens differ from this one's. */
export const KESTROVA_COM = 'kestrova-com';
export const BRENNHOLT_SK = 'brennholt-sk';
export const TALVORIN = 'talvorin-com';

/** The texts of one language: those that the first picture names, and all. */
export interface LanguageTexts {
  readonly first: () => Promise<{ readonly firstTexts: Readonly<Record<string, string>> }>;
  readonly all: () => Promise<{ readonly texts: Readonly<Record<string, string>> }>;
}

/** What differs between the editions of the app. Compiled in; the start adds what it learns of the phone. */
export interface EditionConfig {
  readonly availableLanguages: readonly string[];
  readonly texts: Readonly<Record<string, LanguageTexts>>; // of these languages; a build holds no others
  readonly filterLanguages: readonly string[];
  readonly defaultLanguage: string;
  readonly availableCountries: readonly { readonly id: number; readonly name: string }[];

  readonly operatingSystem: OperatingSystem;
  readonly label: string;
  readonly applicationId: string;
  readonly senderId: string; // of the push service
  readonly credentialKey: readonly number[]; // 32 byte values; stored secrets can be read only under the key that wrote them

  readonly apiEndpoint: string;
  readonly webUrlTac: string; // "{language}" stands for the user's language in these three
  readonly webUrlUserLicense: string;
  readonly webUrlDefault: string;
  readonly ratingUrl: string;
  readonly email: string;
  readonly utmMedium: string;
  readonly signOnHosts?: readonly string[]; // that get a sign-on token beside the store's own

  readonly useRemoteControls: boolean;
  readonly useBackgroundJs: boolean;
  readonly usePowerManagement: boolean;
  readonly useNativeAudioControl: boolean;
  readonly stripFileProtocol: boolean;
  readonly parsePaths: boolean;
  readonly useDelayedSeek: boolean;
  readonly ssoEnabled: boolean;
  readonly deleteViaUrl: boolean;
  readonly enableWebLinks: boolean;
  readonly enableCreditPurchase: boolean;
  readonly enableSamples: boolean;
  readonly enableOnlinePurchase: boolean;
  readonly enableCatalogTags: boolean;
  readonly enableReviews: boolean;
  readonly enableWishlist: boolean;
  readonly enableSharing: boolean;
  readonly enableTokavel: boolean;
  readonly enableCatalogClubPlusSection: boolean;
  readonly messagesFirstTab: boolean;
  readonly registrationEnabled: boolean;
  readonly catalogLinkEnabled: boolean;
  readonly enablePushSettings: boolean;
  readonly oauthInExternalBrowser?: boolean;
  readonly appProtocol?: string;
}

export interface CompletedConfig extends EditionConfig {
  readonly carrier: string;
  readonly appVersion: string;
  readonly deviceName: string;
  readonly persistentStorageFilePath: string;
}
