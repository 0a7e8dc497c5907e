/*
 * Tests the media player by writing down, in one list, what a sound reports and what the check
 * itself notes between its calls. A part serves a track, gets an object and its list from listen,
 * gives it orders and lets until wait for the expected report. The list is then compared whole, so
 * the order of entries counts as much as their presence. Places are given to the player in
 * milliseconds and read from it in seconds.
 */
import type { MediaPlayer, PlayOptions } from '../index';
import type { Check, Stage } from './stage';

const now: PlayOptions = { playWhileLocked: true };

/** An object that plays the source, and everything it told. */
function listen(
  player: MediaPlayer,
  source: string,
  heard: (what: string, media: ReturnType<MediaPlayer['create']>) => void = () => {},
) {
  // The caller gets this very list and adds its own marks to it, which shows how its calls and the
  // reports interleave. It goes on growing until the check returns.
  const told: unknown[] = [];
  // The report is noted before heard runs, so whatever heard adds stands behind it. Since media is
  // set only when create has returned, no report may come from within create.
  const tell = (what: string) => {
    told.push(what);
    heard(what, media);
  };
  const media = player.create(
    source,
    () => tell('end'),
    () => tell('error'),
    (status) => tell(status),
  );
  return { media, told };
}

/** Waits until it was told so often, at most a minute, and then whether anything follows it. */
async function until(wait: Stage['wait'], told: readonly unknown[], what: string, times = 1) {
  // Counts over the whole list, not from this call on: to wait for a second 'running', a caller
  // passes 2.
  const count = () => told.filter((one) => one === what).length;
  // 600 beats of 100 ms make the minute. Running out of time raises no error; the missing entry
  // then shows up when the lists are compared.
  for (let beat = 0; beat < 600 && count() < times; beat += 1) await wait(100);
  await wait(300);
}

/** It has played on from this second, for a moment or two. */
const isNear = ({ _position }: ReturnType<MediaPlayer['create']>, second: number) =>
  _position >= second && _position < second + 3;

/**
 * Uses the same path each time, so a later track takes the place of an earlier one. The address is
 * given back only once the reply stands there.
 */
const track = async ({ address, serve }: Stage, seconds: number) => {
  await serve('track', { sound: seconds });
  return address('track');
};

export const mediaChecks: readonly Check[] = [
  {
    name: 'Playing and pausing are told in turn, after the call has returned',
    parts: [
      async (stage) => {
        const { media, told } = listen(stage.phone.media, await track(stage, 10));
        for (const times of [1, 2]) {
          media.play(now);
          // If play told 'running' before returning, that entry would stand ahead of this one.
          told.push('asked');
          await until(stage.wait, told, 'running', times);
          media.pause();
          await until(stage.wait, told, 'paused', times);
        }
        // The sound is paused already, and play is taken back in the same step. All three calls
        // together add one 'paused' and no 'running'.
        media.pause();
        media.play(now);
        media.pause();
        await until(stage.wait, told, 'paused', 3);
        return told;
      },
    ],
    see: ['asked', 'running', 'paused', 'asked', 'running', 'paused', 'paused'],
  },
  {
    name: 'Each place asked for is answered once, after the sound has begun',
    parts: [
      async (stage) => {
        const source = await track(stage, 60);
        const results: unknown[] = [];
        // Zero is among the places because it must be answered like any other, not taken for no
        // place at all.
        for (const seconds of [2.5, 0]) {
          const { media, told } = listen(stage.phone.media, source);
          media.play(now);
          media.seekTo(seconds * 1000);
          // The place asked for can be read at once, before the sound runs: 2.5 comes ahead of
          // 'running' and 'seeked'.
          told.push(media._position);
          await until(stage.wait, told, 'seeked');
          results.push(told);
        }
        const { media, told } = listen(stage.phone.media, source, (what, media) => {
          // Without this test the 'seeked' that follows would set off another seek, and so on
          // without end.
          if (what !== 'running') return;
          media.seekTo(3000);
          told.push(media._position);
        });
        media.play(now);
        await until(stage.wait, told, 'seeked');
        // A jump to where the sound already is, in whole milliseconds, still has to be answered.
        media.seekTo(Math.floor(media._position * 1000));
        await until(stage.wait, told, 'seeked', 2);
        // Three jumps in one step get a single answer, the third 'seeked' of this list, and the
        // last one wins: the sound goes on near 30.
        for (const seconds of [10, 20, 30]) media.seekTo(seconds * 1000);
        await until(stage.wait, told, 'seeked', 3);
        told.push(isNear(media, 30));
        media.pause();
        media.seekTo(5000);
        await until(stage.wait, told, 'seeked', 4);
        return [...results, told];
      },
    ],
    see: [
      [2.5, 'running', 'seeked'],
      [0, 'running', 'seeked'],
      ['running', 3, 'seeked', 'seeked', 'seeked', true, 'paused', 'seeked'],
    ],
  },
  {
    name: 'A track that has played to its end tells so once, then that it stands',
    parts: [
      async (stage) => {
        const source = await track(stage, 1.2);
        const still = listen(stage.phone.media, source, (what, media) => {
          // At the moment of 'end' the object must already count as ended and stand within a
          // millisecond of its length. 'stopped' comes after that.
          if (what === 'end')
            still.told.push(media.ended, Math.abs(media._position - media.getDuration()) < 0.001);
        });
        still.media.play(now);
        await until(stage.wait, still.told, 'stopped');
        // Playing after the end starts over: right after the call, ended is false and the place is
        // back below one second.
        still.media.play(now);
        still.told.push(still.media.ended, still.media._position < 1);
        await until(stage.wait, still.told, 'running', 2);

        // From here on the earlier object must stay silent. Its list is still open, and a second
        // 'end' from its new run would spoil the result.
        const released = listen(
          stage.phone.media,
          source,
          (what, media) => what === 'end' && media.release(),
        );
        released.media.play(now);
        await until(stage.wait, released.told, 'end');

        // Playing again from within 'end' leaves out 'stopped': the new 'running' follows
        // directly.
        const again = listen(stage.phone.media, source, (what, media) => what === 'end' && media.play(now));
        again.media.play(now);
        await until(stage.wait, again.told, 'running', 2);
        return [still.told, released.told, again.told];
      },
    ],
    see: [
      ['running', 'end', true, true, 'stopped', false, true, 'running'],
      ['running', 'end'],
      ['running', 'end', 'running'],
    ],
  },
  {
    name: 'A start close to the end, or at it, still tells all that happens',
    parts: [
      async (stage) => {
        const source = await track(stage, 6);
        const results: unknown[] = [];
        // Just before the end, exactly at it and far beyond it: all three must give the same four
        // reports in the same order.
        for (const seconds of [5.8, 6, 100]) {
          const { media, told } = listen(stage.phone.media, source);
          media.play(now);
          media.seekTo(seconds * 1000);
          await until(stage.wait, told, 'stopped');
          results.push(told.join());
        }
        const { media, told } = listen(stage.phone.media, source);
        await stage.wait(300);
        // This time the jump to the end comes before the first play, so 'seeked' is told ahead of
        // 'running'.
        media.seekTo(6000);
        await until(stage.wait, told, 'seeked');
        media.play(now);
        await until(stage.wait, told, 'stopped');
        return [...results, told.join()];
      },
    ],
    see: [...Array(3).fill('running,seeked,end,stopped'), 'seeked,running,end,stopped'],
  },
  {
    name: 'Nothing is heard of a sound that was let go, nor of the one before',
    parts: [
      async (stage) => {
        const { media: player } = stage.phone;
        const source = await track(stage, 2);
        const first = listen(player, source);
        first.media.play(now);
        await until(stage.wait, first.told, 'running');
        // The question and the pause are still unanswered when release follows in the same step.
        // Neither 'place' nor 'paused' may arrive any more, and the play after it does nothing.
        first.media.getCurrentPosition(() => first.told.push('place'));
        first.media.pause();
        first.media.release();
        first.media.play(now);
        const second = listen(player, source);
        second.media.play(now);
        await until(stage.wait, second.told, 'running');
        // Making a third object is enough to cut off the second: its play below has no effect and
        // its list stays at 'running'.
        const third = listen(player, source);
        second.media.play(now);
        third.media.play(now);
        await until(stage.wait, third.told, 'stopped');
        // The object outlives this call, but its play no longer does anything. It keeps its last
        // place, 2 when rounded, while its length goes back to -1.
        await new Promise<void>((resolve, reject) => player.releaseAll(resolve, reject));
        third.media.play(now);
        await stage.wait(500);
        return [
          first.told,
          second.told,
          third.told,
          third.media._position.toFixed(),
          third.media.getDuration(),
        ];
      },
    ],
    see: [['running'], ['running'], ['running', 'end', 'stopped'], '2', -1],
  },
  {
    name: 'The place is answered once and in its turn',
    parts: [
      async (stage) => {
        const { media, told } = listen(stage.phone.media, await track(stage, 30));
        const ask = () => {
          // A place outside the expected span is noted as its number, so a failing check shows
          // what was answered instead.
          media.getCurrentPosition((seconds) => told.push(seconds >= 7 && seconds < 10 ? 'here' : seconds));
          told.push('asked');
        };
        told.push(media._position);
        // Asked while the place is still -1, yet answered with 'here': the answer comes after the
        // seek in the same step and gives the place of that later moment.
        ask();
        media.seekTo(7000);
        media.play(now);
        await until(stage.wait, told, 'seeked');
        ask();
        await stage.wait(100);
        media.pause();
        // 'paused' is still on its way when this is asked, so the answer must queue behind it.
        ask();
        await stage.wait(100);
        media.pause();
        media.play(now);
        await until(stage.wait, told, 'running', 2);
        // Pausing and playing in one step tells both, unlike play followed by pause, which tells
        // only 'paused'.
        media.pause();
        media.play(now);
        await until(stage.wait, told, 'running', 3);
        return told.join(' ');
      },
    ],
    see: '-1 asked here running seeked asked here asked paused here running paused running',
  },
  {
    name: 'An episode starts at its place without telling of a seek',
    parts: [
      async (stage) => {
        const { media, told } = listen(stage.phone.media, await track(stage, 30));
        media.play({ ...now, initialSeekMs: 12_500 });
        told.push(media._position);
        await until(stage.wait, told, 'running');
        media.pause();
        // Noted in the same step as the pause, so it stands before 'paused', which is told later.
        told.push(isNear(media, 12.5));
        // A starting place also counts for an object that has played before; it goes to 20 instead
        // of going on from 12.5.
        media.play({ ...now, initialSeekMs: 20_000 });
        await until(stage.wait, told, 'running', 2);
        return [...told, isNear(media, 20)];
      },
    ],
    see: [12.5, 'running', true, 'paused', 'running', true],
  },
  {
    name: 'What could not be played is tried anew, and a broken stream goes on where it broke off',
    parts: [
      async (stage) => {
        const { phone, address, serve, wait } = stage;
        await serve('late', null);
        const late = listen(phone.media, address('late'));
        late.media.play(now);
        await until(wait, late.told, 'error');
        // A jump is answered even after the failure, and the place is kept: the next play starts
        // near 3 without a second 'seeked'.
        late.media.seekTo(3000);
        await until(wait, late.told, 'seeked');
        await serve('late', { sound: 10 });
        late.media.play(now);
        await until(wait, late.told, 'running');
        late.told.push(isNear(late.media, 3));

        // Half of 264 seconds is 132, and the jump to 126 leaves about six seconds to play before
        // the break.
        await serve('stream', { sound: 264, cut: true, ms: 500 });
        const stream = listen(phone.media, address('stream'));
        stream.media.play(now);
        stream.media.seekTo(126_000);
        await until(wait, stream.told, 'error');
        const broken = stream.media._position;
        await serve('stream', { sound: 264 });
        stream.media.play(now);
        await until(wait, stream.told, 'running', 2);
        // Dividing by ten and rounding accepts a break anywhere from 125 up to 135 seconds, as the
        // exact place may vary.
        return [late.told, stream.told, Math.round(broken / 10), isNear(stream.media, broken)];
      },
    ],
    see: [['error', 'seeked', 'running', true], ['running', 'seeked', 'error', 'running'], 13, true],
  },
  {
    name: 'A stream of which nothing more comes breaks off, and goes on at its place',
    parts: [
      async ({ phone, address, serve, wait }) => {
        // Where the halves are really sent apart, the second would come after ten minutes, far
        // beyond the minute until waits. The error therefore has to come from the silence, not
        // from a closed connection.
        await serve('stream', { sound: 264, cut: true, ms: 600_000 });
        const { media, told } = listen(phone.media, address('stream'));
        media.play(now);
        media.seekTo(126_000);
        await until(wait, told, 'error');
        const broken = media._position;
        await serve('stream', { sound: 264 });
        media.play(now);
        await until(wait, told, 'running', 2);
        // where a browser asks for a new stream to jump, it may not have jumped yet
        const heard = told.filter((what) => what !== 'seeked');
        return [...heard, Math.round(broken / 10), isNear(media, broken)];
      },
    ],
    see: ['running', 'error', 'running', 13, true],
  },
  {
    name: 'The player follows a sound that the phone itself pauses and lets go on',
    parts: [
      async (stage) => {
        const { media, told } = listen(stage.phone.media, await track(stage, 30));
        media.play(now);
        await until(stage.wait, told, 'running');
        // The check itself calls neither pause nor play here, so both reports must stem from what
        // happens to the sound outside the app.
        await stage.user.takeSound();
        await until(stage.wait, told, 'paused');
        await stage.user.giveSoundBack();
        await until(stage.wait, told, 'running', 2);
        return told;
      },
    ],
    see: ['running', 'paused', 'running'],
  },
  {
    name: 'Before the first tap a start is refused without an error',
    untouched: true,
    parts: [
      (stage) => track(stage, 30),
      async (stage) => {
        // The part before has served the track, so this one needs only its address and can play
        // right after the restart.
        const { media, told } = listen(stage.phone.media, stage.address('track'));
        media.play(now);
        // The refused start has told 'paused', but the object remains usable: this place is kept
        // and play after the touch begins there.
        media.seekTo(4000);
        await until(stage.wait, told, 'seeked');
        await stage.user.touch();
        media.play(now);
        await until(stage.wait, told, 'running');
        return [...told, isNear(media, 4)];
      },
    ],
    see: ['paused', 'seeked', 'running', true],
  },
  {
    name: 'A speed set before the sound is there holds, and an endless source has no length',
    parts: [
      async (stage) => {
        const { phone, address, serve, wait } = stage;
        const { media, told } = listen(phone.media, await track(stage, 60));
        const before = media.getDuration();
        media.setRate(2);
        media.play(now);
        await until(wait, told, 'running');
        await wait(500);
        // Place and time are read together, after half a second for the start to settle. If the
        // place moves from 1 to 3 while the phone's clock moves by 1000 ms, the speed is 2.0.
        const [place, time] = [media._position, phone.clock.now()];
        await wait(1000);
        const speed = (media._position - place) / ((phone.clock.now() - time) / 1000);
        const length = media.getDuration();

        await serve('live', { sound: 'endless' });
        const live = listen(phone.media, address('live'));
        live.media.play(now);
        await until(wait, live.told, 'running');
        // An endless source gives -1 even while it runs, the same value as a sound whose length is
        // not known yet.
        return [before, speed.toFixed(1), Math.round(length), live.media.getDuration()];
      },
    ],
    see: [-1, '2.0', 60, -1],
  },
];
