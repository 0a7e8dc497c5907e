import type { LibraryGroup } from '../../library/types';
import type { ViewType } from '../../settings/types';

export type ListItem = LibraryGroup['items'][number];

/** The list's fixed measures in one view, in px. */
export interface ListShape {
  readonly columns: number;
  readonly isNarrow: boolean; // the buttons stand below the words
  readonly top: number; // above the first heading
  readonly heading: number;
  readonly row: number;
  readonly betweenRows: number;
  readonly betweenGroups: number;
}

/** A heading, or the books and podcasts that stand side by side. */
export interface ListRow {
  readonly key: string;
  readonly start: number; // px below the list's upper edge
  readonly size: number; // px, with the space below
  readonly heading?: LibraryGroup;
  readonly items: readonly ListItem[];
}

const COVER = 6.5; // rem, as the theme has it
const WORDS = 11; // rem that the words of a row need beside its buttons
const CELL = 9; // the same in the grid
const BUTTONS = 2.75;

/** Rows are as high as a full one, whatever theirs lack: so every place is known before it is drawn. */
export function getListShape(view: ViewType, width: number, rem: number, isWide: boolean): ListShape {
  const px = (length: number) => Math.round(length * rem);
  const heading = px(2.375);
  const top = isWide ? px(1) : 0;
  if (view !== 'GRID_VIEW') {
    const isNarrow = !isWide && width / rem - COVER - 1.125 < WORDS;
    const row = px(isNarrow ? 9.625 : COVER);
    return { columns: 1, isNarrow, top, heading, row, betweenRows: px(1.75), betweenGroups: px(2.25) };
  }
  const columns = isWide ? 3 : 2;
  const cell = (width - (columns - 1) * (isWide ? 2.25 : 1.5) * rem) / columns;
  const isNarrow = cell / rem < CELL;
  const row = Math.round(cell) + px(8.875 + (isNarrow ? BUTTONS : 0));
  return { columns, isNarrow, top, heading, row, betweenRows: px(isWide ? 2.5 : 2), betweenGroups: px(2.75) };
}

export const keyOf = ({ type, id }: ListItem): string => type + id;

export function getListRows(groups: readonly LibraryGroup[], shape: ListShape): readonly ListRow[] {
  const rows: ListRow[] = [];
  let start = shape.top;
  const add = (row: Omit<ListRow, 'start'>) => {
    rows.push({ ...row, start });
    start += row.size;
  };
  for (const group of groups) {
    add({ key: `# ${group.key}`, size: shape.heading, heading: group, items: [] });
    for (let first = 0; first < group.items.length; first += shape.columns) {
      const items = group.items.slice(first, first + shape.columns);
      const isLast = first + shape.columns >= group.items.length;
      const size = shape.row + (isLast ? shape.betweenGroups : shape.betweenRows);
      add({ key: keyOf(items[0]!), size, items });
    }
  }
  return rows;
}

/**
 * How far the list has to be scrolled so that nothing moves where the listener reads, in px. With rows of
 * another kind the first whole one comes to the upper edge.
 */
export function getPlaceAfter(
  before: readonly ListRow[],
  after: readonly ListRow[],
  scrolled: number,
  isOtherView = false,
): number {
  if (scrolled <= 0 || before === after) return scrolled;
  const places = new Map(after.flatMap(({ items, start }) => items.map((item) => [keyOf(item), start])));
  for (const { start, size, items } of before) {
    if (isOtherView ? start < scrolled : start + size <= scrolled) continue;
    for (const item of items) {
      const place = places.get(keyOf(item));
      if (place !== undefined) return place + (isOtherView ? 0 : scrolled - start);
    }
  }
  return scrolled;
}
