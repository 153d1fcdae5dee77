import { roundTo } from '../../figures/rounding';
import { type Card, remainingDeck } from '../../poker/cards';
import { handPercentile } from '../../poker/relativeStrength';
import type { NextStreetEquity } from './heroEquity';

/** How the next card moves a hand among all hands of the board. Shares of the cards that can come. */
export type RunoutProfile = {
  pct_now: number;
  n_cards: number;
  improve_share: number;
  degrade_share: number;
  stable_share: number;
  best_cards: Card[];
  worst_cards: Card[];
  /** The same by equity against the villain's range. */
  equity?: {
    now: number;
    n_cards: number;
    improve_share: number;
    degrade_share: number;
    /** Of the cards that make the hand stronger, those that hardly help it win. */
    dirty_improver_share: number | null;
    best_cards: Card[];
    worst_cards: Card[];
  };
};

/** How far a card must move the hand to count. */
const PCT_STEP = 0.15;
const EQUITY_STEP = 10;
/** A card that makes the hand stronger but brings less than this, in percentage points, is dirty. */
const CLEAN_STEP = 5;

/** `nextStreet` is what each card does to the hand's equity, where that is known. */
export function runoutProfileOf(
  hole: readonly Card[],
  board: readonly Card[],
  nextStreet: NextStreetEquity | null,
): RunoutProfile {
  const pctOn = (cards: readonly Card[]) => roundTo(handPercentile(hole, cards), 3);
  const now = pctOn(board);
  const cards = remainingDeck([...hole, ...board]).map(card => {
    return { card, change: roundTo(pctOn([...board, card]) - now, 3) };
  });
  const moves = movesOf(cards, PCT_STEP);
  return {
    pct_now: now,
    ...moves,
    stable_share: roundTo(cards.filter(({ change }) => Math.abs(change) < PCT_STEP).length / cards.length, 3),
    ...(nextStreet && { equity: equityMoves(cards, nextStreet) }),
  };
}

function equityMoves(cards: readonly Move[], { startingEquity, cardImpacts }: NextStreetEquity) {
  const changes = new Map(cardImpacts.map(({ card, equityDelta }) => [card, equityDelta]));
  const known = cards.filter(({ card }) => changes.has(card));
  const stronger = known.filter(({ change }) => change >= PCT_STEP);
  const dirty = stronger.filter(({ card }) => changes.get(card)! < CLEAN_STEP);
  return {
    now: roundTo(startingEquity / 100, 4),
    ...movesOf(
      known.map(({ card }) => ({ card, change: changes.get(card)! })),
      EQUITY_STEP,
    ),
    dirty_improver_share: stronger.length > 0 ? roundTo(dirty.length / stronger.length, 3) : null,
  };
}

type Move = { card: Card; change: number };

function movesOf(cards: readonly Move[], step: number) {
  const sorted = cards.toSorted((a, b) => b.change - a.change || (a.card < b.card ? -1 : 1));
  const improving = sorted.filter(({ change }) => change >= step);
  const degrading = sorted.filter(({ change }) => change <= -step);
  const namesOf = (moves: readonly Move[]) => moves.map(({ card }) => card);
  return {
    n_cards: cards.length,
    improve_share: roundTo(improving.length / cards.length, 3),
    degrade_share: roundTo(degrading.length / cards.length, 3),
    best_cards: namesOf(improving.slice(0, 3)),
    worst_cards: namesOf(degrading.slice(-3).reverse()),
  };
}
