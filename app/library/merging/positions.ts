import { parseDate } from '../../words/dates';
import type { BookPositionRecord } from '../types';

/** Where each book was heard last by any device; the store's news win, and nothing is forgotten. */
export function mergeBooksPosition(
  positions: readonly BookPositionRecord[],
  told: readonly BookPositionRecord[],
  now: Date,
): readonly BookPositionRecord[] {
  if (!told.length) return positions;
  const merged = new Map(positions.map((position) => [position.BookId, position]));
  const seen = new Set<number>();
  for (const position of told) {
    if (seen.has(position.BookId)) continue;
    seen.add(position.BookId);
    const known = merged.get(position.BookId);
    const date = parseDate(position.Date) ?? known?.Date ?? now;
    // the answer left the store before it heard of the later place on the same device; one of the future is not
    // later: the phone's clock has been set back, or its time zone has changed
    const isLater = known?.Date && known.Date > date && known.Date <= now;
    if (isLater && known.Device === position.Device) continue;
    merged.set(position.BookId, { ...known, ...position, Date: date });
  }
  return [...merged.values()];
}
