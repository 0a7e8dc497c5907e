import { breathe } from '../core/breath';
import type { Tools } from '../core/tools';

type Address = string | null | undefined;

export const replaceJpgWithAvif = (address: Address): string => (address ?? '').replace('.jpg', '.avif');
export const replaceJpgWithWebp = (address: Address): string => (address ?? '').replace('.jpg', '.webp');

/** Covers of the store's books come in several formats; those of podcasts and on the phone do not. */
export const isServerBookImage = (address: Address, localMarker: string): boolean =>
  Boolean(
    address?.startsWith('http') && !address.includes(localMarker) && !address.includes('podcast-covers'),
  );

const addressOf = (part: Element) => (part instanceof HTMLImageElement ? 'src' : 'srcset');
const givenUp = new WeakMap<Element, string>();

/** A browser goes on loading what has left the page, and on a slow line all else would wait for it. */
export function stopWhenGone(picture: HTMLElement) {
  for (const part of picture.children) {
    const address = givenUp.get(part); // it was only hidden while something else loaded
    if (address && !part.hasAttribute(addressOf(part))) part.setAttribute(addressOf(part), address);
  }
  return () => {
    // the one that loads comes last, or WebKit would begin the others in its place
    for (const part of [...picture.children].reverse()) {
      givenUp.set(part, part.getAttribute(addressOf(part)) ?? '');
      part.removeAttribute(addressOf(part));
    }
  };
}

const SAMPLE_SIZE = 500; // wanted
const MIN_OCCURRENCE_COUNT = 5; // from which a colour may be as light as LIGHT_THRESHOLD
const LIGHT_THRESHOLD = 0.55;
const REDUCED_LIGHT_THRESHOLD = 0.35;
const DARK_THRESHOLD = 0.05;

/** The relative luminance of a colour text, 0 to 1 (WCAG 2.0). */
export function getLuminance(colorText: string): number {
  const linear = (colorText.match(/\d+/g) ?? []).slice(0, 3).map((digits) => {
    const channel = Number(digits) / 255;
    return channel <= 0.03928 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4;
  });
  const [red = 0, green = 0, blue = 0] = linear;
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Of a cover's sampled colours a frequent one that is neither near black nor washed out. */
export function dominantColor(colors: readonly string[]): string {
  const counts = new Map<string, number>();
  for (const color of colors) counts.set(color, (counts.get(color) ?? 0) + 1);
  const samples = [...counts]
    .map(([color, count]) => ({ color, count, luminance: getLuminance(color) }))
    .sort((a, b) => b.count - a.count || b.luminance - a.luminance);
  const chosen =
    samples.find(
      ({ count, luminance }) =>
        luminance >= DARK_THRESHOLD &&
        luminance <= (count >= MIN_OCCURRENCE_COUNT ? LIGHT_THRESHOLD : REDUCED_LIGHT_THRESHOLD),
    ) ??
    samples.findLast(({ luminance }) => luminance >= DARK_THRESHOLD) ??
    samples[0]!;
  return chosen.color;
}

/** Decodes the picture once more, beside the page: for a large one the page itself would stand still. */
async function decode({ currentSrc, width, height }: HTMLImageElement, fetch: Tools['fetch']) {
  const kept = await fetch(currentSrc, { mode: 'same-origin', cache: 'only-if-cached' });
  return createImageBitmap(await kept.blob(), {
    resizeWidth: width,
    resizeHeight: height,
    resizeQuality: 'medium', // the browser's own choice takes single grains for the cover's colours
  });
}

// Only Safari lacks that class, and keeps pictures decoded: it draws them at once, and would load them anew otherwise.
const isDecodedAnew = 'ImageDecoder' in globalThis;

/** The colour that a page takes from its cover. Fails when the picture's pixels cannot be read. */
export async function extractDominantColor(
  image: HTMLImageElement,
  { phone, fetch }: Tools,
): Promise<string> {
  const picture = isDecodedAnew ? await decode(image, fetch).catch(() => image) : image;
  const { width, height } = picture; // none, and so a failure, when the cover has left the page meanwhile
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) throw new Error('Nothing to draw the picture on');
  context.drawImage(picture, 0, 0, width, height);

  const { data } = context.getImageData(0, 0, width, height); // once: each reading takes its time
  await breathe(phone.clock); // as does what follows

  const cells = Math.ceil(Math.sqrt(SAMPLE_SIZE));
  const centre = (length: number, cell: number) => Math.floor((length / cells) * (cell + 0.5));
  const colors: string[] = [];
  for (let column = 0; column < cells; column++) {
    for (let row = 0; row < cells; row++) {
      const first = 4 * (centre(height, row) * width + centre(width, column));
      colors.push(`rgb(${data.slice(first, first + 3).join()})`);
    }
  }
  return dominantColor(colors);
}
