/*
 * Turns book and podcast records into flat tile values and decides what a tile's round button
 * does. A selector made for one id finds its record, compares the parts of the state a tile
 * depends on with those of the last call, and builds a new tile only when one was replaced. Books
 * and podcasts share this caching and differ in the function that fills the tile. Because each
 * selector remembers its last position and result, it has to be kept between renders; a fresh one
 * starts with an empty memory.
 */
import type { Phone } from '../../../phone';
import { getPathUsingFileProtocol } from '../../core/paths';
import type { RootState } from '../../core/state';
import { HEARD_TO_THE_END } from '../../library/books/lengths';
import { getDownloadProgressTitle, progressRemainingShort } from '../../library/books/rowProgress';
import { getBadgeTitle, getBookState, getFirstPerson, getNameByCount } from '../../library/queries';
import type { BookRecord, PodcastRecord } from '../../library/types';
import { getPodcastPlaylist, playerCommandPause, playerCommandPlay } from '../../playback/actions';
import { episodeKey, playlistKey } from '../../playback/queries';
import type { TranslationTable } from '../../words/types';

/** What a tile's round button does; "start" for what is not in the player yet. */
export type TileControl = 'start' | 'play' | 'pause' | 'none';
/** How much of a book is on the phone. */
export type TileDownload = 'running' | 'all' | 'enough' | 'part' | 'none';

/**
 * What the tile of a book or a podcast shows, in plain values: it is drawn again only when one of them
 * differs, and never for a second of listening that none of them tells.
 */
export interface Tile {
  readonly name: string;
  readonly kind: string;
  readonly author: string;
  readonly narrator: string;
  readonly openLabel: string;
  readonly cover: string | undefined; // a renewed cover has a new address
  readonly finishedLabel: string; // empty: not finished
  readonly time: string; // bold between <b> and </b>
  readonly heard: number; // percent; 0: no bar
  readonly download: TileDownload;
  readonly downloadLabel: string;
  readonly downloaded: number; // percent of the running download
  readonly menuLabel: string; // empty: no menu
  readonly control: TileControl;
  readonly controlLabel: string;
}

type Addresses = Phone['addresses'];
/**
 * Null stands for a record that is not in the list.
 */
type Select<T> = (state: RootState) => T | null;

/** The record with this id. The list changes with each second of listening, its order hardly ever. */
export function selectRecord<T extends { readonly Id: number }>(
  listOf: (state: RootState) => readonly T[],
  id: number,
): (state: RootState) => T | undefined {
  // No element has index -1, so the first call always searches.
  let index = -1;
  return (state) => {
    const list = listOf(state);
    // The remembered position is tried first and the list searched only when another id stands
    // there. If a book moves from 4 to 0, one search finds it and later calls hit at once. An id
    // that is not found leaves -1, which yields undefined and makes the next call search again.
    if (list[index]?.Id !== id) index = list.findIndex(({ Id }) => Id === id);
    return list[index];
  };
}

/** The last answer stands until something that it was made of is replaced. */
function selectTile<T extends { readonly Id: number }>(
  listOf: (state: RootState) => readonly T[],
  id: number,
  make: (record: T, state: RootState) => Tile,
): Select<Tile> {
  const find = selectRecord(listOf, id);
  // One result per selector, so two tiles sharing a selector is not possible: the id is fixed when
  // it is made.
  let made: { readonly of: readonly unknown[]; readonly tile: Tile } | undefined;
  return (state) => {
    const record = find(state);
    if (!record) return null;
    const { settings, language, kidsMode, player } = state;
    const { playing, bookId, episodeId, fetching, podcastPlaylist } = player;
    // Parts are compared by identity. A record replaced by an equal copy still rebuilds the tile,
    // while a change to something not listed here returns the same object as before. The order
    // must be the same in each call, which holds because the list is built in this one place.
    const of = [record, settings, language, kidsMode, playing, bookId, episodeId, fetching, podcastPlaylist];
    if (!made || made.of.some((part, index) => part !== of[index])) made = { of, tile: make(record, state) };
    return made.tile;
  };
}

/**
 * A path on the phone wins over the web address. The last `||` turns an empty address into
 * undefined, so a caller sees just one form of "no cover".
 */
const coverOf = (
  { ImageLocalPath, ImageUrl }: BookRecord | PodcastRecord,
  { settings }: RootState,
  addresses: Addresses,
) => getPathUsingFileProtocol(settings, ImageLocalPath, addresses) || ImageUrl || undefined;

/**
 * Everything but "pause" gets the start wording, "none" included. The label is therefore never a
 * sign that there is a button; `control` is.
 */
const controlLabelOf = (control: TileControl, name: string, texts: TranslationTable) =>
  `${control === 'pause' ? texts.libraryStopPlayer : texts.libraryStartPlayer} ${name}`;

/**
 * The lengths must differ before the remainder counts. Otherwise an untouched book shorter than
 * the threshold, or one whose lengths are both missing and so 0, would pass as heard.
 */
export const isHeard = ({ Listened, RemainingLength = 0, TotalLength = 0 }: BookRecord): boolean =>
  Boolean(Listened) || (RemainingLength !== TotalLength && RemainingLength < HEARD_TO_THE_END);

/**
 * The order decides: a requested download shows as running even if enough to listen is already
 * there, and "part" is reached only when none of the stronger states holds.
 */
function getDownload(book: BookRecord, isComplete: boolean): TileDownload {
  if (book.DownloadRequested) return 'running';
  if (isComplete) return 'all';
  if (book.DownloadedForListen) return 'enough';
  return book.DownloadedLength ? 'part' : 'none';
}

/**
 * `satisfies` demands an entry for each download state, so a new state does not compile until it
 * has a label here.
 */
const downloadLabels = {
  none: () => '',
  all: (texts) => texts.libraryReminingEverything,
  enough: (texts) => texts.libraryDownloadedForListen,
  part: (texts) => texts.libraryDownloadedSomethingForListen,
  running: (texts, book, language) => getDownloadProgressTitle(book, texts, language),
} as const satisfies Record<
  TileDownload,
  (texts: TranslationTable, book: BookRecord, language: string) => string
>;

function getBookTile(book: BookRecord, state: RootState, addresses: Addresses): Tile {
  const { settings, kidsMode, player } = state;
  const texts = state.language.translations;
  const { Name: name = '', FileCount, ListenedLength, RemainingLength = 0, TotalLength = 0 } = book;
  // Needs the app's settings to be loaded: the `!` only quiets the type checker and does not test
  // anything.
  const can = getBookState(book, settings.app!, player.playing, player.bookId, false, null);
  // The first match wins. A book that can be resumed maps to "start", not "play", because "play"
  // is for what the player already holds.
  const control = can.canPlay ? 'play' : can.canResume ? 'start' : can.canPause ? 'pause' : 'none';
  const controlLabel = controlLabelOf(control, name, texts);
  const download = getDownload(book, can.downloaded);
  // Also keeps the division below from a total of 0. With 4500 of 6000 remaining, the bar shows
  // 100 - 75 = 25. With 5990 remaining, the result rounds to 0 and is raised to 1, since 0 would
  // mean no bar.
  const hasBar = ListenedLength && TotalLength && !isHeard(book);
  return {
    name,
    kind: getBadgeTitle(book, texts) ?? '',
    author: getFirstPerson(book.Authors),
    narrator: getFirstPerson(book.Narrators),
    openLabel: kidsMode.isActive ? controlLabel : `${texts.libraryOpenBookDetail} ${name}`,
    cover: coverOf(book, state, addresses),
    finishedLabel: book.Listened ? texts.libraryListened : '',
    time: (FileCount && progressRemainingShort(book, texts, settings.user)) || '',
    heard: hasBar ? Math.max(1, Math.round(100 - (100 * RemainingLength) / TotalLength)) : 0,
    download,
    downloadLabel: downloadLabels[download](texts, book, settings.user.language),
    downloaded: book.DownloadProgress ?? 0,
    menuLabel: can.canDisplayMenu && !kidsMode.isActive ? `${texts.libraryBookMenuOpen} ${name}` : '',
    control,
    controlLabel,
  };
}

export const selectBookTile = (bookId: number, addresses: Addresses): Select<Tile> =>
  selectTile(
    ({ library }) => library.books,
    bookId,
    (book, state) => getBookTile(book, state, addresses),
  );

/** What can be done with a podcast's list of new episodes. */
export function getPlaylistControl(
  { Id, NewEpisodeCount }: Pick<PodcastRecord, 'Id' | 'NewEpisodeCount'>,
  { player }: RootState,
): TileControl {
  const { playing, episodeData, episodeId, fetching, podcastPlaylist } = player;
  // Play and pause apply only while an episode is set and the player's playlist belongs to this
  // podcast; for any other podcast the choice is between "start" and "none".
  if (episodeId && podcastPlaylist.podcastId === Id) return playing ? 'pause' : 'play';
  const isComing =
    fetching[playlistKey({ podcastId: Id })] ||
    (episodeData.podcastId === Id && fetching[episodeKey(episodeData)]);
  // While the playlist or the current episode of this podcast is being fetched there is no button,
  // so a second tap cannot start the same fetch again. A count of 0 or undefined gives "none" too.
  return NewEpisodeCount && !isComing ? 'start' : 'none';
}

/** The button for it: how it is called, and what a tap does. */
export const playlistButtons = {
  start: { title: 'playNewPodcastEpisodes', act: (podcastId: number) => getPodcastPlaylist(podcastId) },
  play: { title: 'libraryStartPlayer', act: () => playerCommandPlay() },
  pause: { title: 'libraryStopPlayer2', act: () => playerCommandPause() },
} as const;

/** "<b>3</b> new episodes"; empty when there are none. */
export const getNewEpisodesText = (count: number | undefined, texts: TranslationTable): string =>
  count
    ? `${texts.podcastNewEpisodeCountStart}${count}${getNameByCount(count, texts, 'podcastNewEpisodeCount')}`
    : '';

/**
 * Fields that only books use get their empty values, so a tile draws no bar, menu or download mark
 * for a podcast.
 */
function getPodcastTile(podcast: PodcastRecord, state: RootState, addresses: Addresses): Tile {
  const texts = state.language.translations;
  const { Name: name = '', Author: author = '' } = podcast;
  const control = getPlaylistControl(podcast, state);
  return {
    name,
    kind: texts.libraryPodcastBadgeTitle,
    author,
    narrator: '',
    openLabel: `${texts.libraryOpenPodcastDetail} ${name}`,
    cover: coverOf(podcast, state, addresses),
    finishedLabel: '',
    time: getNewEpisodesText(podcast.NewEpisodeCount, texts),
    heard: 0,
    download: 'none',
    downloadLabel: '',
    downloaded: 0,
    menuLabel: '',
    control,
    controlLabel: controlLabelOf(control, name, texts),
  };
}

export const selectPodcastTile = (podcastId: number, addresses: Addresses): Select<Tile> =>
  selectTile(
    ({ library }) => library.podcasts,
    podcastId,
    (podcast, state) => getPodcastTile(podcast, state, addresses),
  );
