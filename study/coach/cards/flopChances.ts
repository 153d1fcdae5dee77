import { type Card, rankName, rankOf, suitOf } from '../../../poker/cards';
import { capitalized } from '../../../words/forms';
import type { Holding } from '../question/holdings';

/** How often a flop has one of so many cards or more, while two of the deck are known. */
const chanceOf = (cards: number) =>
  `${Math.round((1 - [0, 1, 2].reduce((none, drawn) => none * ((50 - cards - drawn) / (50 - drawn)), 1)) * 100)}%`;

/** What flops can bring to two cards. */
export function flopChances([one, other]: readonly [Card, Card]): string {
  if (rankOf(one) !== rankOf(other)) {
    const draw = suitOf(one) === suitOf(other) ? ', and two of your suit on 11%' : '';
    return `One of your cards comes again on **${chanceOf(6)}** of all flops${draw}.`;
  }
  const higher = 4 * (14 - rankOf(one));
  const over = higher > 0 ? `, and a higher card comes on ${chanceOf(higher)}` : '';
  return `You make three of a kind on **${chanceOf(2)}** of all flops${over}.`;
}

const SET_CHANCE = `A pocket pair makes three of a kind on **${chanceOf(2)}** of all flops, about one in eight.`;
const SUITED_CHANCE = 'Two cards of a suit make a flush draw on **11%** of all flops, and a flush on 0.8%.';
const PAIR_CHANCE = `Two cards without a pair find one on **${chanceOf(6)}** of all flops, and pair both on 2%.`;

/** "How often do you flop a set?", whatever the player holds. The first that is named counts. */
const NAMED_CHANCES: [named: Holding, words: string][] = [
  [
    'four of a kind',
    'A pocket pair makes four of a kind on **0.24%** of all flops, about one in 400. Two other cards hardly ever do.',
  ],
  [
    'a full house',
    'A pocket pair makes a full house on **1%** of all flops, and two other cards on 0.1%, about one in 1,000.',
  ],
  [
    'a straight',
    'Two cards next to each other, from 54 to JT, make a straight on **1.3%** of all flops, about one in 77. With a gap between them it is 1% or less.',
  ],
  ['three of a kind', SET_CHANCE],
  ['a flush draw', SUITED_CHANCE],
  ['a flush', SUITED_CHANCE],
  ['two pair', PAIR_CHANCE],
  ['top pair', PAIR_CHANCE],
  ['a pair', PAIR_CHANCE],
];

/** Null where no such hand is named, but only what he holds. */
export const chanceNamed = (holdings: readonly Holding[]): string | null =>
  NAMED_CHANCES.find(([named]) => holdings.includes(named))?.[1] ?? null;

/** "How often do I hit with 88?" */
export const chanceToHit = (handClass: string) => (handClass[0] === handClass[1] ? SET_CHANCE : PAIR_CHANCE);

/** "An ace comes on 23% of all flops." `rank` is "A". */
export function rankChance(rank: string, own: readonly Card[]): string {
  const left = 4 - own.filter(card => card[0] === rank).length;
  return `${capitalized(oneOfRank(rank))} comes on **${chanceOf(left)}** of all flops.`;
}

/** "an ace" */
export function oneOfRank(rank: string): string {
  const name = rankName(rankOf(`${rank}s`))!;
  return `${/^[ae]/.test(name) ? 'an' : 'a'} ${name}`;
}
