/*
 * Draws simple shapes into a block of pixels and packs it as a PNG. Each shape passes a box and a
 * distance function to one shared fill, which mixes the colour into what is already there, so
 * later shapes cover earlier ones. The shift set by move applies to all shapes drawn after it. The
 * pixels are kept in the layout that PNG compresses, so they need no conversion at the end.
 */
import { crc32, deflateSync } from 'node:zlib';

export type Colour = readonly [red: number, green: number, blue: number];
type Distance = (x: number, y: number) => number; // to the shape's edge in pixels, negative inside

/** Math.hypot, but faster: it is asked for every pixel. */
const away = (x: number, y: number) => Math.sqrt(x * x + y * y);

/** A picture in memory, drawn with soft edges. */
export function canvas(width: number, height: number, ground: Colour) {
  const line = 1 + width * 3; // each line of a PNG begins with its filter, here none
  const pixels = new Uint8Array(line * height);
  // Paints the first line, skipping its filter byte; the loop below copies that line to all
  // others. The filter bytes stay 0 because a new array is filled with zeros.
  for (let x = 0; x < width; x++) pixels.set(ground, 1 + x * 3);
  for (let y = 1; y < height; y++) pixels.copyWithin(y * line, 0, line);

  let shift = 0; // of all shapes to the right

  function fill(colour: Colour, [left, top, right, bottom]: number[], distance: Distance) {
    // Only pixels inside the box are tested, so it has to enclose the shape with its soft edge. It
    // is clipped to the picture, so shapes may reach beyond the border.
    for (let y = Math.max(0, Math.floor(top!)); y < Math.min(height, bottom!); y++)
      for (let x = Math.max(0, Math.floor(left! + shift)); x < Math.min(width, right! + shift); x++) {
        // Measured at the pixel's centre, with the shift taken off again so that shapes reckon in
        // their own coordinates. On the edge cover is 0.5, from half a pixel inside it is 1, and
        // from half a pixel outside nothing is drawn.
        const cover = Math.min(1, 0.5 - distance(x - shift + 0.5, y + 0.5));
        if (cover <= 0) continue;
        const at = y * line + 1 + x * 3;
        // With a cover of 0.25, a value of 100 under a colour of 200 becomes 75 + 50 = 125.
        for (let part = 0; part < 3; part++)
          pixels[at + part] = pixels[at + part]! * (1 - cover) + colour[part]! * cover;
      }
  }

  return {
    // Sets the shift rather than adding to it: move(5) twice is still 5.
    move: (right: number) => (shift = right),
    disc: (colour: Colour, x: number, y: number, radius: number) =>
      fill(
        colour,
        [x - radius - 1, y - radius - 1, x + radius + 1, y + radius + 1],
        (px, py) => away(px - x, py - y) - radius,
      ),
    // The distance is taken from the middle of the band: radius 10 and thickness 4 colour what
    // lies between 8 and 12.
    ring: (colour: Colour, x: number, y: number, radius: number, thick: number) =>
      fill(
        colour,
        [x - radius - thick, y - radius - thick, x + radius + thick, y + radius + thick],
        (px, py) => Math.abs(away(px - x, py - y) - radius) - thick / 2,
      ),
    // A constant distance of -1 means full cover, so the box alone shapes the bar and its edges
    // are not softened.
    bar: (colour: Colour, left: number, top: number, right: number, bottom: number) =>
      fill(colour, [left, top, right, bottom], () => -1),
    /** All below a line. */
    land: (colour: Colour, skyline: (x: number) => number) =>
      fill(colour, [-shift, 0, width, height], (px, py) => skyline(px) - py),
    stroke: (colour: Colour, from: readonly number[], to: readonly number[], thick: number) => {
      const [ax, ay, bx, by] = [from[0]!, from[1]!, to[0]!, to[1]!];
      // This is the squared length, which is just what the projection below divides by, so no root
      // is needed. It is 0 when both ends are the same point, and the stroke then becomes a dot.
      const length = (bx - ax) ** 2 + (by - ay) ** 2;
      const half = thick / 2;
      const box = [
        Math.min(ax, bx) - half - 1,
        Math.min(ay, by) - half - 1,
        Math.max(ax, bx) + half + 1,
        Math.max(ay, by) + half + 1,
      ];
      fill(colour, box, (px, py) => {
        // The place along the stroke, held between 0 and 1, which rounds the ends. From (0, 0) to
        // (10, 0), the point (15, 0) gives 150 / 100 = 1.5, cut to 1, and so lies 5 from the end.
        const along = length
          ? Math.max(0, Math.min(1, ((px - ax) * (bx - ax) + (py - ay) * (by - ay)) / length))
          : 0;
        return away(px - ax - along * (bx - ax), py - ay - along * (by - ay)) - half;
      });
    },
    png: () => png(width, height, pixels),
  };
}
export type Canvas = ReturnType<typeof canvas>;

function png(width: number, height: number, lines: Uint8Array): Uint8Array<ArrayBuffer> {
  // The length counts the data alone, while the checksum covers the type and the data.
  const chunk = (type: string, data: Uint8Array) => {
    const body = Buffer.concat([Buffer.from(type, 'latin1'), data]);
    const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)];
    length.writeUInt32BE(data.length);
    sum.writeUInt32BE(crc32(body));
    return [length, body, sum];
  };
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([8, 2, 0, 0, 0], 8); // 8 bits, red, green and blue
  return new Uint8Array(
    Buffer.concat([
      Buffer.from('89504e470d0a1a0a', 'hex'),
      ...chunk('IHDR', header),
      ...chunk('IDAT', deflateSync(lines, { level: 3 })),
      ...chunk('IEND', Buffer.alloc(0)),
    ]),
  );
}
