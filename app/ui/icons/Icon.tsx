import './Icon.css';
import { useEffect, useState } from 'react';
import { drawings } from './drawings';
import { classNames } from '../helpers';
import { drawingOf } from './registry';

export const iconAnimationTypes = { ICON_SPIN: 'spin' } as const;
export type IconAnimation = (typeof iconAnimationTypes)[keyof typeof iconAnimationTypes];

/** Brings the drawings that the first picture does without. */
export async function fetchDrawings(): Promise<void> {
  Object.assign(drawings, (await import('./moreDrawings')).moreDrawings);
}

function LatePath({ drawing }: { readonly drawing: string }) {
  const [path, setPath] = useState<string>();
  useEffect(() => {
    fetchDrawings().then(
      () => setPath(drawings[drawing]),
      () => {}, // without the net the place stays empty
    );
  }, [drawing]);
  return <path d={path} />;
}

export interface IconProps {
  readonly icon?: string; // as "fas fa-check-circle"
  readonly animation?: IconAnimation | null;
  readonly outline?: boolean; // the line of a filled drawing
}

/** As high and of the colour as the text around it. Its control is what a screen reader names. */
export function Icon({ icon, animation, outline }: IconProps) {
  const drawing = drawingOf(icon);
  const shown = outline ? drawing.replace(/-fill$/, '') : drawing;
  const line = !/-(fill|bold)$/.test(shown);
  return (
    <svg
      className={classNames('icon', line && 'icon-line', animation && `icon-${animation}`)}
      viewBox="0 0 256 256"
      aria-hidden="true"
    >
      {drawings[shown] ? <path d={drawings[shown]} /> : <LatePath drawing={shown} />}
    </svg>
  );
}
