/** Joins the tables of several subjects; a type in two of them is a mistake. */
export function joinTables<Row>(
  tables: readonly { readonly [type: string]: Row | undefined }[],
): Map<string, Row> {
  const joined = new Map<string, Row>();
  for (const table of tables)
    for (const [type, row] of Object.entries(table)) {
      if (row === undefined) continue;
      if (joined.has(type)) throw new Error(`${type} stands in two tables`);
      joined.set(type, row);
    }
  return joined;
}
