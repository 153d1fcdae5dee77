import type { ConceptSlug } from './conceptKinds';
import type { DrillLine } from './drillLines';
import { postflopSeatsOf } from './seats';
import type { BoardTexture } from './spotFilters';

/** Where the decision of a concept lies after the flop. */
export type ConceptSpot = {
  concept: SolvedConcept;
  line: DrillLine;
  hero: string;
  villain: string;
  /** What both have done on the streets before, and then on that of the decision: "XBC" is a check, a bet and a call. */
  before: string[];
  played: string;
  /** On every second spot the hand that is dealt does this. */
  does?: 'B' | 'R';
  /** The concept is about these flops alone. */
  texture?: BoardTexture;
};

/** `played` has all streets, up to the decision. Whoever acts next is the player. */
type Decision = Pick<ConceptSpot, 'line' | 'played' | 'does' | 'texture'>;

const DECISIONS = {
  'cbet-oop': { line: 'SRP HJ BTN', played: '' },
  'donk-bet-flop': { line: 'SRP BTN BB', played: '', does: 'B' },
  '3bp-oop-aggressor': { line: '3BP BTN BB', played: '' },
  'flop-3bet-pot-oop': { line: '3BP BTN BB', played: '' },
  'bvb-postflop-sb': { line: 'SRP SB BB', played: '' },
  'cbet-ip': { line: 'SRP BTN BB', played: 'X' },
  '3bp-ip-aggressor': { line: '3BP CO BTN', played: 'X' },
  '4bp-ip-aggressor': { line: '4BP BTN BB', played: 'X' },
  'flop-3bet-pot-ip': { line: '3BP CO BTN', played: 'X' },
  'facing-cbet-ip': { line: 'SRP HJ BTN', played: 'B' },
  'facing-donk-flop': { line: 'SRP BTN BB', played: 'B' },
  '3bp-called-ip': { line: '3BP BTN BB', played: 'B' },
  'bvb-postflop-bb': { line: 'SRP SB BB', played: 'B' },
  'facing-cbet': { line: 'SRP BTN BB', played: 'XB' },
  'check-raise-flop': { line: 'SRP BTN BB', played: 'XB', does: 'R' },
  '3bp-called-oop': { line: '3BP CO BTN', played: 'XB' },
  'facing-check-raise': { line: 'SRP BTN BB', played: 'XBR' },
  'facing-raise-rainbow': { line: 'SRP BTN BB', played: 'XBR', texture: 'rainbow' },
  'facing-raise-monotone': { line: 'SRP BTN BB', played: 'XBR', texture: 'monotone' },
  'turn-after-flop-check-through': { line: 'SRP BTN BB', played: 'XX/' },
  'delayed-cbet': { line: 'SRP BTN BB', played: 'XX/X' },
  'facing-delayed-cbet': { line: 'SRP BTN BB', played: 'XX/XB' },
  'turn-after-cbet-called': { line: 'SRP BTN BB', played: 'XBC/' },
  'double-barrel': { line: 'SRP BTN BB', played: 'XBC/X' },
  'facing-double-barrel': { line: 'SRP BTN BB', played: 'XBC/XB' },
  'turn-after-xr-called': { line: 'SRP BTN BB', played: 'XBRC/' },
  'river-probe-bet': { line: 'SRP BTN BB', played: 'XBC/XX/' },
  'triple-barrel': { line: 'SRP BTN BB', played: 'XBC/XBC/X' },
  'facing-river-bet': { line: 'SRP BTN BB', played: 'XBC/XBC/XB' },
} satisfies Partial<Record<ConceptSlug, Decision>>;

export type SolvedConcept = keyof typeof DECISIONS;

/** By slug. */
export const CONCEPT_SPOTS: ReadonlyMap<string, ConceptSpot> = new Map(
  Object.entries<Decision>(DECISIONS).map(([slug, decision]) => [slug, spotOf(slug as SolvedConcept, decision)]),
);

/**
 * The opener faces a bet or raise on a later street, under the name of the concept that is most alike. Plans need it: few overpairs
 * call before the flop, and all other places with a bet on these streets are the caller's.
 */
export const OPENER_FACES_BET: readonly ConceptSpot[] = [
  spotOf('facing-donk-flop', { line: 'SRP BTN BB', played: 'XBC/B' }),
  spotOf('facing-check-raise', { line: 'SRP BTN BB', played: 'XBC/XBR' }),
  spotOf('facing-river-bet', { line: 'SRP BTN BB', played: 'XBC/XX/B' }),
];

/** Who is out of position begins each street. */
function spotOf(concept: SolvedConcept, { line, played: all, ...wanted }: Decision): ConceptSpot {
  const [, opener, other] = line.split(' ') as [string, string, string];
  const { ipPos, oopPos } = postflopSeatsOf(opener, other);
  const before = all.split('/');
  const played = before.pop()!;
  const [hero, villain] = played.length % 2 === 0 ? [oopPos, ipPos] : [ipPos, oopPos];
  return { concept, line, hero, villain, before, played, ...wanted };
}
