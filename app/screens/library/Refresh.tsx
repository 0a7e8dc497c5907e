import './Refresh.css';
import type { ReactNode } from 'react';
import { isRefreshShown } from '../../synchronization/queries';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { lookUp } from '../../ui/names';
import { useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { usePullToRefresh } from './usePullToRefresh';

export interface RefreshProps {
  readonly isRefreshing: boolean;
  readonly message?: string;
}

/** Lies above the list, out of sight until it is pulled down. */
export const Refresh = ({ isRefreshing, message }: RefreshProps) => (
  <div className={classNames('refresh', isRefreshing && 'refreshing', lookUp.refreshContainer)} role="status">
    <span className="refresh-arrow">
      <Icon icon="fas fa-arrow-down" />
    </span>
    {isRefreshing && (
      <span className="refresh-progress">
        <Icon icon="fas fa-rotate-right" animation="spin" />
        {message}
      </span>
    )}
  </div>
);

/** What can be pulled down to synchronize the library. */
export function PullToRefresh({ children }: { readonly children: ReactNode }) {
  const { messageSynchronizationProgress } = useTranslations();
  const isRefreshing = useAppSelector(isRefreshShown);
  const pull = usePullToRefresh(isRefreshing);
  return (
    <div className={classNames('pull', isRefreshing && 'pull-open')} {...pull}>
      <Refresh isRefreshing={isRefreshing} message={`${messageSynchronizationProgress}...`} />
      <div className="pull-content">{children}</div>
    </div>
  );
}
