import { isSizedAggression } from '../../poker/actionCodes';
import { codeWords, nounWords } from '../playWords';
import type { DecisionSpot } from './decisionSpot';
import { mixOf, mixOfHolding, mostPlayed, type Play, resultWords } from './mix';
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
  const values =
    other && best.evBb !== null && other.evBb !== null
      ? ` For him ${resultFor(best)}${holding ? ` with ${holding}` : ' on average'}, and ${resultFor(other)}.`
      : '';
  return [`${played}${values}`, !holding && rangeReason(spot, best)].filter(Boolean).join(' ');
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
