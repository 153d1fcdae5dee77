import type { HandsAt } from '../../classification/tables';
import { type JudgedStats, playsUsualTables } from './population';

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

export const REGULARS: ReadonlySet<PlayerArchetype | null> = new Set(['Shark', 'TAG', 'LAG']);
export const RECREATIONALS: ReadonlySet<PlayerArchetype | null> = new Set(['Fish', 'Calling Station']);

type Rate = 'vpip_pct' | 'pfr_pct' | 'three_bet_pct' | 'wtsd_pct' | 'bb_per_100';
export type ArchetypeStats = Pick<JudgedStats, 'total_hands' | HandsAt> & Partial<Record<Rate, number | null>>;

type Rates = { hands: number; vpip: number; pfr: number; threeBet: number; wtsd: number; bbPer100: number };

const isWithin = (value: number, from: number, to: number) => value >= from && value <= to;
const raisesMost = ({ vpip, pfr }: Rates) => pfr * 2 >= vpip;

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
  // Nobody fits exactly: how many hands he plays must do. Who limps most of them is no LAG or TAG.
  { archetype: 'Maniac', when: r => r.vpip > 35 && r.pfr > 20 },
  { archetype: 'Fish', when: r => r.vpip > 35 },
  { archetype: 'Nit', when: r => r.vpip < 15 },
  { archetype: 'LAG', when: r => r.vpip >= 25 && raisesMost(r) },
  { archetype: 'TAG', when: r => r.vpip < 22 && raisesMost(r) },
];

const MIN_HANDS = 50;

/**
 * One of eight familiar labels for a player. Null with too few hands, or when he lies between the labels. With two or three players
 * everybody would be a maniac.
 */
export function classifyArchetype(stats: ArchetypeStats): {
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
  const archetype = (isKnown && RULES.find(rule => rule.when(rates))?.archetype) || null;
  if (!archetype) return { archetype, confidence: 'low', description: '' };
  return {
    archetype,
    confidence: archetypeConfidence(rates.hands),
    description:
      archetype === 'Fish' && rates.bbPer100 > 0 ? 'Loose-passive player' : ARCHETYPE_DESCRIPTIONS[archetype],
  };
}

export function archetypeConfidence(hands: number): ArchetypeConfidence {
  if (hands >= 500) return 'high';
  return hands >= 200 ? 'medium' : 'low';
}
