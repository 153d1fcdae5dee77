import type { LucideIcon } from 'lucide-react';
import { useIsLow } from '../look';
import { SegmentedControl } from './SegmentedControl';
import { Select } from './Select';

type FilterProps<Value extends string> = {
  label: string;
  value: Value;
  onChange: (value: Value) => void;
  options: readonly { value: Value; label: string; icon?: LucideIcon }[];
  /** Where many filters share the room: a menu in every window. */
  isFolded?: boolean;
};

/** Narrows what is shown, and says by what: "Game: All". In a low window it folds into a menu. */
export function Filter<Value extends string>({ isFolded, ...props }: FilterProps<Value>) {
  const isLow = useIsLow();
  if (!isLow && !isFolded) return <SegmentedControl {...props} isLabelShown />;
  // The menu shows the chosen option when it is closed, so that one says what is chosen.
  const options = props.options.map(({ value, label }) => ({
    value,
    label: value === props.value ? `${props.label}: ${label}` : label,
  }));
  return <Select {...props} isLabelHidden options={options} />;
}
