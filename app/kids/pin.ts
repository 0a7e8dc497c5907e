import type { Chance } from '../../phone';
import type { KidsModeState } from './types';

export const PIN_LENGTH = 4; // digits

export function generatePin(chance: Chance): string {
  const fraction = new DataView(chance.bytes(4).slice().buffer).getUint32(0) / 2 ** 32;
  return String(Math.floor(fraction * 10 ** PIN_LENGTH)).padStart(PIN_LENGTH, '0');
}

/** Whether what was typed leads out of kids mode, and to a new PIN. */
export const isRightPin = ({ pin }: Pick<KidsModeState, 'pin'>, typed: string | null): boolean =>
  Boolean(typed) && typed === pin;
