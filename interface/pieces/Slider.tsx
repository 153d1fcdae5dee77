/*
 * Pairs a range input with its label and formatted value. The caller owns the value; each movement
 * reports a number through `onChange`, and the formatted text is also what screen readers hear.
 */
import type { CSSProperties } from 'react';
import { classes } from '../look';

type SliderProps = {
  label: string;
  value: number;
  onChange: (value: number) => void;
  /**
   * Without other ends the slider runs from 0 to 1 in steps of 0.01.
   */
  min?: number;
  max?: number;
  step?: number;
  /** How the value reads beside the label: "50%". */
  format?: (value: number) => string;
  disabled?: boolean;
  className?: string;
};

/** A value between two ends, where the exact number matters little. */
export function Slider({
  label,
  value,
  onChange,
  min = 0,
  max = 1,
  step = 0.01,
  format = String,
  disabled,
  className,
}: SliderProps) {
  // The share of the track before the thumb, passed to the styles as `--filled`: 30 between 20 and
  // 40 gives 50%. `max` must differ from `min`, or this divides by zero.
  const filled = `${((value - min) / (max - min)) * 100}%`;
  return (
    <label className={classes('block', disabled && 'opacity-40', className)}>
      <span className="type-small flex justify-between gap-4">
        <span className="font-medium">{label}</span>
        <span className="text-text-2">{format(value)}</span>
      </span>
      <input
        type="range"
        className="slider block w-full"
        style={{ '--filled': filled } as CSSProperties}
        aria-valuetext={format(value)}
        onChange={event => onChange(event.target.valueAsNumber)}
        value={value}
        min={min}
        max={max}
        step={step}
        disabled={disabled}
      />
    </label>
  );
}
