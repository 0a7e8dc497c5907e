import type { AudioMedia, MediaPlayer } from '../../phone';
import type { MemoryPhone } from '../../phone/controls';

/** The same phone, whose player answers so many ms late, in order, and never after a release. */
export function withSlowMedia(phone: MemoryPhone, delay: () => number): MemoryPhone {
  const { clock, media } = phone;
  let silenceLast = () => {};
  const create: MediaPlayer['create'] = (source, onEnd, onError, onStatus) => {
    let due = 0;
    let running = false;
    let released = false;
    silenceLast(); // a new sound releases the one before
    silenceLast = () => {
      released = true;
    };
    const late = (answer: () => void) => {
      due = Math.max(due, clock.now() + delay());
      clock.after(due - clock.now(), () => released || answer());
    };
    const real = media.create(
      source,
      () => late(onEnd),
      () => late(onError),
      (status, adopted) =>
        late(() => {
          running ||= status === 'running';
          onStatus(status, adopted);
        }),
    );
    const own: Partial<AudioMedia> = {
      getCurrentPosition: (answer) => late(() => answer(running ? real._position : 0)),
      release() {
        released = true;
        real.release();
      },
    };
    return new Proxy(real, { get: (target, name: keyof AudioMedia) => own[name] ?? target[name] });
  };
  return Object.create(phone, { media: { value: { ...media, create } } }) as MemoryPhone;
}
