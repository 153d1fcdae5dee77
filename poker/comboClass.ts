import { assertDisjoint, type Card, cardCode, countBySuit, rankOf } from './cards';
import { findFlushDraws } from './flushDraws';
import { analyzeHand, type HandAnalysis, highCardClass, type MadeClass, madeClassOf } from './handAnalysis';
import { handClassLabel } from './handClassWords';
import { analyzePair, type PairAnalysis } from './pairAnalysis';
import { rankCodes } from './ranking';
import { handPercentile } from './relativeStrength';
import { remember } from './remember';
import { type HandCategory, handCategoryOf } from './solvedHand';
import { findStraightDraw } from './straightDraws';

/** What one combo is on a board, in short. */
export type ComboClass = {
  cls: HandCategory;
  pair: PairAnalysis;
  /** Backdoor draws don't count, here and in `tier` and `desc`. */
  flushDraw: boolean;
  straightDraw: boolean;
  tier: 'strong' | 'pair' | 'draw' | 'air';
  /** Its place among all combos of the board, from 0 to 1. */
  pct: number;
  band: (typeof BANDS)[number]['band'];
  desc: HandClass;
  /** All the rest. It takes several times as long, so it is worked out when it is first read. */
  readonly facts: HandAnalysis;
};

/** The made hand and what it still draws to: "top_pair+nut_flush_draw". */
export type HandClass = MadeClass | `${MadeClass}+${string}`;

const BANDS = [
  { from: 0.9, band: 'top_10pct' },
  { from: 0.7, band: 'top_30pct' },
  { from: 0.4, band: 'mid' },
  { from: 0, band: 'bottom' },
] as const;

const BOARD_LIMIT = 64;
const COMBO_LIMIT = 52 * 51; // all there are, in both orders
const classesByBoard = new Map<string, Map<string, ComboClass>>();

/** Answers are remembered, so ask as often as you like. Cards are compared as they are: pass them as this folder writes them. */
export function classifyCombo(holeCards: readonly Card[], board: readonly Card[]): ComboClass {
  const classes = remember(classesByBoard, BOARD_LIMIT, board.join(''), () => new Map<string, ComboClass>());
  return remember(classes, COMBO_LIMIT, holeCards.join(''), () => classify(holeCards, board));
}

export const comboClassDesc = (holeCards: readonly Card[], board: readonly Card[]) =>
  classifyCombo(holeCards, board).desc;

/** How many combos each class has, the most frequent first. A combo that can't be there, for one on the board, is left out. */
export function comboClassCounts(items: readonly { combo: string; weight?: number }[], board: readonly Card[]) {
  const counts = new Map<string, number>();
  for (const { combo, weight = 1 } of items) {
    const desc = weight > 0 ? descOrNull(combo, board) : null;
    if (desc !== null) counts.set(desc, (counts.get(desc) ?? 0) + 1);
  }
  return [...counts].sort(([, a], [, b]) => b - a).map(([desc, count]) => ({ label: handClassLabel(desc), count }));
}

/** The same for both orders of the two cards. */
export const canonicalComboKey = (combo: string) => [combo.slice(0, 2), combo.slice(2)].sort().join('');

/** Sorts the combos of a starting hand by their suits: spades, hearts, diamonds, clubs. */
export const suitPairOrder = (combo: string) => 'shdc'.indexOf(combo[1]!) * 4 + 'shdc'.indexOf(combo[3]!);

/** For the grid that shows the combos of a starting hand. */
export function comboGridColumns(comboCount: number): number {
  if (comboCount <= 4) return Math.max(1, comboCount);
  return comboCount === 6 || comboCount === 9 ? 3 : 4;
}

function descOrNull(combo: string, board: readonly Card[]): string | null {
  try {
    return comboClassDesc([combo.slice(0, 2), combo.slice(2)], board);
  } catch {
    return null;
  }
}

function classify(holeCards: readonly Card[], board: readonly Card[]): ComboClass {
  assertDisjoint(holeCards, board);
  const known = [...holeCards, ...board];
  const cls = handCategoryOf(rankCodes(known.map(cardCode)));
  const pair = analyzePair(holeCards, board, cls);
  const isFlushNear = Object.values(countBySuit(known)).includes(4);
  const flushDraws = isFlushNear
    ? findFlushDraws(holeCards, board, cls).filter(({ type }) => type === 'flush_draw')
    : [];
  const straightDraw = findStraightDraw(holeCards, board, cls);
  const draws = [...flushDraws, straightDraw].flatMap(draw => draw?.label ?? []).join('+');
  const lead = cls === 'high_card' ? highCardClass(Math.max(...holeCards.map(rankOf))) : madeClassOf(cls, pair, board);
  const pct = handPercentile(holeCards, board);
  let facts: HandAnalysis | null = null;
  return {
    cls,
    pair,
    flushDraw: flushDraws.length > 0,
    straightDraw: straightDraw !== null,
    tier: tierOf(lead, cls, draws !== ''),
    pct,
    band: BANDS.find(({ from }) => pct >= from)!.band,
    desc: draws ? `${lead}+${draws}` : lead,
    get facts() {
      facts ??= analyzeHand(holeCards, board);
      return facts;
    },
  };
}

/** What lies on the board is nobody's: a pair or two there, and three of a kind. */
function tierOf(made: MadeClass, cls: HandCategory, hasDraw: boolean): ComboClass['tier'] {
  if (cls !== 'high_card' && !made.startsWith('board_')) {
    return cls === 'pair' || (cls === 'two_pair' && made !== 'two_board_ranks_paired') ? 'pair' : 'strong';
  }
  return hasDraw ? 'draw' : 'air';
}
