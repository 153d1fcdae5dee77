import { groupBy } from '../../../figures/groupBy';
import { type Card, countBySuit, rankName, rankOf, remainingDeck, suitOf, uniqueRanks } from '../../../poker/cards';
import { analyzeHand, type HandAnalysis } from '../../../poker/handAnalysis';
import { pluralRankName } from '../../../poker/playerHand';
import { allOf, countOf, eitherOf } from '../../../words/forms';
import { cardsOf, handArchetypeOf, isDrawArchetype } from '../../archetype';
import { inBb, SUIT_WORDS } from '../../commentRules';
import { heldWords } from '../../holdingWords';
import { neededEquity, type PotOdds } from '../../price/potOdds';
import { percent } from './kinds';
import { isCardNamed, type NamedCard } from './namedCards';

/** "You have 14 outs: 9 hearts for a flush, 3 aces for two pair and 2 jacks for trips." */
export function outsWords(combo: string, board: readonly Card[], who = 'You have'): string {
  const { made, pairing } = outsOf(combo, board);
  const outs = made.length > 0 ? made : pairing.map(card => ({ card, makes: 'a pair' }));
  if (outs.length === 0) return `${who} ${heldWords(combo, board)}, and no single card makes much more of it.`;
  const { next, byRiver } = chancesOf(outs.length, board);
  const told = [...groupBy(outs, ({ makes }) => makes)].map(
    ([makes, some]) => `${cardsInWords(some.map(({ card }) => card))} for ${makes}`,
  );
  const twice = board.length === 3 ? `, and one by the river **${percent(byRiver)}**` : '';
  return `${who} **${countOf(outs.length, 'out')}**: ${allOf(told)}. The next card is one **${percent(next)}** of the time${twice}.`;
}

/** What a hand can still become when its bet is called. Empty where nothing more comes. */
export function shortOutsWords(combo: string, board: readonly Card[]): string {
  const { made, pairing } = outsOf(combo, board);
  if (made.length > 0) return `Called, you still have ${countOf(made.length, 'out')}.`;
  return pairing.length > 0 ? `Called, ${pairing.length} cards still pair your ${pairedRanks(pairing)}.` : '';
}

/** "king or queen" */
const pairedRanks = (pairing: readonly Card[]) => eitherOf([...new Set(pairing.map(card => rankName(rankOf(card))!))]);

/**
 * What a call with a draw must still win when it gets there, so that its price comes back: nothing or less where the pot has that.
 * Null without a bet, and for a made hand, which may be ahead already.
 */
export function missingWhenHit(
  combo: string,
  board: readonly Card[],
  potOdds: PotOdds,
  leftBb: number,
): { missingBb: number; chance: number; words: string } | null {
  const { made } = outsOf(combo, board);
  // A straight is little worth where the same card completes a flush.
  const isClean = ({ card, makes }: Outs['made'][number]) =>
    makes === 'a flush' || countBySuit([...board, card])[suitOf(card)] < 3;
  const outs = made.filter(isClean).length;
  if (!potOdds.isFacingBet || outs === 0 || !hasDraw(combo, board)) return null;
  const { next, byRiver } = chancesOf(outs, board);
  const chance = leftBb === 0 ? byRiver : next;
  const missingBb = (potOdds.betAmountBB * (1 - chance)) / chance - potOdds.potBB;
  // A pair beside the draw may be ahead already, so the draw says nothing against a call.
  if (missingBb > 0 && !isDrawArchetype(handArchetypeOf(combo, board))) return null;
  const hit = outs < made.length ? `one of your ${outs} clean outs comes` : 'you hit';
  return { missingBb, chance, words: `A call pays if you win another ${inBb(missingBb)} when ${hit}.` };
}

/** "Do I have the odds to call?" */
export function drawPriceWords(combo: string, board: readonly Card[], potOdds: PotOdds, leftBb: number): string | null {
  const missing = missingWhenHit(combo, board, potOdds, leftBb);
  if (!missing) return null;
  const { missingBb, words } = missing;
  const verdict =
    missingBb < 0.05 ? 'A call pays by its price alone.' : missingBb <= leftBb ? words : "A call doesn't pay.";
  // Somebody may have more than a flush there already, or the flush itself.
  const isSafe = uniqueRanks(board).length === board.length && Math.max(...Object.values(countBySuit(board))) < 3;
  return `${isSafe ? `**${verdict}** ` : ''}${neededEquity(potOdds)} ${outsWords(combo, board)}`;
}

const hasDraw = (combo: string, board: readonly Card[]) =>
  handArchetypeOf(combo, board).drawFlags.some(flag => flag !== 'BACKDOOR_FD');

type Outs = {
  /** What the next card makes of the player's hand, beyond what it makes for everybody. */
  made: { card: Card; makes: string }[];
  /** These only pair a card that is above the board. */
  pairing: Card[];
};

function outsOf(combo: string, board: readonly Card[]): Outs {
  if (board.length === 5) return { made: [], pairing: [] };
  const hole = cardsOf(combo);
  const analyze = (cards: readonly Card[]) => analyzeHand(hole, cards, { includeRelative: false });
  const now = analyze(board);
  const kindOf = ({ player }: HandAnalysis) => player.name.replace('straight flush', 'flush');
  const next = remainingDeck([...hole, ...board]).reverse();
  const outs = next.flatMap(card => {
    const after = analyze([...board, card]);
    const isOnePair = /pair$/.test(after.made.category) && after.made.subtype !== 'two_board_ranks_paired';
    // A third one on the board makes a full house of every pair.
    const isOfAll =
      after.made.category === 'full_house' &&
      now.made.category !== 'three_of_a_kind' &&
      !hole.some(own => rankOf(own) === rankOf(card));
    const isOut = after.player.private && !isOnePair && !isOfAll && kindOf(after) !== kindOf(now);
    return isOut ? { card, makes: kindOf(after) } : [];
  });
  const isPairing = (card: Card) =>
    now.highCard.overcardRanks.includes(rankOf(card)) && !outs.some(out => out.card === card);
  const hasLittle = ['high_card', 'pair', 'two_pair'].includes(now.made.category);
  return { made: outs, pairing: hasLittle ? next.filter(isPairing) : [] };
}

/** Whether a card may be the one that somebody names: "if I hit" means his outs, and to who draws every other card is a blank. */
export function isCardMeant(named: NamedCard, combo: string, board: readonly Card[]): (card: Card) => boolean {
  const { made, pairing } = outsOf(combo, board);
  const outs = made.length > 0 ? made.map(({ card }) => card) : pairing;
  if (named === 'helping') return card => outs.includes(card);
  const isOwn = (card: Card) => cardsOf(combo).some(one => rankOf(one) === rankOf(card));
  if (named === 'blank' && hasDraw(combo, board)) return card => !outs.includes(card) && !isOwn(card);
  return card => isCardNamed(card, named, board) && !(named === 'blank' && outs.includes(card));
}

/** How often at least one of so many cards comes: next, and on the flop by the river, too. */
function chancesOf(outs: number, board: readonly Card[]): { next: number; byRiver: number } {
  const left = 50 - board.length;
  const next = outs / left;
  return { next, byRiver: board.length === 3 ? 1 - (1 - next) * (1 - outs / (left - 1)) : next };
}

/** "9 hearts", "2 eights and 3 nines" */
function cardsInWords(cards: readonly Card[]): string {
  const suits = new Set(cards.map(suitOf));
  if (suits.size === 1 && cards.length > 1) return countOf(cards.length, SUIT_WORDS[suitOf(cards[0]!)]);
  return allOf(
    [...groupBy(cards, rankOf)].map(([rank, some]) => countOf(some.length, rankName(rank)!, pluralRankName(rank))),
  );
}
