import { createMediaPlayer, type Listener, type Sound, type SoundPlayer } from '../common/media';
import type { TestControls } from '../controls';
import type { AudioMedia, PlayOptions, Stop } from '../index';
import type { MemoryTime } from './time';

interface MemorySound extends Sound {
  readonly speed: number;
  readonly sounding: boolean;
  readonly listener: Listener;
}

const notedCalls = ['play', 'pause', 'release', 'seekTo', 'setRate', 'setVolume'] as const;
type Noted = (typeof notedCalls)[number];

export interface MemoryMedia {
  readonly media: SoundPlayer;
  readonly controls: TestControls['media'];
}

/** `lengths` holds the seconds of every source that can be played; it outlives the phone's runs. */
export function createMemoryMedia(time: MemoryTime, lengths: Map<string, number> = new Map()): MemoryMedia {
  const created: TestControls['media']['created'][number][] = [];
  let newest: MemorySound | null = null;
  const native = new Map<string, number>(); // seconds

  function createSound(source: string, listener: Listener): MemorySound {
    let length = NaN;
    let loaded = false;
    let paused = true;
    let released = false;
    let from = 0; // the place at the time `since`
    let since = time.now();
    let speed = 1;
    let seeks = 0; // those not yet arrived
    let loads = 0;
    let stopEnd: Stop = () => {};

    const sounding = () => loaded && !paused && !released;
    const beyond = () => (Number.isFinite(length) ? length : Infinity);
    const place = () =>
      sounding() ? Math.min(beyond(), from + ((time.now() - since) / 1000) * speed) : from;

    /** Goes on from this place, at the speed and in the state that hold now. */
    function goOn(at: number) {
      from = Math.min(beyond(), at);
      since = time.now();
      stopEnd();
      if (sounding() && beyond() < Infinity)
        stopEnd = time.after(Math.round(((length - from) / speed) * 1000), () => {
          from = length;
          paused = true;
          listener.ended();
        });
    }

    function load() {
      const load = ++loads;
      loaded = false;
      length = NaN;
      paused = true;
      goOn(0);
      time.later(() => {
        if (load !== loads || released) return;
        length = lengths.get(source) ?? NaN;
        loaded = lengths.has(source);
        if (!loaded) return listener.failed(`Nothing to play at ${source}`);
        goOn(from);
        if (!paused) listener.playing();
      });
    }

    const sound: MemorySound = {
      volume: 1,
      get place() {
        return place();
      },
      get length() {
        return length;
      },
      get loaded() {
        return loaded;
      },
      get paused() {
        return paused;
      },
      get seeking() {
        return seeks > 0;
      },
      get ended() {
        return loaded && place() >= beyond();
      },
      get speed() {
        return speed;
      },
      get sounding() {
        return sounding();
      },
      load,
      play() {
        if (!paused) return;
        const refused = controls.refusePlay;
        const at = place();
        paused = refused;
        goOn(at);
        if (refused) time.later(listener.paused);
        else if (loaded) time.later(listener.playing);
      },
      pause() {
        const at = place();
        paused = true;
        goOn(at);
      },
      seek(seconds) {
        goOn(seconds);
        if (!loaded) return;
        seeks += 1;
        time.later(() => {
          seeks -= 1;
          listener.sought();
        });
      },
      rate(factor) {
        const at = place();
        speed = factor;
        goOn(at);
      },
      release() {
        const at = place();
        released = true;
        goOn(at);
      },
      listener,
    };
    newest = sound;
    load();
    return sound;
  }

  const player = createMediaPlayer(time.later, createSound);

  const create: SoundPlayer['create'] = (source, onEnd, onError, onStatus, _unused, adoptId) => {
    const place = adoptId === undefined ? undefined : native.get(adoptId);
    let isAdopted = place !== undefined;
    const media = player.create(source, onEnd, onError, (status) => {
      onStatus(status, isAdopted);
      isAdopted = false;
    });
    const sound = newest!;
    if (place !== undefined) {
      sound.seek(place);
      media.play({ playWhileLocked: true });
    }
    const calls: string[] = [];
    created.push({
      id: media.id,
      source,
      calls,
      get playing() {
        return sound.sounding;
      },
      get position() {
        return media._position;
      },
      get rate() {
        return sound.speed;
      },
      get volume() {
        return sound.volume;
      },
      get released() {
        return player.current() !== sound;
      },
    });
    const noted =
      (name: Noted) =>
      (value?: number | PlayOptions): void => {
        const given = typeof value === 'object' ? value.initialSeekMs : value;
        calls.push(given === undefined ? name : `${name} ${given}`);
        media[name](value as never);
      };
    return new Proxy(media, {
      get: (target, name: keyof AudioMedia) =>
        notedCalls.includes(name as Noted) ? noted(name as Noted) : target[name],
    });
  };

  const controls: TestControls['media'] = {
    length: (source, seconds) => void (seconds ? lengths.set(source, seconds) : lengths.delete(source)),
    refusePlay: false,
    playNatively: (id, seconds) => void native.set(id, seconds),
    fail() {
      newest?.pause();
      newest?.listener.failed('The sound broke off.');
    },
    pauseFromOutside() {
      newest?.pause();
      newest?.listener.paused();
    },
    playFromOutside: () => newest?.play(),
    created,
  };
  return { media: { ...player, create }, controls };
}
