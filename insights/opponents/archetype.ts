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

type Rates = Record<'hands' | 'vpip' | 'pfr' | 'threeBet' | 'wtsd' | 'bbPer100', number>;
type Range = readonly [from: number, to: number];
const ANY = Number.POSITIVE_INFINITY;

// The first one that holds decides. An unknown rate is no number, so it lies in no range.
const RANGES: ({ archetype: PlayerArchetype; vpip: Range } & Partial<Record<keyof Rates, Range>>)[] = [
  { archetype: 'Maniac', vpip: [35, ANY], pfr: [25, ANY], threeBet: [12, ANY] },
  { archetype: 'Calling Station', vpip: [30, ANY], pfr: [-ANY, 12], wtsd: [30, ANY] },
  { archetype: 'Fish', vpip: [35, ANY], pfr: [-ANY, 15], bbPer100: [-ANY, 0] },
  { archetype: 'Shark', vpip: [18, 30], pfr: [14, 24], hands: [999, ANY], bbPer100: [0, ANY] },
  { archetype: 'LAG', vpip: [25, 35], pfr: [18, 28], threeBet: [8, 15] },
  { archetype: 'TAG', vpip: [15, 22], pfr: [12, 20], threeBet: [5, 10] },
  { archetype: 'Rock', vpip: [-ANY, 12], threeBet: [-ANY, 3] },
  { archetype: 'Nit', vpip: [-ANY, 15], pfr: [-ANY, 10], threeBet: [-ANY, 4] },
];
/**
 * Who lies between the ranges has the nearest of these, of two equally near ones the milder. The labels that are left out say more
 * than how many hands he plays and raises.
 */
const NEAREST = RANGES.filter(({ archetype }) => archetype !== 'Shark' && archetype !== 'Rock').toReversed();

/** An end that leaves one side open is no part of the range. */
const isWithin = (value: number, [from, to]: Range) =>
  (value > from || (value === from && to < ANY)) && (value < to || (value === to && from > -ANY));
const distanceTo = ([from, to]: Range = [-ANY, ANY], value: number) => Math.max(0, from - value, value - to) || 0;

/** The figures that say the opposite of a label, where they lie outside of what is usual. */
const REFUTED_BY: Record<PlayerArchetype, Partial<Record<PopulationStat, Side>>> = {
  Maniac: { vpip_pct: 'low', aggression_factor: 'low' },
  'Calling Station': { vpip_pct: 'low', pfr_pct: 'high' },
  Fish: { vpip_pct: 'low', pfr_pct: 'high' },
  Shark: {},
  LAG: { vpip_pct: 'low' },
  TAG: { vpip_pct: 'high' },
  Rock: { vpip_pct: 'high' },
  Nit: { vpip_pct: 'high' },
};

/** Whose description also says how he fares. That needs a result which is no luck. */
const FARES = new Map<PlayerArchetype, 'wins' | 'loses'>([
  ['Shark', 'wins'],
  ['Fish', 'loses'],
]);

const MIN_HANDS = 50;

/**
 * One of eight familiar labels for a player. Null with too few hands. With two or three players everybody would be a maniac.
 */
export function classifyArchetype(
  stats: ArchetypeStats,
  population: Population,
): {
  archetype: PlayerArchetype | null;
  confidence: ArchetypeConfidence;
  description: string;
} {
  // With two or three players everybody plays more hands. The labels are about the others.
  const rate = (name: Rate) =>
    (stats[name] ?? Number.NaN) - (name === 'bb_per_100' ? 0 : (population.stats?.[name].atSmallTables ?? 0));
  const rates = {
    hands: stats.total_hands,
    vpip: rate('vpip_pct'),
    pfr: rate('pfr_pct'),
    threeBet: rate('three_bet_pct'),
    wtsd: rate('wtsd_pct'),
    bbPer100: rate('bb_per_100'),
  };
  const fits = ({ archetype }: { archetype: PlayerArchetype }) =>
    !Object.entries(REFUTED_BY[archetype]).some(
      ([stat, side]) => sideOfPlayer(stats, stat as PopulationStat, population) === side,
    );
  const holds = ({ archetype, ...ranges }: (typeof RANGES)[number]) =>
    Object.entries(ranges).every(([name, range]) => isWithin(rates[name as keyof Rates], range));
  const distance = ({ vpip, pfr }: (typeof RANGES)[number]) =>
    distanceTo(vpip, rates.vpip) + distanceTo(pfr, rates.pfr);
  const isKnown = rates.hands >= MIN_HANDS && playsUsualTables(stats) && !Number.isNaN(rates.vpip);
  const nearest = NEAREST.toSorted((a, b) => distance(a) - distance(b));
  const fitting = isKnown && [...RANGES.filter(holds), ...nearest].find(fits);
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
