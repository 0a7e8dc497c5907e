import { action } from '../core/actions';
import { uniqueId } from '../core/identifiers';
import type { FunctionAction, Tools } from '../core/tools';

/** Openings less closings of listening records, only to mark a missed one in the console. */
const unclosed = new WeakMap<Tools, number>();

function trackListening(tools: Tools, event: 'START' | 'STOP', payload: object): void {
  const count = (unclosed.get(tools) ?? 0) + (event === 'START' ? 1 : -1);
  unclosed.set(tools, count);
  const mark = count === (event === 'START' ? 1 : 0) ? '' : 'X';
  console.log(`LISTEN TRACKING ${event} ${mark}: ${count}  ${JSON.stringify(payload)}`);
}

export const playerAddCurrentListenDataStart =
  (
    bookId: number,
    fileId: number,
    position: number,
    rate: number,
    sample: boolean | undefined,
    plus: boolean | undefined,
    src: string,
  ): FunctionAction =>
  (dispatch, _getState, tools) => {
    const uid = uniqueId(tools.phone.chance);
    const payload = { uid, bookId, fileId, position, rate, sample, plus, src };
    trackListening(tools, 'START', payload);
    dispatch(action('PLAYER_ADD_CURRENT_LISTEN_DATA_START', payload));
  };
export const playerAddCurrentListenDataEnd =
  (position: number, trackEnd: boolean, src: string): FunctionAction =>
  (dispatch, _getState, tools) => {
    const payload = { position, trackEnd, src };
    trackListening(tools, 'STOP', payload);
    dispatch(action('PLAYER_ADD_CURRENT_LISTEN_DATA_END', payload));
  };
