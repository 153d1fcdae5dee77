/*
 * Turns the figures of one spot into at most three insights, each a short text with a longer
 * detail. spotBenchmarkInsights first drops spots with too little data, then puts the comparison
 * with the benchmark band ahead of the rules for the kind of analytics. The list is cut at its
 * end, so the order in which insights are pushed is also their priority. Percentages that may be
 * null are checked before they are compared.
 */
import type { HeroRangeRow, HeroSpotAnalytics } from '../../bridge/requests';
import { SIZE_BUCKETS, VOV_ACTION } from '../../classification/dimensions';
import { isUsualTable } from '../../insights/opponents/population';
import { type DecisionSpot, positionLabel, SPOT_MIN_OPPORTUNITIES } from '../../insights/spots/decisionSpots';
import bands from './spotBenchmarkBands.json';
import { formatSpotBb } from './spotFigures';

export type SpotInsight = { text: string; detail: string };
type Of<Kind extends HeroSpotAnalytics['kind']> = Extract<HeroSpotAnalytics, { kind: Kind }>;

const SPOT_BENCHMARK_BANDS = new Map(Object.entries(bands));
const MOST_INSIGHTS = 3;
const whole = (pct: number) => `${pct.toFixed(0)}%`;

/** What is unusual about the hero's play in a spot, and what follows from it. */
export function spotBenchmarkInsights(
  analytics: HeroSpotAnalytics,
  rows: HeroRangeRow[],
  spot: DecisionSpot,
): SpotInsight[] {
  // With no rows at all the second test is true as well, since every holds for an empty array.
  if (analytics.opps < SPOT_MIN_OPPORTUNITIES || rows.every(({ total }) => total === 0)) return [];
  // Only the function under the analytics' own kind is called, and that is what makes the casts
  // hold.
  const ofKind = {
    preflop: () => preflopInsights(analytics as Of<'preflop'>, spot),
    aggressor: () => aggressorInsights(analytics as Of<'aggressor'>),
    defender_action: () => defenderInsights(analytics as Of<'defender_action'>, spot),
  };
  return [...bandInsights(analytics, spot), ...ofKind[analytics.kind]()].slice(0, MOST_INSIGHTS);
}

/** The bands are those of usual tables: with two players everybody opens most hands. */
function bandInsights(analytics: HeroSpotAnalytics, spot: DecisionSpot): SpotInsight[] {
  const { slug, shortLabel } = spot;
  const { frequency, opps, players } = analytics;
  const band = SPOT_BENCHMARK_BANDS.get(slug);
  if (!band || !isUsualTable(players)) return [];
  // The margins keep figures near the edges of the band silent: a band of 20 to 30 would speak
  // above 39 or below 14. The low side also needs twice the usual opportunities.
  const isHigh = frequency > band.high * 1.3;
  const isLow = frequency < band.low * 0.7 && opps >= 2 * SPOT_MIN_OPPORTUNITIES;
  if (!isHigh && !isLow) return [];
  // Who folds little plays many hands.
  const isLoose = isHigh !== isFoldSpot(spot);
  // Three wordings cover four cases. A high figure is worded alike for both kinds of spot, while a
  // low one is "well below" in a fold spot and "notably tight" elsewhere.
  const verdict = isHigh ? 'well above typical range' : isLoose ? 'well below typical range' : 'notably tight';
  const meaning = isLoose
    ? `At ${whole(frequency)}, your range likely includes marginal hands that don't perform well.`
    : 'A tight range here may be strong but predictable — opponents can exploit by widening their own ranges.';
  return [{ text: `${shortLabel} frequency ${whole(frequency)} is ${verdict}`, detail: `${band.hint}. ${meaning}` }];
}

/**
 * In these spots the hero is already answering a 3-bet, so advice about a too wide opening range
 * is kept out of them.
 */
const ANSWERS_TO_3BETS = ['four_bet', 'call_3bet', 'fold_to_3bet'];

function preflopInsights(analytics: Of<'preflop'>, { slug }: DecisionSpot): SpotInsight[] {
  const { threeBetAgainstPct: threeBets, wonWhenSawFlopPct: won, totalResultBb } = analytics;
  if (won === null) return [];
  const insights: SpotInsight[] = [];
  if (threeBets !== null && !ANSWERS_TO_3BETS.includes(slug) && threeBets > 12 && won < 40) {
    insights.push({
      text: `Opponents 3-bet you ${whole(threeBets)} of the time and your post-flop win rate is ${whole(won)}`,
      detail:
        'High 3-bet frequency against you combined with low post-flop success suggests your opening range may be too wide for this position, or your post-flop play needs adjustment when called.',
    });
  }
  // Only this spot gets the two rules below, and at most one of them speaks: a win rate from 30 to
  // 50 gives neither.
  if (slug !== 'blind_defense_call') return insights;
  // Many small pots may be won, and more lost in a few large ones.
  if (won > 50 && totalResultBb > 0) {
    insights.push({
      text: `Winning ${whole(won)} of pots after defending your blind`,
      detail:
        'Strong post-flop play is compensating well for the positional disadvantage. Consider widening your defending range slightly to exploit this edge.',
    });
  } else if (won < 30) {
    insights.push({
      text: `Only winning ${whole(won)} of pots after blind defense`,
      detail:
        'Defending from the blinds out of position is inherently tough. Consider tightening your calling range or mixing in more 3-bets to take initiative.',
    });
  }
  return insights;
}

function aggressorInsights(analytics: Of<'aggressor'>): SpotInsight[] {
  const { foldElicitedPct: folds, followThroughPct: follows, avgResultBb, sizeDistribution } = analytics;
  const insights: SpotInsight[] = [];
  // On the river there is no street to follow through on.
  if (folds !== null && follows !== null) {
    // The two cases exclude each other, and a fold rate from 30 to 55 gives neither.
    if (folds > 55 && follows < 30) {
      insights.push({
        text: `High fold rate (${whole(folds)}) but low follow-through (${whole(follows)})`,
        detail:
          "You're getting folds frequently but rarely barreling when called. This creates an exploitable pattern — opponents who notice you shut down can float more profitably.",
      });
    } else if (folds < 30 && avgResultBb < 0) {
      insights.push({
        text: `Low fold rate ${whole(folds)} is costing you ${formatSpotBb(avgResultBb)}/bet`,
        detail:
          'Opponents are not folding enough to your bets at this node. Consider tightening your betting range or adjusting your sizing to generate more folds.',
      });
    }
  }
  // toSorted copies, so the analytics keep their own order. A second size has to be listed before
  // the first can be said to dominate.
  const [usual, other] = sizeDistribution.toSorted((a, b) => b.pct - a.pct);
  if (usual && other && usual.pct > 75) {
    insights.push({
      text: `${whole(usual.pct)} of bets use the same sizing (${usual.label})`,
      detail:
        'A single-sizing strategy simplifies your decisions but can be exploited. Consider mixing sizes — smaller bets for thin value and bluffs, larger for polar ranges.',
    });
  }
  return insights;
}

/**
 * Decides how a frequency is read: where folding is what is counted, a high figure means tight
 * play and a low one loose play.
 */
export const isFoldSpot = ({ primaryActions }: DecisionSpot) => primaryActions.includes(VOV_ACTION.FOLD);

/** These insights speak of folding, so they are silent where calls or raises are counted. */
function defenderInsights({ byFacingSize, byPosition }: Of<'defender_action'>, spot: DecisionSpot): SpotInsight[] {
  if (!isFoldSpot(spot)) return [];
  const byFolds = <Row extends { foldPct: number }>(rows: Row[]) => rows.toSorted((a, b) => b.foldPct - a.foldPct);
  const insights: SpotInsight[] = [];
  // Sorted from most folds to fewest. With a single size both ends are the same row, the
  // difference is 0 and the swing rule stays silent.
  const sizes = byFolds(byFacingSize);
  const [high, low] = [sizes[0], sizes.at(-1)];
  if (high && low && high.foldPct - low.foldPct > 25 && Math.min(high.opps, low.opps) >= 10) {
    insights.push({
      text: `Fold rate swings ${whole(high.foldPct - low.foldPct)} between sizings (${low.label}: ${whole(low.foldPct)} → ${high.label}: ${whole(high.foldPct)})`,
      detail:
        'Large fold-frequency differences across bet sizes can be exploited. Opponents may over-bet knowing you fold more to large sizes, or under-bluff small knowing you call too wide.',
    });
  }
  if (byPosition.length < 2 || byFacingSize.length < 2) return insights;
  // Rarely met positions go before the sorting, so that one seen twice can't come first with 100%.
  // Two must remain, or the highest has nothing to stand out from.
  const [position, another] = byFolds(byPosition.filter(({ opps }) => opps >= 8));
  // Large bets may be those that he folds to least.
  const small = byFacingSize.find(({ bucketId, opps }) => bucketId === SIZE_BUCKETS[0].id && opps >= 8);
  // Folding 70% from a position and 45% to small bets is enough. With 30% to small bets the rule
  // is silent, because the folds may then come from larger sizes.
  if (position && another && small && position.foldPct > 55 && small.foldPct > 40) {
    insights.push({
      text: `You fold ${whole(position.foldPct)} from ${positionLabel(position.posId)} — even to small sizes (${small.label}: ${whole(small.foldPct)})`,
      detail:
        "Over-folding to small bets leaks the most EV because you're giving up with a favorable price. Villains can min-bet exploit this position.",
    });
  }
  return insights;
}
