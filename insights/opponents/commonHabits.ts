import { spotTypeId } from '../../classification/spotIds';
import { sumOf } from '../../figures/sums';
import { actionPct } from '../findings/actionRates';
import type { InsightFinding } from '../findings/finding';
import type {
  LineBoardRow,
  LineRow,
  PositionSlice,
  PotFamilySlice,
  ShowdownCategory,
  SpotRow,
} from '../patternsContext';
import { isTellingResult } from '../sessions/rateRange';
import type { BoardRow, OpponentRows, StreetAggression } from './opponentRows';
import {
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

type Rows = Omit<OpponentRows, 'streetAggression'>;

/**
 * What `find` finds in somebody's decisions, if it still does once some of the others' are mixed with them. What it also finds in
 * those of all others must be clearly more than theirs. Nobody has a habit as long as no pool is known.
 */
export function findOwnHabits<Known extends Rows>(
  find: (rows: Known) => InsightFinding[],
  own: Known,
  pool: PoolHabits | null,
): InsightFinding[] {
  const findings = pool ? find(own) : [];
  if (!pool || findings.length === 0) return [];
  const [others, mixed] = [{ ...own, ...pool }, mixRows(own, pool)];
  const habitsIn = (rows: Known) => new Map(find(rows).map(finding => [habitOf(finding), finding]));
  const [usual, likely] = [habitsIn(others), habitsIn(mixed)];
  return findings.filter(finding => {
    const habit = habitOf(finding);
    const [line] = LINE.exec(habit) ?? [];
    if (!line) return likely.has(habit) && isMore(finding, usual.get(habit));
    // Only the clearest lines are told, so this one may not be among them.
    return habitsIn(onlyLine(mixed, line)).has(habit) && isMore(finding, habitsIn(onlyLine(others, line)).get(habit));
  });
}

function isMore({ evidence }: InsightFinding, usual: InsightFinding | undefined): boolean {
  const [own, others] = [evidence.primaryMetric, usual?.evidence.primaryMetric];
  if (own.key === 'avg_result_bb' && !isTellingResult(own.value, own.opps)) return false;
  if (!others) return true;
  const isComparable = own.key === others.key && own.key.endsWith('_pct');
  return isComparable && own.value > others.value && isNoChance(own.value / 100, others.value / 100, own.opps);
}

/** Whether a habit depends on the flop doesn't make it another one. */
const habitOf = ({ key }: { key: string }) => key.replace('-cond-', '-');
const LINE = /\d+:\d+(>\d+:\d+)*$/;

function onlyLine<Known extends Rows>(rows: Known, line: string): Known {
  const isIt = ({ linePrefix }: { linePrefix: string }) => linePrefix === line;
  const { lineData, showdownByLine } = rows;
  return {
    ...rows,
    ...(lineData && {
      lineData: { lines: lineData.lines.filter(isIt), lineBoardCross: lineData.lineBoardCross.filter(isIt) },
    }),
    ...(showdownByLine && {
      showdownByLine: { ...showdownByLine, aggregated: showdownByLine.aggregated.filter(isIt) },
    }),
  };
}

/** So many decisions of the others are added to his own, in each spot, slice and line. */
const MIXED_IN = 50;

/** Rows of which the others have no counterpart are left out. */
function mixRows<Known extends Rows>(own: Known, pool: PoolHabits): Known {
  const { lineData, showdownByLine, showdownProfile } = own;
  return {
    ...own,
    spots: mixEach(own.spots, pool.spots, ({ spotTypeId }) => spotTypeId, mixSpot),
    boardBreakdown: mixEach(own.boardBreakdown ?? [], pool.boardBreakdown, boardKeyOf, mixShares),
    potFamilySlices: mixEach(own.potFamilySlices ?? [], pool.potFamilySlices, potKeyOf, mixShares),
    ...(lineData && {
      lineData: {
        lines: mixEach(lineData.lines, pool.lineData.lines, lineKeyOf, mixCounts),
        lineBoardCross: mixEach(lineData.lineBoardCross, pool.lineData.lineBoardCross, lineBoardKeyOf, mixCounts),
      },
    }),
    ...(showdownProfile && { showdownProfile: [...showdownProfile, ...someShowdowns(pool.showdownProfile)] }),
    ...(showdownByLine && {
      showdownByLine: {
        ...showdownByLine,
        examples: [...showdownByLine.examples, ...pool.showdownByLine.examples.slice(0, MIXED_IN)],
      },
    }),
  };
}

const boardKeyOf = ({ spotTypeId, boardTier, texture, paired }: BoardRow) =>
  `${spotTypeId} ${boardTier} ${texture} ${paired}`;
const potKeyOf = ({ spotTypeId, potFamilyLabel }: PotFamilySlice) => `${spotTypeId} ${potFamilyLabel}`;
const lineKeyOf = ({ linePrefix, termSpotTypeId }: LineRow) => `${linePrefix} ${termSpotTypeId}`;

const lineBoardKeyOf = (row: LineBoardRow) => `${row.linePrefix} ${row.termSpotTypeId} ${row.boardTier}`;

function mixEach<Row>(own: Row[], others: Row[], keyOf: (row: Row) => unknown, mixWith: (row: Row, usual: Row) => Row) {
  const usual = new Map(others.map(row => [keyOf(row), row]));
  return own.flatMap(row => {
    const other = usual.get(keyOf(row));
    return other ? mixWith(row, other) : [];
  });
}

const mix = (own: number, usual: number, opps: number) => (own * opps + usual * MIXED_IN) / (opps + MIXED_IN);

/** Mixes the fields of a row that are percentages. */
const mixShares = <Row extends { opps: number }>(row: Row, usual: Row): Row => {
  const shares = Object.entries(row).filter(([name]) => name.endsWith('Pct'));
  const mixed = shares.map(([name, pct]) => [name, mix(pct, usual[name as keyof Row] as number, row.opps)]);
  return { ...row, ...Object.fromEntries(mixed) };
};

function mixSpot(spot: SpotRow, usual: SpotRow): SpotRow {
  const { opps, positionSlices } = spot;
  const actions = new Map([...usual.actions, ...spot.actions].map(action => [action.actionLabel, action]));
  const sideKeyOf = ({ isIP, hasInitiative }: PositionSlice) => `${isIP} ${hasInitiative}`;
  return {
    ...spot,
    actions: [...actions].map(([label, action]) => {
      const pct = mix(actionPct(spot.actions, label), actionPct(usual.actions, label), opps);
      return { ...action, pct, count: (pct * opps) / 100 };
    }),
    positionSlices: positionSlices && mixEach(positionSlices, usual.positionSlices ?? [], sideKeyOf, mixShares),
  };
}

/** Mixes a row whose fields are counts, apart from its result, which is an average. */
const mixCounts = <Row extends { opps: number; avgResultBbWinsorized: number }>(row: Row, usual: Row): Row => {
  const counts = Object.entries(row).filter(([name]) => name.endsWith('Count'));
  const mixed = counts.map(([name, count]) => {
    const share = mix(count / row.opps, (usual[name as keyof Row] as number) / usual.opps, row.opps);
    return [name, share * row.opps];
  });
  const avgResultBbWinsorized = mix(row.avgResultBbWinsorized, usual.avgResultBbWinsorized, row.opps);
  return { ...row, ...Object.fromEntries(mixed), avgResultBbWinsorized };
};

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
