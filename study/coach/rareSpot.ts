import { isRareLine } from '../rareLine';
import type { DecisionSpot } from './decisionSpot';

/** Nothing that the solve holds of such a decision can be relied on. */
export const isRareSpot = ({ decision, node }: Pick<DecisionSpot, 'decision' | 'node'>) =>
  decision.noGrade === 'rare' || isRareLine(node);
