import type { AudioMedia, MediaPlayer, MediaStatus } from '../index';
import { callSafely } from './hub';

/** The bare sound behind a media object, as a browser's audio element plays it. */
export interface Sound {
  volume: number; // 0 to 1
  readonly place: number; // seconds
  readonly length: number; // seconds; not a number or endless while unknown
  readonly loaded: boolean; // its length and place are known
  readonly paused: boolean;
  readonly seeking: boolean;
  readonly ended: boolean; // it stands at its end
  load(): void; // from the start again, also after a failure
  play(): void;
  pause(): void;
  seek(seconds: number): void; // before it is loaded: where to start
  rate(factor: number): void;
  release(): void; // says nothing any more
}

/** What a sound tells: late, more than once, or out of date. The player asks it how things stand. */
export interface Listener {
  playing(): void;
  paused(): void; // also when a start was refused
  sought(): void;
  ended(): void;
  failed(reason: unknown): void;
}

export interface SoundPlayer extends MediaPlayer {
  /** The sound that has not been released. */
  current(): Sound | null;
}

const within = (low: number, value: number, high: number, otherwise: number) =>
  Number.isFinite(value) ? Math.min(high, Math.max(low, value)) : otherwise;

export function createMediaPlayer(
  later: (run: () => void) => void,
  createSound: (source: string, listener: Listener) => Sound,
): SoundPlayer {
  let present: { readonly media: AudioMedia; readonly sound: Sound } | null = null;
  let count = 0;

  const create: MediaPlayer['create'] = (source, onEnd, onError, onStatus) => {
    present?.media.release();

    let wanted = false; // asked to play
    let running = false; // and heard to do so
    let started = false; // the app knows that it has once run
    let asked = false; // a seek is to be answered
    let ended = false;
    let released = false;
    let start: number | null = null; // where the app told it to start
    let held: number | null = null; // the last place of a sound that has failed or is gone

    const tell = (run: () => void) => later(() => released || callSafely(run));
    const report = (status: MediaStatus) => tell(() => onStatus(status, false));

    /** The answer to a seek waits for the sound to be there, and for `running` when it is just starting. */
    function answerSeek() {
      const there = held !== null || ended || !sound.seeking;
      if (!asked || !there || (wanted && !running)) return;
      asked = false;
      report('seeked');
    }

    function begin() {
      if (running) return;
      wanted = true;
      running = true;
      tell(() => {
        started = true;
        onStatus('running', false);
      });
      answerSeek();
    }

    function halt() {
      if (!wanted) return;
      wanted = false;
      running = false;
      report('paused');
      answerSeek();
    }

    function finish() {
      if (!wanted) return;
      ended = true;
      begin(); // it may have begun so close to its end that nothing was heard of it
      answerSeek();
      wanted = false;
      running = false;
      tell(() => {
        callSafely(onEnd);
        if (!released && !wanted) onStatus('stopped', false);
      });
    }

    const sound = createSound(source, {
      playing: () => sound.paused || begin(),
      paused: () => sound.paused && !sound.ended && halt(),
      sought: answerSeek,
      ended: () => sound.ended && finish(),
      failed(reason) {
        if (held !== null) return;
        held = place();
        wanted = false;
        running = false;
        sound.pause(); // without a sound device Firefox would go on in silence
        tell(() => onError(reason));
        answerSeek();
      },
    });

    const length = () => (Number.isFinite(sound.length) && sound.length > 0 ? sound.length : -1);

    function place(): number {
      if (held !== null) return held;
      if (ended && length() > 0) return length();
      return sound.loaded || start !== null ? sound.place : -1;
    }

    function seek(seconds: number) {
      start = seconds;
      ended = false;
      if (held === null) sound.seek(seconds);
      else held = seconds;
    }

    const media: AudioMedia = {
      id: `media-${++count}`,
      get _position() {
        return place();
      },
      get ended() {
        return ended;
      },
      play({ initialSeekMs }) {
        if (released) return;
        if (ended) seek(0);
        if (initialSeekMs !== undefined && !wanted) seek(within(0, initialSeekMs / 1000, Infinity, 0));
        if (held !== null) {
          const from = Math.max(0, held);
          held = null;
          sound.load();
          seek(from);
        }
        wanted = true;
        if (sound.ended) finish();
        else sound.play();
      },
      pause() {
        if (released) return;
        sound.pause();
        halt();
      },
      seekTo(milliseconds) {
        if (released) return;
        asked = true;
        seek(within(0, milliseconds / 1000, Infinity, 0));
        tell(answerSeek);
      },
      setRate: (factor) => released || sound.rate(within(0.5, factor, 3, 1)),
      setVolume(volume) {
        if (!released) sound.volume = within(0, volume, 1, 1);
      },
      getDuration: () => (released ? -1 : length()),
      getCurrentPosition: (answer) => tell(() => answer(started ? Math.max(0, place()) : (start ?? 0))),
      release() {
        if (released) return;
        held = place();
        released = true;
        present = null;
        sound.release();
      },
    };
    present = { media, sound };
    return media;
  };

  return {
    create,
    releaseAll(success) {
      present?.media.release();
      later(() => callSafely(success));
    },
    current: () => present?.sound ?? null,
  };
}
