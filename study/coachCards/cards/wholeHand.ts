import { sumOf } from '../../../figures/sums';
import type { HandRecord } from '../../../handHistory/handRecord';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { swapComboCards } from '../../../poker/startingHands';
import { orderedCombo } from '../../../solver/hands';
import { allOf, capitalized } from '../../../words/forms';
import { inBb } from '../../commentRules';
import { resultOf } from '../../headline';
import { nounWords, pastWords } from '../../playWords';
import { preflopAdvice } from '../../preflop/advice';
import { percent } from '../hands/kinds';
import { likelySpot } from '../spot/likelySpot';
import type { StudiedPlay } from '../spot/studiedPlays';
import { linesOf } from './card';

/** How the whole hand was played, decision by decision, and how much of its result was luck. */
export function wholeHandCard(hand: HandRecord, plays: readonly StudiedPlay[]): string {
  const played = plays.filter(({ row }) => row.played !== '');
  const lostBb = sumOf(played, lossOf);
  const dearest = played.toSorted((a, b) => lossOf(b) - lossOf(a))[0];
  const isLost = hand.info.heroWinningBB < 0;
  const isWrongBefore = played.some(play => play.street === 'preflop' && !isByChart(play, hand));
  const before = isWrongBefore ? '**Before the flop you went another way than the charts.** ' : '';
  const first =
    lostBb < 0.05 || !dearest
      ? `${before || '**No mistake of yours.** '}${isLost ? 'From the flop on you gave nothing up, so what you lost was bad luck.' : 'From the flop on no other way to play it wins more on average.'}`
      : `${before}**Your own play cost ${inBb(lostBb)}**, most of it the ${dearest.action.type} on the ${dearest.street}: ${nounWords(dearest.row.best ?? '')} was right. The rest of the result was luck.`;
  return linesOf(
    first,
    luckWords(played),
    played
      .map(play => `- ${capitalized(play.street)}: you ${pastWords(play.row.played)}, ${verdictOn(play, hand)}`)
      .join('\n'),
    resultOf(hand),
  );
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

/** Whether the charts play so, too. What no chart knows isn't wrong. */
function isByChart({ actionIndex, action }: StudiedPlay, hand: HandRecord): boolean {
  const best = preflopAdvice(hand, actionIndex)?.play;
  return !best || best.includes(action.type) || (action.type === 'raise' && /raise|bet/.test(best));
}

function verdictOn(play: StudiedPlay, hand: HandRecord): string {
  const { row, street, actionIndex } = play;
  if (street === 'preflop')
    return isByChart(play, hand) ? 'as the charts do' : `where the charts ${preflopAdvice(hand, actionIndex)!.play}`;
  if (!row.graded || !row.label) {
    const likely = likelySpot(hand, play)?.likely;
    if (!likely) return "which can't be graded";
    return likely.wasRight ? 'which was fine' : `where this was better: ${likely.headline.toLowerCase()}`;
  }
  return row.label === 'correct'
    ? 'right'
    : `which cost ${inBb(row.evLossBb ?? 0)}: ${nounWords(row.best ?? '')} was right`;
}
