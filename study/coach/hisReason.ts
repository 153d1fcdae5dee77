import { isSizedAggression } from '../../poker/actionCodes';
import type { StreetNode } from '../../solver/street';
import { codeWords, nounWords } from '../playWords';
import { isRareLine } from '../rareLine';
import type { DecisionSpot } from './decisionSpot';
import { mixOf, mixOfHolding, mostPlayed, type Play, percent, resultWords, shareOfType } from './mix';
import { OPPONENT_ANSWERS } from './opponentAnswers';
import { codesMeant, opponentPlaceFor } from './otherLines';
import type { CoachQuestion } from './question/coachQuestion';
import { RANGE_ANSWERS } from './rangeAnswers';

/** "Why does he check?" What each play wins for him tells, and whose range is ahead. */
export function hisReason(spot: DecisionSpot, question: CoachQuestion): string {
  const { actions, holdings, condition } = question;
  const place = opponentPlaceFor(spot, actions, condition);
  const played = OPPONENT_ANSWERS.reply(spot, question);
  if (!place) return played;
  const { node } = place;
  const holding = holdings[0];
  const mix = holding ? mixOfHolding(node, holding) : mixOf(node);
  if (!mix) return played;
  const asked = mix.filter(({ code }) => actions.some(type => codesMeant(node.menu, type).includes(code)));
  const best = mostPlayed(mix);
  const other = asked.length > 0 && !asked.includes(best) ? mostPlayed(asked) : nextBest(mix, best);
  // What he does with the stronger of such hands wins more for another reason.
  const isTold = other && best.evBb !== null && other.evBb !== null && best.evBb >= other.evBb;
  const values = isTold
    ? ` For him ${resultFor(best)}${holding ? ` with ${holding}` : ' on average'}, and ${resultFor(other)}.`
    : '';
  const bet = [best, ...(other ? [other] : []), ...mix].find(({ code }) => isSizedAggression(code));
  const reasons = [bet && ownFolds(spot, node, bet), !holding && rangeReason(spot, best)];
  return [`${played}${values}`, ...reasons].filter(Boolean).join(' ');
}

/** What he bets for, or why he doesn't. Null for a bet that nobody has learned to answer. */
function ownFolds({ nodeAfter }: DecisionSpot, node: StreetNode, { code }: Play): string | null {
  const own = nodeAfter(code, node);
  const mix = own && !isRareLine(own) ? mixOf(own) : null;
  const share = mix && shareOfType(mix, 'fold');
  return share === null ? null : `You fold ${percent(share)} of your range to ${nounWords(codeWords(code))}.`;
}

/** Who is ahead bets more. Null where the ranges don't speak for his play. */
function rangeReason(spot: DecisionSpot, { code }: Play): string | null {
  const lead = spot.block().rangeAdvantage?.equityDelta ?? 0;
  return (isSizedAggression(code) ? lead <= -CLEAR_LEAD : code === 'X' && lead >= CLEAR_LEAD)
    ? RANGE_ANSWERS.rangeAdvantage(spot)
    : null;
}
/** In percentage points of equity. */
const CLEAR_LEAD = 4;

const resultFor = (play: Play) => `${nounWords(codeWords(play.code))} ${resultWords(play)}`;

const nextBest = (mix: readonly Play[], best: Play) =>
  mix.filter(play => play !== best && play.type !== best.type).toSorted((a, b) => (b.evBb ?? 0) - (a.evBb ?? 0))[0];
