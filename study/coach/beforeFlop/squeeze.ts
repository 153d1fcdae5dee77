/*
 * Words a verdict on a raise the player has already made behind at least one caller. The checks on
 * the question come first, then those on the charts, and a failed one gives null. What is told
 * rests on two things: the advised play, and the share with which the chart raises this hand.
 */
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { preflopAdvice } from '../../preflop/advice';
import { adviceWords, playedMix } from '../../preflop/chartPlays';
import { theSeat } from '../../seatLabels';
import { ownRaiseAsked } from './ownRaise';
import { ownClass } from './preflopClasses';
import { shareOfPlay } from './preflopRanges';
import { usualRaise } from './preflopSizes';
import type { PreflopFacts } from './preflopWorth';

/** "Was it ok to squeeze with A5s?" No chart knows a raise behind callers, but the one against the raiser alone is near. */
export function squeezeVerdict(
  { hand, decision, question }: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
): string | null {
  const { subject, holdings, size } = question;
  const { action, row, actionIndex } = decision;
  const isRaise = row.played !== '' && action.type === 'raise' && !action.allin;
  const isJudged = subject === 'verdict' || subject === 'mistakes';
  if (!isRaise || !isJudged || allIn || holdings.length > 0 || size) return null;
  const own = ownClass(hand);
  // With preflop cleared, no seat or raise named in the question steers the lookup.
  const near = ownRaiseAsked({ ...question, preflop: null }, hand, decision);
  const advice = preflopAdvice(hand, actionIndex, null, own);
  // No usual raise counts as no callers, so the next check ends in null.
  const { callers = 0, count } = usualRaise(hand, decision) ?? {};
  if (!near || !advice || near.charts.versus === null || callers === 0 || count !== SECOND_RAISE) return null;
  const share = shareOfPlay(near.charts, own, 'raise');
  // The advised play goes first, whatever the share. Where a fold is advised, a raise share of 30
  // is a little loose, and one of 10 gives "Rather fold".
  const verdict =
    advice.play === 'raise' ? 'Yes' : share >= 25 ? 'A little loose, but no big mistake' : `Rather ${advice.play}`;
  const alone = `Against ${theSeat(near.charts.versus)} alone the charts ${adviceWords(playedMix(near.charts, own))} ${own} from ${theSeat(near.charts.seat)}.`;
  const others =
    advice.play === 'raise'
      ? ''
      : ' With a caller in between one more has to fold, so the weakest raises are given up first.';
  return `**${verdict}.** ${alone}${others}`;
}
const SECOND_RAISE = 2;
