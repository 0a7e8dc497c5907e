import type { Page } from '@playwright/test';

/** The page in a browser that the test runner has no hands for. */
export interface Tab extends Pick<Page, 'evaluate'> {
  goto(address: string): Promise<void>;
  /** As a finger does it, at this place in px. */
  tap(x: number, y: number): Promise<void>;
  pressBack(): Promise<void>;
}
/** Everything that the browser keeps lies in this folder. */
export type OpenTab = (home: string) => Promise<Tab & { close(): Promise<void> }>;
