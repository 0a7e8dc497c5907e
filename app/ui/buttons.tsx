import './buttons.css';
import type { KeyboardEvent, ReactNode, Ref } from 'react';
import { classNames } from './helpers';

/** Makes an element with other things inside one button, for taps and for the keyboard. */
export const asButton = (onClick: (() => void) | undefined, label: string | undefined) => ({
  role: 'button',
  tabIndex: 0,
  'aria-label': label,
  onClick: () => onClick?.(),
  onKeyDown(event: KeyboardEvent) {
    if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    if (!event.repeat) onClick?.();
  },
});

export interface ImageButtonProps {
  readonly src?: string; // none, or one that cannot be loaded: an empty place
  readonly name?: string; // stands in the empty place
  readonly onClick?: () => void;
  readonly label: string;
  readonly className?: string;
  readonly reference?: Ref<HTMLImageElement>;
}

export const ImageButton = ({ src, name, onClick, label, className, reference }: ImageButtonProps) => (
  <button
    type="button"
    className={classNames('image-button', className)}
    aria-label={label}
    onClick={() => onClick?.()}
  >
    <img
      ref={reference}
      src={src}
      alt=""
      onLoad={({ currentTarget }) => currentTarget.classList.remove('missing')}
      onError={({ currentTarget }) => currentTarget.classList.add('missing')}
    />
    {name && <span className="image-name">{name}</span>}
  </button>
);

export interface ContainerButtonProps {
  readonly className?: string; // "press-grey" and "press-blue" colour it while it is pressed
  readonly onClick?: () => void;
  readonly label?: string;
  readonly children?: ReactNode;
}

export const ContainerButton = ({ className, onClick, label, children }: ContainerButtonProps) => (
  <div className={classNames('container-button', className)} {...asButton(onClick, label)}>
    {children}
  </div>
);

/** Marks what is not selected in a list; the row around it usually takes the tap. */
export const SelectButton = ({
  label,
  onClick,
}: {
  readonly label: string;
  readonly onClick?: () => void;
}) => <button type="button" className="select-button" aria-label={label} onClick={() => onClick?.()} />;

export const progressBarSize = {
  CIRCULAR_PROGRESS_SIZE_SMALL: '10.39',
  CIRCULAR_PROGRESS_SIZE_REGULAR: '24',
} as const;

const STROKE = 2;

export interface CircularProgressProps {
  readonly progress: number; // percent
  readonly small?: boolean;
  readonly onClick?: () => void;
  readonly title?: string;
  readonly extraClass?: string;
}

/** A ring that fills clockwise. */
export function CircularProgress({ progress, small, onClick, title, extraClass }: CircularProgressProps) {
  const size = Number(
    small ? progressBarSize.CIRCULAR_PROGRESS_SIZE_SMALL : progressBarSize.CIRCULAR_PROGRESS_SIZE_REGULAR,
  );
  const circle = { cx: size / 2, cy: size / 2, r: (size - STROKE) / 2 };
  const length = 2 * Math.PI * circle.r;
  return (
    <span
      {...asButton(onClick, title)}
      role="progressbar"
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(progress)}
      className={classNames('ring', small && 'ring-small', extraClass)}
    >
      <svg viewBox={`0 0 ${size} ${size}`} aria-hidden="true">
        <circle {...circle} />
        <circle
          {...circle}
          strokeDasharray={`${length} ${length}`}
          strokeDashoffset={length - (progress / 100) * length}
        />
        {!small && <rect x={size * 0.375} y={size * 0.375} width={size / 4} height={size / 4} rx="1" />}
      </svg>
    </span>
  );
}
