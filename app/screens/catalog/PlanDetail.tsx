/*
 * Shows the detail page of either plan with one component: its text, an optional order button and
 * the store's blocks. The entry in `plans` says which part of the state to read, which title to
 * fall back on and what to request. Each exported component fixes one entry, and the page hook
 * handles loading, failure and reopening.
 */
import './PlanDetail.css';
import { fetchClubDetail, fetchPlusDetail } from '../../catalog/requests';
import { Button } from '../../ui/Button';
import { CatalogBlocks } from '../../ui/catalog/CatalogBlocks';
import { CatalogFailure, CatalogLoader } from '../../ui/catalog/states';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { openUrlInWebBrowser } from '../../web/actions';
import { useCatalogPage } from './useCatalogPage';
import { useCatalogSetHeader } from './useCatalogSetHeader';

/**
 * `as const` keeps the field and title names as literal types, so that the lookups in the catalog
 * state and in the texts are checked. A new plan needs a matching field in that state.
 */
const plans = {
  PLUS_DETAIL: {
    field: 'plusDetail',
    title: 'catalogPlusDetailTitle',
    target: 'Plus', // of banners and links that lead here
    requests: { load: () => [fetchPlusDetail()] },
  },
  CLUB_DETAIL: {
    field: 'clubDetail',
    title: 'catalogClubDetailTitle',
    target: 'Club',
    requests: { load: () => [fetchClubDetail()] },
  },
} as const;

/** What the subscription or the club offers, and the way to the store's web site, where it is ordered. */
function PlanDetail({ plan }: { readonly plan: keyof typeof plans }) {
  const { field, title, target, requests } = plans[plan];
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // Without an Action there is no order button; missing Categories count as an empty list.
  const { Name, Detail, Action, Categories = [] } = useAppSelector(({ catalog }) => catalog[field]);
  // `reopen` is for a block that leads to the page already open: on the Plus page a block of type
  // 'Plus' calls it, while one of type 'Club' does not.
  const { hasFailed, isWaiting, retry, reopen } = useCatalogPage(plan, requests);
  useCatalogSetHeader(Name || texts[title]);

  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (isWaiting) return <CatalogLoader />;
  return (
    <div className="plan">
      <Label markup padding="NONE" extraClass="plan-words">
        {Detail}
      </Label>
      {Action && (
        <Button
          type="FULL"
          style="GREEN"
          icon={Action.Icon}
          title={Action.Title}
          onClick={() => dispatch(openUrlInWebBrowser(Action.Url, false, true))}
        />
      )}
      <CatalogBlocks blocks={Categories} onOpen={(_id, type) => type === target && reopen()} />
    </div>
  );
}

/**
 * PlanDetail itself is not exported, so other modules reach a plan only through these two.
 */
export const PlusDetail = () => <PlanDetail plan="PLUS_DETAIL" />;
export const ClubDetail = () => <PlanDetail plan="CLUB_DETAIL" />;
