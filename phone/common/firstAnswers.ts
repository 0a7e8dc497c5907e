import type { Bridge } from '../index';

/** What the app asks of the native plugins while it starts; everything else is an error until the bridge stands. */
export const firstAnswers = (
  later: (run: () => void) => void,
  answers: Readonly<Record<string, () => unknown>>,
): Bridge => ({
  exec(success, error, service, action) {
    const answer = answers[`${service}.${action}`];
    later(() => (answer ? success?.(answer() as never) : error?.(`${service}.${action}: not built yet.`)));
  },
});
