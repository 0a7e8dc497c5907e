import './CatalogItems.css';
import { useMemo, type ComponentType } from 'react';
import type { CategoryDisplayInfo } from '../../catalog/types';
import type { CatalogBlockRecord } from '../../server/types';
import { Banners } from '../../ui/catalog/Banners';
import { CatalogList } from '../../ui/catalog/CatalogList';
import { TitleLevel } from '../../ui/headings';
import { CatalogRows } from './CatalogRows';

interface Part<T> {
  readonly items: readonly T[];
  readonly end: number; // items of the whole list up to its last one
  readonly blocks: readonly CatalogBlockRecord[]; // that stand below it
}

/** The list in parts: each ends where the store has put something between the items. */
function getParts<T>(
  items: readonly T[],
  blocks: readonly CatalogBlockRecord[],
  insertions: readonly CategoryDisplayInfo[],
): readonly Part<T>[] {
  const parts: Part<T>[] = [];
  let start = 0;
  for (let end = 1; end <= items.length; end += 1) {
    const insertion = insertions.find(({ After }) => After === end);
    const below = insertion ? blocks.filter(({ Id }) => Id === insertion.CategoryId) : [];
    if (!below.length && end < items.length) continue;
    parts.push({ items: items.slice(start, end), end, blocks: below });
    start = end;
  }
  return parts;
}

export interface CatalogItemsProps<T> {
  readonly items: readonly T[];
  readonly blocks?: readonly CatalogBlockRecord[];
  readonly insertions?: readonly CategoryDisplayInfo[];
  readonly Row: ComponentType<{ readonly item: T }>;
  readonly hasOffers?: boolean; // books: there may be a band below their covers
}

const none: readonly never[] = [];

/** A list of the store with the banners and links between its items. */
export function CatalogItems<T extends { readonly Id: number }>(props: CatalogItemsProps<T>) {
  const { items, blocks = none, insertions = none, Row, hasOffers } = props;
  const parts = useMemo(() => getParts(items, blocks, insertions), [items, blocks, insertions]);
  return parts.map(({ items, end, blocks }) => {
    const banners = blocks.find(({ Type }) => Type === 'Banners');
    const links = blocks.find(({ Type }) => Type === 'Links');
    return (
      <div key={items[0]!.Id} className="catalog-items">
        <TitleLevel value={2}>
          <CatalogRows items={items} Row={Row} hasOffers={hasOffers} />
        </TitleLevel>
        {banners && (
          <Banners id={`${banners.Id}-${end}`} banners={banners.Banners} interval={banners.Interval} />
        )}
        {links && <CatalogList links={links.Links} />}
      </div>
    );
  });
}
