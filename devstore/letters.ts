/**
 * Capitals as strokes on a grid of 4 by 6: "0620" is a line from 0,6 to 2,0. Drawn with a round
 * brush they make titles without a font.
 */
const strokes: Record<string, string> = {
  A: '062046 1434',
  B: '00060030414233 033344453606',
  C: '4130100105163645',
  D: '000626454120 2000',
  E: '40000646 0333',
  F: '400006 0333',
  G: '41301001051636454323',
  H: '0006 4046 0343',
  I: '0006',
  J: '4045361605',
  K: '0006 400346',
  L: '000646',
  M: '0600234046',
  N: '06004640',
  O: '100105163645413010',
  P: '06003041423303',
  Q: '100105163645413010 2446',
  R: '06003041423303 2346',
  S: '413010010213334445361605',
  T: '0040 2026',
  U: '000516364540',
  V: '002640',
  W: '0016233640',
  X: '0046 4006',
  Y: '002340 2326',
  Z: '00400646',
  0: '100105163645413010',
  1: '112026',
  2: '01103041420646',
  3: '01103041423313 3344453616 1605',
  4: '300444 3036',
  5: '400003334445361605',
  6: '413010010516364544331304',
  7: '004016',
  8: '100102133342413010 130405163645443313',
  9: '051636454130100102133342',
  '.': '0606',
  ',': '0607',
};

export interface Stroke {
  /**
   * y grows downwards from 0 at the top to 6 at the foot; a comma reaches 7, and the dots of an
   * umlaut lie above 0.
   */
  points: [x: number, y: number][];
}

/** A line of text as strokes, and how wide it is on the grid. */
export function write(text: string): { strokes: Stroke[]; width: number } {
  const all: Stroke[] = [];
  let at = 0;
  // NFD splits "Ä" into "A" and a combining mark, so the table needs no umlauts. Other marks have
  // no form and are skipped: "é" is drawn as "E".
  for (const letter of text.toUpperCase().replace(/ß/g, 'SS').normalize('NFD')) {
    // By now `at` has moved past the letter. A, O and U are 4 wide plus a gap of 2, so `at - 6` is
    // the left edge. A stroke from a point to itself leaves a dot under a round brush.
    if (letter === '\u0308') {
      for (const x of [1, 3])
        all.push({
          points: [
            [at - 6 + x, -1.4],
            [at - 6 + x, -1.4],
          ],
        });
      continue;
    }
    const form = strokes[letter];
    if (!form) {
      // A space or a hyphen moves on by 3 and draws nothing; other unknown characters take no
      // room.
      if (/\s|-/.test(letter)) at += 3;
      continue;
    }
    // The width is the largest x used, so an "I" takes 0 and an "A" 4 before the gap.
    let right = 0;
    for (const stroke of form.split(' ')) {
      // Two digits make a point: "062046" becomes 0,6 then 2,0 then 4,6.
      const points = (stroke.match(/../g) ?? []).map((point): [number, number] => [
        Number(point[0]),
        Number(point[1]),
      ]);
      right = Math.max(right, ...points.map(([x]) => x));
      all.push({ points: points.map(([x, y]) => [at + x, y]) });
    }
    at += right + 2;
  }
  // The gap after the last letter does not count: "AI" ends with `at` 8 and is 6 wide. Empty text
  // would give -2, hence the lower bound.
  return { strokes: all, width: Math.max(0, at - 2) };
}
