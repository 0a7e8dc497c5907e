import './Icon.css';
import { useEffect, useState } from 'react';
import { classNames } from '../helpers';
import { fetchIcons, findDrawing, isKnownIcon } from './lookup';

export interface IconProps {
  readonly icon?: string; // as "fas fa-check-circle"
  readonly animation?: 'spin' | null;
  readonly outline?: boolean; // the line of a filled drawing
  readonly isOptional?: boolean; // an unknown one takes no room
}

/** As high and of the colour as the text around it. Its control is what a screen reader names. */
export function Icon({ icon, animation, outline, isOptional }: IconProps) {
  const [, redraw] = useState(false);
  const drawing = findDrawing(icon, outline);
  const isMissing = !drawing;
  useEffect(() => {
    if (isMissing) void fetchIcons().then(() => redraw(true));
  }, [isMissing]);
  if (isOptional && !isKnownIcon(icon)) return null;
  return (
    <svg
      className={classNames('icon', drawing?.isLine && 'icon-line', animation && `icon-${animation}`)}
      viewBox="0 0 256 256"
      aria-hidden="true"
    >
      <path d={drawing?.path} />
    </svg>
  );
}
