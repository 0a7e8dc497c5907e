import { expect, test } from 'vitest';
import type { LibraryGroup } from '../../library/types';
import { getListLayout, getListShape, getPlaceAfter, getRowStart } from './listLayout';

const rem = 16;
const widths = { phone: 342, tablet: 740 };

/** Groups of so many books each, numbered through. */
function groupsOf(...counts: number[]): LibraryGroup[] {
  let id = 0;
  return counts.map((count, index) => ({
    key: String(index),
    title: String(index),
    items: Array.from({ length: count }, () => ({ id: (id += 1), type: 'Book' as const })),
  }));
}

/** Each book's row and column in the grid, in the order of the groups. */
function cellsIn(groups: readonly LibraryGroup[], device: keyof typeof widths) {
  const shape = getListShape('GRID_VIEW', widths[device], rem, device === 'tablet');
  const layout = getListLayout(groups, shape);
  const cells = layout.parts.flatMap((part) =>
    part.group.items.map((_, index) => ({
      top: getRowStart(part, shape, Math.floor(index / shape.columns)),
      column: part.column + (index % shape.columns),
    })),
  );
  return { shape, layout, cells };
}

test.each([
  ['phone', 19],
  ['tablet', 14],
] as const)(
  'on a %s, groups that share rows are read in their order, and nothing lies upon anything',
  (device, rowCount) => {
    const groups = groupsOf(1, 1, 2, 2, 1, 1, 2, 2, 3, 1, 2, 1, 7, 1, 1, 1, 1, 5);
    const { shape, layout, cells } = cellsIn(groups, device);
    const { row, heading, betweenRows, columns } = shape;
    cells.forEach(({ top, column }, index) => {
      const before = cells[index - 1];
      if (!before) return;
      if (top === before.top) expect(column).toBe(before.column + 1);
      else expect([column, top >= before.top + row + betweenRows]).toEqual([0, true]);
      expect(column).toBeLessThan(columns);
    });
    const rows = [...new Set(cells.map(({ top }) => top))];
    expect(layout.height).toBeGreaterThan(rows.at(-1)! + row);
    // above the first cover of each group there is room for its heading
    for (const { start, rows: first } of layout.parts) {
      const above = rows.filter((top) => top < first).at(-1);
      expect(first - start).toBe(heading);
      expect(start).toBeGreaterThanOrEqual(above === undefined ? 0 : above + row);
    }
    expect(rows).toHaveLength(rowCount);
  },
);

test('whoever reads on goes on there after a group before it has grown', () => {
  const before = cellsIn(groupsOf(1, 1, 2, 2, 4, 4, 4), 'phone');
  const groups = groupsOf(1, 1, 2, 2, 4, 4, 4);
  const grown = [{ ...groups[0]!, items: [...groups[0]!.items, { id: 100, type: 'Book' as const }] }];
  const after = cellsIn([...grown, ...groups.slice(1)], 'phone');
  const read = before.cells[10]!.top;
  expect(getPlaceAfter({ layout: before.layout, top: read, height: 700 }, after.layout)).toBe(
    after.cells[11]!.top,
  );
});
