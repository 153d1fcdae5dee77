import { type Card, countBySuit, rankOf, suitOf } from '../../../poker/cards';
import { STRAIGHT_WINDOWS } from '../../../poker/straightWindows';

/** What a card may be called by what it does: "a blank", "if I hit", "if the turn pairs the board". Whatever else is said is `some` card, and `came` is the one that lies there. */
export type CardKind = 'same' | 'blank' | 'helping' | 'pairing' | 'high' | 'low' | 'flush' | 'some' | 'came';
/** "A", "h", "Ah", "Th/Jh" for either, or a kind. */
export type NamedCard = string | CardKind;

const TEN = 10;
const SEVEN = 7;

/** Whether such a card may be meant, where `board` lies already. */
export function isCardNamed(card: Card, named: NamedCard, board: readonly Card[]): boolean {
  const isPairing = board.some(other => rankOf(other) === rankOf(card));
  const isFlush = countBySuit(board)[suitOf(card)] >= 2;
  const isHigh = rankOf(card) >= TEN && !isPairing;
  // After the 7 on 8-6-3-T every nine has a straight.
  const ranks = new Set([card, ...board].map(rankOf));
  const isStraight = STRAIGHT_WINDOWS.some(
    ({ ranks: run }) => run.includes(rankOf(card)) && run.filter(rank => ranks.has(rank)).length >= 4,
  );
  switch (named) {
    case 'pairing':
      return isPairing;
    case 'flush':
      return isFlush;
    case 'high':
      return isHigh;
    case 'low':
      return rankOf(card) <= SEVEN && !isPairing;
    case 'blank':
      return !isPairing && !isFlush && !isHigh && !isStraight;
    default:
      return named.split('/').some(one => card.includes(one));
  }
}
