import type { Bridge } from '../phone';

export type { Bridge };
export type Answered<T = void> = ((answer: T) => void) | null;
export type Refused = ((reason: unknown) => void) | null;

/** An operation without arguments: one call, answered through one of the two callbacks. */
export const operation =
  <T = void>(service: string, action: string) =>
  (bridge: Bridge, success: Answered<T>, error: Refused): void =>
    bridge.exec(success, error, service, action, []);

export const noAnswer = (): void => undefined;
