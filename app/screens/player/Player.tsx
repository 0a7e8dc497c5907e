import { useEffect } from 'react';
import { useStore } from 'react-redux';
import { ANDROID } from '../../config/types';
import type { RootState } from '../../core/state';
import type { StoreAccess } from '../../core/tools';
import { hideModal } from '../../dialogs/actions';
import { getBooksPosition } from '../../library/actions';
import { navigationClearHeader, navigationSetHeader, scrollToTop } from '../../navigation/actions';
import { getPodcastPlaylist, playerCommandBackward } from '../../playback/actions';
import { isSignedIn } from '../../server/headers';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { SignedOut } from '../account/SignedOut';
import { ActivePlayer } from './ActivePlayer';
import { PreviouslyPlayed } from './PreviouslyPlayed';

/** What is playing, or what can be gone on with. */
export function Player() {
  const loaded = useAppSelector(({ player }) => player.loaded);
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  const { playerNotLoggedIn } = useTranslations();
  usePlayerHeader(loaded);
  useBackKey();
  if (loaded) return <ActivePlayer />;
  return signedIn ? <PreviouslyPlayed /> : <SignedOut text={playerNotLoggedIn} />;
}

/** The player needs no title; without it the section has one, and hears what other devices have played. */
function usePlayerHeader(loaded: boolean): void {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const { headingPlayer } = useTranslations();
  useEffect(() => {
    if (!loaded) dispatch(navigationSetHeader({ title: headingPlayer }));
    else if (getState().navigation.title) dispatch(navigationClearHeader());
  }, [dispatch, getState, loaded, headingPlayer]);

  useEffect(() => {
    if (!getState().player.loaded) dispatch(getBooksPosition([]));
  }, [dispatch, getState]);
  useEffect(() => {
    if (!loaded) dispatch(getPodcastPlaylist());
  }, [dispatch, loaded]);
}

/**
 * The back key closes a dialog or skips back. Taken once and before any dialog, with the state at the press:
 * otherwise one press would do both.
 */
function useBackKey(): void {
  const { phone, config } = useTools();
  const { dispatch, getState } = useStore() as unknown as StoreAccess;
  useEffect(() => {
    if (config.operatingSystem !== ANDROID) return;
    return phone.events.on('backButton', () => {
      const { modal, player } = getState();
      if (modal.currentModal) dispatch(hideModal());
      else dispatch(player.loaded ? playerCommandBackward() : scrollToTop('PLAYER'));
    });
  }, [phone, config, dispatch, getState]);
}
