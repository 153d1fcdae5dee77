import { isPostflopSpot } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { capitalized } from '../../words/forms';
import { actionPct } from '../findings/actionRates';
import { weightedMean } from '../findings/byOpps';
import { buildInsightMetric, type InsightFinding } from '../findings/finding';
import { isFacingSpotName, shortSpotLabel } from '../findings/spotNames';
import { LEAD_SPOTS } from '../opponents/habitRates';
import type { SpotRow } from '../patternsContext';
import { isTellingResult } from '../sessions/rateRange';
import { insightMetric, leakFinding, leakScore } from './leakFinding';

const LEAST_OPPS = 10;
const LEAST_ON_STREET = 10;
/** The result of a hand counts for each decision in it, and pots with a flop differ twice as much as all that somebody plays. */
const REPEATED = 6;
const resultBb = ({ avgResultBbX100 }: SpotRow) => avgResultBbX100 / 100;
const namesOf = (spots: SpotRow[], separator: string) =>
  spots
    .slice(0, 3)
    .map(({ displayName }) => shortSpotLabel(displayName))
    .join(separator);

/** Habits of the hero that show in several spots after the flop. */
export function crossSpotInsights(spots: SpotRow[], others: SpotRow[] = []): InsightFinding[] {
  const postflop = spots.filter(({ spotTypeId }) => isPostflopSpot(spotTypeId));
  const frequent = postflop.filter(({ opps }) => opps >= LEAST_OPPS);
  const facing = frequent.filter(({ displayName }) => isFacingSpotName(displayName));
  const leading = frequent.filter(({ displayName }) => !isFacingSpotName(displayName));
  const habits = [
    foldsEverywhere(facing, others),
    winsByLeading(leading, others),
    checksWithTheLead(frequent.filter(({ spotTypeId }) => LEAD_SPOTS.has(spotTypeId))),
    weakestStreet(postflop),
  ];
  return habits.flatMap(habit => habit ?? []);
}

/** In which spots he folds most doesn't matter: he may fold a little too much in each of them. */
function foldsEverywhere(facing: SpotRow[], others: SpotRow[]): InsightFinding | null {
  const foldPct = ({ actions }: SpotRow) => actionPct(actions, 'FOLD');
  const usualPct = new Map(others.map(spot => [spot.spotTypeId, foldPct(spot)]));
  const known = facing.filter(({ spotTypeId }) => usualPct.has(spotTypeId));
  const more = known.filter(spot => foldPct(spot) > usualPct.get(spot.spotTypeId)!);
  const opps = sumOf(known, spot => spot.opps);
  if (more.length < 2 || sumOf(more, spot => spot.opps) * 2 <= opps) return null;
  const pct = weightedMean(known, foldPct);
  const baseline = weightedMean(known, ({ spotTypeId }) => usualPct.get(spotTypeId)!);
  return leakFinding({
    key: 'cross-fold-pattern',
    family: 'cross_fold',
    kind: 'leak',
    assertionTier: 'exploitability',
    target: { spotTypeId: 0, spotLabel: namesOf(known, ', '), street: 'POSTFLOP' },
    score: leakScore(pct / 15, opps, 2.5),
    metric: buildInsightMetric('fold_pct', 'Average fold rate', pct, opps, baseline),
    recommendation: 'defending wider — opponents will exploit predictable folding',
  });
}

/** Whoever has the lead wins more than he loses. It is a strength to win more by it than the others, in all such spots together. */
function winsByLeading(leading: SpotRow[], others: SpotRow[]): InsightFinding | null {
  const usualBb = new Map(others.map(spot => [spot.spotTypeId, resultBb(spot)]));
  const aggressors = leading.filter(
    ({ spotTypeId, actions }) =>
      usualBb.has(spotTypeId) && actionPct(actions, 'BET') + actionPct(actions, 'RAISE') >= 35,
  );
  if (aggressors.length < 2) return null;
  const opps = sumOf(aggressors, spot => spot.opps);
  const wonBb = weightedMean(aggressors, resultBb);
  const moreBb = wonBb - weightedMean(aggressors, ({ spotTypeId }) => usualBb.get(spotTypeId)!);
  if (wonBb < 0.5 || moreBb < 0 || !isTellingResult(moreBb, opps / REPEATED)) return null;
  return leakFinding({
    key: 'cross-initiative',
    family: 'cross_initiative',
    kind: 'strength',
    target: { spotTypeId: 0, spotLabel: namesOf(aggressors, ' and '), street: 'POSTFLOP' },
    score: leakScore(wonBb * 1.5, opps, 2.5),
    metric: insightMetric('avg_result_bb', 'Avg result', wonBb, opps),
  });
}

const MANY_CHECKS_PCT = 55;

function checksWithTheLead(leads: SpotRow[]): InsightFinding | null {
  const checkers = leads.filter(({ actions }) => actionPct(actions, 'CHECK') >= MANY_CHECKS_PCT);
  if (checkers.length < 2 || checkers.length * 2 <= leads.length) return null;
  const opps = sumOf(checkers, spot => spot.opps);
  return leakFinding({
    key: 'cross-passive',
    family: 'cross_passive',
    kind: 'tendency',
    assertionTier: 'exploitability',
    target: { spotTypeId: 0, spotLabel: namesOf(checkers, ', '), street: 'POSTFLOP' },
    score: leakScore(1.5, opps, 2),
    metric: insightMetric(
      'check_pct',
      'Check rate',
      weightedMean(checkers, ({ actions }) => actionPct(actions, 'CHECK')),
      opps,
    ),
    recommendation: 'betting for value or protection when you have initiative',
  });
}

function weakestStreet(postflop: SpotRow[]): InsightFinding | null {
  const streets = [...groupBy(postflop, ({ street }) => street)]
    .map(([street, spots]) => ({ street, opps: sumOf(spots, spot => spot.opps), wonBb: weightedMean(spots, resultBb) }))
    .filter(({ opps }) => opps >= LEAST_ON_STREET)
    .sort((a, b) => a.wonBb - b.wonBb);
  const [worst, best] = [streets[0], streets.at(-1)];
  if (!worst || !best || best.wonBb - worst.wonBb < 1.5 || worst.wonBb >= -0.3) return null;
  // One street is always the weakest.
  if (!isTellingResult(worst.wonBb, worst.opps / REPEATED, streets.length)) return null;
  const isLeak = worst.wonBb < -1;
  return leakFinding({
    key: 'cross-street',
    family: 'cross_street',
    kind: isLeak ? 'leak' : 'tendency',
    assertionTier: 'exploitability',
    target: {
      spotTypeId: 0,
      street: worst.street,
      spotLabel: `${capitalized(worst.street.toLowerCase())} vs ${capitalized(best.street.toLowerCase())}`,
    },
    score: leakScore(best.wonBb - worst.wonBb + Math.abs(worst.wonBb), worst.opps + best.opps, 1.5),
    metric: {
      ...insightMetric('avg_result_bb', 'Avg result', worst.wonBb, worst.opps),
      displayValue: capitalized(worst.street.toLowerCase()),
    },
    ...(isLeak && { recommendation: `studying ${worst.street.toLowerCase()} ranges and sizing` }),
  });
}
