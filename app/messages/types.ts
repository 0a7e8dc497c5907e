import type { CatalogLinkTarget } from '../server/types';

/** Every field that the store sends is kept. */
export interface MessageRecord {
  readonly Id: number;
  readonly Headline: string;
  readonly Message: string;
  readonly Date: Date | null;
  readonly LinkUrl?: string;
  readonly LinkText?: string;
  readonly CatalogDetail?: CatalogLinkTarget;
  readonly ReadDate?: Date | null; // empty: unread
  readonly CatalogDate?: Date | null; // first opening of the catalog link
  readonly BrowserDate?: Date | null; // first opening of the web link
  readonly Synced?: boolean; // without it the store has not confirmed the dates
}

export type MessageDateName = 'ReadDate' | 'CatalogDate' | 'BrowserDate';

/** What the store is told of a message, dates in local time. */
export type SentMessage = { readonly Id: number } & { readonly [K in MessageDateName]?: string };

/** A message as it travels to the phone; fields that the store leaves out stay as they are. */
export type MessageAnswer = Partial<Omit<MessageRecord, 'Date' | MessageDateName>> & {
  readonly Id: number;
} & { readonly [K in 'Date' | MessageDateName]?: string | null };

export interface MessageState {
  readonly messages: readonly MessageRecord[];
  readonly messagesSyncing?: boolean; // an upload is out
}

declare module '../core/state' {
  interface RootState {
    readonly message: MessageState;
  }
}
