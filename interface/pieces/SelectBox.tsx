import { Check, Minus } from 'lucide-react';
import { classes } from '../look';

type SelectBoxProps = {
  label: string;
  /** "mixed" when it stands for several rows and some are selected. */
  isChecked: boolean | 'mixed';
  onToggle: () => void;
  tabIndex?: number;
  className?: string;
};

/** The square at the beginning of a row. */
export function SelectBox({ label, isChecked, onToggle, tabIndex, className }: SelectBoxProps) {
  const Mark = isChecked === 'mixed' ? Minus : Check;
  return (
    // biome-ignore lint/a11y/useSemanticElements: the area that can be pressed is larger than the box
    <button
      type="button"
      role="checkbox"
      aria-label={label}
      aria-checked={isChecked}
      onClick={onToggle}
      tabIndex={tabIndex}
      className={classes('group/box grid size-8 place-items-center rounded-lg', className)}
    >
      <span
        className={classes(
          'grid size-4 place-items-center rounded-[5px] border transition',
          isChecked ? 'border-accent bg-accent text-on-accent' : 'border-white/25 group-hover/box:border-white/60',
        )}
      >
        {isChecked && <Mark size={12} strokeWidth={3} aria-hidden />}
      </span>
    </button>
  );
}
