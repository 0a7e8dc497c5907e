import type { AudioInfo } from '../common/bridge';

const commands: Partial<Record<MediaSessionAction, string>> = {
  play: 'PLAY',
  pause: 'PAUSE',
  stop: 'STOP',
  previoustrack: 'PREV',
  nexttrack: 'NEXT',
  seekbackward: 'UNDO',
  seekforward: 'REDO',
};

const number = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0);
const text = (value: unknown) => (typeof value === 'string' ? value : '');

/** The playing title and its buttons on the lock screen, the headset and the keyboard. */
export function createMediaSession(toPage: (address: string) => string) {
  const session = 'mediaSession' in navigator ? navigator.mediaSession : null;
  let shown = '';

  function describe(info: AudioInfo) {
    const picture = text(info.artworkPath) && toPage(text(info.artworkPath));
    const about = {
      title: text(info.songTitle),
      artist: text(info.albumArtist),
      album: text(info.albumTitle),
      artwork: picture && URL.canParse(picture, location.href) ? [{ src: picture }] : [],
    };
    const key = JSON.stringify(about);
    if (key !== shown) session!.metadata = new MediaMetadata(about);
    shown = key;
  }

  return {
    show(info: AudioInfo | null) {
      if (!session) return;
      if (!info) {
        shown = '';
        session.metadata = null;
        session.playbackState = 'none';
        session.setPositionState();
        return;
      }
      describe(info);
      session.playbackState = info.playing ? 'playing' : 'paused';
      const duration = Math.max(0, number(info.songDuration));
      const position = Math.min(duration, Math.max(0, number(info.songPosition)));
      const playbackRate = number(info.speed) > 0 ? number(info.speed) : 1;
      session.setPositionState(duration > 0 ? { duration, position, playbackRate } : undefined);
    },
    /** From now on its buttons give commands; before, the browser itself answers them. */
    listen(remote: (command: string) => void) {
      for (const [action, command] of Object.entries(commands))
        try {
          session?.setActionHandler(action as MediaSessionAction, () => remote(command));
        } catch {
          // a button that this browser does not know
        }
    },
  };
}
