import { groupBy } from '../../../figures/groupBy';
import {
  type Card,
  countBySuit,
  rankName,
  rankOf,
  remainingDeck,
  SUITS,
  type Suit,
  suitOf,
  uniqueRanks,
} from '../../../poker/cards';
import { analyzeHand, type HandAnalysis } from '../../../poker/handAnalysis';
import { pluralRankName } from '../../../poker/playerHand';
import { STRAIGHT_WINDOWS } from '../../../poker/straightWindows';
import { allOf, capitalized, countOf, eitherOf } from '../../../words/forms';
import { cardsOf, handArchetypeOf, isDrawArchetype, isValueArchetype } from '../../archetype';
import { inBb } from '../../commentRules';
import { heldWords } from '../../holdingWords';
import { neededEquity, type PotOdds } from '../../price/potOdds';
import { percent } from '../mix';
import { isCardNamed, type NamedCard } from '../question/cardNamed';
import { type Holding, isHolding } from '../question/holdings';
import { uncountedWords } from './bestFive';

/** "You have 9 outs: 9 hearts make a flush." Of the named kinds alone, where one can come: "What are my chances to hit the flush?" */
export function outsWords(
  combo: string,
  board: readonly Card[],
  named: readonly Holding[] = [],
  isMeant: (card: Card) => boolean = () => true,
): string {
  const outs = outsOf(combo, board);
  const [all, pairing] = [outs.made.filter(({ card }) => isMeant(card)), outs.pairing.filter(isMeant)];
  // Who asks for a full house takes quads, too.
  const kinds = named.includes('a full house') ? [...named, 'four of a kind'] : named;
  const asked = all.filter(({ card }) => kinds.some(kind => isHolding(kind, combo, [...board, card])));
  const made = asked.length > 0 ? asked : all;
  const isMissed = asked.length === 0 && !named.some(kind => isHolding(kind, combo, board));
  const backdoor = named.includes('a flush') ? backdoorWords(combo, board) : null;
  const first = backdoor
    ? `${backdoor} `
    : named.length > 0 && isMissed
      ? `No single card makes ${eitherOf(named)}. `
      : '';
  if (made.length + pairing.length === 0 && handArchetypeOf(combo, board).madeTier === 'HighCard') {
    const own = remainingDeck([...cardsOf(combo), ...board]).filter(card =>
      cardsOf(combo).some(one => rankOf(one) === rankOf(card)),
    );
    return `${first}You have no draw. **${own.length} cards** make a pair, below the highest card that lies there. ${chanceWords(own.length, board)}`;
  }
  if (made.length + pairing.length === 0)
    return `${first}You have ${heldWords(combo, board)}, and no single card makes much more of it.`;
  const paired = pairedRanks(pairing);
  if (made.length === 0)
    return `${first}You have no draw, but **${pairing.length} cards** pair your ${paired}, if a pair is enough. ${chanceWords(pairing.length, board)}`;
  const groups = [...groupBy(made, ({ makes }) => makes)].sort(([, a], [, b]) => b.length - a.length);
  const told = groups.map(([makes, outs], place) => {
    const cards = cardsInWords(outs.map(({ card }) => card));
    return `${cards}${place > 0 ? '' : outs.length === 1 ? ' makes' : ' make'} ${makes}`;
  });
  return [
    `${first}You have **${countOf(made.length, 'out')}**: ${allOf(told)}.`,
    chanceWords(made.length, board, isTrips(combo, board) ? PAIRING_TURN : 0),
    pairing.length > 0 && made === all && `${pairing.length} more pair your ${paired}, if a pair is enough.`,
    made === all && !backdoor && isSuited(combo) && backdoorWords(combo, board),
  ]
    .filter(Boolean)
    .join(' ');
}

/** "Does my backdoor flush draw matter?" Null where two cards more make none, or one does. */
function backdoorWords(combo: string, board: readonly Card[]): string | null {
  const own = cardsOf(combo);
  const counts = countBySuit([...own, ...board]);
  const suit = SUITS.find(suit => counts[suit] === 3 && own.some(card => suitOf(card) === suit));
  if (board.length !== 3 || !suit) return null;
  const chance = (10 / 47) * (9 / 46);
  return `Two more ${SUIT_WORDS[suit]}s make you a flush, and both come **${percent(chance)}** of the time, so that helps only a little.`;
}

const isSuited = (combo: string) => new Set(cardsOf(combo).map(suitOf)).size === 1;

/** What a hand can still become when its bet is called. Empty where nothing more comes. */
export function shortOutsWords(combo: string, board: readonly Card[]): string {
  const { made, pairing } = outsOf(combo, board);
  if (made.length > 0) return `Called, you still have ${countOf(made.length, 'out')}.`;
  return pairing.length > 0 ? `Called, ${pairing.length} cards still pair your ${pairedRanks(pairing)}.` : '';
}

/** Which next cards complete the draws of others, for who has something to lose. */
export function threatsWords(combo: string, board: readonly Card[]): string {
  const archetype = handArchetypeOf(combo, board);
  if (!isValueArchetype(archetype) || !['Pair', 'TwoPair', 'Trips'].includes(archetype.madeTier)) return '';
  const own = outsOf(combo, board).made.map(({ card }) => card);
  const cards = remainingDeck([...cardsOf(combo), ...board, ...own]);
  const suits = SUITS.filter(suit => countBySuit(board)[suit] === 2 && cards.some(card => suitOf(card) === suit));
  // Of each rank how many straights it makes possible.
  const straightsOn = (ranks: readonly number[]) =>
    STRAIGHT_WINDOWS.filter(straight => straight.ranks.filter(rank => ranks.includes(rank)).length >= 3).length;
  const now = uniqueRanks(board);
  const added = uniqueRanks(cards).map(rank => ({ rank, straights: straightsOn([...now, rank]) - straightsOn(now) }));
  const most = Math.max(...added.map(({ straights }) => straights));
  const worst = added.filter(({ straights }) => straights === most).map(({ rank }) => pluralRankName(rank));
  // A pair of tens likes no jack.
  const [pairRank = 0] = archetype.madeTier === 'Pair' ? pairedIn(combo, board) : [];
  const higher = uniqueRanks(cards).filter(rank => pairRank > 0 && rank > pairRank && !now.includes(rank));
  // "How many cards kill my two pair?"
  const uncounted =
    archetype.madeTier === 'TwoPair' && !uncountedWords(combo, board)
      ? cards.filter(card => uncountedWords(combo, [...board, card]))
      : [];
  const feared = [
    ...(uncounted.length > 0 ? [`${cardsInWords(uncounted)}, after which one of your pairs no longer counts`] : []),
    ...(higher.length > 0 ? [`${eitherOf(higher.map(pluralRankName))}, which beat your pair`] : []),
    ...(suits.length > 0
      ? [`${eitherOf(suits.map(suit => `${SUIT_WORDS[suit]}s`))}, which complete a flush draw`]
      : []),
    // Where most cards do so, none is to be feared above all.
    ...(most > 0 && worst.length <= 3 ? [`${eitherOf(worst)}, which complete the most straight draws`] : []),
  ];
  return feared.length > 0 ? `The cards to fear are ${feared.join(', and ')}.` : '';
}

/** The rank of the pair that the player's own cards make. */
function pairedIn(combo: string, board: readonly Card[]): number[] {
  const [one, other] = cardsOf(combo).map(rankOf) as [number, number];
  return one === other ? [one] : [one, other].filter(rank => board.some(card => rankOf(card) === rank));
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

const OUTS_OF_DRAW: Record<Holding, number> = {
  'a flush draw': 9,
  'an open-ended straight draw': 8,
  'a gutshot': 4,
};

/** "How often does a flush draw hit on the last card?", whatever the player holds. Null for any other hand. */
export function drawChance(draw: Holding): string | null {
  const outs = OUTS_OF_DRAW[draw];
  if (!outs) return null;
  const onRiver = outs / 46;
  const byRiver = 1 - ((47 - outs) / 47) * ((46 - outs) / 46);
  return `${capitalized(draw)} gets there on the river **${percent(onRiver)}** of the time: ${outs} of 46 cards. From the flop, with two cards to come, it does so **${percent(byRiver)}** of the time.`;
}

const hasDraw = (combo: string, board: readonly Card[]) =>
  handArchetypeOf(combo, board).drawFlags.some(flag => flag !== 'BACKDOOR_FD');

const isTrips = (combo: string, board: readonly Card[]) => handArchetypeOf(combo, board).madeTier === 'Trips';
/** Three cards pair a turn that was a blank, and fill up a set. */
const PAIRING_TURN = 3;

type Outs = {
  /** What the next card makes of the player's hand, beyond what it makes for everybody. */
  made: { card: Card; makes: string }[];
  /** These only pair a card that is above the board. */
  pairing: Card[];
};

export function outsOf(combo: string, board: readonly Card[]): Outs {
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

/**
 * How often at least one of so many cards comes: next, and on the flop by the river, too. What the turn brings may add outs of its own
 * for the river.
 */
export function chancesOf(outs: number, board: readonly Card[], added = 0): { next: number; byRiver: number } {
  const left = 50 - board.length;
  const next = outs / left;
  return { next, byRiver: board.length === 3 ? 1 - (1 - next) * (1 - (outs + added) / (left - 1)) : next };
}

function chanceWords(outs: number, board: readonly Card[], added = 0): string {
  const { next, byRiver } = chancesOf(outs, board, added);
  return board.length === 3
    ? `The turn brings one **${percent(next)}** of the time, and turn or river **${percent(byRiver)}**.`
    : `The river brings one **${percent(next)}** of the time: ${outs} of ${50 - board.length} cards.`;
}

const SUIT_WORDS: Record<Suit, string> = { c: 'club', d: 'diamond', h: 'heart', s: 'spade' };

/** "9 hearts", "2 eights and 3 nines" */
export function cardsInWords(cards: readonly Card[]): string {
  const suits = new Set(cards.map(suitOf));
  if (suits.size === 1 && cards.length > 1) return countOf(cards.length, SUIT_WORDS[suitOf(cards[0]!)]);
  return allOf(
    [...groupBy(cards, rankOf)].map(([rank, some]) => countOf(some.length, rankName(rank)!, pluralRankName(rank))),
  );
}
