import type { PlayerStat } from '../../classification/playerStats';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import { HANDS_AT, type HandsAt, TABLES, type Tables } from '../../classification/tables';
import { sumOf } from '../../figures/sums';
import { weightedMean } from '../findings/byOpps';
import { compare, type Rate, type Side, sideOf, type Usual } from '../findings/difference';

/** How the others play, as the measure for a player's statistics: at each kind of table, as often as he sits there. */

export type PopulationStat = keyof typeof GENERAL_FIGURES;
export type StatColumn = Exclude<PopulationStat, 'gap'>;

/** At tables with four players or more, as long as nobody knows better. A bar ends at half of the range around the average. */
const GENERAL_FIGURES = {
  vpip_pct: { avg: 26, range: 28 },
  pfr_pct: { avg: 19, range: 20 },
  /** The hands that he plays without a raise. */
  gap: { avg: 7, range: 14 },
  three_bet_pct: { avg: 7.5, range: 10 },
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
const STATS = Object.keys(GENERAL_FIGURES) as PopulationStat[];

/** One of the hero's opponents, with what he did at one kind of table. */
export type OtherPlayer = { name: string; hands: number; rates: Record<PopulationStat, Rate> };
/** Some of those who are known best. The hero is none of them. */
export type PopulationStats = Record<Tables, OtherPlayer[]>;

export const toOtherPlayer = (stats: JudgedStats, name: string): OtherPlayer => ({
  name,
  hands: stats.total_hands,
  rates: ofEach(stat => rateOf(stats, stat) ?? { pct: 0, opps: 0 }),
});

/** The measure for one player. */
export type Population = {
  /** Null where nobody knows what is usual. */
  stats: Record<PopulationStat, UsualStat> | null;
  /** Null as long as the figures are those of players in general. */
  sampleSize: number | null;
};
export type UsualStat = {
  avg: number;
  range: number;
  usual: Usual;
  /** So much of it comes from the tables with two or three players. */
  atSmallTables: number;
};

/** What is known of a player, with the counts behind his rates. A rate without its count is taken as certain. */
export type JudgedStats = { player_name?: string; total_hands: number } & Partial<
  Pick<PlayerStatsRow, StatColumn | `${PlayerStat}_opps` | 'bets_and_raises' | 'calls' | HandsAt>
>;
export type PopulationOf = (player: JudgedStats) => Population;

/** More decisions than anybody has. */
const COUNTLESS = 1e9;
/** Fewer make no pool. */
export const LEAST_PLAYERS = 10;
/** Where so many are dealt in, the usual labels and limits mean something. */
export const isUsualTable = (players: number) => players >= 4;

/** Whether he plays most of his hands at such tables. */
export function playsUsualTables(player: JudgedStats): boolean {
  const { headsUp, threeHanded } = handsAt(player);
  return (headsUp + threeHanded) * 2 < player.total_hands;
}

function handsAt(player: JudgedStats): Record<Tables, number> {
  const [headsUp, threeHanded, fullRing] = [HANDS_AT.headsUp, HANDS_AT.threeHanded, HANDS_AT.fullRing].map(
    column => player[column] ?? 0,
  ) as [number, number, number];
  return { headsUp, threeHanded, fullRing, sixMax: player.total_hands - headsUp - threeHanded - fullRing };
}

/** What is usual at one kind of table, and how often anybody decides there in a hand. */
type AtTable = { players: number; stats: Record<PopulationStat, { usual: Usual; oppsPerHand: number }> };

/** A bar reaches so many spreads to both sides. */
const SPREADS = 2.5;
const IN_GENERAL = ofEach((stat): Usual => {
  const { avg, range } = GENERAL_FIGURES[stat];
  const [low, high] = [avg - range / 2, avg + range / 2].map(figure => shareOf(stat, figure)) as [number, number];
  return { pct: shareOf(stat, avg), spread: (high - low) / 2 / SPREADS, error: 0 };
});
const GENERAL: AtTable = { players: 0, stats: ofEach(stat => ({ usual: IN_GENERAL[stat], oppsPerHand: 1 })) };
/** Where nobody is known, others may do anything. */
const UNKNOWN: AtTable = {
  players: 0,
  stats: ofEach(stat => ({ usual: { ...IN_GENERAL[stat], error: 25 }, oppsPerHand: 1 })),
};

/** The measure for each of several players: the others, as they play in his places. He is none of them himself. */
export function populationsOf(measured: PopulationStats | null): PopulationOf {
  const ofAll = new Map<Tables, AtTable>();
  function measure(tables: Tables, name: string | undefined): AtTable {
    const all = measured?.[tables] ?? [];
    const others = all.filter(other => other.name !== name);
    const known = others.length === all.length ? ofAll.get(tables) : undefined;
    const usual = known ?? usualAt(tables, others);
    if (others.length === all.length) ofAll.set(tables, usual);
    return usual;
  }
  return player => {
    const hands = handsAt(player);
    const places = TABLES.filter(tables => hands[tables] > 0).map(tables => ({
      tables,
      hands: hands[tables],
      others: measure(tables, player.player_name),
    }));
    const [main] = places.toSorted((a, b) => b.hands - a.hands);
    if (!main || (main.others !== GENERAL && main.others.players < LEAST_PLAYERS))
      return { stats: null, sampleSize: null };
    return { stats: ofEach(stat => usualOf(stat, places)), sampleSize: main.others.players || null };
  };
}

/** The measure as long as nobody knows better. */
export const PLAYERS_IN_GENERAL = populationsOf(null)({ total_hands: 1 });

const ANYBODY = new Map([['', { pct: 0, opps: 1 }]]);

/** As long as too few are known, those at usual tables play as players in general. Elsewhere a few say more than nobody. */
function usualAt(tables: Tables, others: OtherPlayer[]): AtTable {
  if (others.length < LEAST_PLAYERS && (tables === 'sixMax' || tables === 'fullRing')) return GENERAL;
  if (others.length === 0) return UNKNOWN;
  const hands = sumOf(others, other => other.hands);
  const stats = ofEach(stat => {
    const rates = others.map(other => other.rates[stat]);
    const usual =
      compare(
        ANYBODY,
        rates.map(rate => new Map([['', rate]])),
        IN_GENERAL[stat].spread,
      )?.usual ?? UNKNOWN.stats[stat].usual;
    return { usual, oppsPerHand: sumOf(rates, ({ opps }) => opps) / hands };
  });
  return { players: others.length, stats };
}

type Place = { tables: Tables; hands: number; others: AtTable };

/** Each kind of table counts as often as he has decisions there. */
function usualOf(stat: PopulationStat, places: Place[]): UsualStat {
  const parts = places.map(({ tables, hands, others: { stats } }) => {
    const { usual, oppsPerHand } = stats[stat];
    return { ...usual, isUsual: tables === 'sixMax' || tables === 'fullRing', opps: hands * oppsPerHand };
  });
  const pct = weightedMean(parts, part => part.pct);
  const spread = weightedMean(parts, part => part.spread);
  const error = Math.hypot(...parts.map(part => part.error * part.opps)) / sumOf(parts, ({ opps }) => opps);
  const large = parts.filter(({ isUsual }) => isUsual);
  return {
    avg: stat === 'aggression_factor' ? pct / (100 - pct) : pct,
    range: GENERAL_FIGURES[stat].range,
    usual: { pct, spread, error },
    atSmallTables: large.length > 0 ? pct - weightedMean(large, part => part.pct) : 0,
  };
}

/** Whether he differs from the others in this. Null while it is too early to tell. */
export function sideOfPlayer(player: JudgedStats, stat: PopulationStat, { stats }: Population): Side | null {
  const own = rateOf(player, stat);
  return stats && own && sideOf([{ own, usual: stats[stat].usual }]);
}

/** Whether any of the figures that screens show does. */
export const standsOut = (player: JudgedStats, population: Population): boolean =>
  STATS.some(stat => stat !== 'gap' && ['low', 'high'].includes(sideOfPlayer(player, stat, population)!));

/** Null for an unknown one. */
function rateOf(player: JudgedStats, stat: PopulationStat): Rate | null {
  const figure = stat === 'gap' ? (player.vpip_pct ?? NaN) - (player.pfr_pct ?? NaN) : (player[stat] ?? NaN);
  return Number.isNaN(figure) ? null : { pct: shareOf(stat, figure), opps: decisionsBehind(player, stat) };
}

/** Bets and raises for each call are a share of them together, too. */
function shareOf(stat: PopulationStat, figure: number): number {
  return stat === 'aggression_factor' ? (figure * 100) / (1 + figure) : figure;
}

/** How many decisions or hands a rate was counted from. */
export function decisionsBehind(player: JudgedStats, stat: PopulationStat): number {
  if (stat === 'gap') return decisionsBehind(player, 'vpip_pct');
  if (stat !== 'aggression_factor') {
    return player[stat.replace('_pct', '_opps') as `${PlayerStat}_opps`] ?? COUNTLESS;
  }
  const { bets_and_raises = COUNTLESS, calls = 0 } = player;
  return bets_and_raises + calls;
}

function ofEach<Value>(figureOf: (stat: PopulationStat) => Value) {
  return Object.fromEntries(STATS.map(stat => [stat, figureOf(stat)])) as Record<PopulationStat, Value>;
}
