/*
 * Joins the separate answers into one table, keyed by the matter that a question is about. The
 * Record over Exclude makes the compiler ask for an entry whenever Matter gains a member that
 * isn't listed in OfHand. Callers narrow a matter with isOfDecision before they look it up.
 */
import type { Matter } from '../question/matters';
import { boardAnswer } from './board';
import { chartsAnswer } from './charts';
import { figuresAnswer } from './figures';
import { habitsAnswer } from './habits';
import { hisHandsAnswer } from './hisHands';
import { hisPlayAnswer } from './hisPlay';
import type { Answer } from './lines';
import { myRangeAnswer } from './myRange';
import { nextCardsAnswer } from './nextCards';
import { ownCardsAnswer } from './ownCards';
import { playAnswer } from './play';
import { priceAnswer } from './price';
import { sizesAnswer } from './sizes';
import { strengthAnswer } from './strength';

/** Those that are no matter of one decision. */
type OfHand = 'wholeHand' | 'remark' | 'foreign';

/** One for each thing that players want to know of a decision. */
export const ANSWERS: Record<Exclude<Matter, OfHand>, Answer> = {
  play: playAnswer,
  sizes: sizesAnswer,
  price: priceAnswer,
  strength: strengthAnswer,
  hisHands: hisHandsAnswer,
  hisPlay: hisPlayAnswer,
  myRange: myRangeAnswer,
  nextCards: nextCardsAnswer,
  board: boardAnswer,
  ownCards: ownCardsAnswer,
  charts: chartsAnswer,
  figures: figuresAnswer,
  habits: habitsAnswer,
};

/**
 * The test reads the table itself, so the narrowing and the entries can't drift apart when one is
 * added.
 */
export const isOfDecision = (matter: Matter): matter is keyof typeof ANSWERS => matter in ANSWERS;
