import { isPostflopSpot, spotTypeIds } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { mean, sumOf } from '../../figures/sums';
import { capitalized } from '../../words/forms';
import { actionPct } from '../findings/actionRates';
import { weightedMean } from '../findings/byOpps';
import type { InsightFinding } from '../findings/finding';
import { isFacingSpotName, shortSpotLabel } from '../findings/spotNames';
import type { SpotRow } from '../patternsContext';
import { insightMetric, leakFinding, leakScore } from './leakFinding';

const LEAST_OPPS = 10;
const LEAST_ON_STREET = 10;
/** Where the hero has the lead and may go on betting. A chance to take it from somebody is none. */
const LEAD_SPOTS = spotTypeIds(
  'FLOP_CBET_OPP',
  'TURN_BARREL_OPP',
  'TURN_DELAYED_CBET_OPP',
  'RIVER_BARREL_OPP',
  'RIVER_DELAYED_BET_OPP',
);

const resultBb = ({ avgResultBbX100 }: SpotRow) => avgResultBbX100 / 100;
const namesOf = (spots: SpotRow[], separator: string) =>
  spots
    .slice(0, 3)
    .map(({ displayName }) => shortSpotLabel(displayName))
    .join(separator);

/** Habits of the hero that show in several spots after the flop. */
export function crossSpotInsights(spots: SpotRow[]): InsightFinding[] {
  const postflop = spots.filter(({ spotTypeId }) => isPostflopSpot(spotTypeId));
  const frequent = postflop.filter(({ opps }) => opps >= LEAST_OPPS);
  const facing = frequent.filter(({ displayName }) => isFacingSpotName(displayName));
  const leading = frequent.filter(({ displayName }) => !isFacingSpotName(displayName));
  const habits = [
    foldsEverywhere(facing),
    winsByLeading(leading),
    checksWithTheLead(frequent.filter(({ spotTypeId }) => LEAD_SPOTS.has(spotTypeId))),
    weakestStreet(postflop),
  ];
  return habits.flatMap(habit => habit ?? []);
}

function foldsEverywhere(facing: SpotRow[]): InsightFinding | null {
  const foldPct = ({ actions }: SpotRow) => actionPct(actions, 'FOLD');
  const folders = facing.filter(spot => foldPct(spot) >= 55);
  if (folders.length < 2 || weightedMean(folders, resultBb) >= -0.3) return null;
  const opps = sumOf(folders, spot => spot.opps);
  const pct = mean(folders.map(foldPct));
  return leakFinding({
    key: 'cross-fold-pattern',
    family: 'cross_fold',
    kind: 'leak',
    assertionTier: 'exploitability',
    target: { spotTypeId: 0, spotLabel: namesOf(folders, ', '), street: 'POSTFLOP' },
    score: leakScore(pct / 15, opps, 2.5),
    metric: insightMetric('fold_pct', 'Average fold rate', pct, opps),
    recommendation: 'defending wider — opponents will exploit predictable folding',
  });
}

function winsByLeading(leading: SpotRow[]): InsightFinding | null {
  const aggressors = leading.filter(
    ({ actions, avgResultBbX100 }) =>
      actionPct(actions, 'BET') + actionPct(actions, 'RAISE') >= 35 && avgResultBbX100 > 50,
  );
  if (aggressors.length < 2) return null;
  const opps = sumOf(aggressors, spot => spot.opps);
  const wonBb = mean(aggressors.map(resultBb));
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
    metric: insightMetric('check_pct', 'Check rate', MANY_CHECKS_PCT, opps),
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
  const opps = worst.opps + best.opps;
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
    score: leakScore(best.wonBb - worst.wonBb + Math.abs(worst.wonBb), opps, 1.5),
    metric: {
      ...insightMetric('avg_result_bb', 'Avg result', worst.wonBb, opps),
      displayValue: capitalized(worst.street.toLowerCase()),
    },
    ...(isLeak && { recommendation: `studying ${worst.street.toLowerCase()} ranges and sizing` }),
  });
}
