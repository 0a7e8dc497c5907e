import { MAX_SPEED, MIN_SPEED } from './types';

/** Where a stretch begins: the media's own place where it knows one. */
export const getListenPosition = (mediaPosition: number | undefined, playerPosition: number): number =>
  typeof mediaPosition === 'number' && mediaPosition >= 0 ? mediaPosition : playerPosition;

/** The first of the known places that lies behind the beginning, otherwise the beginning itself. */
const endAfter = (startPosition: number, ...places: (number | undefined)[]): number =>
  places.find((place) => place && place > startPosition) ?? startPosition;

export const getListenPositionEnd = (
  mediaPosition: number | undefined,
  playerPosition: number,
  lastFilePosition: number | undefined,
  startPosition: number,
): number => endAfter(startPosition, getListenPosition(mediaPosition, playerPosition), lastFilePosition);

export const getListenPositionTrackEnd = (
  mediaPosition: number | undefined,
  playerPosition: number,
  lastFilePosition: number | undefined,
  duration: number | undefined,
  startPosition: number,
): number =>
  endAfter(startPosition, getListenPosition(mediaPosition, playerPosition), lastFilePosition, duration);

const CONSISTENCY_GRACE_PERIOD_SECONDS = 5;
const BOUNDARY_GRACE_PERIOD_SECONDS = 10;

const isValidDate = (value: unknown): value is Date =>
  value instanceof Date && !Number.isNaN(value.getTime());

/** Whether the clock and the place in the track tell the same story. */
export function isValidListenData(
  startTime: Date | null | undefined,
  stopTime: Date | null | undefined,
  startPosition: number,
  stopPosition: number,
  playbackRate: number,
  fileDurationInSeconds: number | undefined,
): boolean {
  if (!isValidDate(startTime) || !isValidDate(stopTime) || !fileDurationInSeconds) return false;
  if (!(playbackRate >= MIN_SPEED / 10 && playbackRate <= MAX_SPEED / 10)) return false;
  const realSeconds = (stopTime.getTime() - startTime.getTime()) / 1000;
  const moved = stopPosition - startPosition;
  const expected = realSeconds * playbackRate;
  return (
    realSeconds > 0 &&
    moved > 0 &&
    Math.abs(moved - expected) <= CONSISTENCY_GRACE_PERIOD_SECONDS &&
    Math.round(expected) <= fileDurationInSeconds + BOUNDARY_GRACE_PERIOD_SECONDS
  );
}
