import './Notification.css';
import { appSettings } from '../settings/queries';
import { Button } from '../ui/Button';
import { useAppDispatch, useAppSelector } from '../ui/tools';
import { useTranslations } from '../ui/useTranslations';
import { openUrlInWebBrowser } from '../web/actions';

/** The store has a newer version of the app. */
export function UpdateAppNotification() {
  const dispatch = useAppDispatch();
  const { accountAppUpdateAvailable, accountAppUpdateButtonSmall } = useTranslations();
  const ratingUrl = useAppSelector((state) => appSettings(state).ratingUrl);
  return (
    <div
      role="alert"
      aria-live="polite"
      aria-label={accountAppUpdateAvailable}
      className="notification notification-info notification-update"
    >
      <span className="notification-plate">
        <span className="notification-title">{accountAppUpdateAvailable}</span>
        <Button
          type="SMALL"
          size="SMALL"
          style="BLUE"
          title={accountAppUpdateButtonSmall}
          onClick={() => dispatch(openUrlInWebBrowser(ratingUrl))}
        />
      </span>
    </div>
  );
}
