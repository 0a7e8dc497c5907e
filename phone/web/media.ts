import { createMediaPlayer, type Listener, type Sound } from '../common/media';

/** One audio element for each sound. */
const createWebSound =
  (toPage: (address: string) => string) =>
  (source: string, listener: Listener): Sound => {
    const audio = new Audio();
    const heard: Partial<Record<keyof HTMLMediaElementEventMap, () => void>> = {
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
        return audio.currentTime;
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
        return audio.seeking;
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
        audio.currentTime = seconds;
      },
      rate(factor) {
        audio.defaultPlaybackRate = factor; // the browser falls back to it whenever it loads
        audio.playbackRate = factor;
      },
      release() {
        for (const [event, hear] of Object.entries(heard)) audio.removeEventListener(event, hear);
        audio.pause();
        audio.removeAttribute('src');
        audio.load();
      },
    };
  };

export const createWebMedia = (later: (run: () => void) => void, toPage: (address: string) => string) =>
  createMediaPlayer(later, createWebSound(toPage));
