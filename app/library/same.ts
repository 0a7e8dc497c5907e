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
