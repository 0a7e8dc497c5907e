/*
 * Builds the page of the podcast in `catalog.selectedPodcast`. CatalogPodcastDetail requests it,
 * deals with failure and waiting and settles whether it is subscribed; PodcastPage then hands that
 * one record to the parts below it. An account decides what is offered: without one a sign-in card
 * takes the place of the buttons, and the button for more episodes is left out. Subscribing and
 * unsubscribing are dispatched from the buttons, while their progress is read back from the state.
 */
import './CatalogPodcastDetail.css';
import { memo, useState } from 'react';
import { openLogin } from '../../account/actions';
import { catalogSetSelectedPodcastCategory } from '../../catalog/creators';
import { catalogKeys } from '../../catalog/pages/keys';
import { getPropName } from '../../catalog/labels';
import { canLoadMore } from '../../catalog/queries';
import { fetchPodcast, podcastSubscription } from '../../catalog/requests';
import type { FunctionAction } from '../../core/tools';
import { getPodcastEpisodes, libraryClearHistory, librarySetDisplayedPodcastId } from '../../library/actions';
import { podcastUnsubscription } from '../../library/requests';
import { isSignedIn } from '../../server/headers';
import type { CatalogPodcastRecord } from '../../server/types';
import { signsInOnWebSite } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { Banners } from '../../ui/catalog/Banners';
import { CatalogBookButton } from '../../ui/catalog/CatalogBookButton';
import { CatalogList } from '../../ui/catalog/CatalogList';
import { CatalogFailure, CatalogLoader, CatalogLoadMore } from '../../ui/catalog/states';
import { Card } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { Fact, Facts } from '../bookpage/Facts';
import { useCatalogPage } from '../catalog/useCatalogPage';
import { useCatalogSetHeader } from '../catalog/useCatalogSetHeader';
import { PodcastTop } from './EpisodePage';
import { Episodes } from './Episode';
import { NewEpisodes } from './NewEpisodes';
import { usePlaylistButton } from './usePlaylistButton';

interface OfPodcast {
  readonly podcast: CatalogPodcastRecord;
}

/** The page of one podcast that the store offers. */
export function CatalogPodcastDetail() {
  const podcast = useAppSelector(({ catalog }) => catalog.selectedPodcast);
  const { Id, Name = '' } = podcast;
  // Being in the library's list is the substitute for a subscription flag that the record lacks.
  const isInLibrary = useAppSelector(({ library }) => library.podcasts.some((held) => held.Id === Id));
  useCatalogSetHeader(Name);
  const { hasFailed, isWaiting, retry } = useCatalogPage('PODCAST_DETAIL', {
    // Without an id there is nothing to ask for, so the list of requests stays empty.
    load: () => (Id ? [fetchPodcast(Id)] : []),
  });
  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  // The default applies only when Subscribed is undefined: a false in the record stays false even
  // if the library holds the podcast.
  const { Subscribed = isInLibrary } = podcast;
  // The key gives another podcast a fresh page, so local state such as an armed unsubscribe button
  // does not carry over to it. The record is a new object on each render.
  return <PodcastPage key={Id} podcast={{ ...(podcast as CatalogPodcastRecord), Subscribed }} />;
}

function PodcastPage({ podcast }: OfPodcast) {
  // The block's Type selects banners or a list of links, and with another type or no block neither
  // is drawn. The count of new episodes is handed on as 0 unless the podcast is subscribed.
  const { Name, Author, ImageUrl, NewEpisodeCount, Subscribed, Category: block, Info } = podcast;
  return (
    <div className="podcast-page">
      <PodcastHead
        Name={Name}
        Author={Author}
        ImageUrl={ImageUrl}
        NewEpisodeCount={Subscribed ? NewEpisodeCount : 0}
      />
      <PodcastButtons podcast={podcast} />
      {block?.Type === 'Banners' && (
        <Banners id={`${block.Id}`} banners={block.Banners} interval={block.Interval} />
      )}
      {block?.Type === 'Links' && <CatalogList links={block.Links} />}
      {Info && <p className="podcast-text">{Info}</p>}
      <PodcastFacts podcast={podcast} />
      <PodcastEpisodes podcast={podcast} />
    </div>
  );
}

/**
 * The head takes single fields and not the record: the record is built anew on each render, so
 * memo would never find it equal, whereas unchanged fields let it skip the work.
 */
type HeadProps = Pick<CatalogPodcastRecord, 'Name' | 'Author' | 'ImageUrl' | 'NewEpisodeCount'>;
const PodcastHead = memo(function PodcastHead({ Name, Author, ImageUrl, NewEpisodeCount }: HeadProps) {
  return (
    <PodcastTop imageUrl={ImageUrl}>
      <h2 className="podcast-name">{Name}</h2>
      {Author && <p className="bold">{Author}</p>}
      <NewEpisodes count={NewEpisodeCount} />
    </PodcastTop>
  );
});

const showInLibrary =
  (podcastId: number): FunctionAction =>
  (dispatch, getState) => {
    // The history is cleared before the podcast is set, and only if it holds something, so an
    // empty one causes no extra dispatch.
    if (getState().library.history.length) dispatch(libraryClearHistory());
    dispatch(librarySetDisplayedPodcastId(podcastId));
  };

/** What can be done with the podcast; the first button is the one that most listeners look for. */
function PodcastButtons({ podcast }: OfPodcast) {
  const { Id, Subscribed } = podcast;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const hasAccount = useAppSelector(({ user }) => isSignedIn(user));
  const button = usePlaylistButton(podcast);
  // The flag is looked up under a key made from this id, so it tells of this podcast's own
  // subscription request.
  const isSubscribing = useAppSelector(({ catalog }) => catalog.fetching[catalogKeys.subscription(Id)]);
  // This return has to stay below the hooks, whose number must not change when the user signs in
  // or out.
  if (!hasAccount) return <SignIn />;
  // A subscribed podcast shows its playlist button whatever the control is; another one shows it
  // only if the control is not 'start', for example 'pause'. If there is no button, `undefined !==
  // 'start'` is true and the expression yields the missing button itself, so nothing is drawn.
  const playlist = (Subscribed || button?.control !== 'start') && button;
  // A button that pauses is drawn in WHITE. The library button below is FULL only when no playlist
  // button stands before it.
  const isPlaying = button?.control === 'pause';
  return (
    <div className="podcast-buttons">
      {playlist && (
        <Button
          type={isPlaying ? 'WHITE' : 'FULL'}
          style={isPlaying ? 'DARK' : 'BLUE'}
          icon={isPlaying ? 'fas fa-pause-circle' : 'fas fa-play-circle'}
          title={playlist.title}
          busy={playlist.busy}
          disabled={playlist.busy}
          onClick={playlist.onClick}
        />
      )}
      {Subscribed ? (
        <>
          <Button
            type={playlist ? 'WHITE' : 'FULL'}
            style={playlist ? 'DARK' : 'GREEN'}
            icon="fas fa-book"
            title={texts.catalogOpenInLibraryButton}
            onClick={() => dispatch(showInLibrary(Id))}
          />
          <Unsubscribe podcastId={Id} />
        </>
      ) : (
        <Button
          type="FULL"
          style="BLUE"
          icon="fas fa-podcast"
          title={texts.podcastSubscribe}
          busy={isSubscribing}
          disabled={isSubscribing}
          onClick={() => dispatch(podcastSubscription(Id))}
        />
      )}
    </div>
  );
}

/** The first tap arms it, the second one is meant. */
function Unsubscribe({ podcastId }: { readonly podcastId: number }) {
  const dispatch = useAppDispatch();
  const { podcastUnsubscribe, podcastUnsubscribeConfirm } = useTranslations();
  const [isArmed, setIsArmed] = useState(false);
  // While the id is in `unsubscribing` the button is given as busy and disabled.
  const isLeaving = useAppSelector(({ library }) => library.unsubscribing.has(podcastId));
  return (
    <Button
      type={isArmed ? 'FULL' : 'WHITE'}
      style={isArmed ? 'DARK-RED' : 'DARK'}
      icon="fas fa-podcast"
      title={isArmed ? podcastUnsubscribeConfirm : podcastUnsubscribe}
      extraClass={isArmed ? 'armed' : undefined}
      busy={isLeaving}
      disabled={isLeaving}
      onClick={() => {
        // Both lines see the isArmed of this render, since the setter takes effect with the next
        // one. The first tap therefore sets it to true and dispatches nothing; the second sets it
        // back to false and sends the request.
        setIsArmed(!isArmed);
        if (isArmed) dispatch(podcastUnsubscription(podcastId));
      }}
    />
  );
}

function SignIn() {
  const dispatch = useAppDispatch();
  const { podcastLoginOrRegisterInfo, catalogLoginOrRegister, accountLoginAction } = useTranslations();
  // Only the button's wording depends on this; the tap dispatches the same login action in both
  // cases.
  const onWebSite = useAppSelector(signsInOnWebSite);
  return (
    <Card extraClass="card-shadow podcast-sign-in">
      <p>{podcastLoginOrRegisterInfo}</p>
      <Button
        type="FULL"
        style="BLUE"
        icon="fas fa-user"
        title={onWebSite ? accountLoginAction : catalogLoginOrRegister}
        onClick={() => dispatch(openLogin())}
      />
    </Card>
  );
}

function PodcastFacts({ podcast }: OfPodcast) {
  // A podcast without categories gets an empty list, and the whole fact is then left out, its name
  // included.
  const { Name, Author, PodcastCategories = [] } = podcast;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  return (
    <Facts>
      <Fact name={`${texts.catalogName}:`}>{Name}</Fact>
      <Fact name={`${texts.catalogAuthor}:`}>{Author}</Fact>
      {PodcastCategories.length > 0 && (
        <Fact name={getPropName('PodcastCategories', podcast, texts)}>
          {PodcastCategories.map(({ Id, Name = '', Url }, index) => (
            <CatalogBookButton
              key={Id}
              label={Name}
              index={index}
              itemLength={PodcastCategories.length}
              onClick={() => dispatch(catalogSetSelectedPodcastCategory(Id, Name, Url))}
            />
          ))}
        </Fact>
      )}
    </Facts>
  );
}

/**
 * The next page is CurrentPage + 1: a record at page 2 asks for page 3, and one that names no page
 * counts as 0 and asks for page 1.
 */
function PodcastEpisodes({ podcast: { Id, Episodes: list, CurrentPage = 0 } }: OfPodcast) {
  const dispatch = useAppDispatch();
  const hasAccount = useAppSelector(({ user }) => isSignedIn(user)); // the store tells others the newest ones only
  // While more is loading the loader takes the place of the button, so a second tap can't ask for
  // the same page again.
  const isLoadingMore = useAppSelector(({ catalog }) => catalog.loadingMore[catalogKeys.podcast(Id)]);
  if (!list?.Items.length) return null;
  return (
    <div className="podcast-list">
      <Episodes episodes={list.Items} section="CATALOG" />
      {isLoadingMore && <CatalogLoader />}
      {hasAccount && canLoadMore(list) && !isLoadingMore && (
        <CatalogLoadMore
          loadEpisodes
          onClick={() => dispatch(getPodcastEpisodes(Id, CurrentPage + 1, true))}
        />
      )}
    </div>
  );
}
