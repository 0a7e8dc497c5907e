/** A copy with its fields under other names, in the same order, and without those that `excluded` names. */
export function renameProperties(
  record: object,
  keys: Readonly<Record<string, string>>,
  excluded: readonly string[] = [],
): object {
  const renamed: Record<string, unknown> = {};
  for (const key in record) {
    if (excluded.includes(key)) continue;
    renamed[Object.hasOwn(keys, key) ? keys[key]! : key] = record[key as keyof typeof record];
  }
  return renamed;
}

export const getObjectWithoutProperties = <T extends object, K extends string>(
  record: T | null | undefined,
  names: readonly K[],
): Omit<T, K> => renameProperties(record ?? {}, {}, names) as Omit<T, K>;

/** Whether two values of a record say the same, whatever objects they are. */
export function isSame(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (!one || !other || typeof one !== 'object' || typeof other !== 'object') return false;
  if (one instanceof Date || other instanceof Date) return Number(one) === Number(other);
  const fields = Object.entries(one);
  return (
    fields.length === Object.keys(other).length &&
    fields.every(([name, value]) => isSame(value, other[name as keyof typeof other]))
  );
}
