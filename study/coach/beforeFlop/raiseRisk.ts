import type { HandRecord, ScriptAction } from '../../../handHistory/handRecord';
import type { AskedDecision } from '../decisionSpot';
import { percent } from '../mix';

/** What a raise puts in, and what it wins when everybody folds. */
export function riskOf({ actionScript, header }: HandRecord, index: number) {
  const { amount, pot } = (actionScript[index] as ScriptAction).action;
  const [riskBb, potBb] = [(amount ?? 0) / header.bb, (pot ?? 0) / header.bb];
  return { riskBb, potBb, neededFolds: riskBb / (riskBb + potBb) };
}

/** "How often does he fold?" is mostly followed by "Is that enough?" Null where the player hasn't raised there. */
export function earnsFrom(hand: HandRecord, { row, action, actionIndex }: AskedDecision): string | null {
  if (row.played === '' || action.type !== 'raise') return null;
  return `By folds alone your raise earns from ${percent(riskOf(hand, actionIndex).neededFolds)} on.`;
}
