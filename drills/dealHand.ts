/*
 * Turns a drawn deal into a complete hand: it brings the cards into the suits of the table, plays
 * the line up to the decision and fills the board to five cards. The facts of the spot decide
 * which drawn hand is the player's, and the steps played from them become the recorded choices.
 */
import type { Choice } from '../betting/betting';
import { type Card, FULL_DECK } from '../poker/cards';
import { otherSide } from '../poker/solverNode';
import { canonicalBoard, renameSuits, type SuitMap } from '../solver/suits';
import { cardsOf } from '../study/archetype';
import { DRILL_CHIPS_PER_BB } from './actionTexts';
import type { ConceptSpot } from './conceptSpots';
import type { Chance, DrawnDeal } from './drawFromSolve';
import type { DrilledHand } from './drilledHand';
import { drawnFacts, suitsOnFlop } from './solvedSpot';
import { playSpot, type SpotStep } from './spotPlay';

/** Makes a hand of what was drawn from a solve. It has been played up to the player's decision, and all cards are dealt. */
export function dealHand(
  { place, board, codes, hands }: DrawnDeal & { place: ConceptSpot; board: Card[] },
  suits: SuitMap,
  chance: Chance,
): Omit<DrilledHand, 'dealtAtMs'> {
  // Both hands go through this one map, so suits they share in the solve stay shared.
  const suitMap = suitsOnFlop(board, suits);
  const cardsOfCombo = (combo: string) => cardsOf(renameSuits(combo, suitMap));
  const facts = drawnFacts({ place, board, codes, combo: hands.oop }, suits);
  const side = facts.heroPositionRelative!;
  const cards = { hero: cardsOfCombo(hands[side]), villain: cardsOfCombo(hands[otherSide(side)]) };
  const { seats, hero, villain, steps } = playSpot(facts);
  const played = steps.filter(({ type }) => type !== 'post');

  const dealt = [...cards.hero, ...cards.villain, ...facts.board!];
  const left = FULL_DECK.filter(card => !dealt.includes(card));
  // Takes the card out of what is left, so none comes twice.
  const next = () => left.splice(Math.floor(chance() * left.length), 1)[0]!;
  return {
    concept: place.concept,
    seats,
    hero,
    villain,
    cards,
    board: [...facts.board!, next(), next()].slice(0, 5),
    boardSig: canonicalBoard(board).board.join(''),
    choices: played.map(step => ({ choice: choiceOf(step) })),
    autoPlayed: played.filter(({ place }) => place === hero).length,
  };
}

/**
 * Checks and calls are both "call"; a bet or raise becomes its whole amount in front, in rounded
 * chips.
 */
function choiceOf({ type, inFrontBB }: SpotStep): Choice {
  if (type === 'fold') return 'fold';
  return type === 'bet' || type === 'raise' ? Math.round(inFrontBB * DRILL_CHIPS_PER_BB) : 'call';
}
