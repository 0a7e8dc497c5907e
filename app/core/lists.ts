/** The records of a list that the store has sent; null when it told none, which never means an empty one. */
export const toldList = <T extends object>(value: readonly T[] | null | undefined): readonly T[] | null =>
  Array.isArray(value) ? value.filter((entry) => typeof entry === 'object' && entry !== null) : null;
