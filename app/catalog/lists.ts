import type {
  CatalogBlockRecord,
  CatalogCategoryRecord,
  CatalogPagedList,
  CatalogPodcastCategoryRecord,
} from './types';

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
  const isNewInfo = ({ After, CategoryId }: (typeof infos)[number]) =>
    !infos.some((info) => info.After === After && info.CategoryId === CategoryId);
  return {
    Categories: [...blocks, ...Categories.filter(isNewBlock)],
    CategoryDisplayInfo: [...infos, ...CategoryDisplayInfo.filter(isNewInfo)],
  };
}
