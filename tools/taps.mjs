/**
 * To the page each tap and each press of Enter comes a second after the one before: two of a script's would be the
 * halves of a double tap.
 */
export function takeTime() {
  const { get } = Object.getOwnPropertyDescriptor(Event.prototype, 'timeStamp') ?? {};
  let taps = 0;
  let halves = 0; // of a double tap that are still to come
  addEventListener('doubletap', () => (halves = 2));
  const count = () => {
    if (halves !== 1) taps += 1;
    halves = Math.max(halves - 1, 0);
  };
  addEventListener('pointerdown', count, true);
  addEventListener('keydown', ({ key, repeat }) => key === 'Enter' && !repeat && count(), true);
  Object.defineProperty(Event.prototype, 'timeStamp', {
    get() {
      return get?.call(this) + taps * 1000;
    },
  });
}
