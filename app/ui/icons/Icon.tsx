import './Icon.css';
import { drawings } from './drawings';
import { classNames } from '../helpers';
import { drawingOf } from './registry';

export const iconAnimationTypes = { ICON_SPIN: 'spin' } as const;
export type IconAnimation = (typeof iconAnimationTypes)[keyof typeof iconAnimationTypes];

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
      <path d={drawings[shown]} />
    </svg>
  );
}
