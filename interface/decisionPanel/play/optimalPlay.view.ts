import { roundTo } from '../../../figures/rounding';
import type { DecisionAction, DecisionMistake } from '../../../study/decisionSnapshot';
import { mostFrequent } from '../../widgets';
import { hasMatched, splitActionLabel } from './actionLabels';

export type OptimalPlay = {
  /** "Bet" */
  verb: string;
  /** In big blinds. Null for what has no size. */
  sizeBb: number | null;
  frequencyPct: number;
  /** The hero did the same. */
  isMatched: boolean;
};

type Wanted = {
  action?: string;
  freq?: number;
  mix: readonly DecisionAction[];
  heroAction?: string;
  mistake: DecisionMistake | null;
};

/** What is played most, or else the recommended action. Null when neither is known. */
export function optimalPlay({ action, freq, mix, heroAction, mistake }: Wanted): OptimalPlay | null {
  if (!action && mix.length === 0) return null;
  const [top] = mostFrequent(mix, 1);
  const { verb, sizing } = splitActionLabel(top?.action || action);
  const sizeBb = roundTo(Number(top?.sizing?.bb) || Number(sizing), 1);
  return {
    verb,
    sizeBb: sizeBb > 0 ? sizeBb : null,
    frequencyPct: roundTo(top?.freq ?? top?.frequency ?? freq ?? 0, 0),
    isMatched: Boolean(top?.action) && hasMatched(verb, heroAction, mistake),
  };
}
