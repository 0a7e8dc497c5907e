import type { LibraryGroup } from '../../library/types';
import type { ViewType } from '../../settings/types';

export type ListItem = LibraryGroup['items'][number];

/** The list's fixed measures in one view, in px. */
export interface ListShape {
  readonly columns: number;
  readonly isNarrow: boolean; // the buttons stand below the words
  readonly top: number; // above the first heading
  readonly heading: number;
  readonly cover: number;
  readonly row: number;
  readonly betweenRows: number;
  readonly betweenGroups: number;
}

/** One group with the places of its rows. */
export interface ListPart {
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
    const [cover, betweenRows, betweenGroups] = [px(COVER), px(1.75), px(2.25)];
    return { columns: 1, isNarrow, top, heading, cover, row, betweenRows, betweenGroups };
  }
  const columns = isWide ? 3 : 2;
  const cover = (width - (columns - 1) * (isWide ? 2.25 : 1.5) * rem) / columns;
  const isNarrow = cover / rem < CELL;
  const row = Math.round(cover) + px(8.875 + (isNarrow ? BUTTONS : 0));
  const [betweenRows, betweenGroups] = [px(isWide ? 2.5 : 2), px(2.75)];
  return { columns, isNarrow, top, heading, cover, row, betweenRows, betweenGroups };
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

/** A stretch of the list, in px below its upper edge. */
export interface Stretch {
  readonly from: number;
  readonly to: number;
}

/** Those of a group's rows that reach into a stretch: the first, and the one after the last. */
export function getRowsWithin(
  { group, rows }: ListPart,
  { columns, row, betweenRows }: ListShape,
  { from, to }: Stretch,
): readonly [first: number, end: number] {
  const step = row + betweenRows;
  const count = Math.ceil(group.items.length / columns);
  const end = Math.min(count, Math.ceil((to - rows) / step));
  const first = Math.max(0, Math.floor((from - rows) / step));
  return first < end ? [first, end] : [0, 0];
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
  const { columns, row, betweenRows } = before.shape;
  for (const part of before.parts) {
    const [first, end] = getRowsWithin(part, before.shape, { from: scrolled, to: scrolled + IN_SIGHT });
    for (let index = first * columns; index < end * columns && index < part.group.items.length; index += 1) {
      const start = part.rows + Math.floor(index / columns) * (row + betweenRows);
      if (isOtherKind && start < scrolled) continue;
      const place = getPlace(after, part.group.items[index]!);
      if (place !== undefined) return isOtherKind ? place : place + scrolled - start;
    }
  }
  return scrolled;
}
