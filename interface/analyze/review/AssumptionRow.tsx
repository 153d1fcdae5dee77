/*
 * Shows one assumption as a list item, with its label and reason on one side and a control for the
 * assumed value on the other. The value of `correctable` picks the control: a number gets an
 * editor, a toggle gets a button that steps to the next option, and otherwise the side stays
 * empty. The row keeps no value itself: a correction goes up through `onCorrect`, and the new
 * value comes back in `assumption.assumed`.
 */
import type { ToldAssumption } from '../../../handHistory/told';
import { unitOf } from './assumedValue';
import { nextOption } from './corrections';
import { NumberEditor } from './NumberEditor';

type AssumptionRowProps = {
  assumption: ToldAssumption;
  onCorrect: (field: string, value: number | string) => void;
};

/** Something that the player left open, and what was taken instead. */
export const AssumptionRow = ({ assumption, onCorrect }: AssumptionRowProps) => (
  <li className="flex items-start justify-between gap-3 py-1.5">
    <div className="min-w-0">
      <p className="font-medium">{assumption.label}</p>
      <p className="text-text-2">{assumption.reason}</p>
    </div>
    <AssumedValue assumption={assumption} onCorrect={onCorrect} />
  </li>
);

function AssumedValue({ assumption, onCorrect }: AssumptionRowProps) {
  const { field, label, assumed, correctable, options = [] } = assumption;
  // `isAssumed` makes a confirmed number count even when it is unchanged: opening 100 and pressing
  // Enter calls `onCorrect(field, 100)`.
  if (correctable === 'number') {
    return (
      <NumberEditor
        label={label}
        value={Number(assumed)}
        unit={unitOf(assumption)}
        isAssumed
        onChange={value => onCorrect(field, value)}
      />
    );
  }
  // The options wrap around: with cash and mtt, "mtt" has index 1, and (1 + 1) % 2 leads back to
  // "cash". An empty list gives undefined, so no button is drawn.
  const next = correctable === 'toggle' ? nextOption(assumed, options) : undefined;
  if (next === undefined) return null;
  return (
    <button
      type="button"
      aria-label={`${label}: ${assumed}. Change it`}
      onClick={() => onCorrect(field, next)}
      className="h-8 shrink-0 rounded-lg border border-line-strong px-3 font-medium capitalize transition hover:bg-card-hover"
    >
      {assumed}
    </button>
  );
}
