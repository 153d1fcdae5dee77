/*
 * Wraps the browser's own select in the shared field frame, which draws label, hint and error and
 * hands back the props that go on the control.
 */
import type { ComponentProps } from 'react';
import { classes } from '../look';
import { CONTROL, FieldFrame, type FieldLabels } from './FieldFrame';

type SelectProps<Value extends string> = FieldLabels &
  Omit<ComponentProps<'select'>, 'id' | 'value' | 'onChange'> & {
    /**
     * Not picked out below, so it reaches the element with the remaining props.
     */
    value: Value;
    onChange: (value: Value) => void;
    options: readonly { value: Value; label: string }[];
  };

/** One of several values, more than a segmented control can show. */
export function Select<Value extends string>({
  label,
  isLabelHidden,
  hint,
  error,
  className,
  onChange,
  options,
  ...select
}: SelectProps<Value>) {
  // `className` goes to the frame. The remaining props are spread last and win over those of the
  // frame.
  return (
    <FieldFrame label={label} isLabelHidden={isLabelHidden} hint={hint} error={error} className={className}>
      {control => (
        <select
          className={classes(CONTROL, 'control flex h-9 items-center')}
          onChange={event => onChange(event.target.value as Value)}
          {...control}
          {...select}
        >
          {options.map(option => (
            <option key={option.value} value={option.value}>
              {option.label}
            </option>
          ))}
        </select>
      )}
    </FieldFrame>
  );
}
