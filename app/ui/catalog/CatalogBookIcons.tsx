import './CatalogBookIcons.css';
import type { CatalogBookRecord } from '../../catalog/types';
import { navigateToSubsection } from '../../navigation/actions';
import { Icon } from '../icons/Icon';
import { useAppDispatch } from '../tools';
import { useTranslations } from '../useTranslations';

export interface CatalogBookIconsProps {
  readonly book: Pick<CatalogBookRecord, 'ForSubscription' | 'ForPlus' | 'Purchased'>;
  readonly displayClubAndPlus?: boolean; // the band below the cover; its two places stay where they are
  readonly displayPurchased?: boolean;
}

/** What the store says about a book on its cover: how else it can be had, and that it is owned. */
export function CatalogBookIcons({ book, displayClubAndPlus, displayPurchased }: CatalogBookIconsProps) {
  const dispatch = useAppDispatch();
  const { catalogClubDetailTitle, catalogPlusDetailTitle, sectionLibrary } = useTranslations();
  const places = [
    {
      isOffered: book.ForSubscription,
      icon: 'fas fa-coins',
      title: catalogClubDetailTitle,
      page: 'CLUB_DETAIL',
    },
    {
      isOffered: book.ForPlus,
      icon: 'fas fa-circle-plus',
      title: catalogPlusDetailTitle,
      page: 'PLUS_DETAIL',
    },
  ] as const;
  return (
    <>
      {displayClubAndPlus && (
        <div className="book-marks">
          {places.map(({ isOffered, icon, title, page }) =>
            isOffered ? (
              <button
                key={page}
                type="button"
                aria-label={title}
                onClick={() => dispatch(navigateToSubsection('CATALOG', page))}
              >
                <Icon icon={icon} />
              </button>
            ) : (
              <span key={page} />
            ),
          )}
        </div>
      )}
      {displayPurchased && book.Purchased && (
        <span className="book-owned" role="img" aria-label={sectionLibrary}>
          <Icon icon="fas fa-books" />
        </span>
      )}
    </>
  );
}
