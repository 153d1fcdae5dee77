/*
 * Judges what the player's exact cards change. After the flop it weighs which of the opponent's
 * hands they block, and compares how the solver plays the same starting hand with and without a
 * certain card; a card that matters clearly takes the lead. Before the flop it sets the suited
 * form against the offsuit one and counts the strong hands that remain. The closing line is
 * borrowed from playAnswer, stripped of its bold type.
 */
import { sumOf } from '../../../figures/sums';
import { handClassOfCombo, liveCombosOfClass } from '../../../poker/startingHands';
import type { StreetNode } from '../../../solver/street';
import { cardsOf } from '../../archetype';
import { blockerImpactOf } from '../../blockerImpact';
import { nodePolicyOf } from '../../nodePolicy';
import { chartAdvice } from '../../preflopAdvice';
import { percent } from '../hands/kinds';
import { mixOf } from './hisPlay';
import { type Answer, aside, firstLineOf, linesOf } from './lines';
import { playAnswer } from './play';

/** What the player's cards take from the other one's hands, and whether other suits would be played alike. */
export const ownCardsAnswer: Answer = {
  afterFlop(spot, asked) {
    const { node, combo, odds, likely } = spot;
    const impact = blockerImpactOf(combo, nodePolicyOf(node).fineComp.villain, node.board);
    const handClass = handClassOfCombo(combo);
    // Keeps only names of one exact card, a rank and a suit such as "Kd". With none of these, both
    // own cards are tried.
    const named = asked.hands.flatMap(({ ranks }) => (ranks && /^.[cdhs]$/.test(ranks) ? ranks : []));
    // Cards that can't be compared come back as null and vanish in the flatMap, so `most` is
    // undefined when none is left.
    const [most] = (named.length > 0 ? named : cardsOf(combo))
      .flatMap(card => withAndWithout(node, handClass, card) ?? [])
      .sort((a, b) => b.apart - a.apart);
    // The second figure arrives as what is not blocked, so it is turned round: 88 unblocked means
    // 12 taken away.
    const [strong, draws] = [impact.valueBlockedPct, 100 - impact.bluffsUnblockedPct];
    // Blocking strong hands makes a call or a bluff better, blocking draws makes it worse, as
    // those are the hands to beat or to fold out. Taking 15% and 6% is 9 points apart, so the
    // cards speak for it; 8% and 6% change little.
    const way = Math.abs(strong - draws) < CLEARLY ? 'change little' : strong > draws ? 'speak for' : 'speak against';
    const play = way === 'change little' ? '' : ` ${odds.isFacingBet ? 'a call' : 'a bluff'}`;
    const isOfOne = most !== undefined && most.apart >= APART;
    return linesOf(
      isOfOne && `**The ${most.card} matters.** With it: ${most.having}. Without: ${most.lacking}.`,
      `${isOfOne ? 'Your cards' : `**Your cards ${way}${play}**: they`} take away ${Math.round(strong)}% of his strong hands and ${Math.round(draws)}% of his ${node.board.length < 5 ? 'draws' : 'bluffs'}.`,
      !isOfOne && !likely && `The suits change little: ${handClass} is played alike in all of them.`,
      `All in all: ${aside(firstLineOf(playAnswer.afterFlop(spot, { ...asked, hands: [], plays: [] })))}`,
    );
  },

  beforeFlop(spot, asked) {
    const { charts, ownClass, play } = spot;
    // A pair has a class of two letters and no suited form. The empty list then joins to an empty
    // text, and linesOf drops that line.
    const both = ownClass.length === 2 ? [] : [`${ownClass.slice(0, 2)}s`, `${ownClass.slice(0, 2)}o`];
    const plays = charts && both.map(name => `${name} is a ${chartAdvice(charts, name).play}`).join(', and ');
    // Counts the combos left once `gone` is taken out. With nothing gone that is 6 + 6 + 6 + 4 +
    // 12 = 34; an ace and a king in hand leave 3 + 3 + 6 + 9 = 21.
    const ways = (gone: readonly string[]) => sumOf(STRONG, name => liveCombosOfClass(name, gone).length);
    return linesOf(
      plays && `**${plays}.**`,
      ways(play.heroCards) < ways([])
        ? `With your cards he can have AA, KK, QQ or AK in ${ways(play.heroCards)} ways and not ${ways([])}.`
        : 'Your cards take nothing from his AA, KK, QQ and AK.',
      asked.plays.length > 0 && aside(firstLineOf(playAnswer.beforeFlop(spot, asked))),
    );
  },
};

/** How the same hand is played with a certain card and without it. Null where it is always in it, or never. */
function withAndWithout(node: StreetNode, handClass: string, card: string) {
  // Both mixes cover the same starting hand at the same node, so the card is the only thing that
  // separates them.
  const [having, lacking] = [true, false].map(isHeld =>
    mixOf(node, held => handClassOfCombo(held) === handClass && held.includes(card) === isHeld),
  );
  if (!having || !lacking) return null;
  // The cast leans on mixOf giving at least one play whenever it isn't null; the first is the most
  // frequent.
  const [{ words, share }] = having as [{ words: string; share: number }];
  const inOrder = (mix: typeof having) => mix.map(play => `${play.words} ${percent(play.share)}`).join(', ');
  // Compares that one play on both sides, and one missing without the card counts as 0. Calling
  // 80% with it and 55% without is 0.25 apart, enough for APART.
  return {
    card,
    apart: Math.abs(share - (lacking.find(play => play.words === words)?.share ?? 0)),
    having: inOrder(having),
    lacking: inOrder(lacking),
  };
}
/** In points. */
const CLEARLY = 5;
/** In parts of all hands. */
const APART = 0.2;

/**
 * The sentences in beforeFlop spell these hands out, AK standing for both of its forms, so the
 * list and the wording have to change together.
 */
const STRONG = ['AA', 'KK', 'QQ', 'AKs', 'AKo'];
