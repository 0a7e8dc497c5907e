import { memo, useMemo } from 'react';
import { shallowEqual } from 'react-redux';
import { librarySetDisplayedPodcastId } from '../../library/actions';
import type { ViewType } from '../../settings/types';
import { lookUp } from '../../ui/names';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { TileView } from './Tile';
import { playlistButtons, selectPodcastTile } from './tiles';

export interface PodcastProps {
  readonly podcastId: number;
  readonly view: ViewType;
}

/** A podcast among the books, with its new episodes. */
export const Podcast = memo(function Podcast({ podcastId, view }: PodcastProps) {
  const dispatch = useAppDispatch();
  const { addresses } = useTools().phone;
  const select = useMemo(() => selectPodcastTile(podcastId, addresses), [podcastId, addresses]);
  const tile = useAppSelector(select, shallowEqual);
  if (!tile) return null;
  return (
    <TileView
      tile={tile}
      view={view}
      kindClass={lookUp.podcastItem}
      onOpen={() => dispatch(librarySetDisplayedPodcastId(podcastId))}
      onControl={() => {
        if (tile.control !== 'none') dispatch(playlistButtons[tile.control].act(podcastId));
      }}
    />
  );
});
