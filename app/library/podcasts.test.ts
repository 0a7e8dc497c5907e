/*
 * Runs the whole app against a test shop whose answers can be held back or dropped, to check
 * podcast state when requests overlap. The tests share a pattern: hold an answer, act meanwhile,
 * release it, wait until all is settled, then compare the library or the catalog page. Some end
 * with a restart while the shop is cut off, which shows what the phone itself has kept.
 */
import { expect, test } from 'vitest';
import { catalogKeys } from '../catalog/pages/keys';
import { openPage } from '../catalog/pages/opening';
import { fetchPodcast, podcastSubscription } from '../catalog/requests';
import { catalogSliceFromHistory, catalogSetSelectedPodcast } from '../catalog/creators';
import { getPodcastPlaylist } from '../playback/actions';
import { playerSetEpisodeData } from '../playback/creators';
import { getEpisodePlayUrl } from '../playback/requests';
import type { EpisodeRecord } from '../server/types';
import { synchronize } from '../synchronization/actions';
import { isNewsComing } from '../synchronization/queries';
import { openSignedIn, until } from '../testing/downloads';
import type { OpenApp } from '../testing/openApp';
import { getPodcastEpisodes } from './actions';
import { podcastUnsubscription } from './requests';

const inLibrary = ({ state }: OpenApp) => state.library.podcasts.map(({ Id }) => Id).sort((a, b) => a - b);
/**
 * Waits for both: no news still coming to the app and nothing waiting in the shop.
 */
const settled = (app: OpenApp) => until(app, () => !isNewsComing(app.state) && !app.shop.waiting);

/** From now on the store cannot be reached. */
const cutOff = ({ shop }: OpenApp) => shop.rule('*', { apply: false, drop: true, times: 0 });

const openInCatalog = (app: OpenApp, id: number) =>
  app.do(catalogSetSelectedPodcast(id, 'A podcast'), openPage('PODCAST_DETAIL', [fetchPodcast(id)]));

test('a podcast subscribed to or left while the library is synchronized is there or gone afterwards, and after a restart', async () => {
  const app = await openSignedIn();
  await openInCatalog(app, 9);
  // The rule must be set before synchronize is called, so that this answer is the one held.
  const answer = await app.shop.rule('/Synchronization', { hold: true });
  await app.do(synchronize());
  await app.do(podcastSubscription(9), podcastUnsubscription(12));
  // Podcast 12 leaves at once, but 9 is not in the library until the held answer is out.
  expect(inLibrary(app)).toEqual([7, 8]);
  expect(isNewsComing(app.state)).toBe(true);
  await answer();
  await settled(app);
  // The late synchronization has not brought 12 back.
  expect(inLibrary(app)).toEqual([7, 8, 9]);

  // The unsubscription must be through before the shop is cut off; the restart then has only the
  // phone's own data to show 7 and 9.
  await app.do(podcastUnsubscription(8));
  await cutOff(app);
  expect(inLibrary(await app.restart())).toEqual([7, 9]);
});

test('one podcast stands in two lists: a page that comes a second time leaves the newest where they are', async () => {
  const app = await openSignedIn();
  // For each list: its first Id, its length and its number of distinct Ids. Equal last two numbers
  // mean that no episode stands twice.
  const inBoth = () => {
    const { library, catalog } = app.state;
    const held = library.podcasts.find(({ Id }) => Id === 7)!;
    return [held.Episodes ?? [], catalog.selectedPodcast.Episodes?.Items ?? []].map((list) => [
      list[0]?.Id,
      list.length,
      new Set(list.map(({ Id }) => Id)).size,
    ]);
  };
  await app.do(getPodcastEpisodes(7, 1)); // nothing that it could follow on
  expect(inBoth()[0]).toEqual([undefined, 0, 0]);
  await app.do(getPodcastEpisodes(7));
  await app.do(getPodcastEpisodes(7, 1));
  await openInCatalog(app, 7);
  // The library already has page 1 here, while the catalog page was just opened. Both must end
  // with 100 episodes, the library without doubles.
  await app.do(getPodcastEpisodes(7, 1, true));
  expect(inBoth()).toEqual([
    [7120, 100, 100],
    [7120, 100, 100],
  ]);
  // Page 2 brings 20 more to each list: 100 + 20 = 120.
  await app.do(getPodcastEpisodes(7, 2));
  expect(inBoth()).toEqual([
    [7120, 120, 120],
    [7120, 120, 120],
  ]);
  // Opening the page again starts the catalog's list afresh, so page 1 takes it to 100 only. The
  // library keeps its 120 and isn't cut back to the page that came again.
  await openInCatalog(app, 7);
  await app.do(getPodcastEpisodes(7, 1, true));
  expect(inBoth()).toEqual([
    [7120, 120, 120],
    [7120, 100, 100],
  ]);
});

test('what is new about a podcast reaches its page, also when another one has been opened meanwhile', async () => {
  const app = await openSignedIn();
  await openInCatalog(app, 9);
  // Holding this answer keeps the subscription to 9 under way while the pages change.
  const answer = await app.shop.rule('/Podcast/9', { hold: true });
  await app.do(podcastSubscription(9));
  await openInCatalog(app, 2119);
  await app.do(catalogSliceFromHistory());
  // The subscription is still marked as being fetched after leaving the page and returning through
  // the history.
  expect(app.state.catalog.fetching).toEqual({ [catalogKeys.subscription(9)]: true });
  await openInCatalog(app, 2119);
  await answer();
  await settled(app);
  // The answer about 9 arrives while 2119 is open and must not mark that one as subscribed.
  expect(app.state.catalog.selectedPodcast).toMatchObject({ Id: 2119, Subscribed: false });

  await app.do(playerSetEpisodeData(9, 'Gazette', '', 9048, 'Moos', '', 600), getEpisodePlayUrl(9048, 9));
  await app.do(catalogSliceFromHistory());
  const { Subscribed, NewEpisodeCount, Episodes } = app.state.catalog.selectedPodcast;
  const isHeard = ({ Listened }: EpisodeRecord) => Boolean(Listened);
  // The page from the history has caught up: subscribed, two new episodes left, and the first one
  // heard at index 2, the third in the list.
  expect([Subscribed, NewEpisodeCount, Episodes?.Items.findIndex(isHeard)]).toEqual([true, 2, 2]);

  await openInCatalog(app, 12);
  await app.do(playerSetEpisodeData(12, 'Moos', '', 12002, 'Zwei', '', 600), getEpisodePlayUrl(12002, 12));
  // Beginning an episode also lowers the count in the library, not just on the open page.
  expect(app.state.library.podcasts.find(({ Id }) => Id === 12)?.NewEpisodeCount).toBe(1);
});

test('an episode that has begun is no longer new, whatever the store was asked before', async () => {
  const app = await openSignedIn();
  await settled(app);
  // Both requests go out before the episode begins and are answered after it, so either could
  // bring back an older count or Listened value.
  const answers = [
    await app.shop.rule('/Synchronization', { hold: true }),
    await app.shop.rule('/PodcastEpisodes/12', { hold: true }),
  ];
  await app.do(synchronize(), getPodcastEpisodes(12));
  await app.do(playerSetEpisodeData(12, 'Moos', '', 12003, 'Brief', '', 600), getEpisodePlayUrl(12003, 12));
  for (const answer of answers) await answer();
  await settled(app);
  const { NewEpisodeCount, Episodes } = app.state.library.podcasts.find(({ Id }) => Id === 12)!;
  // Both late answers are in, yet the count stays 0 and the first of the three episodes stays
  // heard.
  expect([NewEpisodeCount, Episodes?.map(({ Listened }) => Listened)]).toEqual([0, [true, false, false]]);

  await app.advance(5000); // covers that come are saved too
  await app.do(getPodcastPlaylist(7));
  await cutOff(app);
  const { library } = (await app.restart()).state;
  // With the shop out of reach, the 0 for podcast 7 must come from what was saved before the
  // restart.
  expect(library.podcasts.find(({ Id }) => Id === 7)?.NewEpisodeCount).toBe(0);
});
