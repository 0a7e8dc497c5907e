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

/** One audio element for each sound. */
const createWebSound =
  (toPage: (address: string) => string, { take, giveBack }: ReturnType<typeof createElements>) =>
  (source: string, listener: Listener): Sound => {
    const audio = take();
    let target: number | null = null; // seconds: where to jump as soon as it can
    /** WebKit loses a jump while it does not know the length, and says that it does some ms too early. */
    const jump = () => {
      if (target === null || !audio.readyState) return;
      if (!(audio.duration > 0)) return void setTimeout(jump, LOOK);
      audio.currentTime = target;
      target = null;
    };
    let heardAt = 0; // seconds
    /** After a jump WebKit may not say any more that a sound plays; its place shows it. */
    const move = () => {
      const step = audio.currentTime - heardAt;
      heardAt = audio.currentTime;
      if (step > 0 && step < 1) listener.playing();
    };
    const heard: Partial<Record<keyof HTMLMediaElementEventMap, () => void>> = {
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
        return target ?? audio.currentTime;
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
