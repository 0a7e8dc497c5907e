import type { LibraryGroup } from '../../library/types';
import type { ViewType } from '../../settings/types';

export type ListItem = LibraryGroup['items'][number];

/** The list's fixed measures in one view, in px. */
export interface ListShape {
  readonly columns: number;
  readonly isNarrow: boolean; // the buttons stand below the words
  readonly isStacked: boolean; // the words of a row stand below its cover
  readonly top: number; // above the first heading
  readonly heading: number;
  readonly cover: number;
  readonly row: number;
  readonly betweenColumns: number;
  readonly betweenRows: number;
  readonly betweenGroups: number;
}

/** Where one group and its rows stand. */
export interface ListPart {
  readonly group: LibraryGroup;
  readonly start: number; // px below the list's upper edge
  readonly rows: number; // px: where the first row stands
  readonly end: number;
  readonly column: number; // in which it begins, beside the end of the group before
  readonly columns: number; // as wide as it may be
  readonly lowered: number; // px that its last row stands lower, under the heading of the group beside it
}

export interface ListLayout {
  readonly groups: readonly LibraryGroup[];
  readonly shape: ListShape;
  readonly parts: readonly ListPart[];
  readonly height: number; // px
}

const COVER = 6.5; // rem, as the theme has it
const SMALL_COVER = 5;
const WORDS = 11; // rem that the words of a row need beside its buttons
const NAME = 8; // the same beside its cover alone
const CELL = 9; // the same in the grid
const SMALLEST_CELL = 6;
const BUTTONS = 2.75;

/** Rows are as high as a full one, whatever theirs lack: so it is known where each stands before it is drawn. */
export function getListShape(view: ViewType, width: number, rem: number, isWide: boolean): ListShape {
  const px = (length: number) => Math.round(length * rem);
  const heading = px(2.375);
  const top = isWide ? px(1) : 0;
  if (view !== 'GRID_VIEW') {
    const words = width / rem - COVER - 1.125;
    const isStacked = !isWide && words < NAME;
    const isNarrow = !isWide && !isStacked && words < WORDS;
    return {
      columns: 1,
      isNarrow,
      isStacked,
      top,
      heading,
      cover: px(isStacked ? SMALL_COVER : COVER),
      row: px(isStacked ? 14 : isNarrow ? 9.625 : COVER),
      betweenColumns: 0,
      betweenRows: px(1.75),
      betweenGroups: px(2.25),
    };
  }
  const betweenColumns = px(isWide ? 2.25 : 1.5);
  const getCover = (columns: number) => (width - (columns - 1) * betweenColumns) / columns;
  let columns = isWide ? 3 : 2;
  if (getCover(columns) / rem < SMALLEST_CELL) columns = 1;
  const cover = getCover(columns);
  const isNarrow = cover / rem < CELL;
  const row = Math.round(cover) + px(8.875 + (isNarrow ? BUTTONS : 0));
  const [betweenRows, betweenGroups] = [px(isWide ? 2.5 : 2), px(2.75)];
  return {
    columns,
    isNarrow,
    isStacked: false,
    top,
    heading,
    cover,
    row,
    betweenColumns,
    betweenRows,
    betweenGroups,
  };
}

const countRows = (items: LibraryGroup['items'], { columns }: ListShape) => Math.ceil(items.length / columns);

/** A list of one kind needs no heading. */
export const hasHeading = ({ title, translation }: LibraryGroup) => Boolean(title ?? translation);

/** Where a row of the group stands, in px below the list's upper edge. */
export function getRowStart(part: ListPart, shape: ListShape, row: number): number {
  const isLast = row === countRows(part.group.items, shape) - 1;
  return part.rows + row * (shape.row + shape.betweenRows) + (isLast ? part.lowered : 0);
}

/**
 * Rows are of one height, so a group's length tells where they stand. One that fits beside the end of the group
 * before stands there, under a heading of its own.
 */
export function getListLayout(groups: readonly LibraryGroup[], shape: ListShape): ListLayout {
  const { columns, heading, row, betweenRows, betweenGroups } = shape;
  const parts: ListPart[] = [];
  let end = shape.top;
  let column = 0; // the first free one of the last row
  for (const group of groups) {
    const count = group.items.length;
    const before = parts.at(-1);
    if (before && column && column + count <= columns) {
      const last = countRows(before.group.items, shape) - 1;
      const lowered = last ? heading + betweenGroups - betweenRows : 0;
      end += lowered;
      const made = { ...before, end, lowered, columns: last ? columns : before.group.items.length };
      const rows = getRowStart(made, shape, last);
      const beside = {
        group,
        start: rows - heading,
        rows,
        end,
        column,
        columns: columns - column,
        lowered: 0,
      };
      parts.splice(-1, 1, made, beside);
      column = (column + count) % columns;
    } else {
      // the mark of a finished book reaches above its cover
      const [start, rows] = [end, end + (hasHeading(group) ? heading : Math.round(heading / 4))];
      end = rows + countRows(group.items, shape) * (row + betweenRows) - betweenRows + betweenGroups;
      parts.push({ group, start, rows, end, column: 0, columns, lowered: 0 });
      column = count % columns;
    }
  }
  return { groups, shape, parts, height: end };
}

/** A stretch of the list, in px below its upper edge. */
export interface Stretch {
  readonly from: number;
  readonly to: number;
}

/** Those of a group's rows that reach into a stretch: the first, and the one after the last. */
export function getRowsWithin(
  { group, rows, lowered }: ListPart,
  shape: ListShape,
  { from, to }: Stretch,
): readonly [first: number, end: number] {
  const step = shape.row + shape.betweenRows;
  const end = Math.min(countRows(group.items, shape), Math.ceil((to - rows) / step));
  const first = Math.max(0, Math.floor((from - rows - lowered) / step));
  return first < end ? [first, end] : [0, 0];
}

function findRowStart({ parts, shape }: ListLayout, { id, type }: ListItem): number | undefined {
  for (const part of parts) {
    const index = part.group.items.findIndex((item) => item.id === id && item.type === type);
    if (index >= 0) return getRowStart(part, shape, Math.floor(index / shape.columns));
  }
  return undefined;
}

const IN_SIGHT = 1000; // px in which something is looked for that has stayed

/** A list as it is seen. */
export interface ListView {
  readonly layout: ListLayout;
  readonly top: number; // px that it is scrolled
  readonly height: number; // px of the window
}

/**
 * How far the list has to be scrolled so that nothing moves where the listener reads, in px. With rows of
 * another kind the first whole one comes to the upper edge, or the cut one that fills half the window.
 */
export function getPlaceAfter({ layout: before, top, height }: ListView, after: ListLayout): number {
  if (top <= 0 || before === after) return top;
  const { columns, row } = before.shape;
  const isOtherKind = row !== after.shape.row;
  for (const part of before.parts) {
    const [first, end] = getRowsWithin(part, before.shape, { from: top, to: top + IN_SIGHT });
    for (let index = first * columns; index < end * columns && index < part.group.items.length; index += 1) {
      const start = getRowStart(part, before.shape, Math.floor(index / columns));
      if (isOtherKind && start < top && start + row < top + height / 2) continue;
      const now = findRowStart(after, part.group.items[index]!);
      if (now !== undefined) return isOtherKind ? now : now + top - start;
    }
  }
  return top;
}
