/*
 * Draws the menu for the episode in the player from fields of the player state, and closes itself
 * when there is no episode. The entries depend on that state: the library entry needs the podcast
 * among the library's podcasts, the playlist entry and track skipping need a playlist that isn't
 * empty. Each entry hides the menu before it dispatches where to go next.
 */
import { catalogSetSelectedPodcast } from '../../catalog/creators';
import { hideModal } from '../../dialogs/actions';
import { openPodcastPlaylist } from '../../dialogs/creators';
import { librarySetDisplayedPodcastId } from '../../library/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { secondsToTotalMinutes } from '../../words/dates';
import { CloseDialog } from '../../frame/dialogData';
import { MenuEntry, PlayerMenu, useClearWayInLibrary, useLengthText } from './PlayerMenu';

export function PlayerMenuPodcastModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // Null unless an episode is loaded, even if a podcast id is still in the player; the check below
  // relies on that.
  const podcastId = useAppSelector(({ player }) => (player.episodeId ? player.podcastId : null));
  const podcast = useAppSelector(({ player }) => player.bookName ?? '');
  const episode = useAppSelector(({ player }) => player.episodeName);
  const author = useAppSelector(({ player }) => player.bookAuthor);
  const duration = useAppSelector(({ player }) => player.duration);
  const hasPlaylist = useAppSelector(({ player }) => player.podcastPlaylist.episodes.length > 0);
  const isInLibrary = useAppSelector(({ library }) => library.podcasts.some(({ Id }) => Id === podcastId));
  const length = useLengthText(secondsToTotalMinutes(duration), true);
  const clearWay = useClearWayInLibrary();
  // Has to stay below the hooks, which React needs in the same order at each drawing. From here on
  // podcastId is a real id.
  if (!podcastId) return <CloseDialog />;

  const hide = () => dispatch(hideModal());
  return (
    <PlayerMenu title={podcast} lines={[episode, author, length]} canSkipTracks={hasPlaylist}>
      {isInLibrary && (
        <MenuEntry
          icon="fas fa-books"
          title={texts.playerMenuShowInLibrary}
          onClick={() => {
            clearWay();
            hide();
            dispatch(librarySetDisplayedPodcastId(podcastId));
          }}
        />
      )}
      <MenuEntry
        icon="fas fa-album-collection"
        title={texts.playerMenuShowInCatalog}
        onClick={() => {
          hide();
          dispatch(catalogSetSelectedPodcast(podcastId, podcast));
        }}
      />
      {hasPlaylist && (
        <MenuEntry
          icon="fas fa-list"
          title={texts.podcastPlaylistOpen}
          onClick={() => {
            // The playlist is a dialog too, so this menu is hidden first; the other way round the
            // hiding would follow the opening.
            hide();
            dispatch(openPodcastPlaylist());
          }}
        />
      )}
    </PlayerMenu>
  );
}
