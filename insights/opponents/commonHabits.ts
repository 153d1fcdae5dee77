import { spotTypeId } from '../../classification/spotIds';
import { sumOf } from '../../figures/sums';
import type { InsightFinding } from '../findings/finding';
import type { ShowdownCategory } from '../patternsContext';
import { isTellingLine, isTellingResult } from '../sessions/rateRange';
import { type ComparedRows, compareHabit, placesOf, resultInLine } from './habitRates';
import type { OpponentRows, StreetAggression } from './opponentRows';
import {
  doesMore,
  isNoChance,
  type JudgedStats,
  type Population,
  type Side,
  type StatColumn,
  sideOfPlayer,
  type Usual,
} from './population';

/** Whether a habit is one: what everybody does, or what a few hands happened to bring, is told of nobody. */

/** How the hero's opponents play as a whole. */
export type PoolHabits = Required<OpponentRows>;

/**
 * What `find` finds in somebody's decisions, if he does it clearly more than the others in the same places. Nobody has a habit as
 * long as no pool is known.
 */
export function findOwnHabits<Known extends ComparedRows>(
  find: (rows: Known) => InsightFinding[],
  own: Known,
  pool: PoolHabits | null,
): InsightFinding[] {
  const findings = pool ? find(own) : [];
  if (!pool || findings.length === 0) return [];
  const habitsIn = (rows: Known) => new Map(find(rows).map(finding => [finding.key, finding]));
  const [usual, likely] = [habitsIn({ ...own, ...pool }), habitsIn(mixShowdowns(own, pool))];
  return findings.filter(finding => {
    if (finding.evidence.stability.opps < LEAST_OPPS) return false;
    const comparisons = compareHabit(finding, own, pool);
    if (comparisons) return doesMore(comparisons, placesOf(finding, own));
    const others = resultInLine(finding, pool);
    if (others) return resultsInMore(finding, others, placesOf(finding, own));
    return likely.has(finding.key) && isMore(finding, usual.get(finding.key));
  });
}

/** Of each rate that a habit is made of. */
const LEAST_OPPS = 10;

/** Whether he wins or loses clearly more in a line than the others. Whoever bets on and on wins there, and whoever calls loses. */
function resultsInMore({ evidence }: InsightFinding, others: { wonBb: number; opps: number }, lines: number): boolean {
  const { value, opps } = evidence.primaryMetric;
  const differenceBb = value - others.wonBb;
  const pots = 1 / (1 / opps + 1 / others.opps);
  return differenceBb > 0 === value > 0 && isTellingLine(differenceBb, pots, lines);
}

function isMore({ evidence }: InsightFinding, usual: InsightFinding | undefined): boolean {
  const [own, others] = [evidence.primaryMetric, usual?.evidence.primaryMetric];
  if (own.key === 'avg_result_bb' && !isTellingResult(own.value, own.opps)) return false;
  if (!others) return true;
  const isComparable = own.key === others.key && own.key.endsWith('_pct');
  return isComparable && own.value > others.value && isNoChance(own.value / 100, others.value / 100, own.opps);
}

/** So many hands that others have shown are added to his own: a few say little of him. */
const MIXED_IN = 50;

function mixShowdowns<Known extends ComparedRows>(own: Known, pool: PoolHabits): Known {
  const { showdownByLine, showdownProfile } = own;
  return {
    ...own,
    ...(showdownProfile && { showdownProfile: [...showdownProfile, ...someShowdowns(pool.showdownProfile)] }),
    ...(showdownByLine && {
      showdownByLine: {
        ...showdownByLine,
        examples: [...showdownByLine.examples, ...pool.showdownByLine.examples.slice(0, MIXED_IN)],
      },
    }),
  };
}

function someShowdowns(profile: ShowdownCategory[]): ShowdownCategory[] {
  const all = sumOf(profile, ({ showdowns }) => showdowns);
  return profile.map(row => ({
    ...row,
    showdowns: (row.showdowns * MIXED_IN) / all,
    wins: (row.wins * MIXED_IN) / all,
  }));
}

const isStreet = (name: string) => (row: { street: string }) => row.street.toUpperCase() === name.toUpperCase();

const factorOf = (streets: StreetAggression[] = []) =>
  sumOf(streets, ({ betsAndRaises }) => betsAndRaises) / sumOf(streets, ({ calls }) => calls);

/** How often others bet and raise on a street for each call. They differ there as much as in their whole game. */
export function usualOnStreet(street: string, { stats }: Population, pool: PoolHabits | null): Usual | null {
  const [onStreet, inAll] = [pool?.streetAggression.filter(isStreet(street)), pool?.streetAggression].map(factorOf);
  if (!onStreet || !inAll || !stats) return null;
  const { avg, range } = stats.aggression_factor;
  return { avg: (avg * onStreet) / inAll, range: (range * onStreet) / inAll };
}

/** Whether somebody bets and raises more or less on a street than the others. */
export function sideOfStreet(row: StreetAggression, population: Population, pool: PoolHabits | null): Side | null {
  const usual = usualOnStreet(row.street, population, pool);
  const { totalActions, aggressionFactor, betsAndRaises, calls } = row;
  const played = {
    total_hands: totalActions,
    aggression_factor: aggressionFactor,
    bets_and_raises: betsAndRaises,
    calls,
  };
  const stats = usual && population.stats && { ...population.stats, aggression_factor: usual };
  return sideOfPlayer(played, 'aggression_factor', { ...population, stats });
}

export const sidesOfStreets = (rows: StreetAggression[], ...others: [Population, PoolHabits | null]) =>
  new Map(rows.map(row => [row.street.toUpperCase(), sideOfStreet(row, ...others)]));

type Claim = { key: string };

/** What says that somebody calls too much. */
const WIDE_CALLS =
  /^((cross-)?callstation|line-callwide|showdown-weak|synthesis-callstation|correlation-(B2_calldown_station|F4_sticky_loser))/;

const CBET = spotTypeId('FLOP_CBET_OPP_HU');
const FACED_CBET = spotTypeId('FLOP_FACING_CBET_HU');
const inSpot = (family: string, spot: number) => [`${family}-${spot}`, `${family}-cond-${spot}`];

/** Habits that also show in a measured figure. */
const MEASURED: { keys: string[]; stat: StatColumn; side: Side }[] = [
  { keys: ['correlation-C3_rfi_fold_3bet'], stat: 'fold_to_3bet_pct', side: 'high' },
  { keys: inSpot('overfold', FACED_CBET), stat: 'fold_to_cbet_pct', side: 'high' },
  { keys: inSpot('hyperaggro', CBET), stat: 'cbet_flop_pct', side: 'high' },
  {
    keys: [...inSpot('passive', CBET), 'correlation-A1_cbet_giveup', 'correlation-C1_pre_aggro_post_passive'],
    stat: 'cbet_flop_pct',
    side: 'low',
  },
];

/** The same for a single street. */
const ON_STREETS: { key: string; street: string; side: Side }[] = [
  { key: 'street-river-aggro', street: 'RIVER', side: 'high' },
  { key: 'street-river-passive', street: 'RIVER', side: 'low' },
  { key: 'street-flop-turn-drop', street: 'TURN', side: 'low' },
];

/** Who reaches showdown less often than others doesn't call too wide, whatever single spots say. */
export const seldomShowsDown = ({ wtsd_pct: pct }: JudgedStats, { stats }: Population) =>
  typeof pct === 'number' && stats !== null && pct < stats.wtsd_pct.avg;

/** Leaves out habits that the player's statistics, shown beside them, don't bear out. */
export function withoutCommonHabits<Insight extends Claim>(
  insights: Insight[],
  stats: JudgedStats | null,
  population: Population,
  streets: ReadonlyMap<string, Side | null> = new Map(),
): Insight[] {
  if (!stats) return insights;
  const isCommon = ({ key }: Claim) =>
    ON_STREETS.some(habit => habit.key === key && streets.get(habit.street) !== habit.side) ||
    (WIDE_CALLS.test(key) && seldomShowsDown(stats, population)) ||
    MEASURED.some(
      habit =>
        habit.keys.includes(key) &&
        typeof stats[habit.stat] === 'number' &&
        sideOfPlayer(stats, habit.stat, population) !== habit.side,
    );
  return insights.filter(insight => !isCommon(insight));
}
