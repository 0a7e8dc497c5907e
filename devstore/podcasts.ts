/*
 * Answers the app's requests about podcasts: the overview, categories, single podcasts with their
 * episodes, subscriptions, the playlist and playing. A handler takes its view of the store and the
 * account from the request, looks up the stored podcast and turns it into cards and episodes with
 * the mappers at the top, which the search uses too. What an account has heard stands in
 * account.episodes, by episode id. The two play routes write that map, and the Listened marks,
 * last positions and counts of new episodes are worked out from it on each request.
 */
import { Hono } from 'hono';
import { z } from 'zod';

import { id } from './forms.ts';
import { newsIn, newsOfPodcast } from './home.ts';
import { page, pageStart } from './paging.ts';
import type { Podcast, Shelf, StoredEpisode } from './state.ts';
import { absolute, iso, read, refuse, say, signedIn, view, type Ctx, type Env, type View } from './store.ts';
import type { Episode, LibraryPodcast, PodcastCard, When } from './types.ts';

const coverOf = (podcast: Podcast, seen: View) => absolute(`/media/podcast-covers/${podcast.Id}.jpg`, seen);

export const podcastCard = (podcast: Podcast, seen: View): PodcastCard => ({
  Id: podcast.Id,
  Name: podcast.Name,
  Author: podcast.Author,
  ImageUrl: coverOf(podcast, seen),
});

/** The episodes before the newest one that was heard or started. */
function newEpisodes(podcast: Podcast, { account }: View): StoredEpisode[] {
  // Without an account nothing can have been heard, so nothing counts as new either.
  if (!account) return [];
  // This relies on the episodes being stored newest first. Of episodes 9, 8, 7 and 6 with only 7
  // heard, 9 and 8 are new; 6 is not, although it was never played. If none was heard, all are
  // new.
  const heard = podcast.episodes.findIndex((episode) => account.episodes.has(episode.id));
  return heard < 0 ? podcast.episodes : podcast.episodes.slice(0, heard);
}

export function toEpisode(podcast: Podcast, episode: StoredEpisode, seen: View): Episode {
  // An empty record already makes the episode Listened; LastPosition is added only once a position
  // was saved. The test is against undefined so that a saved 0 is still sent.
  const heard = seen.account?.episodes.get(episode.id);
  return {
    Id: episode.id,
    Name: episode.name,
    Info: episode.info,
    Published: iso(episode.published),
    ImageUrl: coverOf(podcast, seen),
    Duration: episode.duration,
    PodcastId: podcast.Id,
    Podcast: podcast.Name,
    Author: podcast.Author,
    Listened: !!heard,
    ...(heard?.position !== undefined && { LastPosition: heard.position }),
  };
}

/**
 * The id must belong to a stored podcast, as it is not checked here. Without a date in since,
 * PurchaseDate is left out of the reply altogether.
 */
export function libraryPodcast(podcastId: number, since: When | undefined, seen: View): LibraryPodcast {
  const podcast = seen.state.podcasts[podcastId]!;
  return {
    ...podcastCard(podcast, seen),
    ...(since && { PurchaseDate: since }),
    ...(podcast.Info && { Info: podcast.Info }),
    NewEpisodeCount: newEpisodes(podcast, seen).length,
  };
}

const episodePage = (podcast: Podcast, start: number, seen: View) =>
  page(podcast.episodes, start, (episode) => toEpisode(podcast, episode, seen));

const categoryUrl = ({ id }: Shelf) => `/PodcastCategory/${id}`;

const sorts: Record<string, (a: Podcast, b: Podcast) => number> = {
  listenCount: (a, b) => b.popularity - a.popularity,
  name: (a, b) => a.Name.localeCompare(b.Name, 'de'),
  // The first episode stands for the newest. A podcast without episodes counts as 0 and so goes
  // behind those that have some.
  episodeDate: (a, b) => (b.episodes[0]?.published ?? 0) - (a.episodes[0]?.published ?? 0),
  episodeCount: (a, b) => b.episodes.length - a.episodes.length,
  rating: (a, b) => b.rating - a.rating,
};
/**
 * Sorts the given array in place, so callers must pass one of their own; inCategory builds a new
 * one each time. A missing or unknown order means listenCount. Equal podcasts go by id, which
 * keeps their order the same from one page to the next.
 */
const sorted = (podcasts: Podcast[], by = 'listenCount') =>
  podcasts.sort((a, b) => (sorts[by] ?? sorts.listenCount!)(a, b) || a.Id - b.Id);

/**
 * The shelf's field is called books, but for a podcast category it holds podcast ids.
 */
const inCategory = ({ books: ids }: Shelf, { state }: View) =>
  ids.map((podcastId) => state.podcasts[podcastId]!);

/**
 * Throws instead of returning undefined, so handlers can use the result without a check of their
 * own.
 */
function wantedPodcast(c: Ctx): Podcast {
  const podcast = c.env.store.state.podcasts[Number(c.req.param('id'))];
  if (!podcast) throw refuse(404, 'There is no such podcast.');
  return podcast;
}
/**
 * Lets only digits through, so Number on the parameter cannot give NaN.
 */
const wantedId = '/:id{\\d+}';

/**
 * Episodes are addressed without their podcast, so all podcasts are searched and the first hit
 * counts. Episode ids therefore have to be unique across podcasts.
 */
function findEpisode({ state }: View, episodeId: number) {
  for (const podcast of Object.values(state.podcasts)) {
    const episode = podcast.episodes.find((one) => one.id === episodeId);
    if (episode) return { podcast, episode };
  }
  throw refuse(404, 'There is no such episode.');
}

export const podcasts = new Hono<Env>()
  .get('/Podcasts', (c) => {
    const seen = view(c);
    const categories = seen.state.podcastCategories;
    // The same categories go out twice: once with their twelve most heard podcasts, once as bare
    // links.
    return c.json({
      Name: 'Podcasts',
      MainCategories: categories.map((category) => ({
        Type: 'Podcasts',
        Id: category.id,
        Name: say(category.name, seen),
        Url: categoryUrl(category),
        Podcasts: sorted(inCategory(category, seen))
          .slice(0, 12)
          .map((podcast) => podcastCard(podcast, seen)),
      })),
      Categories: categories.map((category) => ({
        Id: category.id,
        Name: say(category.name, seen),
        Url: categoryUrl(category),
        Type: 'PodcastCategory',
      })),
    });
  })

  .get(`/PagedPodcastCategory${wantedId}`, (c) => {
    const seen = view(c);
    const category = seen.state.podcastCategories.find((one) => one.id === Number(c.req.param('id')));
    if (!category) throw refuse(404, 'There is no such category.');
    const found = sorted(inCategory(category, seen), c.req.query('sortby'));
    const start = pageStart(c);
    const itself = {
      Id: category.id,
      Type: 'PodcastCategory',
      Name: say(category.name, seen),
      Url: categoryUrl(category),
    };
    return c.json({
      ...itself,
      Podcasts: page(found, start, (podcast) => podcastCard(podcast, seen)),
      ...newsIn(start, seen, [itself]),
    });
  })

  .get(`/PagedPodcast${wantedId}`, (c) => {
    const seen = view(c);
    const podcast = wantedPodcast(c);
    const categories = seen.state.podcastCategories.filter(({ books: ids }) => ids.includes(podcast.Id));
    const news = newsOfPodcast(podcast.Id, podcast.Name, seen);
    // A visitor without an account gets Subscribed false and a count of 0. The first page of
    // episodes comes along here; the later ones are fetched from PodcastEpisodes.
    return c.json({
      ...podcastCard(podcast, seen),
      Type: 'Podcast',
      Url: absolute(`/${seen.language}/Podcast/${podcast.Id}`, seen),
      ...(podcast.Info && { Info: podcast.Info }),
      Subscribed: seen.account?.podcasts.has(podcast.Id) ?? false,
      NewEpisodeCount: newEpisodes(podcast, seen).length,
      PodcastCategories: categories.map((category) => ({
        Id: category.id,
        Name: say(category.name, seen),
        Url: categoryUrl(category),
      })),
      ...(news && { Category: news }),
      Episodes: episodePage(podcast, 0, seen),
    });
  })

  .get(`/PodcastEpisodes${wantedId}`, (c) => {
    // Called for its check alone; the account comes in again through the view.
    signedIn(c);
    const seen = view(c);
    const podcast = wantedPodcast(c);
    // Pages count from 0 and hold 50 episodes, so page 2 starts at index 100.
    const start = Number(c.req.query('page') ?? 0) * 50;
    return c.json({
      Id: podcast.Id,
      Episodes: episodePage(podcast, start, seen),
      NewEpisodeCount: newEpisodes(podcast, seen).length,
    });
  })

  .post(`/Podcast${wantedId}`, (c) => {
    const account = signedIn(c);
    const { Id } = wantedPodcast(c);
    // Anything but add=true ends the subscription. Adding a podcast a second time leaves the entry
    // alone, so the date of the first time stays.
    if (c.req.query('add') !== 'true') account.podcasts.delete(Id);
    else if (!account.podcasts.has(Id)) account.podcasts.set(Id, iso(c.env.store.now()));
    return c.json({ Id, Subscribed: account.podcasts.has(Id) });
  })

  .get('/PodcastPlaylist/:id{\\d+}?', (c) => {
    const account = signedIn(c);
    const seen = view(c);
    // With an id the playlist covers that one podcast, subscribed or not; without one it covers
    // all subscriptions.
    const wanted = c.req.param('id')
      ? [wantedPodcast(c)]
      : [...account.podcasts.keys()].map((podcastId) => seen.state.podcasts[podcastId]!);
    const fresh = wanted.flatMap((podcast) =>
      newEpisodes(podcast, seen).map((episode) => toEpisode(podcast, episode, seen)),
    );
    // Mixes the podcasts by date, newest first. Published is text here, so this needs iso to give
    // strings that sort as text in the order of time.
    return c.json({ Episodes: fresh.sort((a, b) => b.Published.localeCompare(a.Published)) });
  })

  .get('/PodcastPlay/:id{\\d+}', (c) => {
    const seen = view(c);
    const { episode } = findEpisode(seen, Number(c.req.param('id')));
    const heard = seen.account?.episodes;
    // Starting an episode marks it as heard. An existing entry is left as it is, since an empty
    // one would wipe the saved position.
    if (heard && !heard.has(episode.id)) heard.set(episode.id, {});
    return c.json({ PlayUrl: absolute(`/media/streams/episode-${episode.id}.mp3`, seen) });
  })

  .post('/PodcastPlayer', async (c) => {
    const account = signedIn(c);
    const { episodeId, position } = await read(
      c,
      z.object({ episodeId: id, position: z.number().int().min(0) }),
    );
    // Only for its 404, so that no position is stored for an episode that does not exist.
    findEpisode(view(c), episodeId);
    account.episodes.set(episodeId, { position });
    return c.json({});
  });
