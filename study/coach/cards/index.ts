/*
 * Assigns to each matter of a single decision the card that answers it. The record type demands an
 * entry for each matter outside `OfHand`, so a matter added to the union fails to compile until it
 * gets a card or is excluded there.
 */
import type { Matter } from '../question/matters';
import { boardCard } from './board';
import type { Card } from './card';
import { chartsCard } from './charts';
import { figuresCard } from './figures';
import { habitsCard } from './habits';
import { hisHandsCard } from './hisHands';
import { hisPlayCard } from './hisPlay';
import { myRangeCard } from './myRange';
import { nextCardsCard } from './nextCards';
import { ownCardsCard } from './ownCards';
import { playCard } from './play';
import { priceCard } from './price';
import { sizesCard } from './sizes';
import { strengthCard } from './strength';

/** Those that are no matter of one decision. */
type OfHand = 'wholeHand' | 'remark' | 'foreign';

/** One for each thing that players want to know of a decision. */
export const CARDS: Record<Exclude<Matter, OfHand>, Card> = {
  play: playCard,
  sizes: sizesCard,
  price: priceCard,
  strength: strengthCard,
  hisHands: hisHandsCard,
  hisPlay: hisPlayCard,
  myRange: myRangeCard,
  nextCards: nextCardsCard,
  board: boardCard,
  ownCards: ownCardsCard,
  charts: chartsCard,
  figures: figuresCard,
  habits: habitsCard,
};

/**
 * Asks the record itself, so 'play' passes and may index `CARDS`, while 'remark' does not.
 */
export const isOfDecision = (matter: Matter): matter is keyof typeof CARDS => matter in CARDS;
