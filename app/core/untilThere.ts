import type { Phone } from '../../phone';
import type { Dispatchable, FunctionAction } from './tools';
import type { RootState } from './state';

const LOOK = 3000; // ms; the phone says only whether there is a network now
const SOONEST = 5;
const LATEST = 100;

/**
 * For what is known here and not there yet: while it waits, `again` goes out as soon as the network has come back, and
 * otherwise at growing distances: after `soonest` looks, then twice as many each time up to `latest`. To be dispatched
 * whenever something may have begun to wait.
 */
export function untilThere(
  isWaiting: (state: RootState) => boolean,
  again: () => Dispatchable,
  soonest = SOONEST,
  latest = LATEST,
): () => FunctionAction {
  const looking = new WeakSet<Phone>(); // one failure more must not bring one request more
  return () =>
    (dispatch, getState, { phone }) => {
      if (looking.has(phone) || !isWaiting(getState())) return;
      looking.add(phone);
      let looks = 0;
      let distance = soonest;
      let isCut = phone.network.type === 'none';
      const stop = phone.clock.every(LOOK, () => {
        if (!isWaiting(getState())) {
          stop();
          looking.delete(phone);
          return;
        }
        const wasCut = isCut;
        isCut = phone.network.type === 'none';
        if (isCut) return;
        looks += 1;
        if (wasCut) distance = soonest;
        else if (looks < distance) return;
        else distance = Math.min(2 * distance, latest);
        looks = 0;
        dispatch(again());
      });
    };
}
