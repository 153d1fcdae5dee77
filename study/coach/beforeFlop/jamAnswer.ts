import { roundTo, shownSign } from '../../../figures/rounding';
import type { HandRecord } from '../../../handHistory/handRecord';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { allInSentence, gainOf } from '../../allIn/allInWords';
import { inBb } from '../../commentRules';
import { CLEAR_WIN_BB, preflopAdvice, SMALL_RAISE_FROM_BB } from '../../preflop/advice';
import { beyondCharts } from '../../preflop/beyondCharts';
import { gameOf, playedChartAt } from '../../preflop/chartAtTable';
import { playedMix } from '../../preflop/chartPlays';
import { raisesBefore } from '../../preflop/table';
import type { AskedDecision } from '../decisionSpot';
import type { CoachQuestion } from '../question/coachQuestion';
import { usualRaise, usualSize } from './preflopSizes';

type JamFacts = { hand: HandRecord; decision: AskedDecision; question: CoachQuestion };

/**
 * "Would I still push it?", "Jam or minraise?" and "Why not just jam over his open?" want to hear which. Only the all-in can be valued, but
 * the stacks tell whether something smaller leaves enough behind. Null for any other question.
 */
export function jamAnswer(facts: JamFacts, allIn: AllInAnswer, handClass: string): string | null {
  const { actions, size, subject } = facts.question;
  const isOfSmall = allIn.versus === null && size !== null && actions.includes('raise');
  if (allIn.play !== 'all-in' || subject === 'sizing') return null;
  const isOfCall = allIn.versus !== null && actions.includes('call');
  if (isOfCall && !actions.includes('all-in')) return callBesideJam(facts, allIn, handClass);
  const ofBoth = isOfCall && isCallKnown(facts, allIn) && callBesideJam(facts, allIn, handClass);
  if (ofBoth) return ofBoth;
  // "What do I do if UTG opens?"
  const isOpen = subject === 'choice' && actions.length === 0 && allIn.versus !== null && allIn.isOnlyChoice;
  if (isOpen) return jamAnswer(withActions(facts, ['all-in', 'fold']), allIn, handClass);
  if (!(isOfSmall || actions.includes('all-in'))) return null;
  const lead = allIn.versus === null ? leadOfOpen(facts, allIn, handClass) : leadOverRaise(facts, allIn, handClass);
  // What the lead has compared needn't be said to be left out.
  const versus = lead.includes(CALL_WINS) ? null : allIn.versus;
  return `${lead} ${allInSentence({ ...allIn, opens: null, versus }, handClass)}`;
}

const withActions = (facts: JamFacts, actions: CoachQuestion['actions']): JamFacts => ({
  ...facts,
  question: { ...facts.question, actions },
});

/** Nobody can come in behind him, and the only raise left is an all-in. */
const isCallKnown = ({ hand, decision }: JamFacts, { seat }: AllInAnswer) =>
  (seat === 'BB' || raisesBefore(hand, decision.actionIndex).length > 1) &&
  usualRaise(hand, decision)?.isMost !== false;

/**
 * "Or just call and hope for a six?", "What's the difference?" Over a raise, with few chips. Its price tells what a call is worth.
 */
function callBesideJam({ hand, decision }: JamFacts, allIn: AllInAnswer, handClass: string): string | null {
  const call = beyondCharts(hand, decision.actionIndex, handClass);
  if (!call) return null;
  const { evBb } = allIn.hands[handClass]!;
  const isFold = call.play === 'fold' || shownSign(call.callWinsBb, 1) <= 0;
  const gapBb = roundTo(Math.abs(roundTo(evBb!, 1) - roundTo(call.callWinsBb, 1)), 1);
  const better = evBb! > call.callWinsBb ? 'The all-in' : 'A call';
  const lead = isFold
    ? `**Don't call.** ${call.reason}`
    : `**${gapBb === 0 ? 'Both are worth the same' : `${better} is better, by some ${inBb(gapBb)}`}.** By its price, a call wins some ${inBb(call.callWinsBb)} more than a fold.`;
  return `${lead} ${allInSentence({ ...allIn, opens: null, versus: null }, handClass)}`;
}

function leadOfOpen({ hand, decision, question }: JamFacts, { hands, opens }: AllInAnswer, handClass: string): string {
  const { best, evBb, checkBb } = hands[handClass]!;
  const isDeep = gameOf(hand, decision.actionIndex).stackBb > SMALL_RAISE_FROM_BB;
  const share = opens?.[handClass] ?? 0;
  const isOfBoth = question.actions.includes('raise');
  if (isDeep && share > 0.5) {
    if (evBb! <= CLEAR_WIN_BB) return `**A small raise is better.** ${RISKS_LESS}`;
    return isOfBoth
      ? '**Both are good.** Only the all-in can be valued. As a rule, raise small with a hand that can call an all-in over it, and go all-in with one that would have to fold.'
      : `**You can, but a small raise risks less.** ${RISKS_LESS}`;
  }
  if (shownSign(gainOf(hands[handClass]!)!, 1) === 0) return "**It's close.**";
  if (best === 'fold') return checkBb === undefined ? '**Fold.**' : '**Check.**';
  // Who has gone all-in himself, or would else fold, doesn't ask for a small raise.
  if (question.actions.includes('fold') || (decision.action.allin && !isOfBoth)) return '**All-in.**';
  // Behind limpers no chart has a small raise to compare.
  if (isDeep && !opens) return '**All-in.**';
  const reason = !isDeep
    ? TOO_SHORT
    : share > 0
      ? `The charts make a small raise with ${handClass} only ${Math.round(share * 100)}% of the time.`
      : `The charts make no small raise with ${handClass}.`;
  return `**${isOfBoth ? 'The all-in' : 'All-in'}.** ${reason}`;
}

function leadOverRaise(facts: JamFacts, allIn: AllInAnswer, handClass: string): string {
  const { hand, decision } = facts;
  const { best, evBb } = allIn.hands[handClass]!;
  if (shownSign(evBb!, 1) === 0) return "**It's close.**";
  if (best === 'fold') return facts.question.actions.includes('fold') ? '**Fold.**' : "**Don't.**";
  // "Should I have 3-bet jammed 98s?" What the charts call wants to be compared with that.
  const charts = playedChartAt(hand, decision.actionIndex);
  const isCall = allIn.seat === 'BB' && charts && playedMix(charts, handClass)[0]!.play === 'call';
  const callBb = isCall ? (beyondCharts(hand, decision.actionIndex, handClass)?.callWinsBb ?? 0) : 0;
  if (callBb > evBb!) return `**A call is better.** ${CALL_WINS} ${inBb(callBb)} more than a fold.`;
  const usual = usualRaise(hand, decision);
  if (usual && !usual.isMost)
    return `**You can, but a ${usual.name} to some ${usual.toBb}bb risks less.** ${RISKS_LESS}`;
  // For the others behind the raiser a call can't be compared.
  const isBest = preflopAdvice(hand, decision.actionIndex, allIn, handClass)?.play === 'all-in';
  if (!isBest) return '**You can.**';
  if (facts.question.actions.includes('fold')) return '**All-in.**';
  return `**All-in.** ${usualSize({ ...facts, question: { ...facts.question, size: null } })}`;
}

const CALL_WINS = 'By its price, it wins some';
const RISKS_LESS =
  'It wins the same pot when everybody folds, and when somebody goes all-in over it, you can still choose.';
export const TOO_SHORT = 'A small raise leaves too little behind to fold again.';

/** "How much would the call have earned me?" Where nobody knows just what he goes all-in with. Null for any other question. */
export function callWinsWords({ subject, actions }: CoachQuestion, allIn: AllInAnswer | null, handClass: string) {
  const { evBb = null, callsBb } = allIn?.hands[handClass] ?? {};
  const isAsked =
    subject === 'comparison' && actions.length > 0 && actions.every(one => one === 'call' || one === 'fold');
  if (!isAsked || evBb !== null || callsBb?.length !== 2) return null;
  const [least, most] = callsBb.toSorted((a, b) => a - b) as [number, number];
  const [leastSign, mostSign] = [least, most].map(bb => shownSign(bb, 1)) as [number, number];
  if (leastSign === 0 && mostSign === 0) return null;
  if (leastSign >= 0 || mostSign <= 0) {
    const [from, to] = [least, most].map(Math.abs).toSorted((a, b) => a - b) as [number, number];
    const range = roundTo(from, 1) === roundTo(to, 1) ? inBb(to) : `${roundTo(from, 1)} to ${inBb(to)}`;
    return `**A call ${mostSign > 0 ? 'wins' : 'loses'} some ${range} more than a fold.**`;
  }
  return `**A call wins up to ${inBb(most)} more than a fold, or loses up to ${inBb(-least)}.**`;
}
