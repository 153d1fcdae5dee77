import type { HandStrength } from '../../classification/handStrength';
import type { Card } from '../../poker/cards';
import type { Facing, PostflopStreet, PotType, SizeToken } from './hotspots';

/**
 * Where a bet pays: how often the pool folds on a line, or how often one opponent does, and what to do about it. Rates are
 * fractions.
 */
export type PoolRead = {
  id: string;
  type: ReadType;
  potType: PotType;
  street: PostflopStreet;
  facing: Facing;
  /** Whose line it is: the hero takes it against the pool. */
  role: PreflopSeat;
  pos: TablePlace;
  /** What he does on each street: "x>xc>b" checks the flop, check-calls the turn and bets the river. */
  playerLine: string;
  sizeToken: SizeToken;
  family: string;
  short: string;
  pattern: string;
  /** The line in words. */
  situation: string;

  /** How often the pool folds to this size, and how often somebody must for a bluff to break even. */
  pool: number;
  breakeven: number;
  /** The rate the read stands on: the opponent's, drawn towards what is known of more hands, or else the pool's. */
  rate: number;
  /** What the opponent has folded so far, as it was counted. */
  ownFold: number;
  /** The ends of the scale on which these rates are drawn. */
  domain: [number, number];

  hasVillain: boolean;
  villainN: number;
  /** What his rate was counted from. */
  grainLabel: string;
  confidence: ReadConfidence;
  tier: 'trust' | 'badge' | 'hide';
  /** What the rates say, and what follows from them. */
  read: string;
  adjustment: string;
  evidence: string;
  /** The pool's decisions on the line, and the same in thousands. */
  n: number;
  poolN: string;

  /** By bet size, in the order of `BET_SIZE_STEPS`, 0 where nothing is known. */
  size?: number[];
  /** The same of the opponent. Missing as long as he has answered too few bets of other sizes. */
  ownSize?: number[];
  /** By the high card of the flop, in the order of `BOARD_CLASS_ORDER`. */
  texture?: { vals: number[]; peak: number };
  breakdown: ReadBreakdown[];
  /** The flops on which it works best. */
  board: BoardScope;
  exampleSpot: ExampleSpot;
  examples: ExampleHand[];
};

/** Get paid, attack, or attack less. */
export type ReadType = 'attack' | 'value' | 'restraint';
export type ReadConfidence = 'confirmed' | 'light' | 'pool';
/** Who raised last before the flop. In a limped pot nobody did. */
export type PreflopSeat = 'aggressor' | 'caller' | 'limper';
export type TablePlace = 'ip' | 'oop';
export type FlopTexture = 'two_tone' | 'rainbow' | 'monotone' | 'paired';

/** `raw` is the value that the label names. */
export type ReadBreakdown = { kind: string; vals: { label: string; fold: number; raw: string; peak: boolean }[] };
/** `high` is a key of `HIGH_CARDS`. */
export type BoardScope = { high: string | null; texture: FlopTexture | null };

/** A situation as it could be on a table. */
export type ExampleSpot = {
  board: Card[];
  heroPosition: string;
  villainPosition: string;
  heroPositionRelative: TablePlace;
  potType: PotType;
  effectiveStackBB: number;
  potBB: number;
  heroCards?: string;
  villainCards?: string;
};

/** A hand that the opponent showed. */
export type ExampleHand = {
  handId: number;
  cards: Card[];
  board: Card[];
  madeHand: HandStrength | null;
  resultBb: number;
};

/** The high-card classes of a flop in the order in which charts show them. */
const BOARD_CLASS_ORDER = ['A_or_K_high', 'broadway_high', 'middle_high', 'low_high'];

export const SIZE_TOKENS: readonly SizeToken[] = ['33', '50', '75', '100', 'overbet'];

/** With fewer than two known sizes there is nothing to compare. */
export const foldBySize = (sizes: { size: string; fold: number }[]): PoolRead['size'] =>
  sizes.length < 2 ? undefined : SIZE_TOKENS.map(token => sizes.find(({ size }) => size === token)?.fold ?? 0);

export function foldByHighCard(classes: { value: string; fold: number }[] = []): PoolRead['texture'] {
  const vals = BOARD_CLASS_ORDER.map(name => classes.find(({ value }) => value === name)?.fold ?? 0);
  if (vals.filter(fold => fold > 0).length < 2) return undefined;
  return { vals, peak: vals.indexOf(Math.max(...vals)) };
}

const DOMAIN_MARGIN = 0.08;

export const domainOf = (...rates: number[]): [number, number] => [
  Math.max(0, Math.min(...rates) - DOMAIN_MARGIN),
  Math.min(1, Math.max(...rates) + DOMAIN_MARGIN),
];

/** 0.554 is "55%". */
export const pctLabel = (fraction: number) => `${toWholePct(fraction)}%`;
export const toWholePct = (fraction: number) => Math.round(fraction * 100);
/** "+7", "−0". The sign is that of the value before it is rounded. */
export const signedWhole = (value: number) => `${value >= 0 ? '+' : '−'}${Math.round(Math.abs(value))}`;
export const inThousands = (n: number) => `${(n / 1000).toFixed(0)}k`;
