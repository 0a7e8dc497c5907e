const BASE = '/de/api/audioplayer/v1';

export const MARA = {
  'x-ksv-login': 'mara@quellmoor.test',
  'x-ksv-password-ext': btoa('hoeren123'),
  'x-ksv-instance': 'phone-1',
  'x-ksv-device': '{"model":"Pocket 4"}',
};

/** The store itself or its port. */
export interface Line {
  fetch(path: string, init?: RequestInit): Promise<Response>;
}

/** Sends requests like a phone on which Mara is signed in. */
export const phone =
  (store: Line, headers: Record<string, string> = MARA) =>
  (method: string, path: string, body?: unknown) =>
    store.fetch(path.startsWith('/media') ? path : BASE + path, {
      method,
      headers,
      ...(body === undefined ? {} : { body: JSON.stringify(body) }),
    });

/** What a phone with nothing new sends. */
export const syncRequest = (sync: Record<string, unknown> = {}, fetch: Record<string, unknown> = {}) => ({
  Fetch: { Messages: [], Bookmarks: [], Books: [], IncludeFilesForArchived: false, ...fetch },
  Sync: {
    Listen: { Sync: '2031-05-14 12:00', Listens: [], PlusSeconds: [] },
    Messages: [],
    Bookmarks: [],
    ListenedBooks: [],
    ArchivedBooks: [],
    ...sync,
  },
});
