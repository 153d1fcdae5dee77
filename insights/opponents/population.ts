import type { PlayerStat } from '../../classification/playerStats';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import { sumOf } from '../../figures/sums';

/**
 * The one place that says whether somebody's figures are unusual. It knows how many decisions they rest on, how many players sit
 * at his tables, and how others play there. Where one of these is missing it is too early to tell, and it says nothing.
 */

/** How players play at the same kind of table: the measure for everybody who is said to do something too often. */
export type Population = {
  /** Null where nobody knows what is usual. */
  stats: Record<PopulationStat, Usual> | null;
  /** Null as long as the figures are those of players in general. */
  sampleSize: number | null;
};
/**
 * An average, and twice the spread around it. Beyond the limits players speak of loose, tight and the like, however much the others
 * differ among each other.
 */
export type Usual = { avg: number; range: number; limits?: { low?: number; high: number } };

export type PopulationStat = keyof typeof PLAYERS_IN_GENERAL;
export type StatColumn = Exclude<PopulationStat, 'gap'>;

/** At tables with four to six players or more. */
const PLAYERS_IN_GENERAL = {
  vpip_pct: { avg: 26, range: 28, limits: { low: 18, high: 28 } },
  pfr_pct: { avg: 19, range: 20, limits: { low: 10, high: 22 } },
  /** The hands that he plays without a raise. */
  gap: { avg: 7, range: 14, limits: { high: 10 } },
  three_bet_pct: { avg: 7.5, range: 10, limits: { low: 4, high: 10 } },
  fold_to_3bet_pct: { avg: 58, range: 32 },
  cbet_flop_pct: { avg: 60, range: 28 },
  fold_to_cbet_pct: { avg: 52, range: 28 },
  steal_pct: { avg: 34, range: 24 },
  fold_to_steal_pct: { avg: 66, range: 24 },
  wtsd_pct: { avg: 25, range: 20 },
  wsd_pct: { avg: 52, range: 20 },
  wwsf_pct: { avg: 45, range: 16 },
  aggression_factor: { avg: 2.8, range: 3.2 },
};

/** Mean and standard deviation over so many players. A statistic that nobody has is missing. */
type Measured = {
  avg: Partial<Record<PopulationStat, number>>;
  stddev: Partial<Record<PopulationStat, number>>;
  /** How much of that is chance: who could c-bet three times did so always or never. */
  chance?: Partial<Record<PopulationStat, number>>;
  sampleSize: number;
};
/** Those of the opponents whom the hero met often. */
export type PopulationStats = Required<Measured> & {
  /** How many players have the statistic. */
  known: Partial<Record<PopulationStat, number>>;
  /** From so many hands on a player is among them. */
  leastHands: number;
  /** Who isn't. */
  heroNames: string[];
};

/** What is known of a player, with the counts behind his rates. A rate without its count bounds nothing. */
export type JudgedStats = { player_name?: string; total_hands: number; players_dealt?: number } & Partial<
  Pick<PlayerStatsRow, StatColumn | `${PlayerStat}_opps` | 'bets_and_raises' | 'calls'>
>;

/** The measure for a player: with whom he can be compared depends on his tables. */
export type PopulationOf = (player: JudgedStats) => Population;

const USUAL_PLAYERS = 6;
/** Heads-up, three-handed, six-max and full ring: the fewer players, the more hands everybody plays. */
const TABLES = [
  { from: 0, to: 2.5 },
  { from: 2.5, to: 4 },
  { from: 4, to: 7 },
  { from: 7, to: 100 },
];

export const ANY_TABLE = { from: 0, to: 100 };

/** How many players are dealt into his hands on average. */
export const playersAtTables = ({ total_hands, players_dealt }: JudgedStats) =>
  players_dealt ? players_dealt / total_hands : USUAL_PLAYERS;

/** The tables that can be compared with those of so many players. */
export const tablesLike = (players: number) => TABLES.find(({ to }) => players < to) ?? TABLES.at(-1)!;

/** Whether the usual labels and limits mean anything there. */
export const isUsualTable = (players: number) => players >= TABLES[2]!.from;

/** An opponent who was met this often is one of them. */
export const MEASURED_HANDS = 100;
/** Fewer make no pool. */
export const LEAST_PLAYERS = 10;

/** The hero's own opponents at tables with so many players, once enough of them are known. */
export function populationOf(measured: Measured | null, players = USUAL_PLAYERS): Population {
  if (!measured || measured.sampleSize < LEAST_PLAYERS) {
    return { stats: isUsualTable(players) ? PLAYERS_IN_GENERAL : null, sampleSize: null };
  }
  const stats = Object.entries<Usual>(PLAYERS_IN_GENERAL).map(([key, general]) => {
    const { [key as PopulationStat]: avg = general.avg } = measured.avg;
    const { [key as PopulationStat]: spread = 0 } = measured.stddev;
    const { [key as PopulationStat]: chance = 0 } = measured.chance ?? {};
    const deviation = Math.sqrt(Math.max(0, spread ** 2 - chance ** 2));
    const range = deviation > 0 ? Math.max(2 * deviation, 1) : general.range;
    return [key, { avg, range, ...(isUsualTable(players) && { limits: general.limits }) }];
  });
  return { stats: Object.fromEntries(stats), sampleSize: measured.sampleSize };
}

/** The measure for one player, from what is usual at tables like his. He is none for himself. */
export const populationFor = (player: JudgedStats, measured: PopulationStats | null) =>
  populationOf(measured && withoutPlayer(measured, player), playersAtTables(player));

function withoutPlayer(measured: PopulationStats, player: JudgedStats): PopulationStats {
  const { leastHands, heroNames, sampleSize } = measured;
  const { player_name: name, total_hands } = player;
  if (name === undefined || heroNames.includes(name) || total_hands < leastHands) return measured;
  const others: PopulationStats = { ...measured, avg: {}, stddev: {}, known: {}, sampleSize: sampleSize - 1 };
  for (const [key, avg] of Object.entries(measured.avg)) {
    const stat = key as PopulationStat;
    const [deviation, own] = [measured.stddev[stat]!, rateOfPlayer(player, stat)];
    const left = measured.known[stat]! - (Number.isNaN(own) ? 0 : 1);
    if (left === 0) continue;
    const without = (mean: number, value: number) => (Number.isNaN(own) ? mean : mean + (mean - value) / left);
    const mean = without(avg, own);
    others.avg[stat] = mean;
    others.stddev[stat] = Math.sqrt(Math.max(0, without(deviation ** 2 + avg ** 2, own ** 2) - mean ** 2));
    others.known[stat] = left;
  }
  return others;
}

export type Side = 'low' | 'normal' | 'high';

const LEAST_DECISIONS = 20;
/** Of the range, from the average: nearer than that nobody is loose or tight, whatever the limits say. */
const SLIGHTLY = 1 / 7;

/** Whether he differs from the others in this. Null while it is too early to tell. */
export function sideOfPlayer(player: JudgedStats, stat: PopulationStat, population: Population): Side | null {
  const usual = population.stats?.[stat];
  const [rate, decisions] = [rateOfPlayer(player, stat), decisionsBehind(player, stat)];
  if (!usual || Number.isNaN(rate) || decisions < LEAST_DECISIONS) return null;
  const { avg, range, limits } = usual;
  const side = rate > avg ? 'high' : 'low';
  const difference = Math.abs(rate - avg);
  const limit = limits?.[side] ?? Number.NaN;
  const isCalledSo = difference > range * SLIGHTLY && (side === 'high' ? rate > limit : rate < limit);
  const isFar = difference > range / 2;
  if (!isFar && !isCalledSo) return 'normal';
  if (isNoChance(shareOf(stat, rate), shareOf(stat, avg), decisions)) return side;
  return isFar ? null : 'normal';
}

/** An unknown rate is no number. */
const rateOfPlayer = (player: JudgedStats, stat: PopulationStat): number =>
  stat === 'gap' ? rateOfPlayer(player, 'vpip_pct') - rateOfPlayer(player, 'pfr_pct') : (player[stat] ?? Number.NaN);

/** So many standard errors are left to chance. There are a dozen figures, so one of them soon lies two away. */
const CHANCE = 2.6;

/** Whether so many decisions would hardly have brought this share if the usual one were his. */
export const isNoChance = (share: number, usual: number, decisions: number) =>
  Math.abs(share - usual) > CHANCE * Math.sqrt((usual * (1 - usual)) / decisions);

/** A percentage of so many decisions. */
export type Rate = { pct: number; opps: number };
/** What somebody does beside what the others do in the same place. With a weight below 0 he does it more seldom. */
export type Comparison = { own: Rate; usual: Rate; weight: number };

/** Everybody differs a little from the others. */
const LEAST_DIFFERENCE_PCT = 10;

/**
 * Whether he clearly does these things more than the others, taken together. Both sides may rest on few decisions. Where it was
 * looked for in many places it takes more: one of them always stands out.
 */
export function doesMore(comparisons: Comparison[], places = 1): boolean {
  const weights = sumOf(comparisons, ({ weight }) => Math.abs(weight));
  const differencePct = sumOf(comparisons, ({ own, usual, weight }) => weight * (own.pct - usual.pct)) / weights;
  const variance = sumOf(comparisons, ({ own, usual, weight }) => {
    const share = (own.pct * own.opps + usual.pct * usual.opps) / (own.opps + usual.opps) / 100;
    return weight ** 2 * share * (1 - share) * (1 / own.opps + 1 / usual.opps);
  });
  return (
    sumOf(comparisons, ({ own }) => own.opps) >= LEAST_DECISIONS &&
    differencePct >= LEAST_DIFFERENCE_PCT &&
    differencePct / 100 > Math.sqrt((CHANCE ** 2 + 2 * Math.log(places)) * variance) / weights
  );
}

/** Bets and raises for each call are a share of them together, too. */
const shareOf = (stat: PopulationStat, rate: number) => (stat === 'aggression_factor' ? rate / (1 + rate) : rate / 100);

/** How many decisions or hands a rate was counted from. */
export function decisionsBehind(player: JudgedStats, stat: PopulationStat): number {
  if (stat === 'gap') return decisionsBehind(player, 'vpip_pct');
  if (stat !== 'aggression_factor') {
    return player[stat.replace('_pct', '_opps') as `${PlayerStat}_opps`] ?? Number.POSITIVE_INFINITY;
  }
  const { bets_and_raises = Number.POSITIVE_INFINITY, calls = 0 } = player;
  return bets_and_raises + calls;
}
