export interface WebPhoneOptions {
  readonly appVersion: string;
  readonly appStoreScheme: string | null; // scheme of the edition's store page, without the colon
  readonly pushAddress: string | null; // event stream of the development store; null: no push
  readonly externalRoots: number; // made-up memory cards; 0 in normal use
  readonly testHook: boolean; // development builds: a WebTestHook stands in window.phoneTest
}
