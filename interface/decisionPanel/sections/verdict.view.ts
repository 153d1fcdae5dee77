import { roundTo } from '../../../figures/rounding';
import type { DecisionMistake, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { type ActionLabel, hasMatched, parseActionLabel } from '../play/actionLabels';

export type Verdict = ActionLabel & { percent: number; isMatched: boolean };

/** Null where the solver's hand rests on too little. */
export function verdictOf({ solver, heroAction }: DecisionSnapshot, mistake: DecisionMistake | null): Verdict | null {
  const strategy = solver?.comboStrategy;
  const [top] = strategy?.topActions ?? [];
  if (!strategy || !top) return null;
  const { confidence, candidateCount, equityWindow } = strategy;
  // Older analyses looked for hands like this one, and may have found a single one.
  const candidates = equityWindow?.candidateCount ?? candidateCount ?? 0;
  if (equityWindow?.equityFallbackUsed) return null;
  if (candidates <= 1 && confidence === 'low') return null;

  const label = parseActionLabel(top.action);
  const frequency = top.frequency ?? 0;
  return {
    ...label,
    percent: roundTo(frequency <= 1 ? frequency * 100 : frequency, 0),
    isMatched: hasMatched(label.verb, heroAction, mistake),
  };
}
