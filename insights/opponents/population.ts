import type { PlayerStat } from '../../classification/playerStats';
import type { PlayerStatsRow } from '../../classification/playerStatsRow';
import { HANDS_AT, type HandsAt, TABLES, type Tables } from '../../classification/tables';
import { sumOf } from '../../figures/sums';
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
export type OtherPlayers = Record<Tables, OtherPlayer[]>;

export const toOtherPlayer = (stats: JudgedStats, name: string): OtherPlayer => ({
  name,
  hands: stats.total_hands,
  rates: ofEach(stat => rateOf(stats, stat) ?? { pct: 0, opps: 0 }),
});

/** Calls as many hands as he raises, or more. Who has hardly played any may be one, too. */
export const isCaller = ({ rates: { vpip_pct, pfr_pct } }: OtherPlayer) => pfr_pct.pct * 2 <= vpip_pct.pct;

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
  /** What is usual at each kind of table, and how much of his play that is. */
  tables: { usual: Usual; share: number }[];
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
/** One of so many changes nothing, and a list may have hundreds of them. */
const MANY = 50;
/** Where so many are dealt in, the usual labels and limits mean something. */
export const isUsualTable = (players: number) => players >= 4;

const isSmall = (tables: Tables) => tables === 'headsUp' || tables === 'threeHanded';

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

/** The bar of a figure reaches so many spreads to both sides. */
const SPREADS = 2.5;
const IN_GENERAL = ofEach((stat): Usual => {
  const { avg, range } = GENERAL_FIGURES[stat];
  const [low, high] = [avg - range / 2, avg + range / 2].map(figure => shareOf(stat, figure)) as [number, number];
  return { pct: shareOf(stat, avg), spread: (high - low) / 2 / SPREADS, error: 0 };
});
/** With two or three players others may do anything, as long as too few are known. */
const ANYTHING = 25;

/** Nobody is one of the others for himself. */
export const withoutPlayer = <Other extends { name: string }>(others: Other[], judged: string | undefined): Other[] =>
  others.filter(({ name }) => name !== judged);

/** The measure for each of several players: the others, as they play in his places. */
export function populationsOf(measured: OtherPlayers | null): PopulationOf {
  const ofAll = new Map(TABLES.map(tables => [tables, usualAt(tables, measured?.[tables] ?? [])]));
  // Whoever sits at the same tables has the same measure: a list may have thousands of players.
  const known = new Map<string, Population>();
  return ({ player_name: name, ...player }) => {
    const hands = handsAt(player);
    const places = TABLES.flatMap(tables => {
      const share = Math.round((hands[tables] * 100) / player.total_hands);
      const all = measured?.[tables] ?? [];
      const others = all.length < MANY ? withoutPlayer(all, name) : all;
      return share > 0 ? { tables, share, others: others.length < all.length && others } : [];
    });
    const key = places.map(({ tables, share, others }) => `${tables} ${share} ${others && name}`).join();
    const measure = ({ tables, share, others }: (typeof places)[number]): Place => {
      const usual = others ? usualAt(tables, others) : ofAll.get(tables)!;
      return { ...usual, share, isSmall: isSmall(tables) };
    };
    const population = known.get(key) ?? populationAt(places.map(measure));
    known.set(key, population);
    return population;
  };
}

function populationAt(places: Place[]): Population {
  const [main] = places.toSorted((a, b) => b.share - a.share);
  if (!main || (main.isSmall && !main.players)) return { stats: null, sampleSize: null };
  return { stats: ofEach(stat => usualOf(stat, places)), sampleSize: main.players };
}

/** The measure as long as nobody knows better. */
export const PLAYERS_IN_GENERAL = populationsOf(null)({ total_hands: 1 });

type AtTable = { players: number | null; stats: Record<PopulationStat, { usual: Usual; oppsPerHand: number }> };

function usualAt(tables: Tables, others: OtherPlayer[]): AtTable {
  const isKnown = others.length >= LEAST_PLAYERS;
  const hands = sumOf(others, other => other.hands);
  const stats = ofEach(stat => {
    const rates = others.map(({ rates }) => new Map([[stat, rates[stat]]]));
    // With two or three players even a few others say more than players in general, but nothing for sure.
    const met =
      (isKnown || isSmall(tables)) && compare(new Map([[stat, { pct: 0, opps: 1 }]]), rates, IN_GENERAL[stat].spread);
    const usual = { ...(met ? met.usual : IN_GENERAL[stat]), ...(!isKnown && isSmall(tables) && { error: ANYTHING }) };
    const opps = sumOf(others, ({ rates }) => rates[stat].opps);
    return { usual, oppsPerHand: Math.max(1, opps) / Math.max(1, hands) };
  });
  return { players: isKnown ? others.length : null, stats };
}

type Place = AtTable & { share: number; isSmall: boolean };

/** Each kind of table counts as often as he has decisions there. */
function usualOf(stat: PopulationStat, places: Place[]): UsualStat {
  const oppsIn = ({ share, stats }: Place) => share * stats[stat].oppsPerHand;
  const opps = sumOf(places, oppsIn);
  const pct = sumOf(places, place => place.stats[stat].usual.pct * oppsIn(place)) / opps;
  return {
    avg: stat === 'aggression_factor' ? pct / (100 - pct) : pct,
    range: GENERAL_FIGURES[stat].range,
    tables: places.map(place => ({ usual: place.stats[stat].usual, share: oppsIn(place) / opps })),
  };
}

/** Whether he differs from the others in this. Null while it is too early to tell. */
export function sideOfPlayer(player: JudgedStats, stat: PopulationStat, { stats }: Population): Side | null {
  const own = rateOf(player, stat);
  if (!stats || !own) return null;
  return sideOf(stats[stat].tables.map(({ usual, share }) => ({ own: { ...own, opps: own.opps * share }, usual })));
}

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
function decisionsBehind(player: JudgedStats, stat: PopulationStat): number {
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
