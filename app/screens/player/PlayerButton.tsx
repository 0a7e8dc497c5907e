import './PlayerButton.css';
import type { MouseEvent } from 'react';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';

export interface PlayerButtonProps {
  readonly icon: string;
  readonly title?: string | number; // inside a secondary button's arrow, beside the icon of any other
  readonly type: 'MAIN' | 'SECONDARY' | 'SUPPORT';
  readonly label: string;
  readonly onClick?: (event: MouseEvent<HTMLButtonElement>) => void;
  readonly extraClass?: string; // "mini" for the mini player
}

/** The controls of both players. */
export const PlayerButton = ({ icon, title, type, label, onClick, extraClass }: PlayerButtonProps) => (
  <button
    type="button"
    className={classNames('player-button', `player-button-${type.toLowerCase()}`, extraClass)}
    aria-label={label}
    onClick={onClick}
  >
    <Icon icon={icon} />
    {title !== undefined && <span className="player-button-title">{title}</span>}
  </button>
);
