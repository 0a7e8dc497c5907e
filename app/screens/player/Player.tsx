/*
 * Chooses what the player section shows: the active player when something is loaded, otherwise the
 * titles played before, or a request to sign in. Beside that choice, effects keep the section's
 * header in step with the loaded state and ask for positions and the podcast playlist while
 * nothing is loaded.
 */
import { useEffect } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import { usePageBack } from '../../frame/hooks';
import { getBooksPosition } from '../../library/requests';
import { navigationClearHeader, navigationSetHeader, scrollToTop } from '../../navigation/actions';
import { getPodcastPlaylist } from '../../playback/actions';
import { playerCommandBackward } from '../../playback/creators';
import { isSignedIn } from '../../server/headers';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { SignedOut } from '../account/SignedOut';
import { ActivePlayer } from './ActivePlayer';
import { PreviouslyPlayed } from './PreviouslyPlayed';

/** What is playing, or what can be gone on with. */
export function Player() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const loaded = useAppSelector(({ player }) => player.loaded);
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  const { playerNotLoggedIn } = useTranslations();
  usePlayerHeader(loaded);
  // Looks at the store when it is called, so it acts on what is loaded then and not at the last
  // render.
  usePageBack(() => dispatch(getState().player.loaded ? playerCommandBackward() : scrollToTop('PLAYER')));
  if (loaded) return <ActivePlayer />;
  return signedIn ? <PreviouslyPlayed /> : <SignedOut text={playerNotLoggedIn} />;
}

/** The player needs no title; without it the section has one, and hears what other devices have played. */
function usePlayerHeader(loaded: boolean): void {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const { headingPlayer } = useTranslations();
  useEffect(() => {
    // Sets the title again when the language changes it. With a title loaded the header is cleared
    // only if it has one, which spares a needless dispatch.
    if (!loaded) dispatch(navigationSetHeader({ title: headingPlayer }));
    else if (getState().navigation.title) dispatch(navigationClearHeader());
  }, [dispatch, getState, loaded, headingPlayer]);

  // Depends on nothing that changes, so positions are asked for once per mount, and not if
  // something was loaded by then.
  useEffect(() => {
    if (!getState().player.loaded) dispatch(getBooksPosition([]));
  }, [dispatch, getState]);
  // Unlike the positions, the playlist is asked for again each time the player becomes empty.
  useEffect(() => {
    if (!loaded) dispatch(getPodcastPlaylist());
  }, [dispatch, loaded]);
}
