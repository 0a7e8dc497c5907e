import './RangeSlider.css';
import { useEffect, useRef, useState, type CSSProperties, type PointerEvent } from 'react';
import { classNames } from './helpers';

export interface RangeSliderProps {
  readonly min: number;
  readonly max: number;
  readonly step?: number; // of the finger
  readonly keyStep?: number; // of the arrow keys; none: as the finger
  readonly value: number;
  readonly label: string;
  readonly valueText?: string; // read out in place of the number
  readonly marks?: Readonly<Record<number, string>>; // below it, by their value
  readonly onPress?: (value: number) => void;
  readonly onChange: (value: number) => void;
  readonly onRelease?: (value: number) => void; // a touch that the phone takes away counts too
}

/** A touch so near to the handle takes hold of it; everywhere else the handle comes to the finger. */
const GRIP = 12; // px

/** A line with a handle. The finger moves it here, the keyboard and screen readers the field behind it. */
export function RangeSlider(props: RangeSliderProps) {
  const { min, max, step = 1, keyStep = step, value, label, valueText, marks } = props;
  const field = useRef<HTMLInputElement>(null);
  const held = useRef<{ value: number; readonly offset: number; readonly finger: number }>(null);
  const [isHeld, setIsHeld] = useState(false);
  const range = max - min;
  const shareOf = (value: number) => (range ? Math.min(1, Math.max(0, (value - min) / range)) : 0);

  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });
  useEffect(() => {
    const letGo = ({ target }: Event) =>
      latest.current.onRelease?.(Number((target as HTMLInputElement).value));
    const { current: keys } = field;
    keys?.addEventListener('change', letGo);
    return () => keys?.removeEventListener('change', letGo);
  }, []);

  function valueAt({ clientX, currentTarget }: PointerEvent, offset: number): number {
    const { left, width } = currentTarget.getBoundingClientRect();
    const share = Math.min(1, Math.max(0, (clientX - offset - left) / width));
    return min + Math.round((share * range) / step) * step;
  }
  function press(event: PointerEvent<HTMLElement>) {
    // the first finger on the screen takes over from one whose end the phone has not told
    if (event.button || (held.current && !event.isPrimary)) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    const { left, width } = event.currentTarget.getBoundingClientRect();
    const distance = event.clientX - left - shareOf(value) * width;
    const isHandle = Math.abs(distance) <= GRIP;
    const pressed = isHandle ? value : valueAt(event, 0);
    held.current = { value: pressed, offset: isHandle ? distance : 0, finger: event.pointerId };
    setIsHeld(true);
    props.onPress?.(pressed);
    if (pressed !== value) props.onChange(pressed);
  }
  function move(event: PointerEvent<HTMLElement>) {
    const { current: hold } = held;
    if (hold?.finger !== event.pointerId) return;
    const moved = valueAt(event, hold.offset);
    if (moved === hold.value) return;
    hold.value = moved;
    props.onChange(moved);
  }
  function release({ pointerId }: PointerEvent) {
    const { current: hold } = held;
    if (hold?.finger !== pointerId) return;
    held.current = null;
    setIsHeld(false);
    props.onRelease?.(hold.value);
  }

  return (
    <div className="slider">
      <div
        className={classNames('slider-line', isHeld && 'held')}
        style={{ '--at': `${100 * shareOf(value)}%` } as CSSProperties}
        onPointerDown={press}
        onPointerMove={move}
        onPointerUp={release}
        onPointerCancel={release}
        onLostPointerCapture={release}
      >
        <input
          ref={field}
          type="range"
          min={min}
          max={max}
          step={keyStep}
          value={value}
          aria-label={label}
          aria-valuetext={valueText}
          onChange={({ target }) => {
            props.onPress?.(Number(target.value));
            props.onChange(Number(target.value));
          }}
        />
        <span className="slider-handle" />
      </div>
      {marks && (
        <div className="slider-marks" aria-hidden="true">
          {Object.entries(marks).map(([at, text]) => (
            <span key={at} style={{ left: `${100 * shareOf(Number(at))}%` }}>
              {text}
            </span>
          ))}
        </div>
      )}
    </div>
  );
}
