import { expect, test } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import type { Dispatchable } from '../core/tools';
import { hideModal } from '../dialogs/actions';
import { settingsSetState } from '../settings/actions';
import { aBook, openWithBooks, without, withTracks } from '../testing/books';
import { drawn } from '../testing/drawn';
import { withSlowMedia } from '../testing/slowMedia';
import { playerCommandPause, playerCommandPlay, playerCommandSetRate, playerCommandStop } from './actions';
import {
  playerSetEpisodeData,
  playerSetSleepTimer,
  playerSetState,
  playerCommandBackward,
  playerCommandForward,
  playerCommandNext,
  playerCommandPrev,
  playerCommandSetupSleepTimer,
  playerCommandStartBook,
  playerCommandStartSample,
  playerCommandStopSample,
} from './creators';
import { getEpisodePlayUrl } from './requests';
import { playerPlayAfterSliding } from './afterSliding';
import { TIMER_NEXT_FILE, TIMER_TIME } from './types';

const SAMPLE = 'http://localhost/sample.mp3';
const EPISODE = 'http://localhost/media/streams/episode-12002.mp3';
const books = [without(aBook(1, [600, 400, 500, 300]), 3), aBook(2, [60, 7, 80, 900])];

test('whatever is pressed, in whatever order: the player tells what sounds, and hears the next press', async () => {
  for (let seed = 0; seed < 150; seed += 1) {
    const draw = drawn(seed);
    const memory = createMemoryPhone();
    const { media, remote } = memory.test;
    const phone = seed % 2 ? withSlowMedia(memory, () => draw(200)) : memory;
    const app = await openWithBooks(books, {}, phone);
    media.length(SAMPLE, 30);
    media.length(EPISODE, 40);

    const presses: readonly (() => readonly Dispatchable[] | void)[] = [
      () => [playerCommandStartBook(1 + draw(2), 1 + draw(4), draw(2) * 5)],
      () => [playerCommandPrev()],
      () => [playerCommandNext()],
      () => [playerCommandBackward()],
      () => [playerCommandForward()],
      () => [playerCommandPause()],
      () => [playerCommandPlay()],
      () => [playerCommandPlay(), playerCommandPause()],
      () => [playerCommandPause(), playerCommandPlay()],
      () => [playerCommandBackward(), playerCommandPause()],
      () => [
        playerSetState({ pausingWhileSliding: true }),
        playerCommandPause(true),
        playerPlayAfterSliding(20 + draw(30)),
      ],
      () => [playerCommandStop()],
      () => [playerCommandStartSample(SAMPLE, 17)],
      () => [playerCommandStopSample()],
      () => [playerSetEpisodeData(12, 'Moos', '', 12002, 'Zwei', '', 40), getEpisodePlayUrl(12002, 12)],
      () => [hideModal()],
      () => [settingsSetState({ speed: 1.5 }), playerCommandSetRate(1.5)],
      () => [playerSetSleepTimer(TIMER_TIME, 5), playerCommandSetupSleepTimer()],
      () => [playerSetSleepTimer(TIMER_NEXT_FILE), playerCommandSetupSleepTimer()],
      () => remote(['RINGING', 'IDLE', 'HEADPHONESOFF'][draw(3)]),
      () => media.pauseFromOutside(),
      () => void (media.created.length && media.fail()),
    ];
    const pressed: number[] = [];
    for (let left = 4 + draw(7); left > 0; left -= 1) {
      const which = pressed.length ? draw(presses.length) : 0;
      pressed.push(which);
      await withTracks(app, books);
      await app.do(...(presses[which]?.() ?? []));
      await app.advance([0, 0, 30, 300, 3000, 30_000][draw(6)] ?? 0);
    }
    await app.advance(1500);

    const { bookId, fileId, listensData, playing, position = 0, samplePlaying, seeking } = app.state.player;
    const sounding = media.created.filter((sound) => sound.playing);
    const loaded = bookId ? `file:///persistent/${bookId}/${fileId}.mp3` : EPISODE;
    const expected = samplePlaying ? SAMPLE : playing ? loaded : null;
    const told = { seed, pressed, sources: sounding.map(({ source }) => source), seeking: Boolean(seeking) };
    const paused = samplePlaying && !sounding.length;
    expect(told).toEqual({ seed, pressed, sources: expected && !paused ? [expected] : [], seeking: false });
    expect(listensData.filter(({ Stop }) => !Stop)).toHaveLength(playing && bookId ? 1 : 0);
    if (playing) expect(Math.abs((sounding[0]?.position ?? 0) - position)).toBeLessThan(1.2);
    for (const { Rate, Start, Stop, StartPosition, StopPosition = 0 } of listensData)
      if (Stop)
        expect(StopPosition - StartPosition).toBeLessThan(((Number(Stop) - Number(Start)) / 1000) * Rate + 1);
  }
});
