/*
 * Supplies the picture for a book, a podcast or a banner: a JPEG read from disk if that works,
 * otherwise a PNG painted from the title. For a painted one, the id goes through mixed to choose a
 * palette and a scene and to shift the shapes within it. The title is then broken into lines,
 * scaled to fit and drawn over the scene as pen strokes, with the author in small letters below.
 * Nothing is kept between calls, so a picture is painted anew on each request that finds no file.
 */
import { readFile } from 'node:fs/promises';
import { mixed } from './data/makers.ts';
import { write } from './letters.ts';
import { canvas, type Canvas, type Colour } from './paint.ts';
import type { State } from './state.ts';

export type PictureKind = 'covers' | 'podcast-covers' | 'banners';
export interface Picture {
  bytes: Uint8Array<ArrayBuffer>;
  type: string;
}

const SIDE = 400;

/**
 * Reads two hex digits each at offsets 1, 3 and 5, so '#f2e3c6' becomes 242, 227, 198. The short
 * form with three digits does not fit this.
 */
const hex = (text: string): Colour =>
  [1, 3, 5].map((at) => parseInt(text.slice(at, at + 2), 16)) as unknown as Colour;

/** Ground, two shapes, ink. */
const palettes = [
  '#f2e3c6 #d9694a #2f5d62 #23302f',
  '#1f3440 #e8b04a #4c7c83 #f6f0df',
  '#e9d8d3 #9c3d54 #d99a8b #3a1f2b',
  '#27442f #e3c567 #6d9a5b #f4f1dd',
  '#f7efe0 #3e6fa3 #e2a03f #1d2d44',
  '#3b2a4a #e58f65 #8b6aa8 #fbeee0',
  '#d7e4dc #2f6f63 #e0744c #1f3530',
  '#7a2e2a #f0c27b #b5533c #fff3e0',
  '#dfe6ee #51618f #c9566b #242b45',
  '#11302f #7fc8b2 #d9704e #eef6ec',
].map((line) => line.split(' ').map(hex) as [Colour, Colour, Colour, Colour]);

type Scene = (paper: Canvas, seed: number, one: Colour, two: Colour) => void;

/** The lower two thirds of a cover. */
const scenes: Scene[] = [
  (paper, seed, one, two) => {
    paper.disc(one, 90 + mixed(seed, 220), 258, 52 + mixed(seed + 1, 20));
    // Three waves around heights 290, 328 and 366, painted from the top down. The seed shifts
    // their phase, so two covers with this scene differ.
    for (const [index, colour] of [two, one, two].entries())
      paper.land(colour, (x) => 290 + index * 38 + 13 * Math.sin(x / (38 + index * 9) + seed + index * 2));
  },
  (paper, seed, one, two) => {
    const x = 120 + mixed(seed, 160);
    for (let ring = 0; ring < 7; ring++) paper.ring(ring % 2 ? one : two, x, 400, 36 + ring * 28, 15);
  },
  (paper, seed, one, two) => {
    // Columns 46 wide at a distance of 58, the last one ending at 364. The disc has half that
    // width as its radius and sits on the column's middle, which rounds off the top.
    for (let place = 0; place < 6; place++) {
      const top = 212 + mixed(seed + place, 110);
      paper.bar(place % 2 ? one : two, 28 + place * 58, top, 28 + place * 58 + 46, 400);
      paper.disc(place % 2 ? one : two, 51 + place * 58, top, 23);
    }
  },
  (paper, seed, one, two) => {
    paper.disc(two, 200, 290, 88);
    paper.disc(one, 200 + 18 + mixed(seed, 30), 270, 74);
    for (let line = 0; line < 4; line++)
      paper.stroke(two, [50 + line * 14, 345 + line * 13], [350 - line * 14, 345 + line * 13], 4);
  },
  (paper, seed, one, two) => {
    for (let place = 0; place < 16; place++) {
      // Place 6 is column 2, row 1, so its bar runs from 206, 236 to 260, 276.
      const [column, row] = [place % 4, Math.floor(place / 4)];
      const lit = mixed(seed + place * 3, 3) > 0;
      paper.bar(
        lit ? one : two,
        70 + column * 68,
        184 + row * 52,
        70 + column * 68 + 54,
        184 + row * 52 + 40,
      );
    }
  },
  (paper, seed, one, two) => {
    for (let place = 0; place < 9; place++) {
      const x = 40 + place * 40;
      const tip = [x + mixed(seed + place, 50) - 25, 212 + mixed(seed * 3 + place, 90)];
      paper.stroke(place % 2 ? one : two, [x, 410], tip, 9);
      paper.disc(place % 2 ? two : one, tip[0]!, tip[1]!, 13 + mixed(seed + place * 5, 8));
    }
  },
];

function letter(paper: Canvas, text: string, ink: Colour, x: number, y: number, size: number, thick: number) {
  // The points of a stroke are joined pairwise, starting from the second, so a stroke with a
  // single point leaves no mark.
  for (const { points } of write(text).strokes)
    for (let at = 1; at < points.length; at++) {
      const place = ([px, py]: [number, number]) => [x + px * size, y + py * size];
      paper.stroke(ink, place(points[at - 1]!), place(points[at]!), thick);
    }
}

/** The title in up to three lines that are about equally long. */
function lines(title: string): string[] {
  const words = title.split(/\s+/).slice(0, 7);
  // 'Der alte Mann und das Meer' has 26 characters; a third is 9, so the minimum of 11 holds and
  // the lines are 'Der alte', 'Mann und' and 'das Meer'. A longer word gets a line of its own, and
  // whatever would need a fourth line is dropped.
  const longest = Math.max(11, Math.ceil(words.join(' ').length / 3));
  return words
    .reduce<string[]>((all, word) => {
      const last = all.at(-1);
      if (last !== undefined && `${last} ${word}`.length <= longest)
        return [...all.slice(0, -1), `${last} ${word}`];
      return [...all, word];
    }, [])
    .slice(0, 3);
}

function draw(id: number, title: string, by: string, width = SIDE): Picture {
  const [ground, one, two, ink] = palettes[mixed(id * 13, palettes.length)]!;
  const paper = canvas(width, SIDE, ground);
  // The scenes are laid out for a square of 400. A banner 760 wide moves them by 360, which leaves
  // its left part to the text; the move back to 0 must come before the letters.
  paper.move(width - SIDE);
  scenes[mixed(id * 7 + 1, scenes.length)]!(paper, id, one, two);
  paper.move(0);
  const text = lines(title);
  const most = width === SIDE ? 6.2 : 13;
  const widest = Math.max(...text.map((line) => write(line).width));
  // The smallest of three limits wins: the usual size, the height shared by the lines and the
  // width of 340 between the margins. On a cover the height counts only from three lines on: 6.2 *
  // 2.13 / 3 is about 4.4, while two lines would allow 6.6.
  const size = Math.min(most, (most * 2.13) / text.length, (SIDE - 60) / widest);
  text.forEach((line, index) => letter(paper, line, ink, 30, 34 + index * size * 8.6, size, size * 0.95));
  letter(paper, by, ink, 30, 36 + text.length * size * 8.6, 2, 2);
  return { bytes: paper.png(), type: 'image/png' };
}

const files: Record<PictureKind, string> = { covers: '', 'podcast-covers': 'podcast-', banners: 'banner-' };

const banners: Record<number, string> = { 2: 'Krimis für stille Abende', 3: 'Plus so viel du magst' };

/** A painted picture where there is one, otherwise one drawn from the title. */
export async function picture(state: State, kind: PictureKind, id: number): Promise<Picture | undefined> {
  try {
    // A read that fails for whatever reason leads to the drawing below, not just a missing file.
    const bytes = await readFile(new URL(`data/pictures/${files[kind]}${id}.jpg`, import.meta.url));
    return { bytes: new Uint8Array(bytes), type: 'image/jpeg' };
  } catch {
    // A book whose cover is false gets no picture at all, not even a drawn one. An unknown id
    // falls through to the end and gives undefined.
    const book = kind === 'covers' && state.books[id];
    if (book) return book.cover === false ? undefined : draw(id, book.Name, book.Authors[0]?.Name ?? '');
    if (kind === 'banners') return banners[id] ? draw(id, banners[id], '', 760) : undefined;
    const podcast = kind === 'podcast-covers' && state.podcasts[id];
    return podcast ? draw(id, podcast.Name, podcast.Author) : undefined;
  }
}
