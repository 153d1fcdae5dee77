/*
 * Turns a solve and a snapshot into short pieces of advice. Range edge, board and stack each have
 * a helper that returns null when there is nothing worth saying, and situationInsights keeps the
 * rest in that order. Whether the hero faces a bet changes the wording, so that he is not told to
 * bet when he has to answer one. textureHints works apart from this, on the plain tags of a board.
 */
import { sumOf } from '../../../figures/sums';
import { decisionStreetKey, isFacingBet } from '../../../study/decisionFacts';
import type { DecisionAction, DecisionBoard, DecisionSnapshot, DecisionSolver } from '../../../study/decisionSnapshot';
import { actionKind, frequencyOf } from './actionWords';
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
type InsightSolver = Pick<DecisionSolver, 'rangeAdvantage' | 'boardAnalysis' | 'optimalStrategy'>;

/**
 * Three helpers can fill three places at most, so the cut takes effect only once another is added.
 */
const MOST_INSIGHTS = 3;

export function situationInsights(solver?: InsightSolver | null, snapshot?: InsightSnapshot | null): Insight[] {
  const isFacing = isFacingBet(snapshot);
  const insights = [
    rangeInsight(rangeEdgeOf(solver?.rangeAdvantage), betsOften(solver, snapshot)),
    decisionStreetKey(snapshot) === 'RIVER' ? null : boardInsight(solver?.boardAnalysis, isFacing), // no card can change it any more
    stackInsight(snapshot),
  ];
  return insights.filter(insight => insight !== null).slice(0, MOST_INSIGHTS);
}

/**
 * The summed share of all betting actions, in percent: 20 and 10 are enough, 29 is not.
 */
const OFTEN_PCT = 30;

/** Whether the hero may be told to bet much: he faces no bet, and the solver bets with enough of his range. */
export const betsOften = (solver: InsightSolver | null | undefined, snapshot: InsightSnapshot | null | undefined) =>
  !isFacingBet(snapshot) &&
  sumOf(solver?.optimalStrategy?.actionFrequencies ?? [], action => (isBet(action) ? frequencyOf(action) : 0)) >=
    OFTEN_PCT;

/**
 * Raises and all-ins count as bets. A word without a known kind becomes an empty string and adds
 * nothing to the sum.
 */
const isBet = ({ displayName, action, actionType }: DecisionAction) =>
  ['bet', 'raise', 'all-in'].includes(actionKind(displayName || action || actionType) ?? '');

function rangeInsight(edge: number | null, mayBetOften: boolean): Insight | null {
  // The edge is compared before it is rounded, so 9.9 stays silent and 10 shows "+10%". A negative
  // edge brings its own sign.
  if (edge === null || Math.abs(edge) < 10) return null;
  const metric = `${edge > 0 ? '+' : ''}${whole(edge)}%`;
  return edge > 0
    ? {
        title: 'Range Advantage',
        detail: mayBetOften
          ? 'You can bet frequently - villain must defend wide'
          : "All your possible hands together win more often than villain's",
        metric,
        type: 'positive',
        icon: 'range',
      }
    : {
        title: 'Range Disadvantage',
        detail: 'Play defensively - villain can apply pressure',
        metric,
        type: 'negative',
        icon: 'range',
      };
}

function boardInsight(board: DecisionBoard | null | undefined, isFacing: boolean): Insight | null {
  if (isWet(board)) {
    return {
      title: 'Dynamic Board',
      detail: `Many draws possible - ${isFacing ? 'the next card can change who is ahead' : 'bet for protection or check to control pot'}`,
      metric: board?.straightPossible && board.flushPossible ? 'Very Dynamic' : 'Draw Heavy',
      type: 'neutral',
      icon: 'wet',
    };
  }
  // Anything between wet and "Dry", such as "Semi-Wet", gets no insight.
  if (board?.wetness !== 'Dry') return null;
  return {
    title: 'Static Board',
    detail: 'Few draws - ranges unlikely to change, can play straightforward',
    metric: 'Low Volatility',
    type: 'neutral',
    icon: 'dry',
  };
}

function stackInsight(snapshot: InsightSnapshot | null | undefined): Insight | null {
  // Stack and pot fall back separately, so a spot that gives only one of them takes the other from
  // the snapshot.
  const stackBb = snapshot?.heroStackBB ?? snapshot?.snapshotInput?.stack_bb;
  const potBb = snapshot?.potBB ?? snapshot?.snapshotInput?.pot_bb;
  // A stack or pot of zero ends here too, which keeps the division sound. 3 over 2 shows "1.5
  // SPR", while 4 over 2 shows nothing.
  if (!stackBb || !potBb || stackBb / potBb >= 2) return null;
  return {
    title: 'Low SPR',
    detail: 'Commitment threshold reached - simplified decisions',
    metric: `${tenths(stackBb / potBb)} SPR`,
    type: 'warning',
    icon: 'stack',
  };
}

/**
 * The icon is null for a tag that fits no pattern, and the text is then the tag itself.
 */
export type TextureHint = { text: string; icon: 'flush' | 'straight' | 'paired' | 'dry' | 'wet' | 'high' | null };

// The first that fits counts.
const TEXTURES: [RegExp, TextureHint][] = [
  [/flush/, { text: 'Flush draws present', icon: 'flush' }],
  [/straight/, { text: 'Straight draws possible', icon: 'straight' }],
  [/^(?!.*unpaired).*paired/, { text: 'Trips/boats possible', icon: 'paired' }],
  [/dry/, { text: 'Few draws - static', icon: 'dry' }],
  [/wet/, { text: 'Many draws - dynamic', icon: 'wet' }],
  [/high/, { text: 'Broadway heavy', icon: 'high' }],
];

/** What the first three tags of a board mean. */
export const textureHints = (tags: string[]): TextureHint[] =>
  [...new Set(tags)]
    .slice(0, 3)
    .map(tag => TEXTURES.find(([pattern]) => pattern.test(tag.toLowerCase()))?.[1] ?? { text: tag, icon: null });
