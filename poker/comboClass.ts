import { storeWithin } from './boundedCache';
import type { Card } from './cards';
import { analyzeHand, type HandAnalysis } from './handAnalysis';
import { handClassLabel } from './handClassWords';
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
  band: 'top_10pct' | 'top_30pct' | 'mid' | 'bottom';
  /** The hand class, the made hand first: "top_pair+nut_flush_draw". */
  desc: string;
};

const BOARD_LIMIT = 64;
const classesByBoard = new Map<string, Map<string, ComboClass>>();

/** Answers are remembered, so ask as often as you like. Cards are compared as they are: pass them as this folder writes them. */
export function classifyCombo(holeCards: readonly Card[], board: readonly Card[]): ComboClass {
  const [comboKey, boardKey] = [holeCards.join(''), board.join('')];
  const known = classesByBoard.get(boardKey)?.get(comboKey);
  if (known) return known;

  const answer = classify(analyzeHand(holeCards, board));
  const classes = classesByBoard.get(boardKey) ?? storeWithin(BOARD_LIMIT, classesByBoard, boardKey, new Map());
  classes.set(comboKey, answer);
  return answer;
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
  const percentile = facts.relative!.percentile;
  const lead = made.category === 'high_card' ? highCard.holeHighClass! : made.subtype;
  return {
    facts,
    cls: made.category,
    flushDraw: flushDraws.length > 0,
    straightDraw: draws.straightDraw !== null,
    tier: tierOf(facts, flushDraws.length > 0 || draws.straightDraw !== null),
    rankKey: made.rankKey,
    pct: percentile,
    band: percentile >= 0.9 ? 'top_10pct' : percentile >= 0.7 ? 'top_30pct' : percentile >= 0.4 ? 'mid' : 'bottom',
    desc: [lead, ...flushDraws.map(draw => draw.label), ...(draws.straightDraw ? [draws.straightDraw.label] : [])].join(
      '+',
    ),
  };
}

/** Two pair is strong only where both pairs need a hole card; with one on the board it counts as a pair. */
function tierOf({ made, pair }: HandAnalysis, hasDraw: boolean): ComboClass['tier'] {
  const isTwoPair = made.category === 'two_pair';
  if (isTwoPair ? pair.matchedBoardRanks.length === 2 : made.categoryRank > CATEGORY_RANK.two_pair) return 'strong';
  if (made.category !== 'high_card' && (pair.pocketPair || pair.matchedBoardRanks.length > 0)) return 'pair';
  return hasDraw ? 'draw' : 'air';
}
