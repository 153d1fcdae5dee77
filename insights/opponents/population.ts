import type { PlayerStat } from '../../classification/playerStats';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import { HANDS_AT, type HandsAt, TABLES, type Tables } from '../../classification/tables';
import { sumOf } from '../../figures/sums';
import { type Rate, type Side, sideOf } from '../findings/difference';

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

/** The hero's opponents at one kind of table, all their decisions together. */
export type OthersAtTables = { players: number; hands: number; rates: Record<PopulationStat, Rate> };
export type PopulationStats = {
  tables: Partial<Record<Tables, OthersAtTables>>;
  /** Who isn't among them. */
  heroNames: string[];
  /** Whether they are all that is known, or the latest. */
  isWhole: boolean;
};

/** The others of one kind of table, from what they did together. */
export const othersAtTables = (together: JudgedStats, players: number): OthersAtTables => ({
  players,
  hands: together.total_hands,
  rates: ratesOf(stat => rateOf(together, stat) ?? { pct: 0, opps: 0 }),
});

/** The measure for one player. */
export type Population = {
  /** Null where nobody knows what is usual. */
  stats: Record<PopulationStat, Usual> | null;
  /** Null as long as the figures are those of players in general. */
  sampleSize: number | null;
  /** The share of his hands at tables where enough others are known. */
  known: number;
};
export type Usual = { avg: number; range: number; rate: Rate };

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

const GENERAL: OthersAtTables = {
  players: 0,
  hands: COUNTLESS,
  rates: ratesOf(stat => ({ pct: shareOf(stat, GENERAL_FIGURES[stat].avg), opps: COUNTLESS })),
};

/** The others, as they play in his places. He is none for himself. */
export function populationFor(player: JudgedStats, measured: PopulationStats | null): Population {
  const hands = handsAt(player);
  const places = TABLES.flatMap(tables => {
    const others = hands[tables] > 0 && othersAt(tables, player, measured);
    return others ? { hands: hands[tables], others } : [];
  });
  const known = places.filter(({ others }) => others === GENERAL || others.players >= LEAST_PLAYERS);
  const share = sumOf(known, place => place.hands) / player.total_hands;
  const [main] = known.toSorted((a, b) => b.hands - a.hands);
  if (!main || share < 0.5) return { stats: null, sampleSize: null, known: 0 };
  const stats = Object.fromEntries(STATS.map(stat => [stat, usualOf(stat, places)])) as Record<PopulationStat, Usual>;
  return { stats, sampleSize: main.others.players || null, known: share };
}

/** The measure as long as nobody knows better. */
export const PLAYERS_IN_GENERAL = populationFor({ total_hands: 1 }, null);

/** Whoever plays so small a part of all hands changes nothing, and a list may have thousands of them. */
const FEW = 0.01;

/** As long as too few are known, those at usual tables play as players in general. Elsewhere a few say more than nobody. */
function othersAt(tables: Tables, player: JudgedStats, measured: PopulationStats | null): OthersAtTables | null {
  const others = measured?.tables[tables];
  const { player_name: name } = player;
  const ownHands = handsAt(player)[tables];
  const isAmong = measured?.isWhole && name !== undefined && !measured.heroNames.includes(name);
  const left = others && isAmong && ownHands > FEW * others.hands ? withoutPlayer(others, player, ownHands) : others;
  if (left && left.players >= LEAST_PLAYERS) return left;
  if (tables === 'sixMax' || tables === 'fullRing') return GENERAL;
  return left?.players ? left : null;
}

/** He decided there as often as in his other hands. */
function withoutPlayer({ players, hands, rates }: OthersAtTables, player: JudgedStats, ownHands: number) {
  const left = ratesOf(stat => {
    const [{ pct, opps }, own] = [rates[stat], rateOf(player, stat)];
    const ownOpps = own ? (own.opps * ownHands) / player.total_hands : 0;
    if (!own || ownOpps >= opps) return { pct, opps: own ? 0 : opps };
    const leftPct = (pct * opps - own.pct * ownOpps) / (opps - ownOpps);
    return { pct: Math.min(100, Math.max(0, leftPct)), opps: opps - ownOpps };
  });
  return { players: players - 1, hands: Math.max(1, hands - ownHands), rates: left };
}

/** Each kind of table counts as often as he has decisions there. */
function usualOf(stat: PopulationStat, places: { hands: number; others: OthersAtTables }[]): Usual {
  const rates = places.map(({ hands, others }) => {
    const { pct, opps } = others.rates[stat];
    return { pct, opps, own: (hands * opps) / others.hands };
  });
  const own = sumOf(rates, rate => rate.own);
  const general = GENERAL.rates[stat];
  const pct = own === 0 ? general.pct : sumOf(rates, rate => rate.pct * rate.own) / own;
  const spread = sumOf(rates, rate => (rate.opps === 0 ? 0 : (rate.own / own) ** 2 / rate.opps));
  const rate = own === 0 ? general : { pct, opps: 1 / spread };
  const { range } = GENERAL_FIGURES[stat];
  return { avg: stat === 'aggression_factor' ? pct / (100 - pct) : pct, range, rate };
}

/** Whether he differs from the others in this. Null while it is too early to tell. */
export function sideOfPlayer(player: JudgedStats, stat: PopulationStat, population: Population): Side | null {
  const { stats, known } = population;
  const own = rateOf(player, stat);
  if (!stats || !own) return null;
  // Where only a few others are known, his hands speak neither for nor against him.
  const others = stats[stat].rate;
  const compared = { pct: others.pct + (own.pct - others.pct) * known, opps: own.opps * known };
  return sideOf([{ own: compared, others }], STATS.length);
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

function ratesOf(rateOfStat: (stat: PopulationStat) => Rate) {
  return Object.fromEntries(STATS.map(stat => [stat, rateOfStat(stat)])) as Record<PopulationStat, Rate>;
}
