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

export const REGULARS: ReadonlySet<PlayerArchetype | null> = new Set(['Shark', 'TAG', 'LAG']);

type Figure = 'vpip_pct' | 'pfr_pct' | 'three_bet_pct' | 'wtsd_pct' | 'bb_per_100';
export type ArchetypeStats = Pick<JudgedStats, 'total_hands' | HandsAt> & Partial<Record<Figure, number | null>>;

type Range = readonly [from: number, to: number];
type Ranges = { archetype: PlayerArchetype } & Partial<Record<Figure | 'total_hands', Range>>;
const ANY = Number.POSITIVE_INFINITY;

// The first one that holds decides. An unknown figure is no number, so it lies in no range.
const RANGES: Ranges[] = [
  { archetype: 'Maniac', vpip_pct: [35, ANY], pfr_pct: [25, ANY], three_bet_pct: [12, ANY] },
  { archetype: 'Calling Station', vpip_pct: [30, ANY], pfr_pct: [-ANY, 12], wtsd_pct: [30, ANY] },
  { archetype: 'Fish', vpip_pct: [35, ANY], pfr_pct: [-ANY, 15], bb_per_100: [-ANY, 0] },
  { archetype: 'Shark', vpip_pct: [18, 30], pfr_pct: [14, 24], total_hands: [999, ANY], bb_per_100: [0, ANY] },
  { archetype: 'LAG', vpip_pct: [25, 35], pfr_pct: [18, 28], three_bet_pct: [8, 15] },
  { archetype: 'TAG', vpip_pct: [15, 22], pfr_pct: [12, 20], three_bet_pct: [5, 10] },
  { archetype: 'Rock', vpip_pct: [-ANY, 12], three_bet_pct: [-ANY, 3] },
  { archetype: 'Nit', vpip_pct: [-ANY, 15], pfr_pct: [-ANY, 10], three_bet_pct: [-ANY, 4] },
];
/**
 * Who lies between the ranges has the nearest of these, of two equally near ones the milder. The labels that are left out say more
 * than how many hands he plays and raises.
 */
const NEAREST = RANGES.filter(({ archetype }) => archetype !== 'Shark' && archetype !== 'Rock').toReversed();

/** An end that leaves one side open is no part of the range. */
const isWithin = (value: number, [from, to]: Range) =>
  (value > from || (value === from && to < ANY)) && (value < to || (value === to && from > -ANY));
const distanceTo = ([from, to]: Range, value: number) => Math.max(0, from - value, value - to) || 0;

type Claim = 'playing' | 'raising' | 'calling';

/**
 * What a label claims, and where a player must stand in it beside the others: their figures and his are shown with the label. A
 * description tells the first side, and is left out for who has another one. Who plays as most others do is a TAG.
 */
const SIDES: Record<PlayerArchetype, Partial<Record<Claim, Side[]>>> = {
  Maniac: { playing: ['high'], raising: ['high'] },
  'Calling Station': { calling: ['high'], raising: ['low'] },
  Fish: { playing: ['high'], raising: ['low', 'normal'] },
  Shark: { raising: ['high', 'normal'] },
  LAG: { playing: ['high'], raising: ['high'] },
  TAG: { playing: ['low', 'normal'], raising: ['high', 'normal'] },
  Rock: { playing: ['low'], raising: ['low', 'normal'] },
  Nit: { playing: ['low'], raising: ['low', 'normal'] },
};

const ORDER: Side[] = ['low', 'normal', 'high'];

/** Who is wild before the flop and passive after it, or the other way round, is neither. */
const together = (before: Side, after: Side) => ORDER[1 + Math.sign(ORDER.indexOf(before) + ORDER.indexOf(after) - 2)]!;

/** Where he may stand. A figure that is unusual by chance, maybe, has no word beside it, and two sides. */
function sidesOf(stats: ArchetypeStats, population: Population): Record<Claim, Side[]> {
  const sideOf = (stat: PopulationStat) => sideOfPlayer(stats, stat, population);
  const possibleSides = (stat: 'vpip_pct' | 'pfr_pct'): Side[] => {
    const side = sideOf(stat);
    const isAbove = (stats[stat] ?? 0) > (population.stats?.[stat].avg ?? 0);
    return side ? [side] : ['normal', isAbove ? 'high' : 'low'];
  };
  const calls = sideOf('gap') === 'high' || sideOf('wtsd_pct') === 'high';
  const folds = sideOf('fold_to_cbet_pct') === 'high' || sideOf('wtsd_pct') === 'low';
  return {
    playing: possibleSides('vpip_pct'),
    raising: possibleSides('pfr_pct').map(side => together(side, sideOf('aggression_factor') ?? 'normal')),
    calling: [calls && !folds ? 'high' : 'normal'],
  };
}

/** Whose description also says how he fares. That needs a result which is no luck. */
const FARES = new Map<PlayerArchetype, 'wins' | 'loses'>([
  ['Shark', 'wins'],
  ['Fish', 'loses'],
]);

const MIN_HANDS = 50;

/**
 * One of eight familiar labels for a player. Null with too few hands, and where each of them would say something wrong. With two or
 * three players everybody would be a maniac.
 */
export function classifyArchetype(
  stats: ArchetypeStats,
  population: Population,
): {
  archetype: PlayerArchetype | null;
  confidence: ArchetypeConfidence;
  description: string;
} {
  // With two or three players everybody plays more hands. The labels are about the other tables.
  const figureOf = (name: string) =>
    (stats[name as Figure] ?? Number.NaN) - (population.stats?.[name as PopulationStat]?.atSmallTables ?? 0);
  const holds = ({ archetype, ...ranges }: Ranges) =>
    Object.entries(ranges).every(([name, range]) => isWithin(figureOf(name), range));
  const distance = ({ vpip_pct, pfr_pct }: Ranges) =>
    distanceTo(vpip_pct!, figureOf('vpip_pct')) + distanceTo(pfr_pct!, figureOf('pfr_pct'));
  const sides = sidesOf(stats, population);
  const claimsOf = (archetype: PlayerArchetype) => Object.entries(SIDES[archetype]) as [Claim, Side[]][];
  const isTrue = ({ archetype }: Ranges) =>
    claimsOf(archetype).every(([claim, fitting]) => fitting.some(side => sides[claim].includes(side)));
  const { total_hands: hands, bb_per_100: rate } = stats;
  const isKnown =
    hands >= MIN_HANDS && playsUsualTables(stats) && population.stats && typeof stats.vpip_pct === 'number';
  const findNearest = () => NEAREST.toSorted((a, b) => distance(a) - distance(b)).find(isTrue);
  const fitting = isKnown && (RANGES.find(ranges => holds(ranges) && isTrue(ranges)) ?? findNearest());
  if (!fitting) return { archetype: null, confidence: 'low', description: '' };
  const { archetype } = fitting;
  const fares = rate && rateTrust(rate, hands) === 'reliable' ? (rate > 0 ? 'wins' : 'loses') : null;
  const isSure =
    (!FARES.has(archetype) || FARES.get(archetype) === fares) &&
    claimsOf(archetype).every(([claim, [told]]) => sides[claim].includes(told!));
  return {
    archetype,
    confidence: archetypeConfidence(hands),
    description: isSure ? ARCHETYPE_DESCRIPTIONS[archetype] : '',
  };
}

export function archetypeConfidence(hands: number): ArchetypeConfidence {
  if (hands >= 500) return 'high';
  return hands >= 200 ? 'medium' : 'low';
}
