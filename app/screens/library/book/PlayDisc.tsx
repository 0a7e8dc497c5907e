import './PlayDisc.css';
import { Icon } from '../../../ui/icons/Icon';

export interface PlayDiscProps {
  readonly isPlaying: boolean;
  readonly label: string;
  readonly onClick: () => void;
}

/** The one large control of a title page in the library. */
export const PlayDisc = ({ isPlaying, label, onClick }: PlayDiscProps) => (
  <button type="button" className="book-play" aria-label={label} onClick={onClick}>
    <Icon icon={isPlaying ? 'fas fa-pause' : 'fas fa-play'} />
  </button>
);
