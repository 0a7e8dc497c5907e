import './CatalogBookButtons.css';
import { shallowEqual, useStore } from 'react-redux';
import { openLogin } from '../../account/actions';
import { getPrices } from '../../catalog/labels';
import { openTarget, openUrlInCatalog } from '../../catalog/pages/navigations';
import { getOffers, type Offer } from '../../catalog/buying/offers';
import { getPurchase, isAtWork } from '../../catalog/buying/queries';
import { addToWishlist, getSample, mobilePurchase, removeFromWishlist } from '../../catalog/requests';
import type { Dispatchable } from '../../core/tools';
import type { RootState } from '../../core/state';
import { libraryClearHistory, librarySetDisplayedBookId } from '../../library/actions';
import { isSignedIn } from '../../server/headers';
import type { CatalogBookRecord } from '../../server/types';
import { shareBook } from '../../sharing/actions';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { ComingButton } from '../../ui/catalog/ComingButton';
import { Icon } from '../../ui/icons/Icon';
import { Card } from '../../ui/layout';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { openUrlInWebBrowser } from '../../web/actions';
import { minutesToHours, minutesToMinutes } from '../../words/dates';
import { removeTargetAttribute } from '../../words/strings';
import { openExchangeForCredit } from '../../dialogs/creators';
import { addPlusBookToLibrary } from '../../subscription/requests';

interface OfBook {
  readonly book: CatalogBookRecord;
}

/** The store's words on a title that only subscribers get; its links lead into the catalogue. */
function Note({ book: { BlogshowInfo, BlogshowInfoUrlDetails: targets = [] } }: OfBook) {
  const dispatch = useAppDispatch();
  return (
    <div
      className="offer-note"
      onClick={({ nativeEvent }) => targets.length > 0 && openUrlInCatalog(nativeEvent, targets, dispatch)}
    >
      <Card>
        <Label markup padding="NONE">
          {removeTargetAttribute(BlogshowInfo)}
        </Label>
      </Card>
    </div>
  );
}

/** A price does not break between amount and currency. */
const keepAmount = (price: string) => price.replace(/ (?=\S+$)/, '\u00a0');

/** The price as a button. While the title is being bought it keeps its words and its place. */
function BuyButton({ book }: OfBook) {
  const { Id, Price } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const purchase = useAppSelector((state) => getPurchase(state, Id));
  const isIn = useAppSelector(({ user }) => isSignedIn(user));
  const isBusy = isAtWork(purchase, 'CARD');
  const { isDiscounted, currentPrice, originalPrice } = getPrices(book, texts);
  return (
    <Button
      type="FULL"
      style="BLUE"
      disabled={Boolean(purchase)}
      busy={isBusy}
      onClick={() => dispatch(isIn ? mobilePurchase(Id) : openLogin())}
    >
      <Icon
        icon={isBusy ? 'fas fa-circle-notch' : 'fas fa-shopping-cart'}
        animation={isBusy ? 'spin' : null}
      />
      <span>
        {Price?.DiscountedAmount === 0 ? texts.catalogGetForFree : keepAmount(currentPrice)}
        {Price?.DiscountedAmount !== 0 && isDiscounted && (
          <>
            {' '}
            <s>{originalPrice}</s>
          </>
        )}
      </span>
    </Button>
  );
}

function ExchangeButton({ book: { Id } }: OfBook) {
  const dispatch = useAppDispatch();
  const { libraryExchangeForCredit } = useTranslations();
  const purchase = useAppSelector((state) => getPurchase(state, Id));
  return (
    <Button
      icon="fas fa-coins"
      title={libraryExchangeForCredit}
      disabled={Boolean(purchase)}
      busy={isAtWork(purchase, 'CREDIT')}
      onClick={() => dispatch(openExchangeForCredit(Id))}
    />
  );
}

function LibraryButton({ book: { Id }, isFirst }: OfBook & { readonly isFirst: boolean }) {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const { catalogOpenInLibraryButton } = useTranslations();
  return (
    <Button
      type={isFirst ? 'FULL' : 'WHITE'}
      style={isFirst ? 'BLUE' : 'DARK'}
      icon="fas fa-book"
      title={catalogOpenInLibraryButton}
      onClick={() => {
        if (getState().library.history.length) dispatch(libraryClearHistory());
        dispatch(librarySetDisplayedBookId(Id));
      }}
    />
  );
}

/** Something of the store's own that belongs to the title. */
function Extra({ book: { ExtraAction = {} } }: OfBook) {
  const { Detail, Icon: icon, Title, CatalogDetail: target, Url } = ExtraAction;
  const dispatch = useAppDispatch();
  const open = () =>
    target ? openTarget(target, dispatch) : dispatch(openUrlInWebBrowser(Url, false, true));
  return (
    <div className="offer-extra">
      {Detail && (
        <Label markup padding="NONE">
          {Detail}
        </Label>
      )}
      <Button onClick={open}>
        <Icon icon={icon} isOptional />
        {Title}
      </Button>
    </div>
  );
}

type Texts = ReturnType<typeof useTranslations>;

/** "Preview 0h 12min for free" */
const getSampleTitle = ({ SampleLength }: CatalogBookRecord, texts: Texts) =>
  [
    texts.catalogSampleButtonStart,
    minutesToHours(SampleLength) + texts.timeHours,
    minutesToMinutes(SampleLength) + texts.timeMinutes,
    texts.catalogSampleButtonEnd,
  ].join(' ');

interface SmallOffer {
  readonly offer: Offer;
  readonly icon: string;
  readonly text: 'catalogAddToWishlist' | 'catalogRemoveFromWishlist' | 'catalogOpenWeb' | 'libraryShare';
  readonly open: (book: CatalogBookRecord) => Dispatchable;
}

const smallOffers: readonly SmallOffer[] = [
  {
    offer: 'ADD_TO_WISHLIST',
    icon: 'fal fa-heart',
    text: 'catalogAddToWishlist',
    open: ({ Id }) => addToWishlist(Id),
  },
  {
    offer: 'REMOVE_FROM_WISHLIST',
    icon: 'fas fa-heart',
    text: 'catalogRemoveFromWishlist',
    open: ({ Id }) => removeFromWishlist(Id),
  },
  {
    offer: 'WEB',
    icon: 'fal fa-globe',
    text: 'catalogOpenWeb',
    open: ({ WebUrl }) => openUrlInWebBrowser(WebUrl, true, true),
  },
  {
    offer: 'SHARE',
    icon: 'fas fa-paper-plane',
    text: 'libraryShare',
    open: ({ Id }) => shareBook(Id, 'CATALOG'),
  },
];

/** All ways to a title, each quieter than the one before. */
export function CatalogBookButtons({ book }: OfBook) {
  const { Id } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const offers = useAppSelector((state) => getOffers(book, state), shallowEqual);
  const has = (offer: Offer) => offers.includes(offer);
  const small = smallOffers.filter(({ offer }) => has(offer));
  return (
    <div>
      {has('NOTE') && <Note book={book} />}
      <div className="offer">
        {has('BUY') && <BuyButton book={book} />}
        {has('EXCHANGE') && <ExchangeButton book={book} />}
        {has('PLUS') && (
          <Button
            icon="fas fa-circle-plus"
            title={texts.accountPlusAddBookButton}
            onClick={() => dispatch(addPlusBookToLibrary(Id))}
          />
        )}
        {has('SAMPLE') && (
          <Button
            icon="fas fa-puzzle-piece"
            title={getSampleTitle(book, texts)}
            onClick={() => dispatch(getSample(Id))}
          />
        )}
        {has('COMING') && <ComingButton bookId={Id} isFirst={!has('BUY')} />}
        {has('LIBRARY') && <LibraryButton book={book} isFirst={!has('BUY') && !has('COMING')} />}
      </div>
      {has('EXTRA') && <Extra book={book} />}
      <div className="offer-links">
        {small.map(({ icon, text, open }) => (
          // the empty heart and the full one are one button, which keeps the focus
          <button key={icon.slice('fas '.length)} type="button" onClick={() => dispatch(open(book))}>
            <Icon icon={icon} />
            {texts[text]}
          </button>
        ))}
      </div>
    </div>
  );
}
