/*
 * Sums up a played hand: a verdict on all decisions, the luck in it, a line per decision and the
 * result. Decisions without a played action are dropped first. The rest go through judge, whose
 * isRight feeds the verdict and whose words end the line of that decision. Costs in big blinds are
 * read from the solver's rows again, apart from that judgement.
 */
import { sumOf } from '../../../figures/sums';
import type { HandRecord } from '../../../handHistory/handRecord';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { swapComboCards } from '../../../poker/startingHands';
import { orderedCombo } from '../../../solver/hands';
import { allOf, capitalized, eitherOf } from '../../../words/forms';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { inBb } from '../../commentRules';
import { resultOf } from '../../headline';
import { nounWords, pastWords, playedKind } from '../../playWords';
import { judgePreflop, preflopAdvice } from '../../preflopAdvice';
import { percent } from '../hands/kinds';
import { SIZED } from '../question/deeds';
import type { SaidSubject } from '../question/questionWords';
import type { StudiedPlay } from '../spot/studiedPlays';
import { likelySpot } from '../unsolved/likelySpot';
import { linesFor } from './lines';

/** How the whole hand was played, decision by decision, and how much of its result was luck. */
export function wholeHandAnswer(
  hand: HandRecord,
  plays: readonly StudiedPlay[],
  allIns: readonly (AllInAnswer | null)[],
  subject: SaidSubject = 'review',
): string {
  const played = plays.filter(({ row }) => row.played !== '');
  const judged = played.map(play => ({ play, ...judge(play, hand, allIns) }));
  const told = judged.map(
    ({ play, words }) => `- ${capitalized(play.street)}: you ${pastWords(play.row.played)}${words}`,
  );
  return linesFor(subject, [
    [[], verdictOnAll(judged)],
    [['luck'], luckWords(played)],
    [[], told.join('\n')],
    [[], resultOf(hand)],
  ]);
}

/** `isRight` is null where nobody can judge it. */
type Judged = { play: StudiedPlay; isRight: boolean | null; words: string };

/**
 * A mistake decides the heading, however many decisions were right. Decisions with isRight null
 * count neither way, but keep the heading from clearing the whole hand: one right and one null
 * give "No mistake in what can be graded."
 */
function verdictOnAll(judged: readonly Judged[]): string {
  const wrong = judged.filter(({ isRight }) => isRight === false).map(({ play }) => play);
  const lostBb = sumOf(wrong, lossOf);
  // The sort is stable, so among equal losses the earliest decision is named. That also holds
  // where none of them has a cost and all compare as 0.
  const [dearest] = wrong.toSorted((a, b) => lossOf(b) - lossOf(a));
  if (!dearest) {
    const graded = judged.filter(({ isRight }) => isRight);
    if (graded.length === 0) return '**Nothing here can be graded.**';
    if (graded.length < judged.length) return '**No mistake in what can be graded.**';
    return '**No mistake of yours.**';
  }
  const where = dearest.street === 'preflop' ? 'before the flop' : `on the ${dearest.street}`;
  const name = `${playedKind(dearest.action)} ${where}`;
  // Losses of 1.2 and 0.4 are told as 1.6bb, with the dearer play named. Luck gets the rest only
  // if each wrong play has a cost: with losses of 1.2 and 0, an unknown part of the result is
  // still the player's own, so that sentence is left out.
  return lostBb > 0
    ? `**Your own play cost ${inBb(lostBb)}**, most of it the ${name}.${wrong.every(play => lossOf(play) > 0) ? ' The rest of the result was luck.' : ''}`
    : `**The ${name} wasn't best.**`;
}

/**
 * Gives 0 for a row without a label, so a play that the charts call a mistake can be wrong and yet
 * add nothing to the sum.
 */
const lossOf = ({ row }: StudiedPlay) => (row.label && row.label !== 'correct' ? (row.evLossBb ?? 0) : 0);

/** "He showed KsJs. Against it you had 80% on the flop and 9% on the turn." */
function luckWords(plays: readonly StudiedPlay[]): string {
  const { hisCards, heroCards } = plays.at(-1) ?? {};
  if (!hisCards || !heroCards) return '';
  const own = orderedCombo(heroCards.join(''));
  // Looks the boards up among the played decisions, so a street on which the player had none is
  // left out of the sentence. The river isn't asked for: with all cards out, no chance is left to
  // tell.
  const told = (['flop', 'turn'] as const).flatMap(street => {
    const board = plays.find(play => play.street === street)?.input.board;
    // A range of one combo with weight 1 makes this the equity against the very hand that he
    // showed.
    const equity = board && comboEquityVsRange(own, [{ combo: hisCards, weight: 1 }], board)?.equity;
    return equity === undefined ? [] : `**${percent(equity)}** on the ${street}`;
  });
  const shown = `He showed ${swapComboCards(hisCards)}.`;
  return told.length > 0 ? `${shown} Against it you had ${allOf(told)}.` : shown;
}

/** By the solve, or before the flop by the charts. Where neither can judge it, the advice is told, and no verdict. */
function judge(play: StudiedPlay, hand: HandRecord, allIns: readonly (AllInAnswer | null)[]): Omit<Judged, 'play'> {
  const { row, street, action, actionIndex, snapshotIndex } = play;
  if (street === 'preflop') {
    const advice = preflopAdvice(hand, actionIndex, allIns[snapshotIndex]);
    const verdict = advice && judgePreflop(advice, playedKind(action));
    // Advice may exist without a verdict. Then it is still told, but as advice, and the decision
    // stays ungraded.
    if (!verdict) return ungraded(advice?.play);
    if (verdict === 'mistake') return { isRight: false, words: `, which wasn't best: rather ${advice.play}` };
    return { isRight: true, words: verdict === 'right' ? ', which was right' : ', which was fine' };
  }
  // Where a solve has the street, it is known to be unclear.
  if (!row.graded) {
    // A play with a ref gets no estimate in place of the missing grade, so it ends as one that
    // can't be graded.
    const likely = play.ref ? null : likelySpot(hand, play)?.likely;
    const own = playedKind(action);
    // Sized plays count as the same here: if one is advised and another was played, that is still
    // agreement. It leaves isRight null all the same, since an estimate is no grade.
    const isAdvised = likely?.best.some(one => one === own || (SIZED.includes(one) && SIZED.includes(own)));
    return isAdvised ? { isRight: null, words: ', as I would' } : ungraded(likely ? eitherOf(likely.best) : '');
  }
  if (row.label === 'correct') return { isRight: true, words: ', which was right' };
  return { isRight: false, words: `, which cost ${inBb(row.evLossBb ?? 0)}: ${nounWords(row.best ?? '')} was right` };
}

/**
 * Without an argument, or with an empty one, the words say that no grade is possible instead of
 * naming advice.
 */
const ungraded = (advice = ''): Omit<Judged, 'play'> => ({
  isRight: null,
  words: advice ? `. My advice: ${advice}` : ", which can't be graded",
});
