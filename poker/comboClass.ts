import type { Card } from './cards';
import { analyzeHand, type HandAnalysis, type MadeClass } from './handAnalysis';
import { handClassLabel } from './handClassWords';
import { remember } from './remember';
import { CATEGORY_RANK, type HandCategory, type RankKey } from './solvedHand';

/** What one combo is on a board, in short. */
export type ComboClass = {
  facts: HandAnalysis;
  cls: HandCategory;
  /** Backdoor draws don't count, here and in `tier` and `desc`. */
  flushDraw: boolean;
  straightDraw: boolean;
  tier: 'strong' | 'pair' | 'draw' | 'air';
  rankKey: RankKey;
  /** Its place among all combos of the board, from 0 to 1. */
  pct: number;
  band: (typeof BANDS)[number]['band'];
  desc: HandClass;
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
  return remember(classes, COMBO_LIMIT, holeCards.join(''), () => classify(analyzeHand(holeCards, board)));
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

function classify(facts: HandAnalysis): ComboClass {
  const { made, draws, highCard } = facts;
  const flushDraws = draws.flushDraws.filter(draw => draw.type === 'flush_draw');
  const drawLabels = [...flushDraws, draws.straightDraw].flatMap(draw => draw?.label ?? []).join('+');
  const lead = highCard.holeHighClass ?? made.subtype;
  const pct = facts.relative!.percentile;
  return {
    facts,
    cls: made.category,
    flushDraw: flushDraws.length > 0,
    straightDraw: draws.straightDraw !== null,
    tier: tierOf(facts, drawLabels !== ''),
    rankKey: made.rankKey,
    pct,
    band: BANDS.find(({ from }) => pct >= from)!.band,
    desc: drawLabels ? `${lead}+${drawLabels}` : lead,
  };
}

/** Two pair is strong only where both pairs need a hole card; with one on the board it counts as a pair. */
function tierOf({ made, pair }: HandAnalysis, hasDraw: boolean): ComboClass['tier'] {
  const isTwoPair = made.category === 'two_pair';
  if (isTwoPair ? pair.matchedBoardRanks.length === 2 : made.categoryRank > CATEGORY_RANK.two_pair) return 'strong';
  if (made.category !== 'high_card' && (pair.pocketPair || pair.matchedBoardRanks.length > 0)) return 'pair';
  return hasDraw ? 'draw' : 'air';
}
