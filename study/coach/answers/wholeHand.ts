import { sumOf } from '../../../figures/sums';
import type { HandRecord } from '../../../handHistory/handRecord';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { swapComboCards } from '../../../poker/startingHands';
import { orderedCombo } from '../../../solver/hands';
import { allOf, capitalized } from '../../../words/forms';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { inBb } from '../../commentRules';
import { resultOf } from '../../headline';
import { nounWords, pastWords } from '../../playWords';
import { preflopAdvice } from '../../preflopAdvice';
import { percent } from '../hands/kinds';
import type { StudiedPlay } from '../spot/studiedPlays';
import { likelySpot } from '../unsolved/likelySpot';
import { linesOf } from './lines';

/** How the whole hand was played, decision by decision, and how much of its result was luck. */
export function wholeHandAnswer(
  hand: HandRecord,
  plays: readonly StudiedPlay[],
  allIns: readonly (AllInAnswer | null)[],
): string {
  const played = plays.filter(({ row }) => row.played !== '');
  const judged = played.map(play => ({ play, ...judge(play, hand, allIns) }));
  return linesOf(
    verdictOnAll(judged, hand.info.heroWinningBB < 0),
    luckWords(played),
    judged
      .map(({ play, verdict }) => `- ${capitalized(play.street)}: you ${pastWords(play.row.played)}, ${verdict}`)
      .join('\n'),
    resultOf(hand),
  );
}

type Judged = { play: StudiedPlay; isWrong: boolean; verdict: string };

function verdictOnAll(judged: readonly Judged[], isLost: boolean): string {
  const wrong = judged.filter(({ isWrong }) => isWrong).map(({ play }) => play);
  const lostBb = sumOf(wrong, lossOf);
  const [dearest] = wrong.toSorted((a, b) => lossOf(b) - lossOf(a));
  if (!dearest) return `**No mistake of yours.**${isLost ? ' What you lost was bad luck.' : ''}`;
  const where = dearest.street === 'preflop' ? 'before the flop' : `on the ${dearest.street}`;
  const name = `${dearest.action.type} ${where}`;
  return lostBb > 0
    ? `**Your own play cost ${inBb(lostBb)}**, most of it the ${name}. The rest of the result was luck.`
    : `**The ${name} wasn't best.**`;
}

const lossOf = ({ row }: StudiedPlay) => (row.label && row.label !== 'correct' ? (row.evLossBb ?? 0) : 0);

/** "He showed KsJs. Against it you had 80% on the flop and 9% on the turn." */
function luckWords(plays: readonly StudiedPlay[]): string {
  const { hisCards, heroCards } = plays.at(-1) ?? {};
  if (!hisCards || !heroCards) return '';
  const own = orderedCombo(heroCards.join(''));
  const told = (['flop', 'turn'] as const).flatMap(street => {
    const board = plays.find(play => play.street === street)?.input.board;
    const equity = board && comboEquityVsRange(own, [{ combo: hisCards, weight: 1 }], board)?.equity;
    return equity === undefined ? [] : `**${percent(equity)}** on the ${street}`;
  });
  const shown = `He showed ${swapComboCards(hisCards)}.`;
  return told.length > 0 ? `${shown} Against it you had ${allOf(told)}.` : shown;
}

/** By the solve, by the charts, or by what most players hold. What none of them knows isn't wrong. */
function judge(play: StudiedPlay, hand: HandRecord, allIns: readonly (AllInAnswer | null)[]): Omit<Judged, 'play'> {
  const { row, street, action } = play;
  if (street === 'preflop') {
    const best = preflopAdvice(hand, play.actionIndex, allIns[play.snapshotIndex])?.play;
    const isRaise = action.type === 'raise' && /raise|bet|all-in/.test(best ?? '');
    const isWrong = Boolean(best) && !best!.includes(action.type) && !isRaise;
    return { isWrong, verdict: isWrong ? `where the charts ${best}` : 'as the charts do' };
  }
  if (row.graded && row.label) {
    const isWrong = row.label !== 'correct';
    const cost = `which cost ${inBb(row.evLossBb ?? 0)}: ${nounWords(row.best ?? '')} was right`;
    return { isWrong, verdict: isWrong ? cost : 'right' };
  }
  // Where a solve has the street, it is known to be unclear.
  const likely = play.ref ? null : likelySpot(hand, play)?.likely;
  if (!likely) return { isWrong: false, verdict: "which can't be graded" };
  const isWrong = likely.wasRight === false;
  return {
    isWrong,
    verdict: isWrong
      ? `where this was better: ${likely.headline[0]!.toLowerCase()}${likely.headline.slice(1)}`
      : 'which was fine',
  };
}
