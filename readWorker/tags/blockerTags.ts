/*
 * Writes tags about the cards that the hand takes away from the other range. blockerTags first
 * decides whether blockers can matter for this action, strength and size, and returns nothing
 * otherwise. It then joins tags from the blocked hand classes with those from nutTags, which
 * compares the hand with the best flush or straight on the board.
 */
import { type Card, rankLabel, type Suit, suitOf, uniqueRanks } from '../../poker/cards';
import { GRID_RANKS } from '../../poker/startingHands';
import { STRAIGHT_WINDOWS } from '../../poker/straightWindows';
import { cardsOf, type HandArchetype, isDrawArchetype, isValueArchetype } from '../../study/archetype';
import type { BlockerImpact } from '../../study/blockerImpact';
import type { BoardSummary } from '../../study/boardSummary';
import type { Decision } from './decision';
import { allOf, firstOf, type SolverTag } from './solverTag';

/** What the hand's own two cards take out of the other range, where that can decide. */
export function blockerTags(decision: Decision): SolverTag[] {
  const { block, judged, role, main, size, strength } = decision;
  const impact = block.blockerImpact;
  if (!impact || !block.comboStrategy || !judged) return [];
  const isBetting = main === 'bet' || main === 'raise';
  const isAnswering = (main === 'call' || main === 'fold') && (strength === 'marginal' || strength === 'weak');
  // Calls and folds count with marginal or weak hands, bets and raises with weak or medium ones at
  // any size. A marginal hand that bets needs a large size or an overbet.
  const isDue =
    isAnswering ||
    (isBetting && (strength === 'weak' || strength === 'medium')) ||
    (isBetting && strength === 'marginal' && (size === 'large' || size === 'overbet'));
  if (!isDue) return [];

  // Only the three top classes are searched, and at most two of the wanted kind give two hands
  // each. The text is therefore at most four hands long, and empty when none of the three fits.
  const value = examplesOf(impact, isValueArchetype);
  const draws = examplesOf(impact, isDrawArchetype);
  const isBluff = strength === 'marginal' && role === 'turned' && impact.valueBlockedPct > 12;
  return [
    ...(isAnswering
      ? allOf(
          judged.played.play === 'call' && impact.valueBlockedPct > 20 && `[BLOCKER:VALUE:${value}:GOOD_BLUFFCATCH]`,
          impact.bluffsUnblockedPct > 80 && `[UNBLOCKER:BLUFFS:${draws}]`,
        )
      : allOf(isBluff && `[BLOCKER:VALUE:${value}:TURN_TO_BLUFF]`)),
    ...allOf(draws !== '' && `[BLOCKER:BLOCK_DRAWS_${draws}]`),
    ...nutTags(cardsOf(block.comboStrategy.heroHand), block.board, block.boardAnalysis),
  ];
}

/** Starting hands of the classes that lose most: "AKs,AQs". */
const examplesOf = ({ topBlocked }: BlockerImpact, isWanted: (archetype: HandArchetype) => boolean) =>
  topBlocked
    .slice(0, 3)
    .filter(({ archetype }) => isWanted(archetype))
    .slice(0, 2)
    .flatMap(({ examples }) => examples.slice(0, 2))
    .join(',');

const SUIT_NAMES = { d: 'DIAMONDS', s: 'SPADES', h: 'HEARTS', c: 'CLUBS' } satisfies Record<Suit, string>;

/** Whether the hand holds the card that the best flush or straight needs. */
function nutTags(hand: readonly Card[], board: readonly Card[], summary: BoardSummary): SolverTag[] {
  const { flushSuit, straightPossible } = summary;
  // A flush suit rules out the straight tag, even where the board also allows a straight.
  if (!flushSuit) {
    const rank = straightPossible ? straightBlocker(hand, board) : null;
    return allOf(rank !== null && `[BLOCKER:NUT_STRAIGHT:${rank}:BLOCKING]`);
  }
  // The king counts only with the ace on the board, since otherwise a hand with the ace would beat
  // it.
  const [ace, king] = [`A${flushSuit}`, `K${flushSuit}`];
  // The unblocker tag needs exactly three cards of the suit on the board and none in the hand; a
  // fourth on the board ends it.
  const suited = board.filter(card => suitOf(card) === flushSuit).length;
  return [
    ...firstOf(
      hand.includes(ace) && `[BLOCKER:NUT_FLUSH:${ace}:BLOCKING]`,
      hand.includes(king) && board.includes(ace) && `[BLOCKER:NUT_FLUSH:${king}:BLOCKING]`,
    ),
    ...allOf(
      suited === 3 &&
        !hand.some(card => suitOf(card) === flushSuit) &&
        `[UNBLOCKER:NUT_FLUSHDRAWS_${SUIT_NAMES[flushSuit]}]`,
    ),
  ];
}

/** The highest card that the hand holds of those that the best straight lacks. */
function straightBlocker(hand: readonly Card[], board: readonly Card[]): string | null {
  const ranks = uniqueRanks(board);
  // Relies on the windows running from low to high. A board of 9, J and Q fits both 8 to Q and 9
  // to K; the latter is taken and lacks the ten and the king.
  const best = STRAIGHT_WINDOWS.findLast(straight => straight.ranks.filter(rank => ranks.includes(rank)).length >= 3);
  const missing = (best?.ranks ?? []).filter(rank => !ranks.includes(rank)).map(rankLabel);
  // The order of GRID_RANKS decides which card is named: on that board a hand with both king and
  // ten gives the king.
  return GRID_RANKS.find(rank => missing.includes(rank) && hand.some(card => card.startsWith(rank))) ?? null;
}
