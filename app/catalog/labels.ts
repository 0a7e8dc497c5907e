import type { TextKey, TranslationTable } from '../words/types';
import type { CatalogBookRecord, CatalogPodcastRecord } from '../server/types';

/** An amount as it is written here, without filling zeros; free is an amount too. */
const asCurrency = (amount: number): string => (amount === 0 ? '0,00' : String(amount).replace('.', ','));

/** What a book costs, in words: empty without a price. */
export function getPrices(
  { Price }: Pick<CatalogBookRecord, 'Price'>,
  { catalogMobileOrderButton, catalogMobileOrderNowButton }: TranslationTable,
) {
  const { Amount, DiscountedAmount, Currency } = Price ?? {};
  const isDiscounted = Amount != null && DiscountedAmount != null && Amount !== DiscountedAmount;
  const asText = (amount: number | undefined) =>
    amount != null && Currency ? `${asCurrency(amount)} ${Currency}` : '';
  const toPay = asText(DiscountedAmount);
  return {
    isDiscounted,
    currentPrice:
      toPay && `${isDiscounted ? catalogMobileOrderButton : catalogMobileOrderNowButton} ${toPay}`,
    originalPrice: asText(Amount),
  };
}

/** The lists of a book's or podcast's page: the text before one entry and that before several. */
const propNames = {
  Authors: ['catalogAuthor', 'catalogAuthors'],
  Narrators: ['catalogNarrator', 'catalogNarrators'],
  Publishers: ['catalogPublisher', 'catalogPublishers'],
  Genres: ['catalogBookGenre', 'catalogBookGenres'],
  Tags: ['catalogBookTag', 'catalogBookTags'],
  Series: ['catalogBookSerie', 'catalogBookSeries'],
  Files: ['catalogFile', 'catalogFiles'],
  PodcastCategories: ['catalogPodcastCategory', 'catalogPodcastCategories'],
} as const satisfies Readonly<Record<string, readonly [one: TextKey, more: TextKey]>>;

type PropName = keyof typeof propNames;
type Lists = { readonly [Name in PropName]?: readonly unknown[] };

/** The name of such a list; empty when there is nothing in it. */
export function getPropName(
  propName: PropName,
  item: Partial<CatalogBookRecord> | Partial<CatalogPodcastRecord>,
  translations: TranslationTable,
): string {
  const count = (item as Lists)[propName]?.length;
  const [one, more] = propNames[propName];
  return count ? `${translations[count === 1 ? one : more]}:` : '';
}
