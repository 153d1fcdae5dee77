import { isPostflopSpot, spotTypeIds } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { capitalized } from '../../words/forms';
import { actionPct } from '../findings/actionRates';
import { weightedMean } from '../findings/byOpps';
import { type AtTables, compareAtTables, high, usualPct } from '../findings/difference';
import { buildInsightMetric, type InsightFinding } from '../findings/finding';
import { inSpots, isFacingBet } from '../findings/rates';
import { shortSpotLabel } from '../findings/spotNames';
import type { SpotRow } from '../patternsContext';
import { isTellingResult } from '../sessions/rateRange';
import { insightMetric, leakFinding, leakScore } from './leakFinding';

/** Where the hero has the lead and may go on betting. A chance to take it from somebody is none. */
const LEAD_SPOTS = spotTypeIds(
  'FLOP_CBET_OPP',
  'TURN_BARREL_OPP',
  'TURN_DELAYED_CBET_OPP',
  'RIVER_BARREL_OPP',
  'RIVER_DELAYED_BET_OPP',
);
const isLead = ({ spotTypeId }: SpotRow) => LEAD_SPOTS.has(spotTypeId);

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
export function crossSpotInsights(spots: SpotRow[], tables: AtTables[]): InsightFinding[] {
  const postflop = spots.filter(({ spotTypeId }) => isPostflopSpot(spotTypeId));
  const frequent = postflop.filter(({ opps }) => opps >= LEAST_OPPS);
  const facing = frequent.filter(isFacingBet);
  const leading = frequent.filter(spot => !isFacingBet(spot));
  const habits = [
    answersAlike('FOLD', facing, tables),
    answersAlike('CALL', facing, tables),
    winsByLeading(leading, tables),
    checksWithTheLead(frequent.filter(isLead)),
    weakestStreet(postflop),
  ];
  return habits.flatMap(habit => habit ?? []);
}

/** In which spots he does it most doesn't matter: he may do it a little too much in each of them, but it must be in most. */
function answersAlike(action: 'FOLD' | 'CALL', facing: SpotRow[], tables: AtTables[]): InsightFinding | null {
  const doesMore = high(inSpots(isFacingBet, action), 1);
  const places = compareAtTables(doesMore.ratesOf, tables);
  const moreIn = weightedMean(
    places.map(({ own }) => own),
    own => own.moreIn,
  );
  if (facing.length < 2 || moreIn <= 0.5) return null;
  const opps = sumOf(facing, spot => spot.opps);
  const pct = weightedMean(facing, ({ actions }) => actionPct(actions, action));
  const name = action.toLowerCase();
  return leakFinding({
    key: `cross-${name}-pattern`,
    family: `cross_${name}`,
    kind: 'leak',
    assertionTier: 'pool',
    target: { spotTypeId: 0, spotLabel: namesOf(facing, ', '), street: 'POSTFLOP' },
    score: leakScore(pct / 15, opps, 2.5),
    metric: buildInsightMetric(`${name}_pct`, `Average ${name} rate`, pct, opps, usualPct(places)),
    asks: [doesMore],
  });
}

/** Whoever has the lead wins more than he loses. It is a strength to win more by it than the others, in all such spots together. */
function winsByLeading(leading: SpotRow[], tables: AtTables[]): InsightFinding | null {
  const aggressors = leading.filter(({ actions }) => actionPct(actions, 'BET') + actionPct(actions, 'RAISE') >= 35);
  if (aggressors.length < 2) return null;
  const ids = new Set(aggressors.map(({ spotTypeId }) => spotTypeId));
  const compared = tables.flatMap(({ own, others }) =>
    own.spots
      .filter(({ spotTypeId }) => ids.has(spotTypeId))
      .flatMap(spot => {
        const met = others.flatMap(({ spots }) => spots.find(({ spotTypeId }) => spotTypeId === spot.spotTypeId) ?? []);
        return met.length > 0 ? { opps: spot.opps, moreBb: resultBb(spot) - weightedMean(met, resultBb) } : [];
      }),
  );
  const moreBb = weightedMean(compared, spot => spot.moreBb);
  const wonBb = weightedMean(aggressors, resultBb);
  const opps = sumOf(aggressors, spot => spot.opps);
  if (wonBb < 0.5 || moreBb <= 0 || !isTellingResult(moreBb, sumOf(compared, spot => spot.opps) / REPEATED))
    return null;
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
    asks: [high(inSpots(isLead, 'CHECK'))],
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
    // What he does comes before what a street has cost him.
    score: leakScore(best.wonBb - worst.wonBb + Math.abs(worst.wonBb), worst.opps + best.opps, 0.7),
    metric: {
      ...insightMetric('avg_result_bb', 'Avg result', worst.wonBb, worst.opps),
      displayValue: capitalized(worst.street.toLowerCase()),
    },
    ...(isLeak && { recommendation: `studying ${worst.street.toLowerCase()} ranges and sizing` }),
  });
}
