import './NothingPlaying.css';
import type { ReactNode } from 'react';

/** The player without a title in it: empty places for covers, a sentence and a way on. */
export const NothingPlaying = ({
  text,
  children,
}: {
  readonly text: string;
  readonly children: ReactNode;
}) => (
  <div className="nothing-playing">
    <div className="nothing-playing-covers" aria-hidden="true">
      <i />
      <i />
      <i />
    </div>
    <p>{text}</p>
    <div className="nothing-playing-buttons">{children}</div>
  </div>
);
