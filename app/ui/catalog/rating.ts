import type { RatingKind } from '../../catalog/types';
import type { TextKey, TranslationTable } from '../../words/types';
import type { CatalogBookRecord } from '../../server/types';

export const STAR_COUNT = 5;

/** What one kind of rating shows. */
export interface RatingRecord {
  readonly type: RatingKind;
  readonly rate?: number | null; // stars, an average has a fraction; none or 0: not rated
  readonly title?: string;
  readonly hint?: string; // the question
  readonly propName?: string; // the field that the rate comes from; with "Count" behind it that of the votes
}

/** A book's one average, for lists. */
export const getSingleRate = (
  { Rating, RatingCount }: Pick<CatalogBookRecord, 'Rating' | 'RatingCount'>,
  { catalogRatingOverall }: TranslationTable,
): readonly RatingRecord[] => [
  { type: 'overall', rate: RatingCount ? Rating : undefined, title: catalogRatingOverall },
];

type Fields<Name extends string> = readonly [overall: Name, performance: Name, story: Name];

// where a book or a review has the stars of each kind
export const totalRatings = ['TotalOverallRating', 'TotalPerformanceRating', 'TotalStoryRating'] as const;
export const userRatings = ['UserOverallRating', 'UserPerformanceRating', 'UserStoryRating'] as const;
export const reviewRatings = ['Overall', 'Performance', 'Story'] as const;

/** All kinds of rating with what the record holds of each. */
export function getRatings<Name extends string>(
  [overall, performance, story]: Fields<Name>,
  record: { readonly [Field in Name]?: number | null },
  texts: TranslationTable,
): readonly RatingRecord[] {
  return [
    {
      type: 'overall',
      rate: record[overall],
      title: texts.catalogRatingOverall,
      hint: texts.catalogRatingOverallHint,
      propName: overall,
    },
    {
      type: 'performance',
      rate: record[performance],
      title: texts.catalogRatingPerformance,
      hint: texts.catalogRatingPerformanceHint,
      propName: performance,
    },
    {
      type: 'story',
      rate: record[story],
      title: texts.catalogRatingStory,
      hint: texts.catalogRatingStoryHint,
      propName: story,
    },
  ];
}

const ratedStart: Readonly<Record<RatingKind, TextKey>> = {
  overall: 'catalogRatedOverallStart',
  performance: 'catalogRatedPerformanceStart',
  story: 'catalogRatedStoryStart',
};

/** "… 4 stars": some languages have a word of its own for a few. */
export function countStars(start: string | undefined, count: number, texts: TranslationTable): string {
  const { catalogRateStarsOne, catalogRateStarsFew, catalogRateStarsMany } = texts;
  const few = [2, 3, 4].includes(count) ? catalogRateStarsFew : catalogRateStarsMany;
  return `${start} ${count} ${count === 1 ? catalogRateStarsOne : few}`;
}

export const getRatingLabel = ({ type, rate }: RatingRecord, texts: TranslationTable): string | undefined =>
  rate ? countStars(texts[ratedStart[type]], rate, texts) : texts.catalogNotRated;

const voteTexts: Readonly<Record<RatingKind, { readonly [What in 'give' | 'own' | 'change']: TextKey }>> = {
  overall: {
    give: 'catalogRateOverall',
    own: 'catalogRatedSingleOverall',
    change: 'catalogRatedOverallEnd',
  },
  performance: {
    give: 'catalogRatePerformance',
    own: 'catalogRatedSinglePerformance',
    change: 'catalogRatedPerformanceEnd',
  },
  story: {
    give: 'catalogRateStory',
    own: 'catalogRatedSingleStory',
    change: 'catalogRatedStoryEnd',
  },
};

/** What a tap on this star does, and what it would replace. */
export function getVoteLabel({ type, rate }: RatingRecord, star: number, texts: TranslationTable): string {
  const { give, own, change } = voteTexts[type];
  return rate
    ? `${countStars(texts[own], rate, texts)}. ${countStars(texts[change], star, texts)}.`
    : `${countStars(texts[give], star, texts)}: ${texts.catalogNotRated}`;
}

/** The star that holds the fraction of an average. */
export function getHalfRateClass(rate: number): string {
  const fraction = Math.round((rate % 1) * 100) / 100;
  if (fraction < 0.25) return 'fal fa-star';
  return fraction < 0.75 ? 'fas fa-star-half-alt' : 'fas fa-star';
}

/** The icon of a star, counted from 1, that is only read. */
export function getStarIcon(star: number, rate: number): string {
  if (star <= rate) return 'fas fa-star';
  return star === Math.ceil(rate) ? getHalfRateClass(rate) : 'fal fa-star';
}
