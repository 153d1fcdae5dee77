import { classes } from '../look';

type SwitchProps = {
  label: string;
  /** Leaves the label to screen readers, where what stands beside the switch names it. */
  isLabelHidden?: boolean;
  hint?: string;
  isOn: boolean;
  onChange: (isOn: boolean) => void;
  disabled?: boolean;
  className?: string;
};

/** Turns one thing on or off at once. The whole row can be pressed. */
export function Switch({ label, isLabelHidden, hint, isOn, onChange, disabled, className }: SwitchProps) {
  return (
    <label
      className={classes(
        'relative flex min-h-8 items-center justify-between gap-4',
        disabled ? 'opacity-40' : 'cursor-pointer',
        className,
      )}
    >
      <span className={isLabelHidden ? 'sr-only' : 'min-w-0'}>
        <span className="type-small block font-medium">{label}</span>
        {hint && <span className="type-small block text-text-2">{hint}</span>}
      </span>
      <input
        type="checkbox"
        role="switch"
        checked={isOn}
        aria-checked={isOn}
        disabled={disabled}
        onChange={event => onChange(event.target.checked)}
        className={classes(
          'relative h-5 w-9 shrink-0 cursor-[inherit] appearance-none rounded-full bg-white/15 transition checked:bg-accent',
          'before:absolute before:top-0.5 before:left-0.5 before:size-4 before:rounded-full before:bg-white before:shadow',
          'before:transition checked:before:translate-x-4',
        )}
      />
    </label>
  );
}
