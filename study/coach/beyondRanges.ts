import type { HandRecord } from '../../handHistory/handRecord';
import { handGridNames } from '../../poker/startingHands';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { beyondCharts } from '../preflop/beyondCharts';
import { whyUnchartedAt } from '../preflop/chartAtTable';
import type { AskedDecision } from './decisionSpot';
import { RAISES, rangeWords } from './preflopRanges';
import type { CoachQuestion } from './question/coachQuestion';

/** "Which hands do I squeeze?" Where no chart knows the decision, hand by hand. Null where nobody knows. */
export function rangesBeyond(
  hand: HandRecord,
  { actionIndex }: AskedDecision,
  allIn: AllInAnswer | null,
  { actions }: CoachQuestion,
  isAsked: (handClass: string) => boolean = () => true,
): string | null {
  const why = whyUnchartedAt(hand, actionIndex);
  const plays = new Map<string, string[]>();
  for (const name of allIn ? [] : handGridNames.filter(isAsked)) {
    const play = beyondCharts(hand, actionIndex, name)?.play;
    // "Which hands do I squeeze?"
    const isNamed =
      actions.length === 0 || actions.some(type => play?.startsWith(RAISES.includes(type) ? 'raise' : type));
    if (play && play !== 'fold' && isNamed) plays.set(play, [...(plays.get(play) ?? []), name]);
  }
  const told = [...plays].map(([play, names]) => {
    const weights = Object.fromEntries(names.map(name => [name, 1]));
    return `- ${play}: ${rangeWords(weights)}`;
  });
  return told.length > 0 ? [[why, 'Roughly:'].filter(Boolean).join(' '), '', ...told].join('\n') : why;
}
