import type { HandRecord } from '../../handHistory/handRecord';
import { isAskable } from './askable';
import { handInWords } from './question/handInWords';
import type { HandBeside } from './question/meanings';

/** A hand as who reads a message beside it has to know it. `isOpen`: its last decision is still to be taken. */
export function handBeside(hand: HandRecord, isOpen: boolean): HandBeside {
  const { card1 = '', card2 = '' } = hand.preflopSummary.cards ?? {};
  return {
    words: handInWords(hand, isOpen),
    cards: card1 + card2,
    isAskable: question => isAskable(question, hand),
  };
}
