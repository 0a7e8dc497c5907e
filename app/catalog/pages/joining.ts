/*
 * Merges the blocks shown among a category's items, and the notes on where they stand, when a list
 * grows page by page; what is held keeps its place and its content, and only unknown entries are
 * added behind it.
 */
import type { CatalogBlockRecord } from '../../server/types';
import type { CatalogCategoryRecord, CatalogPodcastCategoryRecord } from '../types';

/** What stands between the items: a first page brings all of it anew, a further one may add to it. */
export function joinBlocks(
  held: CatalogCategoryRecord | CatalogPodcastCategoryRecord,
  { Categories = [], CategoryDisplayInfo = [] }: CatalogCategoryRecord | CatalogPodcastCategoryRecord,
  isFirst: boolean,
): Pick<CatalogCategoryRecord, 'Categories' | 'CategoryDisplayInfo'> {
  if (isFirst) return { Categories, CategoryDisplayInfo };
  const blocks: readonly CatalogBlockRecord[] = held.Categories ?? [];
  const infos = held.CategoryDisplayInfo ?? [];
  const isNewBlock = ({ Id }: CatalogBlockRecord) => !blocks.some((block) => block.Id === Id);
  // A note is known by position and category together: category 7 after item 10 and again after
  // item 20 are two notes, and both stay.
  const isNewInfo = ({ After, CategoryId }: (typeof infos)[number]) =>
    !infos.some((info) => info.After === After && info.CategoryId === CategoryId);
  return {
    Categories: [...blocks, ...Categories.filter(isNewBlock)],
    CategoryDisplayInfo: [...infos, ...CategoryDisplayInfo.filter(isNewInfo)],
  };
}
