import { decisionStreetKey } from '../../../study/decisionFacts';
import type { DecisionBoard, DecisionSnapshot, DecisionSolver } from '../../../study/decisionSnapshot';
import { isWet } from './blockers.view';
import { rangeEdgeOf } from './equity.view';
import { tenths, whole } from './figures';

export type Insight = {
  title: string;
  detail: string;
  metric: string;
  type: 'positive' | 'negative' | 'warning' | 'neutral';
  icon: 'range' | 'wet' | 'dry' | 'stack';
};

/** A decision, or a spot of a drill that tells stack and pot itself. Big blinds. */
export type InsightSnapshot = Pick<DecisionSnapshot, 'street' | 'snapshotInput'> & {
  heroStackBB?: number;
  potBB?: number;
};
type InsightSolver = Pick<DecisionSolver, 'rangeAdvantage' | 'boardAnalysis'>;

const MOST_INSIGHTS = 3;

/** What is so, and no advice: the solver may want something else with this hand, and even with the range. */
export function situationInsights(solver?: InsightSolver | null, snapshot?: InsightSnapshot | null): Insight[] {
  const insights = [
    rangeInsight(rangeEdgeOf(solver?.rangeAdvantage)),
    decisionStreetKey(snapshot) === 'RIVER' ? null : boardInsight(solver?.boardAnalysis), // no card can change it any more
    stackInsight(snapshot),
  ];
  return insights.filter(insight => insight !== null).slice(0, MOST_INSIGHTS);
}

function rangeInsight(edge: number | null): Insight | null {
  if (edge === null || Math.abs(edge) < 10) return null;
  const isAhead = edge > 0;
  return {
    title: isAhead ? 'Range Advantage' : 'Range Disadvantage',
    detail: `All your possible hands together win ${isAhead ? 'more' : 'less'} often than villain's`,
    metric: `${isAhead ? '+' : ''}${whole(edge)}%`,
    type: isAhead ? 'positive' : 'negative',
    icon: 'range',
  };
}

function boardInsight(board: DecisionBoard | null | undefined): Insight | null {
  if (isWet(board)) {
    return {
      title: 'Wet Board',
      detail: 'Flushes or straights are made already, or need one more card',
      metric: 'Draw Heavy',
      type: 'neutral',
      icon: 'wet',
    };
  }
  if (board?.wetness !== 'Dry') return null;
  return {
    title: 'Dry Board',
    detail: 'No flush draws, and hardly any straight draws',
    metric: 'Few Draws',
    type: 'neutral',
    icon: 'dry',
  };
}

function stackInsight(snapshot: InsightSnapshot | null | undefined): Insight | null {
  const stackBb = snapshot?.heroStackBB ?? snapshot?.snapshotInput?.stack_bb;
  const potBb = snapshot?.potBB ?? snapshot?.snapshotInput?.pot_bb;
  if (!stackBb || !potBb || stackBb / potBb >= 2) return null;
  return {
    title: 'Low SPR',
    detail: 'Commitment threshold reached - simplified decisions',
    metric: `${tenths(stackBb / potBb)} SPR`,
    type: 'warning',
    icon: 'stack',
  };
}

export type TextureHint = { text: string; icon: 'flush' | 'straight' | 'paired' | 'dry' | 'wet' | 'high' | null };

// The first that fits counts.
const TEXTURES: [RegExp, TextureHint][] = [
  [/flush/, { text: 'Flush draws present', icon: 'flush' }],
  [/straight/, { text: 'Straight draws possible', icon: 'straight' }],
  [/^(?!.*unpaired).*paired/, { text: 'Trips/boats possible', icon: 'paired' }],
  [/dry/, { text: 'Few draws', icon: 'dry' }],
  [/wet/, { text: 'Many draws', icon: 'wet' }],
  [/high/, { text: 'Broadway heavy', icon: 'high' }],
];

/** What the first three tags of a board mean. */
export const textureHints = (tags: string[]): TextureHint[] =>
  [...new Set(tags)]
    .slice(0, 3)
    .map(tag => TEXTURES.find(([pattern]) => pattern.test(tag.toLowerCase()))?.[1] ?? { text: tag, icon: null });
