/*
 * Words the opponent's play at a decision. Where the spot carries a likely answer, his calls are
 * estimated from his range and the price of a bet; otherwise the solved node is read. There, named
 * hands (or else the cards he showed) go through mixOf, and his range as a whole through playsBy,
 * which joins action codes of one kind. Both helpers are exported, because the answers about the
 * player's own range and cards read nodes the same way. Before the flop the question is handed on
 * to hisHandsAnswer.
 */
import {
  type ActionKind,
  actionKindOf,
  actionSizeOf,
  inThirdPerson,
  isSizedAggression,
} from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { otherSide } from '../../../poker/solverNode';
import { handClassOfCombo } from '../../../poker/startingHands';
import { BIG_BLIND_CHIPS, type StreetNode } from '../../../solver/street';
import { capitalized } from '../../../words/forms';
import { inBb } from '../../commentRules';
import { codeWords, infinitiveWords } from '../../playWords';
import { rangeBefore } from '../../price/strongHands';
import { withoutCards } from '../../strongest';
import { kindsWords, percent } from '../hands/kinds';
import { isAmong, type NamedHands } from '../hands/namedHands';
import type { Asked } from '../question/asked';
import { kindOf } from '../question/deeds';
import { chipsOf } from '../spot/nodeMeant';
import { equityAgainst, equityWhenCalled, heldAt, partOf, playedWith } from '../spot/ranges';
import type { Spot } from '../spot/spot';
import { payersOf } from '../unsolved/againstAll';
import { asShown, hisHandsAnswer } from './hisHands';
import { type Answer, linesOf } from './lines';

/** How he plays where he decides: against the player's bet, or with his own. */
export const hisPlayAnswer: Answer = {
  afterFlop(spot, asked) {
    if (spot.likely) return likelyAnswer(spot, asked);
    const { node, combo, play } = spot;
    const { hisCards } = play;
    const shown = hisCards ? { words: handClassOfCombo(hisCards), ranks: handClassOfCombo(hisCards) } : null;
    const named = asked.hands.length > 0 ? asked.hands : shown ? [shown] : [];
    return linesOf(
      ...named.map(hand => {
        // A hand below LEAST_HELD gets no frequencies, unless asShown has something to tell of it:
        // cards that he really turned over are reported however rare they are. Null leads to the
        // "practically never" sentence below.
        const mix =
          isHeld(node, hand) || asShown(spot, hand) ? mixOf(node, held => isAmong(held, hand, node.board)) : null;
        // mixOf puts the most frequent play first, so that one goes into the bold part and the
        // rest trail behind: "With AK he calls 70%, folds 30%."
        const [most, ...others] = (mix ?? []).map(({ words, share }) => `${inThirdPerson(words)} ${percent(share)}`);
        return most
          ? `**With ${hand.words} he ${most}**${others.map(other => `, ${other}`).join('')}.`
          : `**He practically never has ${hand.words} there**${asShown(spot, hand)}.`;
      }),
      playsBy(node, 'He', asked.plays.map(kindOf), combo),
      spot.betAt && `You win ${percent(equityWhenCalled(node, combo) ?? 1)} against the hands that go on.`,
    );
  },
  beforeFlop: (spot, asked) => hisHandsAnswer.beforeFlop(spot, asked),
};

/** Of hands that are rarer nobody knows how they are played. */
const LEAST_HELD = 0.005;

/**
 * Measures the hand against his whole range by weight. If all his hands weigh 200 and the meant
 * ones 0.8, the part is 0.004, which is below 0.005, so the hand counts as not held.
 */
function isHeld(node: StreetNode, hand: NamedHands): boolean {
  const all = playedWith(node, () => true);
  const such = all.filter(({ combo }) => isAmong(combo, hand, node.board));
  return partOf(such, all) >= LEAST_HELD;
}

/** With which hands he is likely to call the player's bet: half the pot, where nobody says how much. */
function likelyAnswer(spot: Spot, { hands, size, supposed }: Asked): string {
  const { node, combo, play, odds } = spot;
  // The last size that the question supposes for the player himself goes before a size named on
  // its own.
  const told = supposed.findLast(({ isOwn }) => isOwn)?.size ?? size;
  const named = told && chipsOf(told, { potChips: node.pot, otherChips: odds.betAmountBB * BIG_BLIND_CHIPS });
  const playedBb = play.action.type === 'bet' ? play.action.amountBB : undefined;
  // The order is the named size, then the bet that was really made, then half the pot. In a pot of
  // 12bb with neither of the first two this gives 6bb, and payersOf below gets 6 / 12 = 0.5, a
  // part of the pot and not an amount.
  const betBb = chipsToBb(named ?? (playedBb ? playedBb * BIG_BLIND_CHIPS : node.pot / 2));
  // The player is the one to act here, so his opponent is the other side. Hands that share a card
  // with the player's combo have to go before any share is taken.
  const all = withoutCards(rangeBefore(node, otherSide(node.actor)), combo);
  const payers = payersOf(all, node.board, betBb / chipsToBb(node.pot));
  return linesOf(
    ...hands.map(hand => {
      const held = all.filter(one => isAmong(one.combo, hand, node.board));
      // The share is taken of this hand alone and not of his range: if 8 of 16 equally weighted
      // combos pay, it is 0.5 and the line says "calls". A hand that he can't hold yields false,
      // which linesOf drops.
      const share = partOf(
        payers.filter(one => isAmong(one.combo, hand, node.board)),
        held,
      );
      return held.length > 0 && `**${capitalized(hand.words)} ${share >= 0.5 ? 'calls' : 'folds'}**, most likely.`;
    }),
    `He is likely to call ${inBb(betBb)} with **${percent(partOf(payers, all))}** of his hands: ${kindsWords(payers, node.board, 4)}.`,
    `You win ${percent(equityAgainst(spot, payers) ?? 1)} against them.`,
  );
}

/** What somebody does at a node: how often, and with which hands. What was asked about stands first. `gone` are cards that he can't have. */
export function playsBy(node: StreetNode, who: 'You' | 'He', asked: readonly ActionKind[], gone = ''): string {
  const all = playedWith(node, () => true, gone);
  // The set joins codes of one kind: a menu with a check and two bet sizes gives two lines, not
  // three.
  return [...new Set(node.menu.map(actionKindOf))]
    .map(kind => {
      // Both numerator and denominator leave out `gone`, so the shares are of what he can still
      // hold. Sizes of 20% and 25% appear as one bet of 45%.
      const range = playedWith(node, code => actionKindOf(code) === kind, gone);
      return { kind, range, share: partOf(range, all) };
    })
    .filter(({ kind, share }) => share >= SELDOM || asked.includes(kind))
    .sort((a, b) => Number(asked.includes(b.kind)) - Number(asked.includes(a.kind)) || b.share - a.share)
    .map(({ kind, share, range }) => {
      const does = who === 'He' ? inThirdPerson(kind) : infinitiveWords(kind);
      // A kind this rare gets here only because it was asked about; the filter above has dropped
      // the others. Its few hands aren't listed.
      return share < SELDOM
        ? `- **${who} practically never ${does}**`
        : `- **${who} ${does} ${percent(share)}**${usualSize(node, kind)}: ${kindsWords(range, node.board, 4)}`;
    })
    .join('\n');
}

/** ", mostly 5.5bb" where there are several sizes. */
function usualSize({ menu, aggregate }: StreetNode, kind: ActionKind): string {
  const sizes = menu.filter(code => isSizedAggression(code) && actionKindOf(code) === kind);
  // `aggregate` runs parallel to `menu`, so a code's frequency is found by its place in the menu.
  // `other` is read only to learn whether there is a second size: with one size, or with a kind
  // that has none, the result is empty.
  const [most, other] = sizes.toSorted((a, b) => aggregate[menu.indexOf(b)]! - aggregate[menu.indexOf(a)]!);
  return other ? `, mostly ${inBb(chipsToBb(actionSizeOf(most!)))}` : '';
}

/** What is played less often isn't worth a line. */
const SELDOM = 0.02;

/** How some hands are played there, the most frequent play first. Null where nobody has them. */
export function mixOf(
  node: StreetNode,
  isMeant: (combo: string) => boolean,
): { words: string; share: number }[] | null {
  const held = heldAt(node).filter(({ combo }) => isMeant(combo));
  // The weight with which the hands arrive is the denominator, renamed to fit partOf. Shares
  // therefore tell how this hand is played, not how much of the range it makes up: arriving with 4
  // and calling with 3 is 75%.
  const all = held.map(({ combo, input_weight: weight }) => ({ combo, weight }));
  // Compares the exact code, so two bet sizes stay two plays here, unlike in playsBy.
  const playedSo = (code: string) => playedWith(node, one => one === code).filter(({ combo }) => isMeant(combo));
  return held.length === 0
    ? null
    : node.menu
        .map(code => ({ words: codeWords(code), share: partOf(playedSo(code), all) }))
        .filter(({ share }) => share >= SELDOM)
        .sort((a, b) => b.share - a.share);
}
