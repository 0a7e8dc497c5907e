import './Notification.css';
import type { NoticeRecord } from '../notices/types';
import { classNames } from '../ui/helpers';
import { Icon } from '../ui/icons/Icon';
import { lookUpId } from '../ui/names';
import type { TranslationTable } from '../words/types';

export interface NotificationProps extends NoticeRecord {
  readonly translations: TranslationTable;
}

/** One line about what runs, has succeeded or has failed. It takes no taps and blocks nothing. */
export function Notification(props: NotificationProps) {
  const { type, icon, animation, title, translation, invisible, translations } = props;
  const label = title || (translation && translations[translation]) || '';
  return (
    <div
      id={lookUpId.notification}
      role="alert"
      aria-live="polite"
      aria-label={label}
      className={classNames('notification', `notification-${type.toLowerCase()}`, invisible && 'not-visible')}
    >
      <span className="notification-plate">
        {icon && <Icon icon={icon} animation={animation} />}
        <span className="notification-title">{label}</span>
      </span>
    </div>
  );
}
