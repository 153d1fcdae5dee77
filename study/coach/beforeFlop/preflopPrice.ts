import type { HandRecord } from '../../../handHistory/handRecord';
import { capitalized } from '../../../words/forms';
import { heroDecisions } from '../../heroDecisions';
import { callPriceAt } from '../../preflop/callPrice';
import { callWorthOf } from '../../preflop/callWorth';
import { playedChartAt } from '../../preflop/chartAtTable';
import { playedMix } from '../../preflop/chartPlays';
import type { CoachQuestion } from '../question/coachQuestion';
import { classesAsked } from './preflopClasses';

/**
 * "If he'd made it 11bb instead of 8, fold then?" The charts are for a usual size. Who raises doesn't pay that price, but a call has to be
 * worth it. Empty for several hands.
 */
export function verdictAtPrice(question: CoachQuestion, hand: HandRecord): string {
  const { actionIndex } = heroDecisions(hand).at(-1)!;
  const [handClass, ...others] = classesAsked(question, hand);
  const charts = playedChartAt(hand, actionIndex);
  const price = callPriceAt(hand, actionIndex);
  if (!handClass || others.length > 0 || !charts || !price || !OF_PLAY.includes(question.subject)) return '';
  const mix = playedMix(charts, handClass);
  const raise = mix.find(({ play }) => play !== 'call' && play !== 'fold');
  const worth = callWorthOf(handClass);
  const call = worth >= price.asked ? 'call' : worth >= NEARLY * price.asked ? 'call or fold' : 'fold';
  const [{ play } = { play: 'fold' }] = mix;
  // What is folded to a usual size is called only where a call has become cheap.
  const isRaise = raise && raise.percent >= 50;
  return `**${capitalized(isRaise ? raise.play : play === 'fold' && price.needed > CHEAP ? 'fold' : call)}.** `;
}

const OF_PLAY: readonly CoachQuestion['subject'][] = ['choice', 'callWorth', 'comparison'];
/** What is worth this part of the price is close. */
const NEARLY = 0.91;
/** The equity that a call of a usual raise needs at least. */
const CHEAP = 0.25;
