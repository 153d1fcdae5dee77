import { meanOf } from '../../figures/sums';
import { type Card, countBySuit, RANKS, type Suit } from '../../poker/cards';
import type { NextStreetEquity } from '../../readWorker/record/heroEquity';
import { copyText } from '../copy/copy';

/** What the next card can do to the hand. */
export type LookAhead = {
  /** Cards to be afraid of, and cards that help or change nothing. */
  sweat: NextCardChip[];
  welcome: NextCardChip[];
  counts: DeckCounts;
};
/** `g` is a rank, a suit, a run of ranks or a number of them. */
export type NextCardChip = { g: string; label: string };
/** Changes are percentage points of equity. */
export type DeckCounts = {
  total: number;
  gains: number;
  losses: number;
  neutral: number;
  avgDelta: number;
  /** Null where no card helps. */
  best: Card | null;
  bestDelta: number | null;
  worst: Card | null;
  worstDelta: number | null;
};

const SUIT_SIGNS: Record<Suit, string> = { s: '♠', h: '♥', d: '♦', c: '♣' };
const MOST_SWEAT = 3;
const MOST_GINS = 2;
/** Who wins so often after a card has not been hurt by it. */
const STILL_WINS_PCT = 70;

/** Null on the river, and where no card is left. */
export function buildNextStreetChips(
  next: NextStreetEquity | null | undefined,
  board: readonly Card[],
): LookAhead | null {
  if (!next || board.length >= 5 || next.cardImpacts.length === 0) return null;
  const byDelta = next.cardImpacts.toSorted((a, b) => a.equityDelta - b.equityDelta);
  const hurts = byDelta.filter(({ equityDelta }) => next.startingEquity + equityDelta < STILL_WINS_PCT);
  const losses = hurts.filter(({ equityDelta }) => equityDelta <= -3);
  const gains = byDelta.filter(({ equityDelta }) => equityDelta >= 3).reverse();
  const cardsOf = (some: typeof byDelta) => some.map(({ card }) => card);
  return {
    sweat: sweatChips(cardsOf(losses.filter(({ equityDelta }) => equityDelta <= -8)), board),
    welcome: [
      ...ranksOf(cardsOf(gains.filter(({ equityDelta }) => equityDelta >= 12)))
        .slice(0, MOST_GINS)
        .map(g => ({ g, label: copyText('outlook.next_street.chip.gin') })),
      ...brickChips(ranksOf(cardsOf(byDelta.filter(({ equityDelta }) => Math.abs(equityDelta) < 4)))),
    ],
    counts: {
      total: byDelta.length,
      gains: gains.length,
      losses: losses.length,
      neutral: byDelta.length - gains.length - losses.length,
      avgDelta: meanOf(byDelta, ({ equityDelta }) => equityDelta),
      best: gains[0]?.card ?? null,
      bestDelta: gains[0]?.equityDelta ?? null,
      worst: losses[0]?.card ?? null,
      worstDelta: losses[0]?.equityDelta ?? null,
    },
  };
}

const ranksOf = (cards: readonly Card[]) => [...new Set(cards.map(card => card[0]!))];

/** The cards that hurt the hand. Where many of them complete a flush, the suit stands for them all. */
function sweatChips(hurting: readonly Card[], board: readonly Card[]): NextCardChip[] {
  const suit = flushSuitOf(board);
  const ofSuit = hurting.filter(card => card[1] === suit);
  const isHisSuit = suit !== null && ofSuit.length >= 3;
  const told = isHisSuit ? ranksOf(ofSuit) : [];
  const ranks = ranksOf(hurting).filter(rank => !told.includes(rank));
  return [
    ...(isHisSuit ? [{ g: SUIT_SIGNS[suit], label: copyText('outlook.next_street.chip.his_suit') }] : []),
    ...ranks.map(g => ({ g, label: copyText('outlook.next_street.chip.his_card') })),
  ].slice(0, MOST_SWEAT);
}

/** The suit of which the board has two or three cards, while more can come. */
function flushSuitOf(board: readonly Card[]): Suit | null {
  const counts = countBySuit(board);
  return board.map(card => card[1] as Suit).find(suit => counts[suit] === 2 || counts[suit] === 3) ?? null;
}

/** "2–5" for ranks that lie close together, else how many they are. */
function brickChips(ranks: readonly string[]): NextCardChip[] {
  if (ranks.length < 2) return [];
  const places = ranks.map(rank => RANKS.indexOf(rank)).sort((a, b) => a - b);
  const [low, high] = [places[0]!, places.at(-1)!];
  return high - low <= places.length + 1
    ? [{ g: `${RANKS[low]}–${RANKS[high]}`, label: copyText('outlook.next_street.chip.brick') }]
    : [{ g: String(places.length), label: copyText('outlook.next_street.chip.brick_ranks') }];
}
