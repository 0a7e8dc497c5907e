/*
 * Puts together the blocks of banners and links for the home page, long lists and podcast pages.
 * They are built from targets, which say where a tap leads, with names and image addresses made to
 * suit the current view. The news blocks reuse the same pieces under ids of their own.
 */
import { absolute, say, type View } from './store.ts';
import type { Block, Target, Words } from './types.ts';

/**
 * `Url` is left out, not set to undefined, when there is none.
 */
const target = (Type: string, Id: number, name: Words, seen: View, Url?: string): Target => ({
  Id,
  Type,
  Name: say(name, seen),
  ...(Url && { Url }),
});

const banner = (Id: number, seen: View, CatalogDetail: Target) => ({
  Id,
  ImageUrl: absolute(`/media/banners/${Id}.jpg`, seen),
  CatalogDetail,
});

const crime = { de: 'Krimi', en: 'Crime' };

export const homeBanners = (seen: View): Block => ({
  Type: 'Banners',
  Id: 101,
  Interval: 5,
  Banners: [
    banner(1, seen, target('Book', 17, 'Tangwald: Dritter Ruf', seen)),
    banner(2, seen, target('Category', 1, crime, seen, '/Genre/1')),
    banner(3, seen, target('Plus', 1, 'Plus', seen)),
  ],
});

/**
 * The visible name of a link is the name of its target.
 */
const link = (to: Target) => ({ Name: to.Name, CatalogDetail: to });

export const homeLinks = (seen: View): Block => ({
  Type: 'Links',
  Id: 102,
  Links: [
    target('Genres', 1, { de: 'Alle Genres', en: 'All genres' }, seen),
    target('Series', 2, { de: 'Reihen', en: 'Series' }, seen),
    target('Tags', 3, { de: 'Für jede Stimmung', en: 'For every mood' }, seen),
    target('PodcastCategories', 4, 'Podcasts', seen),
    target('Club', 5, 'Club', seen),
  ].map(link),
});

/**
 * Same banners as at home, but with an id that `CategoryId` can refer to apart from the home
 * block.
 */
const newsBanners = (seen: View): Block => ({ ...homeBanners(seen), Id: 201 });

const newsLinks = (seen: View, more: readonly Target[]): Block => ({
  Type: 'Links',
  Id: 202,
  Links: [
    target('Serie', 2, 'Brackenfleet ermittelt', seen, '/Serie/2'),
    target('Tag', 3, { de: 'Regentag', en: 'Rainy day' }, seen, '/Tag/3'),
    ...more,
  ].map(link),
});

/** News between the titles of a long list; each page brings its own. `more`: where else its links lead. */
export function newsIn(start: number, seen: View, more: readonly Target[] = []) {
  const news = [
    { after: 3, block: newsBanners(seen) },
    { after: 60, block: newsLinks(seen, more) },
  ];
  // `start` is the number of titles before this page, and a page has 50. From 0 the block after
  // title 3 is chosen, from 50 the one after title 60, and from 100 none.
  const here = news.filter(({ after }) => after > start && after <= start + 50);
  // Both lists come from `here`, so each position refers to a block that is really included.
  return {
    Categories: here.map(({ block }) => block),
    CategoryDisplayInfo: here.map(({ after, block }) => ({ After: after, CategoryId: block.Id! })),
  };
}

/** News on the pages of two podcasts; a link of the first leads to itself. */
export function newsOfPodcast(podcastId: number, name: string, seen: View): Block | undefined {
  if (podcastId === 7) return newsLinks(seen, [target('Podcast', podcastId, name, seen)]);
  return podcastId === 8 ? newsBanners(seen) : undefined;
}
