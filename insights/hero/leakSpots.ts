/*
 * Finds habits that show only when several postflop spots are seen together: winning by betting,
 * checking with the lead, and one street doing much worse than another. Each detector sees its own
 * selection of the spots and returns one finding or null, and the nulls are dropped at the end. No
 * opponents are compared here. The findings have the spot id 0, and leakInsights ranks them
 * together with lines and patterns.
 */
import { isPostflopSpot, spotTypeIds } from '../../classification/spotIds';
import { groupBy } from '../../figures/groupBy';
import { meanOf, sumOf } from '../../figures/sums';
import { capitalized } from '../../words/forms';
import { actionPct } from '../findings/actionRates';
import { weightedMean } from '../findings/byOpps';
import type { InsightFinding } from '../findings/finding';
import { isFacingSpotName, shortSpotLabel } from '../findings/spotNames';
import type { SpotRow } from '../patternsContext';
import { insightMetric, leakFinding, leakScore } from './leakFinding';

/** Where the hero has the lead and may go on betting. A chance to take it from somebody is none. */
const LEAD_SPOTS = spotTypeIds(
  'FLOP_CBET_OPP',
  'TURN_BARREL_OPP',
  'TURN_DELAYED_CBET_OPP',
  'RIVER_BARREL_OPP',
  'RIVER_DELAYED_BET_OPP',
);

const LEAST_OPPS = 5;
/**
 * Holds for a street's total. weakestStreet therefore gets the spots below LEAST_OPPS too: three
 * spots of 4 decisions make 12 and count.
 */
const LEAST_ON_STREET = 10;
/**
 * The rows hold hundredths of a big blind, so −210 is −2.1 BB.
 */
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
  const habits = [
    winsByLeading(frequent.filter(({ displayName }) => !isFacingSpotName(displayName))),
    checksWithTheLead(frequent.filter(({ spotTypeId }) => LEAD_SPOTS.has(spotTypeId))),
    weakestStreet(postflop),
  ];
  return habits.flatMap(habit => habit ?? []);
}

function winsByLeading(leading: SpotRow[]): InsightFinding | null {
  const aggressors = leading.filter(
    spot => actionPct(spot.actions, 'BET') + actionPct(spot.actions, 'RAISE') >= 35 && resultBb(spot) > 0.5,
  );
  if (aggressors.length < 2) return null;
  const opps = sumOf(aggressors, spot => spot.opps);
  // No weights are given here, so a spot with 5 decisions moves this result as much as one with
  // 500. The total of decisions enters through the score.
  const wonBb = meanOf(aggressors, resultBb);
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
  // Needs at least two spots and more than half of the leads: 2 of 3 is enough, 2 of 4 isn't.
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
  // Sorted from the worst result to the best. With a single street both are the same, the gap is 0
  // and nothing is told.
  const [worst, best] = [streets[0], streets.at(-1)];
  if (!worst || !best || best.wonBb - worst.wonBb < 1.5 || worst.wonBb >= -0.3) return null;
  const opps = worst.opps + best.opps;
  // Between −0.3 and −1 BB it stays a tendency and gets no recommendation.
  const isLeak = worst.wonBb < -1;
  // Gap and loss add up: +1 against −2.1 BB gives 3.1 + 2.1 = 5.2, and with 40 decisions a score
  // of about 3.1. The metric shows the street's name but keeps −2.1 as its value, which
  // rankInsights uses between equal ranks.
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
