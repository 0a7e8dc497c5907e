/*
 * Runs the shared checks against the phone in memory, one test for each. For every check, run
 * makes a new phone and restarts it between parts, while play builds the stage and drives the
 * phone's clock until the part has ended. serve turns a reply into a download or into a sound of a
 * given length.
 */
import { describe, expect, test } from 'vitest';
import type { MemoryPhone } from '../controls';
import { createMemoryPhone } from '../memory';
import { checks } from './all';
import type { Check, Reply, Stage, User } from './stage';

const STORE = 'https://store.test/';

async function run(check: Check): Promise<unknown> {
  let phone = createMemoryPhone();
  let result: unknown;
  for (const [index, part] of check.parts.entries()) {
    if (index) phone = phone.test.restart();
    phone.test.raise('deviceReady');
    phone.test.media.refusePlay = check.untouched ?? false;
    // The part is called before the new result is assigned, so it still sees what the part before
    // gave back; the first gets undefined.
    result = await play(phone, (stage) => part(stage, result as never));
  }
  return result;
}

/** Lets answers through while the part runs; time passes only when it waits. */
async function play(phone: MemoryPhone, part: (stage: Stage) => Promise<unknown>): Promise<unknown> {
  let turn = Promise.resolve();
  // Each step forward waits for the one before, so the waiting of a part and the loop below never
  // move the clock at once.
  const advance = (ms: number) => (turn = turn.then(() => phone.test.advance(ms)));
  let ended = false;
  const result = part({
    phone,
    wait: advance,
    address: (path) => STORE + path,
    async serve(path, reply) {
      serve(phone, STORE + path, reply ?? { status: 404 });
    },
    requests: async (path) =>
      phone.test.downloads.log
        .filter(({ source }) => source === STORE + path)
        .map(({ headers }) =>
          Object.fromEntries(Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value])),
        ),
    ownAddress: (path) => `https://app.test/${path}`,
    user: user(phone),
  }).finally(() => (ended = true));
  // Steps of 0 ms let answers through without adding time. The flag is set on failure too, so the
  // loop ends and the failure reaches the caller.
  while (!ended) await advance(0);
  return result;
}

const user = ({ test }: MemoryPhone): User => ({
  pressBack: async () => test.raise('backButton'),
  goOn: async (address) => test.windows.at(-1)!.load(address),
  closeWindow: async () => test.windows.at(-1)!.closeByUser(),
  opened: async () => [...test.seen.opened],
  refused: async () => [...test.seen.refused],
  received: async () => test.seen.shared.flatMap(({ texts }) => texts ?? []),
  touch: async () => void (test.media.refusePlay = false),
  takeSound: async () => test.media.pauseFromOutside(),
  giveSoundBack: async () => test.media.playFromOutside(),
  volume: async () => test.media.created.at(-1)!.volume,
  keepsWorking: async () => test.seen.powerLock,
});

function serve(phone: MemoryPhone, source: string, { sound, ...reply }: Reply) {
  if (sound === undefined) return phone.test.downloads.serve(source, reply);
  const length = sound === 'endless' ? Infinity : sound;
  phone.test.media.length(source, length);
  if (!reply.cut) return;
  // A cut sound fails once the newest object plays this source and has reached the middle, 132 of
  // 264 seconds. The watch stops itself first, so it fails only once.
  const stop = phone.clock.every(50, () => {
    const made = phone.test.media.created.at(-1);
    if (made?.source !== source || made.position < length / 2) return;
    stop();
    phone.test.media.fail();
  });
}

describe('The phone in memory', () => {
  test.each(checks)('$name', async (check) => {
    expect(await run(check)).toEqual(check.see);
  });
});
