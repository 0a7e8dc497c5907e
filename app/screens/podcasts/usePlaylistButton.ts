import type { PodcastRecord } from '../../library/types';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { getPlaylistControl, playlistButtons } from '../library/tiles';

/** What a podcast's page offers to do with the new episodes. The button waits while they are on their way. */
export function usePlaylistButton(podcast: Pick<PodcastRecord, 'Id' | 'NewEpisodeCount'>) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const possible = useAppSelector((state) => getPlaylistControl(podcast, state));
  const busy = possible === 'none' && Boolean(podcast.NewEpisodeCount);
  const control = busy ? 'start' : possible;
  if (control === 'none') return null;
  const { title, act } = playlistButtons[control];
  return { control, title: texts[title], busy, onClick: () => void dispatch(act(podcast.Id)) };
}
