/*
 * Cuts a sorted list into parts under headings and spares what has not changed. groupBooks walks
 * the items beside their sort keys and opens a new part when the present heading no longer holds
 * the key; headingsOf says how each sorting finds its headings. The keys must come in ascending
 * order, since a length or date heading checks just its far end. keepGroups then puts former group
 * objects back where their content is the same.
 */
import { librarySortType } from '../constants';
import type { LibraryGroup } from '../types';
import type { LibrarySortType } from './options';
import type { SortKey } from './sorting';

const { NAME, AUTHOR, NARRATOR, REMAINING_LENGTH, LENGTH, PURCHASE } = librarySortType;

type Title = Omit<LibraryGroup, 'items'>;
export type ItemRef = LibraryGroup['items'][number];

/** A heading, and how far it reaches along the sorted keys. */
interface Heading {
  readonly title: Title;
  readonly holds: (key: SortKey) => boolean;
}
type FindHeading = (key: SortKey) => Heading;

const HOUR = 3600;
/**
 * The first that holds wins, so the limits must rise. They are in seconds and exclusive: 3599 is
 * LESSTHAN1H, 3600 is LESSTHAN2H.
 */
const lengthHeadings: readonly Heading[] = (
  [
    [HOUR, 'LESSTHAN1H', 'lengthGroupLessThanHour'],
    [2 * HOUR, 'LESSTHAN2H', 'lengthGroupLessThanTwoHours'],
    [5 * HOUR, 'LESSTHAN5H', 'lengthGroupLessThanFiveHours'],
    [10 * HOUR, 'LESSTHAN10H', 'lengthGroupLessThanTenHours'],
    [24 * HOUR, 'LESSTHAN1D', 'lengthGroupLessThanDay'],
  ] as const
).map(([below, key, translation]) => ({
  title: { key, translation },
  holds: (length) => Number(length) < below,
}));
/**
 * Also takes the Infinity that stands for an unknown length, as for podcasts sorted by LENGTH.
 */
const longest: Heading = {
  title: { key: 'MORETHAN1D', translation: 'lengthGroupMoreThanDay' },
  holds: () => true,
};
const lengthHeading: FindHeading = (key) => lengthHeadings.find(({ holds }) => holds(key)) ?? longest;

/** Local days; a week begins on Sunday. What is bought in the future counts as bought today. */
function purchaseHeadings(now: Date): FindHeading {
  const [year, month, day] = [now.getFullYear(), now.getMonth(), now.getDate()];
  const since = (title: Title, year: number, month: number, day: number): Heading => {
    // Keys are negative times, so "from this day on" means at most minus its midnight. A day of 0
    // or less runs back into the month before: on Friday, 2 January 2032, the week starts at day
    // -3, which is 28 December.
    const latest = -new Date(year, month, day).getTime();
    return { title, holds: (key) => Number(key) <= latest };
  };
  // The first that holds wins. A period that starts no earlier than one above it gets nothing,
  // such as THISMONTH when the week began in the month before.
  const periods = [
    since({ key: 'TODAY', translation: 'dateGroupToday' }, year, month, day),
    since({ key: 'YESTERDAY', translation: 'dateGroupYesterday' }, year, month, day - 1),
    since({ key: 'THISWEEK', translation: 'dateGroupThisWeek' }, year, month, day - now.getDay()),
    since({ key: 'THISMONTH', translation: 'dateGroupThisMonth' }, year, month, 1),
    since({ key: 'THISYEAR', translation: 'dateGroupThisYear' }, year, 0, 1),
  ];
  return (key) => {
    const period = periods.find(({ holds }) => holds(key));
    if (period) return period;
    const year = new Date(-Number(key)).getFullYear();
    return since({ key: String(year), title: String(year) }, year, 0, 1);
  };
}

function letterHeading(key: SortKey): Heading {
  // Whole code points are compared, since two rare characters can share their first UTF-16 unit.
  const code = String(key).codePointAt(0) ?? 32;
  const letter = String.fromCodePoint(code);
  return { title: { key: letter, title: letter }, holds: (other) => String(other).codePointAt(0) === code };
}

const headingsOf: Readonly<Record<LibrarySortType, (now: Date) => FindHeading>> = {
  [NAME]: () => letterHeading,
  [AUTHOR]: () => letterHeading,
  [NARRATOR]: () => letterHeading,
  [PURCHASE]: purchaseHeadings,
  [REMAINING_LENGTH]: () => lengthHeading,
  [LENGTH]: () => lengthHeading,
};

/** The headed parts of a sorted list, from its items and their keys. */
export function groupBooks(
  items: readonly ItemRef[],
  keys: readonly SortKey[],
  sorting: LibrarySortType,
  now: Date,
): readonly LibraryGroup[] {
  const find = headingsOf[sorting](now);
  const groups: LibraryGroup[] = [];
  let heading: Heading | undefined;
  let part: ItemRef[] = [];
  items.forEach((item, index) => {
    const key = keys[index]!;
    if (!heading?.holds(key)) {
      heading = find(key);
      part = [];
      // The group holds the same array that the pushes below go on filling.
      groups.push({ ...heading.title, items: part });
    }
    part.push(item);
  });
  return groups;
}

const sameItems = ({ items }: LibraryGroup, other: LibraryGroup) =>
  items.length === other.items.length &&
  items.every((item, index) => {
    const before = other.items[index]!;
    return item === before || (item.id === before.id && item.type === before.type);
  });

/** The former groups where nothing has moved, so that nothing is drawn anew. */
export function keepGroups(
  before: readonly LibraryGroup[],
  groups: readonly LibraryGroup[],
): readonly LibraryGroup[] {
  const known = new Map(before.map((group) => [group.key, group]));
  const kept = groups.map((group) => {
    const former = known.get(group.key);
    return former && former.translation === group.translation && sameItems(former, group) ? former : group;
  });
  // One changed group makes a new array, though the unchanged ones in it stay the same objects.
  return kept.length === before.length && kept.every((group, index) => group === before[index])
    ? before
    : kept;
}
