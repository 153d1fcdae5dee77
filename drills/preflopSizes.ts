import { actionAmountBB } from './actionTexts';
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
  SB: { early: 10, middle: 10, late: 12 },
  BB: { early: 10, middle: 10, late: 10 },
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

const OPENS = [2, 2.5, 3];
const JAMS = ['SHOVE', 'SHOVE_VS_OPEN', 'JAM'];
/** How many times the raise before him a player usually makes it. */
const TIMES_THE_RAISE: Partial<Record<string, { ip: number[]; oop: number[] }>> = {
  '3BET_VS_OPEN': { ip: [3, 3.5, 4], oop: [4, 4.5, 5] },
  '4BET_VS_3BET': { ip: [2.2, 2.35, 2.5], oop: [2.2, 2.35, 2.5] },
};

/** The sizes that are offered before the flop, of which the middle one is proposed. A jam has one alone: the stack. */
export function preflopPresetsOf(spot: DrillSpot): PreflopPresets {
  const scenario = scenarioTagOf(spot) ?? 'RFI';
  if (JAMS.includes(scenario)) return { presets: [], defaultSize: startStackOf(spot) };
  const times = TIMES_THE_RAISE[SIZED_LIKE[scenario] ?? scenario]?.[spot.heroPositionRelative ?? 'oop'];
  const raisedBB = actionAmountBB(spot.actionHistory?.at(-1) ?? '', spot.bbSizeChips);
  const sizes = times && raisedBB > 0 ? times.map(factor => Math.round(2 * factor * raisedBB) / 2) : OPENS;
  return { presets: sizes.map(size => ({ size, label: `${size}bb` })), defaultSize: sizes[1]! };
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
