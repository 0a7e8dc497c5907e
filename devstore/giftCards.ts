/*
 * Decides what happens when a gift card code is entered. Fixed codes stand for fixed outcomes,
 * while the state remembers which account has used a card. Refusals are returned as values with a
 * reason, and nothing is stored until all checks have passed.
 */
import { listed } from './books.ts';
import { addToLibrary } from './library.ts';
import type { Account } from './state.ts';
import type { Store } from './store.ts';

const failing: Record<string, string> = {
  'KARTE-RUHT': 'TokavelIsNotActive',
  'KARTE-LEER': 'TokavelWithNoDownloadLeft',
  'KARTE-MEINS': 'TokavelAlreadyRegistered',
  'KARTE-FREMD': 'TokavelRegisteredToSomeoneElse',
  'KARTE-KAPUTT': 'UnknownError',
};
const choices: Record<string, number[]> = { 'KARTE-EINS': [21], 'KARTE-WAHL': [19, 21, 22] };

export type Redeemed =
  { Success: true; bookId: number } | { Success: false; FailureReason?: string; choice?: number[] };

/** Redeems a gift card for an account; without one it only tells whether the card is good. */
export function redeem(store: Store, account: Account | undefined, code: string, chosen?: number): Redeemed {
  // Case and outer spaces do not matter: " karte-eins " is found as well.
  const card = code.trim().toUpperCase();
  if (card === 'KARTE-STUMM') return { Success: false };
  const choice = choices[card];
  if (!choice) return { Success: false, FailureReason: failing[card] ?? 'TokavelDoesNotExist' };
  const holder = store.state.cards.get(card);
  if (holder !== undefined)
    return {
      Success: false,
      FailureReason: holder === account?.Id ? 'TokavelAlreadyRegistered' : 'TokavelRegisteredToSomeoneElse',
    };
  // A card for one book ignores `chosen`; otherwise it must be among the books offered, or
  // `bookId` stays undefined.
  const bookId = choice.length === 1 ? choice[0] : choice.find((id) => id === chosen);
  // Without an account the answer comes before anything is stored. KARTE-WAHL with no choice then
  // names its first book, 19.
  if (!account) return { Success: true, bookId: bookId ?? choice[0]! };
  if (bookId === undefined) return { Success: false, FailureReason: 'BookMustBeSelected', choice };
  if (!listed(store, bookId)) return { Success: false, FailureReason: 'UnknownError' };
  addToLibrary(account, bookId, store.now());
  store.state.cards.set(card, account.Id);
  return { Success: true, bookId };
}
