/*
 * Words an answer about preflop ranges by asking for advice on the starting hands one at a time
 * and grouping them by the play advised. A question about folding alone first tries the hands the
 * player raised earlier and now gives up; if that yields null, the general grouping runs. Both
 * ways skip hands that isAsked rejects, and null means there is nothing to tell.
 */
import type { HandRecord } from '../../handHistory/handRecord';
import { handGridNames } from '../../poker/startingHands';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { raisedWith } from '../allIn/heldHands';
import { preflopAdvice } from '../preflop/advice';
import { whyUnchartedAt } from '../preflop/chartAtTable';
import { raisesBefore } from '../preflop/table';
import { lowestWords, RAISES, rangeWords } from './beforeFlop/preflopRanges';
import type { AskedDecision } from './decisionSpot';
import type { CoachQuestion } from './question/coachQuestion';

/** "Which hands do I squeeze?" Where no chart knows the decision, hand by hand. Null where nobody knows. */
export function rangesBeyond(
  hand: HandRecord,
  { actionIndex }: AskedDecision,
  allIn: AllInAnswer | null,
  { actions, isOfWeakest }: Pick<CoachQuestion, 'actions' | 'isOfWeakest'>,
  isAsked: (handClass: string) => boolean = () => true,
): string | null {
  const folded = actions.join() === 'fold' && raisedAndFolded(hand, actionIndex, allIn, isAsked);
  if (folded) return folded;
  const why = allIn ? null : whyUnchartedAt(hand, actionIndex);
  const plays = new Map<string, string[]>();
  for (const name of handGridNames.filter(isAsked)) {
    const advice = preflopAdvice(hand, actionIndex, allIn, name);
    // Folds are left out, so a hand missing from the answer is either a fold or has no advice.
    // Advice without a play is kept, under DEPENDING.
    if (!advice || advice.play === 'fold') continue;
    const play = advice.play ?? DEPENDING;
    plays.set(play, [...(plays.get(play) ?? []), name]);
  }
  // "Which hands do I squeeze?" An all-in is a raise, too.
  const isNamed = (play: string) =>
    play === DEPENDING ||
    actions.length === 0 ||
    actions.some(
      type => play.startsWith(type) || (RAISES.includes(type) && (play.startsWith('raise') || play === 'all-in')),
    );
  const named = [...plays].filter(([play]) => isNamed(play));
  // If no play fits the question, all plays found are listed rather than none.
  const told = (named.length > 0 ? named : [...plays]).map(([play, names]) => {
    const weights = Object.fromEntries(names.map(name => [name, 1]));
    return `- ${play}: ${rangeWords(weights)}`;
  });
  if (told.length === 0) return why;
  // "What hands should I be shoving over a limp?"
  const noJam = actions.join() === 'all-in' && plays.has('raise') && !plays.has('all-in') ? NO_JAM : null;
  // A Map yields its entries in order of insertion, so without a named play this is the play of
  // the first grid hand that doesn't fold.
  const [first] = named.length > 0 ? named : plays;
  const lowest = isOfWeakest && first ? lowestWords(Object.fromEntries(first[1].map(name => [name, 1]))).trim() : null;
  return [[noJam, lowest, why, 'Roughly:'].filter(Boolean).join(' '), '', ...told].join('\n');
}

const NO_JAM = '**None, as a rule.** A smaller raise wins the pot as well, and risks less.';
const DEPENDING = 'it depends on what he has with';

/** "Which hands do I raise and then fold?" Null where he has not raised before, and where nobody knows what to do now. */
function raisedAndFolded(
  hand: HandRecord,
  actionIndex: number,
  allIn: AllInAnswer | null,
  isAsked: (handClass: string) => boolean,
): string | null {
  // The last of his raises counts, since an earlier one may have been made with a wider range.
  const own = raisesBefore(hand, actionIndex).findLast(({ playerIndex }) => playerIndex === hand.info.heroSeatIndex);
  const raised = own && raisedWith(hand, own.index);
  if (!raised) return null;
  const advised = Object.entries(raised).flatMap(([name, share]) => {
    // Hands raised less than half the time don't count: a share of 0.5 stays, 0.4 drops out.
    const advice = share >= 0.5 && isAsked(name) ? preflopAdvice(hand, actionIndex, allIn, name) : null;
    return advice ? { name, share, play: advice.play } : [];
  });
  // Null sends the caller on to the general list, while "None" below is a full answer: advice
  // exists, and no hand folds.
  if (advised.length === 0) return null;
  const folded = advised.filter(({ play }) => play === 'fold').map(({ name, share }) => [name, share]);
  if (folded.length === 0) return '**None.** What you raise there goes on.';
  return `You raise with these and fold them now, roughly: ${rangeWords(Object.fromEntries(folded))}.`;
}
