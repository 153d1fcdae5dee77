import { DRILL_CONCEPTS } from './concepts';
import type { DrillLine } from './drillLines';
import type { BoardTexture } from './spotFilters';

/** Where the decision of a concept lies after the flop. */
export type ConceptSpot = {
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

const PLAYED: Record<string, string> = {
  'cbet-oop': '',
  'donk-bet-flop': '',
  '3bp-oop-aggressor': '',
  'flop-3bet-pot-oop': '',
  'bvb-postflop-sb': '',
  'cbet-ip': 'X',
  '3bp-ip-aggressor': 'X',
  '4bp-ip-aggressor': 'X',
  'flop-3bet-pot-ip': 'X',
  'facing-cbet-ip': 'B',
  'facing-donk-flop': 'B',
  '3bp-called-ip': 'B',
  'bvb-postflop-bb': 'B',
  'facing-cbet': 'XB',
  'check-raise-flop': 'XB',
  '3bp-called-oop': 'XB',
  'facing-check-raise': 'XBR',
  'facing-raise-rainbow': 'XBR',
  'facing-raise-monotone': 'XBR',
  'turn-after-flop-check-through': 'XX/',
  'delayed-cbet': 'XX/X',
  'facing-delayed-cbet': 'XX/XB',
  'turn-after-cbet-called': 'XBC/',
  'double-barrel': 'XBC/X',
  'facing-double-barrel': 'XBC/XB',
  'turn-after-xr-called': 'XBRC/',
  'river-probe-bet': 'XBC/XX/',
  'triple-barrel': 'XBC/XBC/X',
  'facing-river-bet': 'XBC/XBC/XB',
};

const DETAILS: Partial<Record<string, Pick<ConceptSpot, 'does' | 'texture'>>> = {
  'check-raise-flop': { does: 'R' },
  'donk-bet-flop': { does: 'B' },
  'facing-raise-rainbow': { texture: 'rainbow' },
  'facing-raise-monotone': { texture: 'monotone' },
};
/** A concept that can't be played to the end of a hand has no seats of its own, and takes those of another. */
const SEATED_LIKE: Partial<Record<string, string>> = { 'facing-raise-monotone': 'facing-raise-rainbow' };

/** By slug. */
export const CONCEPT_SPOTS: ReadonlyMap<string, ConceptSpot> = new Map(
  Object.entries(PLAYED).map(([slug, played]) => {
    const template = DRILL_CONCEPTS.get(SEATED_LIKE[slug] ?? slug)!.preflopTemplate!;
    const { potType, openerPos, callerPos, threeBetterPos, heroPosition: hero, villainPosition: villain } = template;
    const streets = played.split('/');
    return [
      slug,
      {
        line: `${potType} ${openerPos} ${callerPos ?? threeBetterPos}` as DrillLine,
        hero,
        villain,
        before: streets.slice(0, -1),
        played: streets.at(-1)!,
        ...DETAILS[slug],
      },
    ];
  }),
);
