/*
 * Offers two tabs, the whole range and one combo, and reports the choice through onChange, with
 * null for the range. The choice itself belongs to the caller. Only the combo seen last is
 * remembered here, so that going to the whole range and back finds it again.
 */
import { useState } from 'react';
import type { SolveViewerNode } from '../../../poker/solverNode';
import { chooseByArrows } from '../../pieces/chooseByArrows';
import { ComboStrategyPicker, tabLook } from './ComboStrategyPicker';

type StrategyForProps = {
  node: SolveViewerNode;
  /** Null for the whole range. */
  combo: string | null;
  heroCombo: string | null;
  onChange: (combo: string | null) => void;
};

/**
 * Asks for more than being listed: a hand of weight 0 isn't offered again.
 */
const isLive = ({ combos }: SolveViewerNode, combo: string) =>
  Object.values(combos).some(some => some.some(one => one.combo === combo && one.input_weight > 0));

/** Whose strategy is read: that of the whole range, or of one hand. */
export function StrategyFor({ node, combo, heroCombo, onChange }: StrategyForProps) {
  // The hand that was looked at last is offered again wherever it can be.
  const [last, setLast] = useState(combo);
  // Set during render, so React renders again at once with the new value. The comparison ends that
  // after one round, and null is never remembered.
  if (combo !== null && combo !== last) setLast(combo);
  // The chosen combo goes first, then the last one if it has weight here, then the player's own.
  // If that is null too, a text asks for a pick.
  const target = combo ?? (last && isLive(node, last) ? last : heroCombo);
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
      <span className="type-caption text-text-2">Strategy for</span>
      <div
        role="tablist"
        aria-label="Strategy for"
        onKeyDown={chooseByArrows}
        className="flex items-center rounded-control border border-line p-px"
      >
        <button
          type="button"
          role="tab"
          aria-selected={combo === null}
          tabIndex={combo === null ? 0 : -1}
          onClick={() => combo !== null && onChange(null)}
          className={tabLook(combo === null)}
        >
          Whole range
        </button>
        {target ? (
          <ComboStrategyPicker
            node={node}
            combo={target}
            isActive={combo !== null}
            heroCombo={heroCombo}
            onSelect={onChange}
          />
        ) : (
          <span className="type-small px-2.5 text-text-2">Pick a hand in the grid</span>
        )}
      </div>
    </div>
  );
}
