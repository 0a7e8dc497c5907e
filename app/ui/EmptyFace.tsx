import './EmptyFace.css';
import type { ReactNode } from 'react';

export interface EmptyFaceProps {
  readonly head?: ReactNode;
  readonly text?: string;
  readonly children?: ReactNode; // the way on
}

/** Where covers would stand. */
export const EmptyCovers = () => (
  <div className="empty-covers" aria-hidden="true">
    <i />
    <i />
    <i />
  </div>
);

/** A page without its books: empty places for covers, a sentence and a way on. */
export const EmptyFace = ({ head, text, children }: EmptyFaceProps) => (
  <div className="empty">
    <EmptyCovers />
    {head}
    {text && <p>{text}</p>}
    {children && <div className="empty-buttons">{children}</div>}
  </div>
);
