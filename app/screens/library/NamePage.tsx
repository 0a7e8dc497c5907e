import { useLayoutEffect, useState } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import { usePageBack } from '../../frame/hooks';
import { libraryAddToHistory } from '../../library/actions';
import { removeFromHistory } from '../../library/creators';
import type { Subsection } from '../../navigation/types';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useLibrarySetHeader } from './useLibrarySetHeader';

/** Id and name of what the page is about. */
function getSubject({ library }: RootState, subsection: Subsection) {
  const { displayedEpisodeId, displayedPodcastId, podcasts } = library;
  const podcast = podcasts.find(({ Id }) => Id === displayedPodcastId);
  if (subsection === 'PODCAST_DETAIL') return { id: podcast?.Id, name: podcast?.Name };
  const episode = podcast?.Episodes?.find(({ Id }) => Id === displayedEpisodeId);
  return { id: episode?.Id, name: episode?.Name };
}

export interface NamePageProps {
  readonly subsection: 'PODCAST_DETAIL' | 'EPISODE_DETAIL';
  readonly scrollTop: number; // px: where the page before was left
}

/** The name and the way back, until the page itself is there. */
export function NamePage({ subsection, scrollTop }: NamePageProps) {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const name = useAppSelector((state) => getSubject(state, subsection).name);
  useLibrarySetHeader(name ?? '');
  usePageBack(() => dispatch(removeFromHistory()));
  const [leftAt] = useState(scrollTop);
  useLayoutEffect(() => {
    const { id } = getSubject(getState(), subsection);
    const { currentItem } = getState().library;
    if (currentItem?.subsection !== subsection || currentItem.id !== id)
      dispatch(libraryAddToHistory(leftAt, subsection, id));
  }, [dispatch, getState, subsection, leftAt]);
  return null;
}
