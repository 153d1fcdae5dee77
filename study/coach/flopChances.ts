import { type Card, rankName, rankOf, suitOf } from '../../poker/cards';
import { capitalized } from '../../words/forms';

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
