/*
 * Draws a value with a button on each side and a slider below. It keeps no value of its own: each
 * change goes to onChange, and the parent passes the new value back together with its text.
 */
import './SteppedValue.css';
import { allowedMinMax } from '../../playback/queries';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { RangeSlider } from '../../ui/RangeSlider';

export interface SteppedValueProps {
  /**
   * min, max, step, value and the keys of marks share one unit, which the parent picks: tenths of
   * speed or minutes here.
   */
  readonly min: number;
  readonly max: number;
  readonly step: number;
  readonly value: number;
  readonly shown: string; // the value as the listener reads it
  readonly marks: Readonly<Record<number, string>>;
  readonly lessLabel: string;
  readonly moreLabel: string;
  readonly sliderLabel: string;
  readonly onChange: (value: number) => void;
}

/** A large value between less and more, and a slider for the long way. */
export function SteppedValue(props: SteppedValueProps) {
  const { min, max, step, value, shown, marks, lessLabel, moreLabel, sliderLabel, onChange } = props;
  // A button may step past an end: 30 with step 1 and max 30 asks for 31, so the limits are
  // applied first. The slider has min and max itself and reports directly.
  const set = (value: number) => onChange(allowedMinMax(value, min, max));
  return (
    <div className="stepped">
      <div className="stepped-row">
        <Button type="ICON" icon="fa fa-minus-circle" title={lessLabel} onClick={() => set(value - step)} />
        <Label type="LARGEST" padding="NONE">
          {shown}
        </Label>
        <Button type="ICON" icon="fa fa-plus-circle" title={moreLabel} onClick={() => set(value + step)} />
      </div>
      <RangeSlider
        min={min}
        max={max}
        step={step}
        value={value}
        label={sliderLabel}
        valueText={shown}
        marks={marks}
        onChange={onChange}
      />
    </div>
  );
}
