import type { PoolRead } from './poolRead';
import { SIZE_TOKENS, toWholePct } from './poolRead';
import { boardScopeLabel } from './readWords';

/** The bet sizes that are compared, with what each costs as a part of the pot. */
export const BET_SIZE_STEPS = [
  { fraction: 1 / 3, label: '⅓ pot' },
  { fraction: 1 / 2, label: '½ pot' },
  { fraction: 3 / 4, label: '¾ pot' },
  { fraction: 1, label: 'pot' },
  { fraction: 1.5, label: 'overbet' },
];
const OVERBET = BET_SIZE_STEPS.length - 1;

/** By how much the pool folds more than a bluff needs. For a value bet it is the opposite: by how much it folds less. */
export const readEdge = ({ type, hasVillain, pool, breakeven }: PoolRead) =>
  type === 'value' && !hasVillain ? breakeven - pool : pool - breakeven;

// The first rule that holds decides. Rare and strong lines weigh more than what everybody does anyway.
const LINE_WEIGHTS: {
  weight: number;
  when: (line: { tokens: string[]; last: string; short: string; read: PoolRead }) => boolean;
}[] = [
  { weight: 1.8, when: ({ tokens, short }) => tokens.includes('xr') || short.includes('check-raise') },
  { weight: 1.6, when: ({ read }) => read.sizeToken === 'overbet' },
  { weight: 1.5, when: ({ last, short }) => last.includes('r') || short.startsWith('raise') },
  { weight: 0.35, when: ({ short, read }) => short.startsWith('lead') && read.potType === 'limped' },
  { weight: 0.5, when: ({ short }) => short.startsWith('lead') },
  { weight: 1.2, when: ({ tokens }) => tokens.filter(token => /[br]/.test(token)).length > 1 },
  { weight: 0.45, when: ({ tokens, last }) => last.startsWith('b') && tokens.length > 1 },
  { weight: 0.85, when: ({ last }) => last.startsWith('b') },
];

export function lineWeight(read: PoolRead): number {
  const tokens = read.playerLine.split('>');
  const line = { tokens, last: tokens.at(-1)!, short: read.short.toLowerCase(), read };
  return LINE_WEIGHTS.find(({ when }) => when(line))?.weight ?? 1;
}

export const weightedEdge = (read: PoolRead) => readEdge(read) * lineWeight(read);

const TIER_WEIGHTS = { trust: 1.4, badge: 1, hide: 0.6 };

/** Limped pots are small, so their lines come last. */
export const byLimpedLast = (a: PoolRead, b: PoolRead) =>
  Number(a.potType === 'limped') - Number(b.potType === 'limped');

export const rankAttackableLines = (reads: PoolRead[]) =>
  reads.toSorted((a, b) => byLimpedLast(a, b) || rankOf(b) - rankOf(a));
const rankOf = (read: PoolRead) => weightedEdge(read) * TIER_WEIGHTS[read.tier];

/** How much there is to win: against this opponent by how he differs from the pool, else by the pool's own mistake. */
export function exploitScore(read: PoolRead): number {
  const points = read.hasVillain ? Math.abs(read.rate - read.pool) : read.pool - read.breakeven;
  return Math.round(points * 100 * TIER_WEIGHTS[read.tier]);
}

/**
 * The size to bet: for value that of the line, for a bluff the one with which it wins most, and of equal ones the smaller. Against an
 * opponent his own folds decide. `index` is its place in `BET_SIZE_STEPS`.
 */
export function advisedSize(read: PoolRead): { index: number; fold: number } {
  const usual = { index: SIZE_TOKENS.indexOf(read.sizeToken), fold: read.rate };
  if (read.type === 'value') return usual;
  const folds = (read.hasVillain ? read.ownSize : read.size) ?? [];
  const known = folds.map((fold, index) => ({ index, fold })).filter(({ fold }) => fold > 0);
  return known.toSorted((a, b) => profitOf(b) - profitOf(a))[0] ?? usual;
}

/** Of a bluff, in pots. */
function profitOf({ index, fold }: { index: number; fold: number }) {
  const { fraction } = BET_SIZE_STEPS[index]!;
  return fold * (1 + fraction) - fraction;
}

const WORTH_SIZING_UP = 0.04;

/** What to do, in one sentence. */
export function readAdvice(read: PoolRead): string {
  const { type, street, playerLine, pos, board, sizeToken, rate, hasVillain } = read;
  if (type === 'value') return read.adjustment;
  const { index, fold } = advisedSize(read);
  const { label } = BET_SIZE_STEPS[index]!;
  const scope = boardScopeLabel(board);
  const note = scope ? ` (esp. on ${scope})` : '';
  const foldsOut = `it folds out ${toWholePct(fold)}%`;

  if (playerLine.endsWith('r')) {
    const verb = playerLine.endsWith('xr') || pos === 'oop' ? 'Check-raise' : 'Raise';
    return `${verb} ${index === OVERBET ? 'more than the pot' : label} on the ${street}, ${foldsOut} on average${note}.`;
  }
  const usual = SIZE_TOKENS.indexOf(sizeToken);
  if (hasVillain && index > usual && fold - rate >= WORTH_SIZING_UP) {
    const what = index === OVERBET ? `overbet the ${street}` : `bet ${label} on the ${street}`;
    return `Size up — ${what}: ${foldsOut} vs ${toWholePct(rate)}% at ${BET_SIZE_STEPS[usual]!.label}${note}.`;
  }
  return `${index === OVERBET ? `Overbet the ${street}` : `Bet ${label} on the ${street}`}, ${foldsOut} on average${note}.`;
}
