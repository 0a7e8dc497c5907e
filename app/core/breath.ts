import type { Clock } from '../../phone';

/** Before long work goes on, the page does what the listener has asked for meanwhile. */
export const breathe = ({ after }: Clock) => new Promise<void>((goOn) => void after(0, goOn));

/** Long work, entry by entry, with a breath after so many. */
export async function inPortions<T>(
  entries: readonly T[],
  portion: number,
  clock: Clock,
  work: (entry: T) => void,
): Promise<void> {
  for (let first = 0; first < entries.length; first += portion) {
    if (first) await breathe(clock);
    entries.slice(first, first + portion).forEach(work);
  }
}
