/*
 * Compares checking the river through with betting it. The check is worth the hand's equity
 * against what the opponent checks behind, times the pot; the bet is worth its EV in the solve.
 * His checking hands come from the node after the player's check, and the bet is the size asked
 * about, else the one played, else what mostPlayed picks. A condition told as fact, or one that
 * isn't a river check with at most a check after it, gives null.
 */
import { type ActionKind, isSizedAggression } from '../../poker/actionCodes';
import { chipsToBb } from '../../poker/numberFormats';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { inBb } from '../commentRules';
import { codeWords, nounWords } from '../playWords';
import type { DecisionSpot } from './decisionSpot';
import { mixOfCombo, mostPlayed, percent } from './mix';
import { handsThat } from './opponent/opponentAnswers';
import { codeFor } from './otherLines';
import type { Condition } from './question/coachQuestion';

/** "If I check the river and he checks behind, how much do I lose?" What the showdown wins, beside the bet. Null for any other line. */
export function checkedThrough(
  { node, nodeAfter, combo, opponent, decision }: DecisionSpot,
  { action, after, isTold }: Condition,
  asked: readonly ActionKind[],
): string | null {
  const isCheck = !isTold && action === 'check' && (!after || after.action === 'check');
  const his = isCheck && node.board.length === 5 && node.menu.includes('X') ? nodeAfter('X') : null;
  const share = his?.aggregate[his.menu.indexOf('X')];
  if (!his || !share) return null;
  const hands = handsThat(his, ['X']);
  const equity = comboEquityVsRange(combo, hands, node.board)?.equity;
  if (equity === undefined) return null;
  const wonBb = equity * chipsToBb(node.pot);
  const bets = mixOfCombo(node, combo)?.filter(({ code, evBb }) => isSizedAggression(code) && evBb !== null) ?? [];
  const named = asked.find(isSizedAggression);
  const code = (named && codeFor(node, named, null)) ?? decision.row.playedActionId;
  // A hand without a bet of known EV gets no comparison, and only the showdown is told.
  const bet = bets.find(one => one.code === code) ?? (bets.length > 0 ? mostPlayed(bets) : null);
  // With a bet at 12bb and 60% of a 15bb pot, which is 9bb, the check is told as 3bb less.
  const lostBb = bet ? bet.evBb! - wonBb : 0;
  const lead =
    bet &&
    `**${inBb(Math.abs(lostBb))} ${lostBb > 0 ? 'less' : 'more'}** than ${nounWords(codeWords(bet.code))} wins on average.`;
  const showdown = `When ${opponent} checks behind, ${combo} wins ${percent(equity)} of the showdowns, which is worth ${inBb(wonBb)}.`;
  return [lead, showdown, `He does so ${percent(share)} of the time, and bets the rest.`].filter(Boolean).join(' ');
}
