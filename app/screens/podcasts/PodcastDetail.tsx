import '../library/book/BookDetail.css';
import './PodcastDetail.css';
import { useRef, useState, type Ref } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import { usePageBack } from '../../frame/hooks';
import { getCoverColor, useCoverLight, useFloatingHeader } from '../../frame/titlePage';
import type { ScreenInputs } from '../../frame/types';
import { getPodcastEpisodes } from '../../library/actions';
import { libraryResetPodcastEpisodes, removeFromHistory } from '../../library/creators';
import { episodesKey } from '../../library/queries';
import type { PodcastRecord } from '../../library/types';
import { isNewsComing } from '../../synchronization/queries';
import { BookImage } from '../../ui/BookImage';
import { BookWords } from '../../ui/BookWords';
import { Button } from '../../ui/Button';
import { CatalogFailure, CatalogLoader, CatalogLoadMore } from '../../ui/catalog/states';
import { Label } from '../../ui/Label';
import { lookUp } from '../../ui/names';
import { TabBar, type TabRecord } from '../../ui/tabs';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { Waiting } from '../../ui/Waiting';
import { PlayDisc } from '../library/book/PlayDisc';
import { getPodcastDetailMenuSections } from '../library/menus';
import { useLibrarySetHeader } from '../library/useLibrarySetHeader';
import { MissingSubject, useLibraryVisit } from '../library/wayBack';
import { useMenu } from '../menu/useMenu';
import { Episodes } from './Episode';
import { NewEpisodes } from './NewEpisodes';
import { usePlaylistButton } from './usePlaylistButton';

type Inputs = Pick<ScreenInputs, 'scrollTop' | 'imgContainerRef' | 'nameRef'>;
interface OfPodcast {
  readonly podcast: PodcastRecord;
}

/** The library's page of one podcast. One that was subscribed to a moment ago comes with the synchronization. */
export function PodcastDetail(inputs: Inputs) {
  const id = useAppSelector(({ library }) => library.displayedPodcastId);
  const podcast = useAppSelector(({ library }) => library.podcasts.find(({ Id }) => Id === id));
  const isComing = useAppSelector((state) => isNewsComing(state) || Boolean(state.synchronization.again));
  const [seenId, setSeenId] = useState<number>();
  if (podcast && podcast.Id !== seenId) setSeenId(podcast.Id);

  if (podcast) return <PodcastPage key={id} podcast={podcast} {...inputs} />;
  return isComing && id !== seenId ? <AwaitedPodcast /> : <MissingSubject />;
}

function AwaitedPodcast() {
  const dispatch = useAppDispatch();
  useLibrarySetHeader('');
  usePageBack(() => dispatch(removeFromHistory()));
  return <Waiting />;
}

type Tab = 'EPISODES' | 'INFO';
const episodesTab: TabRecord<Tab> = { type: 'EPISODES', translation: 'libraryTabEpisodes' };
const infoTab: TabRecord<Tab> = { type: 'INFO', translation: 'libraryTabInfoPodcast' };

function PodcastPage({ podcast, scrollTop, imgContainerRef, nameRef }: Inputs & OfPodcast) {
  const { Id, Name = '', Info } = podcast;
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const texts = useTranslations();
  const isLeaving = useAppSelector(({ library }) => library.unsubscribing.has(Id));
  const [activeTab, setActiveTab] = useState<Tab>('EPISODES');
  const tab = Info ? activeTab : 'EPISODES';

  useLibraryVisit('PODCAST_DETAIL', Id, scrollTop, () => [
    libraryResetPodcastEpisodes(Id),
    getPodcastEpisodes(Id),
  ]);
  useFloatingHeader();
  useLibrarySetHeader(Name, { right: { menu: { isMenu: true, id: Id, isFloating: true } } });
  usePageBack(() => dispatch(removeFromHistory()));
  useMenu(Id, () => {
    const { catalogHistory } = getState().catalog;
    return getPodcastDetailMenuSections(Id, Name, !isLeaving, catalogHistory, texts, dispatch).sections;
  });

  return (
    <div className="book-page">
      <PodcastDetailPodcast podcast={podcast} imgContainerRef={imgContainerRef} nameRef={nameRef} />
      <div className="book-actions">
        <div className="book-secondary">
          <Button
            type="SECONDARY"
            title={texts.podcastRefreshButton}
            onClick={() => dispatch(getPodcastEpisodes(Id))}
          />
        </div>
        <PlaylistDisc podcast={podcast} />
      </div>
      <TabBar
        tabs={Info ? [episodesTab, infoTab] : [episodesTab]}
        activeTab={tab}
        handleActiveTab={setActiveTab}
      />
      {tab === 'EPISODES' ? (
        <PodcastDetailEpisodes podcast={podcast} />
      ) : (
        <div className="book-about">
          <Label padding="NONE">{Info}</Label>
        </div>
      )}
    </div>
  );
}

/** The title page: the cover, which lights the wall behind it, the name and how much is new. */
function PodcastDetailPodcast({
  podcast,
  imgContainerRef,
  nameRef,
}: OfPodcast & Pick<Inputs, 'imgContainerRef' | 'nameRef'>) {
  const { Name, Author, NewEpisodeCount } = podcast;
  const texts = useTranslations();
  const tools = useTools();
  const image = useRef<HTMLImageElement>(null);
  const [color, setColor] = useState<string>();
  useCoverLight(color);
  return (
    <div className={`book-top ${lookUp.detailBackground}`}>
      {(podcast.ImageLocalPath || podcast.ImageUrl) && (
        <div className="book-cover" ref={imgContainerRef as Ref<HTMLDivElement>}>
          <BookImage
            book={podcast}
            size="LARGE"
            rounded
            shadow
            imgRef={image}
            handleLoad={async () => setColor(await getCoverColor(image.current, tools))}
          />
        </div>
      )}
      <BookWords
        kind={texts.libraryPodcastBadgeTitle}
        name={Name}
        author={Author || undefined}
        look="PAGE"
        heading="h1"
        nameRef={nameRef as Ref<HTMLHeadingElement>}
      />
      <NewEpisodes count={NewEpisodeCount} />
    </div>
  );
}

/** Plays the new episodes one after another. */
function PlaylistDisc({ podcast }: OfPodcast) {
  const button = usePlaylistButton(podcast);
  if (!button) return null;
  const { control, title, busy, onClick } = button;
  return <PlayDisc isPlaying={control === 'pause'} label={title} busy={busy} onClick={onClick} />;
}

function PodcastDetailEpisodes({ podcast }: OfPodcast) {
  const {
    Id,
    Episodes: episodes = [],
    EpisodeCount,
    StartIndex = 0,
    PageSize = 0,
    CurrentPage = 0,
  } = podcast;
  const dispatch = useAppDispatch();
  const isFetching = useAppSelector(({ library }) => library.fetchingEpisodes.has(episodesKey(Id)));
  const isLoadingMore = useAppSelector(({ library }) =>
    library.fetchingEpisodes.has(episodesKey(Id, CurrentPage + 1)),
  );
  if (isFetching) return <CatalogLoader />;
  if (EpisodeCount === undefined) return <CatalogFailure onClick={() => dispatch(getPodcastEpisodes(Id))} />;
  const canLoadMore = EpisodeCount - StartIndex > PageSize;
  return (
    <div className="podcast-episodes">
      {episodes.length > 0 && <Episodes episodes={episodes} section="LIBRARY" />}
      {isLoadingMore && <CatalogLoader />}
      {canLoadMore && !isLoadingMore && (
        <CatalogLoadMore loadEpisodes onClick={() => dispatch(getPodcastEpisodes(Id, CurrentPage + 1))} />
      )}
    </div>
  );
}
