import { sumOf } from '../../../figures/sums';
import type { Card } from '../../../poker/cards';
import { liveCombosOfClass } from '../../../poker/startingHands';
import { allOf } from '../../../words/forms';
import type { Holding } from '../question/holdings';
import { classesOf } from './preflopClasses';

const STRONG = ['AA', 'KK', 'QQ', 'AK'];

/** "Does it matter that I hold an ace, has he less AA and AK?" How many ways the player's own cards leave to hold the strongest hands. */
export function preflopBlockers(own: readonly [Card, Card], named: readonly Holding[]): string {
  const waysOf = (name: string, dead: readonly Card[]) =>
    sumOf(classesOf(name), handClass => liveCombosOfClass(handClass, dead).length);
  const left = [...new Set([...STRONG, ...named.filter(one => classesOf(one).length > 0)])].flatMap(name => {
    const [all, live] = [waysOf(name, []), waysOf(name, own)];
    return live < all ? `${name} in ${live} ways instead of ${all}` : [];
  });
  return left.length === 0
    ? `**It changes little.** ${own.join('')} takes away none of the strongest hands: ${allOf(STRONG)}.`
    : `**Yes, it helps.** Beside ${own.join('')} somebody else can hold ${allOf(left)}. That speaks most for a raise as a bluff, and less for a call.`;
}
