/** Puts values in the place of the first mention of each of their names. What is put in is not read again. */
export function fillIn(template: string, values: Readonly<Record<string, string>>): string {
  const left = new Map(Object.entries(values));
  return template.replace(new RegExp([...left.keys()].join('|'), 'g'), (name) => {
    const value = left.get(name);
    left.delete(name);
    return value ?? name;
  });
}
