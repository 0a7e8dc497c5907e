import { Dialog } from '../../frame/Dialog';
import { EmptyFace } from '../../ui/EmptyFace';
import { useTranslations } from '../../ui/useTranslations';

/** An empty dialog for each that is still to come. */
export function PlaceholderDialog() {
  const { appName, playerListenedClose } = useTranslations();
  return (
    <Dialog title={appName} closeTitle={playerListenedClose}>
      <EmptyFace />
    </Dialog>
  );
}
