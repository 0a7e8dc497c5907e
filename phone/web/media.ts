import { createMediaPlayer, type Listener, type Sound } from '../common/media';

/**
 * Safari lets an element sound only soon after a tap, unless a tap has touched the element itself. So the first one
 * makes two that take turns from then on: a sound may have to be loaded first, or to follow another.
 */
function createElements() {
  const free: HTMLAudioElement[] = [];
  const touched = new Set<HTMLAudioElement>();
  const touch = () => {
    while (touched.size < 2) {
      const audio = new Audio();
      audio.load();
      touched.add(audio);
      free.push(audio);
    }
  };
  for (const gesture of ['click', 'keydown']) document.addEventListener(gesture, touch, { capture: true });
  return {
    take: () => free.shift() ?? new Audio(),
    giveBack: (audio: HTMLAudioElement) => void (touched.has(audio) && free.push(audio)),
  };
}

/** In ms: so often a sound that has just been loaded is asked for its length. */
const LOOK = 5;

/** In ms: so often a sound that comes over the network is looked at while it plays. */
const WATCH = 5000;
/** So many looks in a row that find it lifeless: its connection is lost, even if the browser goes on waiting. */
const PATIENCE = 4;

/** One audio element for each sound. */
const createWebSound =
  (toPage: (address: string) => string, { take, giveBack }: ReturnType<typeof createElements>) =>
  (source: string, listener: Listener): Sound => {
    const audio = take();
    let target: number | null = null; // seconds: where to jump as soon as it can
    let known = 0; // seconds: where it moved or jumped to last; WebKit forgets it when a stream breaks off
    /** WebKit loses a jump while it does not know the length, and says that it does some ms too early. */
    const jump = () => {
      if (target === null || !audio.readyState) return;
      if (!(audio.duration > 0)) return void setTimeout(jump, LOOK);
      audio.currentTime = known = target;
      target = null;
    };
    let heardAt = 0; // seconds: where it moved last
    /** After a jump WebKit may not say any more that a sound plays; its place shows it. */
    const move = () => {
      if (!audio.currentTime) return; // as WebKit says also of a stream that breaks off
      const step = audio.currentTime - heardAt;
      known = heardAt = audio.currentTime;
      if (step > 0 && step < 1) listener.playing();
    };
    let watching: ReturnType<typeof setInterval> | undefined;
    function watch() {
      clearInterval(watching);
      if (source.startsWith('file:')) return;
      let before = '';
      let left = PATIENCE;
      watching = setInterval(() => {
        const { buffered, currentTime, ended, paused } = audio;
        if (paused || ended) return clearInterval(watching);
        if (!heardAt) return; // the first of it may take its time
        const loaded = Array.from({ length: buffered.length }, (_range, at) => buffered.end(at));
        const now = [currentTime, ...loaded].join();
        left = now === before ? left - 1 : PATIENCE;
        before = now;
        if (!left) listener.failed({ message: `Nothing has come for ${(PATIENCE * WATCH) / 1000} s` });
      }, WATCH);
    }
    const heard: Partial<Record<keyof HTMLMediaElementEventMap, () => void>> = {
      play: watch, // also when the phone lets it go on
      progress: watch, // something has come, be it in no loaded stretch yet; WebKit does not always say so
      loadedmetadata: jump,
      timeupdate: move,
      playing: listener.playing,
      pause: listener.paused,
      seeked: listener.sought,
      ended: listener.ended,
      error: () => listener.failed({ code: audio.error?.code, message: audio.error?.message }),
    };
    const load = () => {
      audio.src = toPage(source);
    };

    audio.preload = 'auto';
    // of the sound before
    audio.volume = 1;
    audio.defaultPlaybackRate = 1;
    audio.preservesPitch = true;
    for (const [event, hear] of Object.entries(heard)) audio.addEventListener(event, hear);
    load();

    return {
      get volume() {
        return audio.volume;
      },
      set volume(volume) {
        audio.volume = volume;
      },
      get place() {
        return target ?? (audio.error ? known : audio.currentTime);
      },
      get length() {
        return audio.duration;
      },
      get loaded() {
        return audio.readyState > 0;
      },
      get paused() {
        return audio.paused;
      },
      get seeking() {
        // a resting sound need not have jumped yet
        return audio.seeking || (target !== null && !audio.paused);
      },
      get ended() {
        return audio.ended;
      },
      load,
      play() {
        audio.play().catch((error: DOMException) => {
          if (error.name === 'NotAllowedError') listener.paused(); // the page has not been touched yet
        });
      },
      pause: () => audio.pause(),
      seek(seconds) {
        target = seconds || audio.readyState ? seconds : null; // it begins at 0 by itself
        jump();
      },
      rate(factor) {
        audio.defaultPlaybackRate = factor; // the browser falls back to it whenever it loads
        audio.playbackRate = factor;
      },
      release() {
        target = null;
        clearInterval(watching);
        for (const [event, hear] of Object.entries(heard)) audio.removeEventListener(event, hear);
        audio.pause();
        audio.removeAttribute('src');
        audio.load();
        giveBack(audio);
      },
    };
  };

export const createWebMedia = (later: (run: () => void) => void, toPage: (address: string) => string) =>
  createMediaPlayer(later, createWebSound(toPage, createElements()));
