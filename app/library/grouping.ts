/*
 * Splits a sorted list into parts with headings: periods for purchase dates, bands for lengths,
 * first letters for other sort keys. `headings` picks the function that names an item's heading,
 * and `groupBooks` opens a new part whenever that heading changes. `keepGroups` then puts former
 * objects back in place of equal new ones, so that comparing by identity shows what has changed.
 */
import { librarySortType } from './constants';
import type { LibrarySortType } from './options';
import { getSortKey, purchaseKey } from './sorting';
import { LIBRARY_TYPE_BOOK, type LibraryGroup, type LibraryItem } from './types';

type Heading = Omit<LibraryGroup, 'items'>;
type GetHeading = (item: LibraryItem) => Heading;

/** Seconds below which a length belongs to a heading. */
const lengthBands: readonly (readonly [below: number, heading: Heading])[] = [
  [3600, { key: 'LESSTHAN1H', translation: 'lengthGroupLessThanHour' }],
  [2 * 3600, { key: 'LESSTHAN2H', translation: 'lengthGroupLessThanTwoHours' }],
  [5 * 3600, { key: 'LESSTHAN5H', translation: 'lengthGroupLessThanFiveHours' }],
  [10 * 3600, { key: 'LESSTHAN10H', translation: 'lengthGroupLessThanTenHours' }],
  [24 * 3600, { key: 'LESSTHAN1D', translation: 'lengthGroupLessThanDay' }],
  [Infinity, { key: 'MORETHAN1D', translation: 'lengthGroupMoreThanDay' }],
];

function lengthHeading(seconds: number): Heading {
  // Limits are exclusive and the first fit wins: 3599 falls under LESSTHAN1H, 7200 under
  // LESSTHAN5H. The fallback serves a length that is below no limit, such as NaN.
  const [, heading] = lengthBands.find(([below]) => seconds < below) ?? lengthBands.at(-1)!;
  return heading;
}

/** Local days; a week begins on Sunday. What is bought in the future counts as bought today. */
function purchaseHeadings(now: Date): GetHeading {
  const [year, month, day] = [now.getFullYear(), now.getMonth(), now.getDate()];
  // `Date` carries days below 1 into the month before, so on the first of March `day - 1` gives
  // the last day of February.
  const since = (month: number, day: number) => new Date(year, month, day).getTime();
  // The first match wins, so the order matters. On Wednesday the 3rd the week starts at 3 - 3 = 0,
  // the last day of the former month, and a purchase from that day counts as this week, not as an
  // earlier month.
  const periods: readonly (readonly [from: number, heading: Heading])[] = [
    [since(month, day), { key: 'TODAY', translation: 'dateGroupToday' }],
    [since(month, day - 1), { key: 'YESTERDAY', translation: 'dateGroupYesterday' }],
    [since(month, day - now.getDay()), { key: 'THISWEEK', translation: 'dateGroupThisWeek' }],
    [since(month, 1), { key: 'THISMONTH', translation: 'dateGroupThisMonth' }],
    [since(0, 1), { key: 'THISYEAR', translation: 'dateGroupThisYear' }],
  ];
  return (item) => {
    // The sort key is the negated time, which puts the newest first; the sign is turned back here.
    const time = -purchaseKey(item);
    const period = periods.find(([from]) => time >= from);
    if (period) return period[1];
    const title = String(new Date(time).getFullYear());
    return { key: title, title };
  };
}

function headings(type: LibrarySortType, now: Date): GetHeading {
  if (type === librarySortType.PURCHASE) return purchaseHeadings(now);
  return (item) => {
    const key = getSortKey(item, type);
    if (typeof key === 'number') return lengthHeading(key);
    // Takes a whole code point, so a character outside the basic plane is not cut in half. A key
    // without characters is listed under a space.
    const letter = String.fromCodePoint(key.codePointAt(0) ?? 32);
    return { key: letter, title: letter };
  };
}

/**
 * Works out the headings anew for each call, which suits a single item; `groupBooks` does so once
 * for its whole list.
 */
export const getGroup = (item: LibraryItem, sorting: LibrarySortType, now: Date): Heading =>
  headings(sorting, now)(item);

/** The headed parts of items that are sorted already. */
export function groupBooks(
  items: readonly LibraryItem[],
  sorting: LibrarySortType,
  now: Date,
): readonly LibraryGroup[] {
  const getHeading = headings(sorting, now);
  const groups: (Heading & { readonly items: { id: number; type: string }[] })[] = [];
  for (const item of items) {
    const heading = getHeading(item);
    // Only the last part is compared. Keys A, A, B give two parts, but A, B, A would give three,
    // two of them with the same key; hence the need for sorted items.
    let group = groups.at(-1);
    if (group?.key !== heading.key) groups.push((group = { ...heading, items: [] }));
    group.items.push({ id: item.Id, type: item.Type ?? LIBRARY_TYPE_BOOK });
  }
  return groups;
}

/**
 * Order counts too: the same items in other places are not the same.
 */
const sameItems = ({ items }: LibraryGroup, other: LibraryGroup) =>
  items.length === other.items.length &&
  items.every(({ id, type }, place) => id === other.items[place]?.id && type === other.items[place]?.type);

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
  // Hands back the former array itself if every part is the former one in its former place;
  // otherwise a new array that still holds the unchanged parts.
  return kept.length === before.length && kept.every((group, place) => group === before[place])
    ? before
    : kept;
}
