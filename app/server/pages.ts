import { aList, aNumber, aRecord, type Reader } from '../core/reading';
import type { CatalogPagedList } from './types';

// Long lists, which the store sends page by page.

/** A part of a list; without figures it is all there is. */
export function aPage<T>(item: Reader<T>): Reader<CatalogPagedList<T>> {
  const read = aRecord<Pick<CatalogPagedList<T>, 'Items'> & Partial<CatalogPagedList<T>>>(
    { Items: aList(item) },
    { StartIndex: aNumber, PageSize: aNumber, TotalCount: aNumber },
  );
  return (value) => {
    const page = read(value);
    return page && { StartIndex: 0, PageSize: 0, TotalCount: 0, ...page };
  };
}

/**
 * A list with the page that has come: what is held up to its start, then the page, nothing twice. A further page that is
 * held already takes away nothing behind it. Nothing when there would be a gap between them.
 */
export function joinPages<T extends { readonly Id: number }>(
  held: CatalogPagedList<T> | undefined,
  page: CatalogPagedList<T>,
): CatalogPagedList<T> | undefined {
  const { StartIndex } = page;
  if (!StartIndex) return page;
  if (!held?.Items.length || StartIndex > held.StartIndex + held.PageSize) return undefined;
  const told = new Map(page.Items.map((item) => [item.Id, item]));
  const isHeld =
    StartIndex <= held.StartIndex &&
    page.TotalCount === held.TotalCount &&
    held.Items.filter(({ Id }) => told.has(Id)).length === told.size;
  if (isHeld) return { ...held, Items: held.Items.map((item) => told.get(item.Id) ?? item) };
  const before = held.Items.slice(0, StartIndex);
  const known = new Set(before.map(({ Id }) => Id));
  return { ...page, Items: [...before, ...page.Items.filter(({ Id }) => !known.has(Id))] };
}

/** Of the page that came last, counted from 0. */
export const getPageNumber = ({ StartIndex, PageSize }: CatalogPagedList<unknown>): number =>
  PageSize ? Math.floor(StartIndex / PageSize) : 0;
