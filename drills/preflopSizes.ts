import { actionAmountBB, drillActionKind } from './actionTexts';
import presets from './data/preflopSizePresets.json';
import type { DrillSpot } from './drillSpot';
import { isTournamentSpot, preflopOpenerOf, startStackOf } from './seats';

/** What the raises of a pot are made to, in big blinds. */
export type PreflopSizes =
  | { type: 'srp'; openSize: number }
  | { type: '3bp'; openSize: number; threeBetSize: number }
  | { type: '4bp'; openSize: number; threeBetSize: number; fourBetSize: number };

/** A row counts up to its depth, the last one for all that are deeper. */
type ByDepth<Sizes> = [upToBb: number, sizes: Sizes][];

const CASH_OPENS: Partial<Record<string, number>> = { UTG: 2, 'UTG+1': 2, UTG1: 2, LJ: 2, HJ: 2, CO: 2.3, SB: 3 };
const CASH_OPEN = 2.5;
const TOURNAMENT_OPENS: ByDepth<{ default: number; SB: number }> = [
  [25, { default: 2, SB: 3 }],
  [35, { default: 2.1, SB: 3 }],
  [50, { default: 2.3, SB: 3.5 }],
  [70, { default: 2.3, SB: 3.5 }],
  [Number.POSITIVE_INFINITY, { default: 2.3, SB: 4 }],
];

type OpenerClass = 'early' | 'middle' | 'late';
const OPENER_CLASSES: Partial<Record<string, OpenerClass>> = {
  UTG: 'early',
  'UTG+1': 'early',
  UTG1: 'early',
  LJ: 'early',
  HJ: 'middle',
};
/** By the 3-bettor, then by who opened. */
const CASH_3BETS: Partial<Record<string, Partial<Record<OpenerClass, number>>>> = {
  HJ: { early: 6.5 },
  CO: { early: 6.5, middle: 7.5 },
  BTN: { early: 7.5, middle: 7.5, late: 7.5 },
  SB: { early: 10, middle: 11, late: 12 },
  BB: { early: 12, middle: 12, late: 10 },
};
const CASH_3BET = 8;
const TOURNAMENT_3BETS: ByDepth<{ default: number; SB: number; BB: number }> = [
  [35, { default: 6.3, SB: 7.5, BB: 8.5 }],
  [70, { default: 7.5, SB: 9.7, BB: 10.5 }],
  [Number.POSITIVE_INFINITY, { default: 8, SB: 9, BB: 10 }],
];

/** By who opened, then by the 3-bettor. */
const CASH_4BETS: Partial<Record<string, { default?: number; SB?: number; BB?: number }>> = {
  UTG: { default: 19, SB: 19, BB: 22 },
  HJ: { default: 20, SB: 22, BB: 25 },
  CO: { default: 21, SB: 25, BB: 28 },
  BTN: { default: 26, SB: 26, BB: 27 },
  SB: { BB: 21 },
};
const CASH_4BET = 20;
const TOURNAMENT_4BETS: ByDepth<{ default: number; blinds: number }> = [
  [70, { default: 17, blinds: 20 }],
  [Number.POSITIVE_INFINITY, { default: 21, blinds: 26 }],
];

/** Null for a pot that drills don't know. */
export function preflopSizesFor(
  potType: string,
  opener: string,
  threeBettor: string | null,
  stackBB: number,
  isMtt: boolean,
): PreflopSizes | null {
  const openSize = isMtt ? ofSeat(atDepth(TOURNAMENT_OPENS, stackBB), opener) : (CASH_OPENS[opener] ?? CASH_OPEN);
  const type = potType.toLowerCase();
  if (type === 'srp') return { type, openSize };

  const raiser = threeBettor ?? '';
  const threeBetSize = isMtt ? ofSeat(atDepth(TOURNAMENT_3BETS, stackBB), raiser) : cash3Bet(opener, raiser);
  if (type === '3bp') return { type, openSize, threeBetSize };

  const fourBetSize = isMtt ? tournament4Bet(opener, raiser, stackBB) : cash4Bet(opener, raiser);
  return type === '4bp' ? { type, openSize, threeBetSize, fourBetSize } : null;
}

const atDepth = <Sizes>(rows: ByDepth<Sizes>, stackBB: number) => rows.find(([upToBb]) => stackBB <= upToBb)![1];
const ofSeat = (sizes: { default: number; SB: number; BB?: number }, seat: string) =>
  (seat === 'SB' || seat === 'BB' ? sizes[seat] : undefined) ?? sizes.default;

function cash3Bet(opener: string, threeBettor: string): number {
  const sizes = CASH_3BETS[threeBettor];
  return sizes?.[OPENER_CLASSES[opener] ?? 'late'] ?? sizes?.late ?? CASH_3BET;
}

function cash4Bet(opener: string, threeBettor: string): number {
  const sizes = CASH_4BETS[opener];
  return (threeBettor === 'SB' || threeBettor === 'BB' ? sizes?.[threeBettor] : sizes?.default) ?? CASH_4BET;
}

function tournament4Bet(opener: string, threeBettor: string, stackBB: number): number {
  const sizes = atDepth(TOURNAMENT_4BETS, stackBB);
  return opener === 'SB' && threeBettor === 'BB' ? sizes.blinds : sizes.default;
}

/** What was raised to on the way to this spot. */
export function preflopSizesOf(spot: DrillSpot): PreflopSizes | null {
  const { heroPosition = 'BTN', villainPosition, potType = 'SRP' } = spot;
  const villain = villainPosition ?? 'BB';
  const opener = preflopOpenerOf(heroPosition, villain);
  const other = opener === villain ? heroPosition : villain;
  return preflopSizesFor(potType, opener, other, startStackOf(spot), isTournamentSpot(spot));
}

type PreflopPresets = { presets: { size: number; label: string }[]; defaultSize: number };

const PRESETS = new Map(Object.entries<{ presets: { size: number; label: string }[]; defaultSize?: number }>(presets));

/** The sizes that are offered before the flop, and allowed there. A jam has one alone: the stack. */
export function preflopPresetsOf(spot: DrillSpot): PreflopPresets {
  const scenario = scenarioTagOf(spot) ?? 'RFI';
  const { presets, defaultSize } = PRESETS.get(SIZED_LIKE[scenario] ?? scenario) ?? PRESETS.get('RFI')!;
  const least = leastRaiseOf(spot);
  return {
    presets: presets.filter(({ size }) => size >= least),
    defaultSize: defaultSize ?? startStackOf(spot),
  };
}

/** A raise adds at least as much as the last one did. The first adds to the big blind. */
function leastRaiseOf({ actionHistory = [], bbSizeChips }: DrillSpot): number {
  const raises = actionHistory
    .filter(action => drillActionKind(action) === 'raise')
    .map(action => actionAmountBB(action, bbSizeChips));
  const [before, last] = [0, 1, ...raises].slice(-2) as [number, number];
  return last + (last - before);
}

/** Who thinks about calling an open may raise it, too. */
export const SIZED_LIKE: Partial<Record<string, string>> = { FLAT_VS_OPEN: '3BET_VS_OPEN' };

/** "RFI" of the tag "[PREFLOP:SCENARIO:RFI]". */
export function scenarioTagOf({ solverTags }: DrillSpot): string | null {
  const tag = solverTags?.find(text => text.startsWith('[PREFLOP:SCENARIO:'));
  return /^\[PREFLOP:SCENARIO:([A-Z\d_]+)\]/.exec(tag ?? '')?.[1] ?? null;
}

/** What the player of a spot decides about before the flop, in the words of the charts: "3BET_VS_OPEN". */
export function rangeScenarioOf(spot: DrillSpot): string | null {
  const slug = spot.concept
    ?.replace(/^preflop-/, '')
    .replaceAll('-', '_')
    .toUpperCase();
  return scenarioTagOf(spot) ?? (slug || null);
}
