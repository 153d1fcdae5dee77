import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { orderedCombo } from '../../solver/hands';
import { allOf } from '../../words/forms';
import { cardsOf } from '../archetype';
import { normalizePositionName } from '../seatLabels';
import { dealtOn } from './boardAlone';
import { percent } from './mix';
import type { CoachQuestion } from './question/coachQuestion';

const STREETS: readonly BettingStreet[] = ['flop', 'turn', 'river'];
const LAST: Record<number, string> = { 0: 'was beaten', 0.5: 'split the pot', 1: 'won' };

/**
 * "Was I ahead of him?" "When did he pass me?" The hand that he showed tells it street by street: "KcJd had 59% on the flop and 9% on the
 * turn, and was beaten on the river". Null for any other question, and where nobody saw a flop.
 */
export function againstShown(
  { subject, holdings, actions, condition }: CoachQuestion,
  hand: HandRecord,
): string | null {
  const isOfMatch = subject === 'equity' || subject === 'standing';
  const shown = hand.spoilers?.find(({ cards }) => orderedCombo(cards.card1 + cards.card2) === holdings[0]);
  if (!isOfMatch || !shown || holdings.length > 1 || actions.length > 0 || condition) return null;
  const { card1, card2 } = hand.preflopSummary.cards!;
  const told = STREETS.flatMap(street => {
    const board = dealtOn(street, hand);
    const match = board && comboEquityVsRange(card1 + card2, [{ combo: holdings[0]!, weight: 1 }], board);
    return match ? { street, equity: match.equity } : [];
  });
  const last = told.find(({ street }) => street === 'river');
  const before = told
    .filter(one => one !== last)
    .map(({ street, equity }) => `**${percent(equity)}** on the ${street}`);
  if (before.length === 0) return null;
  const end = last ? `, and ${LAST[last.equity]} on the river` : '';
  return `${normalizePositionName(shown.pos)} showed ${highFirst(holdings[0]!)}. Against it ${highFirst(card1 + card2)} had ${allOf(before)}${end}.`;
}

/** "AcKd" */
const highFirst = (combo: string) => cardsOf(orderedCombo(combo)).toReversed().join('');
