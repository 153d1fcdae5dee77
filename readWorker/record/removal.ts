/*
 * Works out how much of a range the hero's two cards make impossible, and which hands those are.
 * One split of the range, into what stays live and what each card takes, serves two readings: by
 * strength against the hero's hand, and by how the hands answer at the node. Each reading weighs
 * hands by reach, names the heaviest and groups the losses into classes. The totals add up the
 * figures of the two cards, which works because no hand is counted under both.
 */
import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { Card } from '../../poker/cards';
import type { SolveSide } from '../../poker/solverNode';
import { classWord, strategicBucketKey } from '../nodes/handClassKeys';
import { classAt, holdsAny, type NodeCombo, playedAs, type ReadNode, rangeAt } from '../nodes/readNode';
import { byKey, heaviest, massOf, shareOf, shareOrNull } from '../nodes/sums';

/** What the hero's cards take out of a range that has bet. Better hands are "value", worse ones "bluffs". */
export type RemovalByStrength = {
  /**
   * Over live hands, with ties on neither side: 3 worse, 1 better and 2 tied give 3 / 4.
   */
  beat_share_vs_bet_range: number | null;
  removed_value: number;
  removed_bluff: number;
  cards: {
    card: Card;
    removes_value: number;
    removes_bluff: number;
    value_refs: string[];
    bluff_refs: string[];
    value_classes: RemovedClass[];
    bluff_classes: RemovedClass[];
  }[];
};

/** The same for a range that answers his bet. */
export type RemovalByResponse = {
  /**
   * The live figures are masses, not shares: reach times frequency, summed over the hands that the
   * hero's cards leave possible.
   */
  live_call: number;
  live_fold: number;
  live_raise: number;
  removed_call: number;
  removed_raise: number;
  cards: {
    card: Card;
    removes_call: number;
    removes_fold: number;
    removes_raise: number;
    call_refs: string[];
    raise_refs: string[];
    call_classes: RemovedClass[];
    raise_classes: RemovedClass[];
  }[];
};

/**
 * `beats_hero` is the share of the class's mass that is stronger than the hero's hand. It tells
 * most for answers, since value and bluffs are split by strength beforehand.
 */
export type RemovedClass = { key: string; word: string; mass: number; beats_hero: number; refs: string[] };

export function removalByStrength(node: ReadNode, side: SolveSide, hero: NodeCombo): RemovalByStrength {
  const { live, taken } = takenFrom(node, side, hero);
  // Both comparisons are strict, so a hand of equal strength is neither value nor bluff and shows
  // up in no figure here.
  const isBetter = ({ held }: Hand) => held.strength > hero.strength;
  const isWorse = ({ held }: Hand) => held.strength < hero.strength;
  const [better, worse] = [live.filter(isBetter), live.filter(isWorse)];
  const cards = taken.map(({ card, hands }) => {
    const [value, bluffs] = [hands.filter(isBetter), hands.filter(isWorse)];
    return {
      card,
      removes_value: roundTo(massOf(value), 3),
      removes_bluff: roundTo(massOf(bluffs), 3),
      value_refs: heaviest(value, 3),
      bluff_refs: heaviest(bluffs, 3),
      value_classes: removedClasses(node, hero, value),
      bluff_classes: removedClasses(node, hero, bluffs),
    };
  });
  return {
    beat_share_vs_bet_range: shareOrNull(massOf(worse), massOf(worse) + massOf(better)),
    removed_value: roundTo(
      sumOf(cards, ({ removes_value }) => removes_value),
      3,
    ),
    removed_bluff: roundTo(
      sumOf(cards, ({ removes_bluff }) => removes_bluff),
      3,
    ),
    cards,
  };
}

/** Who answers now and then is named, and who practically never does is not. */
const LEAST_ANSWER = 0.15;

/** `side` answers at the node. */
export function removalByResponse(node: ReadNode, side: SolveSide, hero: NodeCombo): RemovalByResponse {
  const { live, taken } = takenFrom(node, side, hero);
  // Scales each weight by how often the hand plays one of the letters: 0.8 that calls a quarter of
  // the time becomes 0.2. Hands that never do so are dropped even with `least` at 0, or they would
  // turn up in the classes with no mass.
  const thatPlay = (hands: readonly Hand[], letters: string, least = 0) =>
    hands.flatMap(hand => {
      const freq = playedAs(node, hand.held, letters);
      return freq > 0 && freq >= least ? { ...hand, weight: hand.weight * freq } : [];
    });
  const massThat = (hands: readonly Hand[], letters: string) => roundTo(massOf(thatPlay(hands, letters)), 3);
  // The masses and classes count every hand that gives the answer, however rarely. Only the named
  // hands must reach LEAST_ANSWER, so a hand that calls 0.1 of the time adds to `removes_call` but
  // isn't in `call_refs`.
  const cards = taken.map(({ card, hands }) => ({
    card,
    removes_call: massThat(hands, 'C'),
    removes_fold: massThat(hands, 'F'),
    removes_raise: massThat(hands, 'RA'),
    call_refs: heaviest(thatPlay(hands, 'C', LEAST_ANSWER), 3),
    raise_refs: heaviest(thatPlay(hands, 'RA', LEAST_ANSWER), 3),
    call_classes: removedClasses(node, hero, thatPlay(hands, 'C')),
    raise_classes: removedClasses(node, hero, thatPlay(hands, 'RA')),
  }));
  return {
    live_call: massThat(live, 'C'),
    live_fold: massThat(live, 'F'),
    live_raise: massThat(live, 'RA'),
    removed_call: roundTo(
      sumOf(cards, ({ removes_call }) => removes_call),
      3,
    ),
    removed_raise: roundTo(
      sumOf(cards, ({ removes_raise }) => removes_raise),
      3,
    ),
    cards,
  };
}

/**
 * `weight` starts as the side's reach and may be scaled by an answer's frequency, while `held`
 * stays the node's own hand, for its strength, class and cards.
 */
type Hand = { combo: string; weight: number; held: NodeCombo };

/** What the hero's cards leave of a range, and what each of the two takes. */
function takenFrom(node: ReadNode, side: SolveSide, { cards }: NodeCombo) {
  const hands = rangeAt(node, side).map((held): Hand => ({ combo: held.combo, weight: held.reach[side], held }));
  const [first] = cards;
  // A hand with both of the hero's cards goes to the first card alone. If the hero has AhKd, the
  // other side's AhKd counts under Ah and not again under Kd, which keeps the totals from counting
  // it twice.
  const holderOf = (card: Card) => (hand: Hand) =>
    hand.held.cards.includes(card) && (card === first || !hand.held.cards.includes(first));
  return {
    live: hands.filter(({ held }) => !holdsAny(held.cards, cards)),
    taken: cards.map(card => ({ card, hands: hands.filter(holderOf(card)) })),
  };
}

/** The classes that lose most. */
const removedClasses = (node: ReadNode, hero: NodeCombo, hands: readonly Hand[]): RemovedClass[] =>
  [...groupBy(hands, ({ held }) => strategicBucketKey(classAt(node, held)))]
    .map(([key, some]) => ({ key, some, mass: massOf(some) }))
    .sort((a, b) => b.mass - a.mass || byKey([a.key], [b.key]))
    .slice(0, 2)
    .map(({ key, some, mass }) => ({
      key,
      word: classWord(
        key,
        some.map(({ held }) => held),
        node.board,
      ),
      mass: roundTo(mass, 3),
      beats_hero: shareOf(massOf(some.filter(({ held }) => held.strength > hero.strength)), mass),
      refs: heaviest(some, 3),
    }));
