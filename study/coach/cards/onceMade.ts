import { groupBy } from '../../../figures/groupBy';
import type { Card } from '../../../poker/cards';
import { otherSide } from '../../../poker/solverNode';
import { handArchetypeOf } from '../../archetype';
import { reachOf } from '../../nodePolicy';
import { comparedWith } from '../../strengths';
import { type DecisionSpot, hisHandsWords } from '../decisionSpot';
import { beside, kindsOf, madeWords, mostPlayedClasses, weigh } from '../makeUp';
import { percent } from '../mix';
import { outsOf } from './outs';

const DRAWN = ['a flush', 'a straight'];
const FEW = 0.005;
const RARE = 0.1;
const OFTEN = 0.25;
const MOST_KINDS = 2;

/**
 * "My flush is tiny, do I fear a bigger one?" "If the queen comes, is my straight the best?" What still beats the flush or straight that such
 * a card makes for the player. Null where it makes none.
 */
export function onceMadeWords(spot: DecisionSpot, isMeant: (card: Card) => boolean = () => true): string | null {
  const { combo, node } = spot;
  const drawn = outsOf(combo, node.board).made.filter(({ card, makes }) => DRAWN.includes(makes) && isMeant(card));
  // Of two draws the one with more cards is meant.
  const [most] = [...groupBy(drawn, ({ makes }) => makes)].toSorted(([, a], [, b]) => b.length - a.length);
  if (!most) return null;
  const [makes, outs] = most;
  const name = makes.replace('a ', '');
  const his = reachOf(node, otherSide(node.actor));
  const better = outs.flatMap(({ card }) => {
    const board = [...node.board, card];
    const hands = beside(combo + card, his);
    const differenceOf = comparedWith(combo, board);
    const tierOf = (one: string) => handArchetypeOf(one, board).madeTier;
    const total = weigh(hands) * outs.length;
    return hands
      .filter(one => differenceOf(one.combo) > 0)
      .map(one => ({
        combo: one.combo,
        weight: one.weight / total,
        kind: tierOf(one.combo) === tierOf(combo) ? `a higher ${name}` : madeWords(one.combo, board),
      }));
  });
  const share = weigh(better);
  const when = outs.length === 1 ? `On the ${outs[0]!.card}` : 'When it comes';
  if (share < FEW) return `${when}, your ${name} is practically always the best hand.`;
  const kinds = kindsOf(better, ({ kind }) => kind)
    .filter(({ weight }) => weight >= FEW)
    .slice(0, MOST_KINDS)
    .map(({ name, some, weight }) => `${name} ${percent(weight)} (${mostPlayedClasses(some).join(', ')})`);
  const danger = share < RARE ? 'is rarely beaten' : share < OFTEN ? 'is beaten now and then' : 'is often beaten';
  return `Your ${name} ${danger}. ${when}, **${percent(share)}** of ${hisHandsWords(spot)} ${share < 0.015 ? 'has' : 'have'} a better hand: ${kinds.join(', ')}.`;
}
