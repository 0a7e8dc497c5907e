import './PlayDisc.css';
import { Icon } from '../../../ui/icons/Icon';

export interface PlayDiscProps {
  readonly isPlaying: boolean;
  readonly label: string;
  readonly busy?: boolean; // what it is to play is on its way
  readonly onClick: () => void;
}

/** The one large control of a title page in the library. */
export const PlayDisc = ({ isPlaying, label, busy, onClick }: PlayDiscProps) => (
  <button
    type="button"
    className="book-play"
    aria-label={label}
    aria-busy={busy || undefined}
    aria-disabled={busy || undefined}
    onClick={() => !busy && onClick()}
  >
    {busy ? (
      <Icon icon="fas fa-circle-notch" animation="spin" />
    ) : (
      <Icon icon={isPlaying ? 'fas fa-pause' : 'fas fa-play'} />
    )}
  </button>
);
