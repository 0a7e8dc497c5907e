/*
 * Cuts a list into pages of fixed size and reads the wanted start from the request.
 */
import type { Ctx } from './store.ts';
import type { Page } from './types.ts';

export const PAGE_SIZE = 50;

export function page<T, R>(all: T[], start: number, show: (item: T) => R): Page<R> {
  // Fractions, negative numbers and the NaN from an unreadable "start" all become 0. A start
  // behind the end gives no items, but the right total.
  const from = Number.isInteger(start) && start > 0 ? start : 0;
  return {
    Items: all.slice(from, from + PAGE_SIZE).map(show),
    StartIndex: from,
    PageSize: PAGE_SIZE,
    TotalCount: all.length,
  };
}

export const pageStart = (c: Ctx) => Number(c.req.query('start') ?? 0);
