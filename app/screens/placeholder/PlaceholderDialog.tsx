import './placeholder.css';
import { Dialog } from '../../frame/Dialog';
import { useTranslations } from '../../ui/useTranslations';

/** An empty dialog for each that is still to come. */
export function PlaceholderDialog() {
  const { appName, playerListenedClose } = useTranslations();
  return (
    <Dialog title={appName} closeTitle={playerListenedClose}>
      <div className="placeholder-covers" aria-hidden="true">
        <i />
        <i />
        <i />
      </div>
    </Dialog>
  );
}
