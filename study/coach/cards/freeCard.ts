import { sumOf } from '../../../figures/sums';
import { remainingDeck } from '../../../poker/cards';
import { otherSide } from '../../../poker/solverNode';
import { cardsOf } from '../../archetype';
import { reachOf } from '../../nodePolicy';
import { comparedWith } from '../../strengths';
import type { DecisionSpot } from '../decisionSpot';
import { beside, weigh } from '../makeUp';
import { percent } from '../mix';

/**
 * "If I check, the flush draws see a card for free?" "Isn't it dangerous to only call, with two diamonds there?" How often the next card puts a
 * hand ahead that is behind now. Null on the river, and for a hand that has little to protect.
 */
export function freeCardWords({ node, combo }: Pick<DecisionSpot, 'node' | 'combo'>): string | null {
  const { board, actor, menu } = node;
  if (board.length === 5) return null;
  const differenceOf = comparedWith(combo, board);
  const his = beside(combo, reachOf(node, otherSide(actor)));
  const worse = his.filter(one => differenceOf(one.combo) < 0);
  if (weigh(worse) <= weigh(his) / 2) return null;
  const cards = remainingDeck([...cardsOf(combo), ...board]);
  const overtaking = sumOf(cards, card => {
    const differenceThen = comparedWith(combo, [...board, card]);
    return weigh(beside(card, worse).filter(one => differenceThen(one.combo) > 0));
  });
  // Two of the cards that are left lie in his hand.
  const share = overtaking / ((cards.length - 2) * weigh(his));
  return `${menu.includes('F') ? 'The next' : 'A free'} card puts a worse hand ahead of yours ${share < SELDOM ? 'only ' : ''}**${percent(share)}** of the time.`;
}
const SELDOM = 0.15;
