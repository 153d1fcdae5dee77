import { type Card, remainingDeck } from '../../../poker/cards';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { capitalized, countOf, eitherOf } from '../../../words/forms';
import { cardsOf } from '../../archetype';
import { reachOf } from '../../nodePolicy';
import { comparedWith } from '../../strengths';
import { groupedWords } from '../cards/nextCards';
import { outsOf } from '../cards/outs';
import type { DecisionSpot } from '../decisionSpot';
import { beside, type WeighedHand, weigh } from '../makeUp';
import { percent } from '../mix';
import { type Holding, isHolding } from '../question/holdings';
import { combosOf, heldThere } from '../strangeHand';

/**
 * "What chance did he have to get there?" The next cards that put his hand before the player's own one. Null where nothing comes any more,
 * and for a hand that nobody can hold beside the player's.
 */
export function hisOutsWords({ node, combo }: DecisionSpot, holding: Holding): string | null {
  const [his] = beside(
    combo,
    combosOf(holding, node).map(one => ({ combo: one })),
  );
  const words = his && outsBetween(his.combo, combo, node.board, holding);
  return words ? [words, heldThere(holding, node)].filter(Boolean).join(' ') : null;
}

/** The same for two hands that are known, whoever plays them. */
export function outsBetween(his: string, combo: string, board: readonly Card[], holding: Holding = his): string | null {
  const match = comboEquityVsRange(his, [{ combo, weight: 1 }], board);
  if (!match || board.length === 5) return null;
  const isAhead = (cards: readonly Card[]) => comparedWith(combo, cards)(his) > 0;
  const equity = `${capitalized(holding)} has **${percent(match.equity)}** equity against ${combo}, which has ${percent(1 - match.equity)}`;
  if (isAhead(board)) return `He needs none: ${holding} beats ${combo} already. ${equity}.`;
  const next = remainingDeck([...cardsOf(his), ...cardsOf(combo), ...board]).map(card => ({ card }));
  const outs = next.filter(({ card }) => isAhead([...board, card]));
  const street = board.length === 3 ? 'turn' : 'river';
  if (outs.length === 0) return `**No card** on the ${street} puts ${holding} ahead of ${combo}. ${equity}.`;
  const chance = `The ${street} brings one **${percent(outs.length / next.length)}** of the time: ${outs.length} of ${next.length} cards.`;
  const byRiver = board.length === 3 ? ` ${equity} with both cards to come.` : '';
  return `${capitalized(holding)} has **${countOf(outs.length, 'out')}** against ${combo}: ${groupedWords(outs, next)}. ${chance}${byRiver}`;
}

/**
 * "What are my outs if he has queens?" The next cards that put the player before a hand that beats him now, or before most of the hands
 * that are called so: an ace is an out against a ten, though he may hold ace ten.
 */
export function savingCardsWords(
  combo: string,
  name: string,
  his: readonly WeighedHand[],
  board: readonly Card[],
): string {
  const isAheadOn = (card: Card) => {
    const hands = beside(card, his);
    const differenceOf = comparedWith(combo, [...board, card]);
    return weigh(hands.filter(one => differenceOf(one.combo) < 0)) > weigh(hands) / 2;
  };
  // Of several hands nobody knows which cards are gone.
  const known: readonly Card[] = his.length === 1 ? cardsOf(his[0]!.combo) : [];
  const next = remainingDeck([...known, ...cardsOf(combo), ...board]).map(card => ({ card }));
  const saving = next.filter(({ card }) => isAheadOn(card));
  const street = board.length === 3 ? 'turn' : 'river';
  if (saving.length === 0) return `No card on the ${street} puts you ahead of ${name}.`;
  const left = 48 - board.length;
  const misses = (left - saving.length) / left;
  const byRiver = 1 - misses * ((left - 1 - saving.length) / (left - 1));
  const chance = `The ${street} brings one **${percent(1 - misses)}** of the time${board.length === 3 ? `, and turn or river **${percent(byRiver)}**` : ''}.`;
  const outs = `**${countOf(saving.length, 'out')}** put${saving.length === 1 ? 's' : ''} you ahead of ${name}: ${groupedWords(saving, next)}. ${chance}`;
  // "Which diamonds don't help me?"
  const isSaving = (card: Card) => saving.some(one => one.card === card);
  const spoiled = outsOf(combo, board).made.filter(({ card }) => !isSaving(card) && !known.includes(card));
  const made = [...new Set(spoiled.map(({ makes }) => makes))];
  return spoiled.length > 0 && spoiled.length <= MOST_SPOILED
    ? `${outs} ${capitalized(groupedWords(spoiled, next))} would make you ${eitherOf(made)}, too, but not put you ahead.`
    : outs;
}
const MOST_SPOILED = 4;

/** A flush is hit with a draw to it. */
const DRAWS_TO: Record<Holding, Holding> = { 'a flush': 'a flush draw', 'a straight': 'a straight draw' };

/** "How often does he hit his flush?" The hand with which he most often draws so stands for the others. Null where he has none. */
export function hisDrawWords(spot: DecisionSpot, named: Holding): string | null {
  const { node, combo } = spot;
  const kind = DRAWS_TO[named] ?? named;
  const range = beside(combo, reachOf(node, otherSide(node.actor)));
  const [most] = range
    .filter(one => isHolding(kind, one.combo, node.board) && comparedWith(combo, node.board)(one.combo) <= 0)
    .toSorted((a, b) => b.weight - a.weight);
  return most ? hisOutsWords(spot, most.combo) : null;
}
