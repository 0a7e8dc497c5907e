/** Slovak and Czech end no line with a word of one letter: it stays with the next one. */
export const keepShortWords = <Texts extends Readonly<Record<string, string>>>(texts: Texts) =>
  Object.fromEntries(
    Object.entries(texts).map(([key, text]) => [
      key,
      text.replace(/(?<![^\s>(])([aikosuvz]) /gi, '$1\u00a0'),
    ]),
  ) as Texts;
