/*
 * Draws a book's badges, bestseller places and awards from the one record it is given, and fetches
 * nothing itself. A place with a genre is handed to InGenre, whose button dispatches that genre as
 * the selected category; a place without one gets plain text.
 */
import { CatalogBookButton } from '../../ui/catalog/CatalogBookButton';
import { Icon } from '../../ui/icons/Icon';
import { Badge } from '../../ui/layout';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import type { CatalogBookRecord, CatalogNamedRecord } from '../../server/types';
import { catalogSetSelectedCategory } from '../../catalog/creators';

/** "bestseller in the category Crime" */
function InGenre({ genre: { Id, Name = '', Url } }: { readonly genre: CatalogNamedRecord }) {
  const dispatch = useAppDispatch();
  const { catalogBestsellerInCategory } = useTranslations();
  return (
    <>
      {catalogBestsellerInCategory}{' '}
      <CatalogBookButton
        label={Name}
        index={0}
        itemLength={1}
        onClick={() => dispatch(catalogSetSelectedCategory(Id, Name, Url, 'Category'))}
      />
    </>
  );
}

/** What sets a book apart at the store: badges, places among the bestsellers, awards. */
export function CatalogBookStatistics({ book }: { readonly book: CatalogBookRecord }) {
  // Badge and award titles serve as React keys, so they have to differ within one book. A place is
  // keyed by position and genre Id, such as "3 12", or "3 undefined" where there is no genre.
  const { Badges = [], Rankings = [], Rewards = [] } = book;
  const { catalogBestseller } = useTranslations();
  // Without this return a book with none of the three would still leave an empty box on the page.
  if (!Badges.length && !Rankings.length && !Rewards.length) return null;
  return (
    <div className="offer-statistics">
      {Badges.length > 0 && (
        <div className="offer-badges">
          {Badges.map(({ Class, Title }) => (
            <Badge key={Title} type={Class}>
              {Title}
            </Badge>
          ))}
        </div>
      )}
      {Rankings.map(({ Position, Genre }) => (
        <p key={`${Position} ${Genre?.Id}`}>
          <Icon icon="fal fa-trophy" />
          <span>
            {Position}. {Genre ? <InGenre genre={Genre} /> : catalogBestseller}
          </span>
        </p>
      ))}
      {Rewards.map(({ Title }) => (
        <p key={Title}>
          <Icon icon="fal fa-trophy-alt" />
          {Title}
        </p>
      ))}
    </div>
  );
}
