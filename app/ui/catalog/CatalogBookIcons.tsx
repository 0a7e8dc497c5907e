import './CatalogBookIcons.css';
import { hideModal } from '../../dialogs/actions';
import { navigateToSubsection } from '../../navigation/actions';
import type { CatalogBookRecord } from '../../server/types';
import { Icon } from '../icons/Icon';
import { useAppDispatch } from '../tools';
import { useTranslations } from '../useTranslations';

const offers = [
  { field: 'ForSubscription', icon: 'fas fa-coins', title: 'catalogClubDetailTitle', page: 'CLUB_DETAIL' },
  { field: 'ForPlus', icon: 'fas fa-circle-plus', title: 'catalogPlusDetailTitle', page: 'PLUS_DETAIL' },
] as const;

/** Leads to the page that explains the offer. */
function OfferMark({ icon, title, page }: (typeof offers)[number]) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  return (
    <button
      type="button"
      aria-label={texts[title]}
      onClick={() => {
        dispatch(navigateToSubsection('CATALOG', page));
        dispatch(hideModal()); // the mark may stand in one
      }}
    >
      <Icon icon={icon} />
    </button>
  );
}

function OwnedMark() {
  const { sectionLibrary } = useTranslations();
  return (
    <span className="cover-mark owned" role="img" aria-label={sectionLibrary}>
      <Icon icon="fas fa-books" />
    </span>
  );
}

export interface CatalogBookIconsProps {
  readonly book: Pick<CatalogBookRecord, 'ForSubscription' | 'ForPlus' | 'Purchased'>;
  readonly displayClubAndPlus?: boolean; // the band below the cover; its two places stay where they are
  readonly displayPurchased?: boolean;
}

/** What the store says about a book on its cover: how else it can be had, and that it is owned. */
export const CatalogBookIcons = ({ book, displayClubAndPlus, displayPurchased }: CatalogBookIconsProps) => (
  <>
    {displayClubAndPlus && (
      <div className="offer-marks">
        {offers.map((offer) =>
          book[offer.field] ? <OfferMark key={offer.page} {...offer} /> : <span key={offer.page} />,
        )}
      </div>
    )}
    {displayPurchased && book.Purchased && <OwnedMark />}
  </>
);
