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

/** One group with the places of its rows. */
interface ListPart {
  readonly group: LibraryGroup;
  readonly start: number; // px below the list's upper edge
  readonly rows: number; // px: where the first row stands
  readonly end: number;
}

export interface ListLayout {
  readonly shape: ListShape;
  readonly parts: readonly ListPart[];
  readonly height: number; // px
}

/** A group's heading, or books and podcasts that stand side by side. */
export interface ListRow {
  readonly group: LibraryGroup;
  readonly first: number; // its first item; -1: the heading
  readonly start: number; // px below the list's upper edge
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

/** Rows are of one height, so a group's places follow from its length. */
export function getListLayout(groups: readonly LibraryGroup[], shape: ListShape): ListLayout {
  let end = shape.top;
  const parts = groups.map((group): ListPart => {
    const start = end;
    const rows = start + shape.heading;
    const count = Math.ceil(group.items.length / shape.columns);
    end = rows + count * (shape.row + shape.betweenRows) - shape.betweenRows + shape.betweenGroups;
    return { group, start, rows, end };
  });
  return { shape, parts, height: end };
}

export const getItems = ({ group, first }: ListRow, { shape }: ListLayout): readonly ListItem[] =>
  first < 0 ? [] : group.items.slice(first, first + shape.columns);

/** What stands between two places, in px, with what reaches into them. */
export function getRowsBetween({ parts, shape }: ListLayout, from: number, to: number): readonly ListRow[] {
  const step = shape.row + shape.betweenRows;
  const rows: ListRow[] = [];
  for (const { group, start, rows: top, end } of parts) {
    if (end <= from) continue;
    if (start >= to) break;
    if (top > from) rows.push({ group, first: -1, start });
    const count = Math.ceil(group.items.length / shape.columns);
    const last = Math.min(count, Math.ceil((to - top) / step));
    for (let row = Math.max(0, Math.floor((from - top) / step)); row < last; row += 1)
      rows.push({ group, first: row * shape.columns, start: top + row * step });
  }
  return rows;
}

function getPlace({ parts, shape }: ListLayout, { id, type }: ListItem): number | undefined {
  for (const { group, rows } of parts) {
    const index = group.items.findIndex((item) => item.id === id && item.type === type);
    if (index >= 0) return rows + Math.floor(index / shape.columns) * (shape.row + shape.betweenRows);
  }
  return undefined;
}

const IN_SIGHT = 1000; // px in which something is looked for that has stayed

/**
 * How far the list has to be scrolled so that nothing moves where the listener reads, in px. With rows of
 * another kind the first whole one comes to the upper edge.
 */
export function getPlaceAfter(before: ListLayout, after: ListLayout, scrolled: number): number {
  if (scrolled <= 0 || before === after) return scrolled;
  const isOtherKind = before.shape.row !== after.shape.row;
  for (const row of getRowsBetween(before, scrolled, scrolled + IN_SIGHT)) {
    if (isOtherKind && row.start < scrolled) continue;
    for (const item of getItems(row, before)) {
      const place = getPlace(after, item);
      if (place !== undefined) return isOtherKind ? place : place + scrolled - row.start;
    }
  }
  return scrolled;
}
