/*
 * Breaks down by made hand what the opponent bet or raised with: his hands at the node before that
 * play are weighted, grouped by what they make on its board, and ranked by how much weight he bet.
 */
import { sumOf } from '../../../figures/sums';
import { inThirdPerson, isSizedAggression } from '../../../poker/actionCodes';
import { capitalized } from '../../../words/forms';
import type { DecisionSpot } from '../decisionSpot';
import { beside, kindsOf, madeWords } from '../makeUp';
import { percent } from '../mix';

const MOST_KINDS = 3;

/** "Why are half of his bets sets?" What he came with, and how much of each kind he bets. Null without a bet. */
export function composedWords({ before, combo, opponent }: DecisionSpot): string | null {
  if (!before || !isSizedAggression(before.code)) return null;
  const { menu, combos, board } = before.node;
  const place = menu.indexOf(before.code);
  // Hands of no weight go first, as a kind of them alone would divide by zero below.
  const hands = beside(combo, Object.values(combos).flat())
    .filter(({ input_weight }) => input_weight > 0)
    .map(one => ({ combo: one.combo, weight: one.input_weight, bet: one.input_weight * one.frequencies[place]! }));
  const total = sumOf(hands, ({ weight }) => weight);
  const told = kindsOf(hands, one => madeWords(one.combo, board))
    .map(({ name, weight }) => {
      // This has to name kinds just as the grouping does. Sets weighing 4 of 40, with 3 of it bet,
      // are 10% of his hands, bet 75%.
      const bet = sumOf(
        hands.filter(one => madeWords(one.combo, board) === name),
        one => one.bet,
      );
      return { name, share: weight / total, bet, played: bet / weight };
    })
    .toSorted((a, b) => b.bet - a.bet)
    .slice(0, MOST_KINDS)
    .filter(({ bet }) => bet > 0);
  if (told.length === 0) return null;
  // Where he could fold he already faced a bet, so his own is a raise.
  const deed = inThirdPerson(menu.includes('F') ? 'raise' : 'bet');
  return [
    `That is what ${opponent} comes here with, and how much of it he ${deed}:`,
    '',
    ...told.map(
      ({ name, share, played }) => `- ${capitalized(name)}: ${percent(share)}, of which he ${deed} ${percent(played)}`,
    ),
  ].join('\n');
}
