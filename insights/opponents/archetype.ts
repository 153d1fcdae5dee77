import type { HandsAt } from '../../classification/tables';
import type { Side } from '../findings/difference';
import { rateTrust } from '../sessions/rateRange';
import { type JudgedStats, type Population, type PopulationStat, playsUsualTables, sideOfPlayer } from './population';

export type PlayerArchetype = keyof typeof ARCHETYPE_DESCRIPTIONS;
export type ArchetypeConfidence = 'high' | 'medium' | 'low';

export const ARCHETYPE_DESCRIPTIONS = {
  Shark: 'Skilled, aggressive winner',
  Fish: 'Loose-passive losing player',
  Maniac: 'Hyper-aggressive with wide ranges',
  'Calling Station': 'Calls too much, rarely raises',
  LAG: 'Loose-aggressive, hard to read',
  TAG: 'Tight-aggressive, solid fundamentals',
  Rock: 'Extremely tight, plays premium only',
  Nit: 'Ultra-conservative, easy to exploit',
};

type Rate = 'vpip_pct' | 'pfr_pct' | 'three_bet_pct' | 'wtsd_pct' | 'bb_per_100';
export type ArchetypeStats = Pick<JudgedStats, 'total_hands' | HandsAt> & Partial<Record<Rate, number | null>>;

type Rates = { hands: number; vpip: number; pfr: number; threeBet: number; wtsd: number; bbPer100: number };

const isWithin = (value: number, from: number, to: number) => value >= from && value <= to;

// The first rule that holds decides. An unknown rate is no number, so it fails every comparison.
const RULES: { archetype: PlayerArchetype; when: (rates: Rates) => boolean }[] = [
  { archetype: 'Maniac', when: r => r.vpip > 35 && r.pfr > 25 && r.threeBet > 12 },
  { archetype: 'Calling Station', when: r => r.vpip > 30 && r.pfr < 12 && r.wtsd > 30 },
  { archetype: 'Fish', when: r => r.vpip > 35 && r.pfr < 15 && r.bbPer100 < 0 },
  {
    archetype: 'Shark',
    when: r => isWithin(r.vpip, 18, 30) && isWithin(r.pfr, 14, 24) && r.hands >= 1000 && r.bbPer100 > 0,
  },
  {
    archetype: 'LAG',
    when: r => isWithin(r.vpip, 25, 35) && isWithin(r.pfr, 18, 28) && isWithin(r.threeBet, 8, 15),
  },
  {
    archetype: 'TAG',
    when: r => isWithin(r.vpip, 15, 22) && isWithin(r.pfr, 12, 20) && isWithin(r.threeBet, 5, 10),
  },
  { archetype: 'Rock', when: r => r.vpip < 12 && r.threeBet < 3 },
  { archetype: 'Nit', when: r => r.vpip < 15 && r.pfr < 10 && r.threeBet < 4 },
  // Nobody fits exactly: how many hands he plays, and how many of them he raises, must do.
  { archetype: 'Maniac', when: r => r.vpip > 35 && r.pfr > 20 },
  { archetype: 'Fish', when: r => r.vpip > 35 && r.pfr <= r.vpip / 2 },
  { archetype: 'Nit', when: r => r.vpip < 15 },
  { archetype: 'LAG', when: r => r.vpip >= 25 && r.pfr >= 18 },
  { archetype: 'TAG', when: r => r.vpip < 22 && r.pfr >= r.vpip / 2 },
  { archetype: 'Nit', when: r => r.vpip < 18 },
];

/** Labels that say he plays many hands, or few. They must never stand beside a figure that says otherwise. */
const LOOSE: PlayerArchetype[] = ['Maniac', 'Calling Station', 'Fish', 'LAG'];
const TIGHT: PlayerArchetype[] = ['TAG', 'Rock', 'Nit'];
/** What a label says of how he bets, and the figures that say otherwise. */
const REFUTED_BY: Partial<Record<PlayerArchetype, Partial<Record<PopulationStat, Side[]>>>> = {
  Maniac: { pfr_pct: ['low', 'normal'], aggression_factor: ['low', 'normal'] },
  Shark: { pfr_pct: ['low'] },
  LAG: { pfr_pct: ['low'] },
  TAG: { pfr_pct: ['low'] },
  Fish: { pfr_pct: ['high'] },
  'Calling Station': { pfr_pct: ['high', 'normal'] },
};

/** The figures that a label speaks of. Where all of them are as usual, it says nothing true, and the next one that fits may. */
const SHOWN_BY: Partial<Record<PlayerArchetype, PopulationStat[]>> = {
  Maniac: ['vpip_pct'],
  'Calling Station': ['vpip_pct', 'gap', 'wtsd_pct'],
  Fish: ['vpip_pct'],
  LAG: ['vpip_pct'],
  Rock: ['vpip_pct'],
  Nit: ['vpip_pct'],
};

/** Whose description also says how he fares. That needs a result which is no luck. */
const FARES = new Map<PlayerArchetype, 'wins' | 'loses'>([
  ['Shark', 'wins'],
  ['Fish', 'loses'],
]);

const MIN_HANDS = 50;

/**
 * One of eight familiar labels for a player. Null with too few hands, or when he lies between the labels. With two or three players
 * everybody would be a maniac.
 */
export function classifyArchetype(
  stats: ArchetypeStats,
  population: Population,
): {
  archetype: PlayerArchetype | null;
  confidence: ArchetypeConfidence;
  description: string;
} {
  const rate = (name: Rate) => stats[name] ?? Number.NaN;
  const rates = {
    hands: stats.total_hands,
    vpip: rate('vpip_pct'),
    pfr: rate('pfr_pct'),
    threeBet: rate('three_bet_pct'),
    wtsd: rate('wtsd_pct'),
    bbPer100: rate('bb_per_100'),
  };
  const isKnown = rates.hands >= MIN_HANDS && playsUsualTables(stats);
  const difference = rates.vpip - (population.stats?.vpip_pct.avg ?? rates.vpip);
  const sideOf = (stat: string) => sideOfPlayer(stats, stat as PopulationStat, population);
  const isUsual = (stat: PopulationStat) => sideOf(stat) === 'normal';
  const isRefuted = (archetype: PlayerArchetype) =>
    (difference > 0 ? TIGHT : difference < 0 ? LOOSE : []).includes(archetype) ||
    Object.entries(REFUTED_BY[archetype] ?? {}).some(([stat, sides]) => sides.includes(sideOf(stat)!)) ||
    SHOWN_BY[archetype]?.every(isUsual);
  const fitting = isKnown && RULES.find(({ archetype, when }) => when(rates) && !isRefuted(archetype));
  if (!fitting) return { archetype: null, confidence: 'low', description: '' };
  const { archetype } = fitting;
  const result = rates.bbPer100 > 0 ? 'wins' : 'loses';
  const isTrue =
    !FARES.has(archetype) || (FARES.get(archetype) === result && rateTrust(rates.bbPer100, rates.hands) === 'reliable');
  return {
    archetype,
    confidence: archetypeConfidence(rates.hands),
    description: isTrue ? ARCHETYPE_DESCRIPTIONS[archetype] : '',
  };
}

export function archetypeConfidence(hands: number): ArchetypeConfidence {
  if (hands >= 500) return 'high';
  return hands >= 200 ? 'medium' : 'low';
}
