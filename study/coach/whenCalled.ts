import { sumOf } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import type { ClassWeights } from '../../poker/rangeText';
import { handClassOfCombo, handGridNames } from '../../poker/startingHands';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { allInSentence } from '../allIn/allInWords';
import { equitiesAgainst } from '../allIn/jamOrFold';
import { inBb } from '../commentRules';
import { preflopAdvice } from '../preflop/advice';
import { shareOfDeals } from '../preflop/chartReading';
import { raisesBefore } from '../preflop/table';
import { normalizePositionName, theSeat } from '../seatLabels';
import { jamAnswer } from './beforeFlop/jamAnswer';
import { answersBehind, isRaisedSmall } from './beforeFlop/preflopCharts';
import { ownClass } from './beforeFlop/preflopClasses';
import { percentOfDeals, rangeWords } from './beforeFlop/preflopRanges';
import { answersToRaise, crushedWords, type PreflopFacts } from './beforeFlop/preflopWorth';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { percent } from './mix';
import { allInBb, blindOf, ownBetAt } from './ownBet';
import { OPPONENT } from './question/coachQuestion';
import { ownPlay } from './question/inTalk';

/** "If somebody calls, am I toast?" Null for any other question, and where nobody knows who calls. */
export function answerWhenCalled(
  facts: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
  asked: readonly string[],
): string | null {
  const { question, equities } = facts;
  const { subject, condition, actions } = question;
  const isCalled =
    condition?.by === 'opponent' && condition.action === 'call' && (condition.after || !condition.isInstead);
  const own = seatName(facts.hand.playerChips[facts.hand.info.heroSeatIndex]!.pos);
  const isOfOtherSeat = ![undefined, null, own].includes(question.preflop?.seat) && !question.isAboutOpponent;
  // "What does he call a jam with?"
  const isJam =
    (condition?.by === 'player' && condition.action === 'all-in') ||
    (isOfJam(facts) && (isCalled || actions.includes('call')));
  const isOwnAllIn = allIn?.play === 'all-in' && (allIn.isOnlyChoice || isJam) && !isOfOtherSeat;
  // "Why not just limp?"
  const isWhy = subject === 'comparison' && !actions.includes('call');
  const isOfHand = (subject === 'equity' && (isCalled || isOwnAllIn)) || (isWhy && isOwnAllIn);
  const isOfCallers =
    (isCalled && (subject === 'opponentRange' || subject === 'standing')) ||
    (isOwnAllIn && subject === 'standing' && (actions.includes('call') || allIn.versus === null)) ||
    (isOwnAllIn && subject === 'replyHands' && actions.includes('call'));
  // "He really calls with J3 suited?"
  const isOfHisHand =
    isOwnAllIn &&
    (subject === 'reply' || subject === 'hisVerdict') &&
    actions.some(type => type === 'call' || type === 'fold') &&
    question.holdings.length > 0 &&
    (isJam || !isRaisedSmall(facts.decision));
  const worth = allIn?.hands[asked[0] ?? ''];
  // "How often do the blinds call if I jam?"
  const isOfSmallRaise = condition?.by === 'player' && condition.action === 'raise';
  const isOfAnswer = actions.every(type => type === 'call' || type === 'fold');
  if (
    isOwnAllIn &&
    isOfAnswer &&
    !isOfSmallRaise &&
    subject === 'reply' &&
    question.holdings.length === 0 &&
    worth?.unansweredPct != null
  ) {
    const folds = Math.round(worth.unansweredPct);
    return `Everybody folds **${folds}%** of the time, so you get called **${100 - folds}%**.`;
  }
  const ofSmallRaise = isOwnAllIn && subject === 'reply' && callOfSmallRaise(facts, allIn, asked);
  if (ofSmallRaise) return ofSmallRaise;
  if (!isOfHand && !isOfCallers && !isOfHisHand) return null;
  const range = callingHands(facts, allIn);
  if (!range || shareOfDeals(range) === 0) return isCalled ? 'There is no chart for the hands that call that.' : null;
  const most = Object.fromEntries(Object.entries(range).map(([name, share]) => [name, Math.min(1, share)]));
  if (isOfHisHand)
    return asked
      .map(name => {
        const isCall = (most[name] ?? 0) > 0.5;
        const won = allIn.jams && equities && equitiesAgainst(allIn.jams, equities)[handGridNames.indexOf(name)]!;
        const equity = won ? ` It has ${Math.round(won * 100)}% equity against the hands that you go all-in with.` : '';
        return `**${name} is a ${isCall ? 'call' : 'fold'}.**${equity}`;
      })
      .concat(priceOfCaller(facts.hand, facts.decision, allIn) ?? [], ownWorth(facts, allIn) ?? [])
      .join(' ');
  if (isOfCallers && subject === 'standing' && equities && asked[0])
    return crushedWords(most, 'the hands that call', asked[0], equities);
  if (isOfCallers) return `You get called by **${percentOfDeals(most)}%** of all hands: ${rangeWords(most)}.`;
  if (!equities) return null;
  const won = equitiesAgainst(range, equities);
  return asked
    .map(handClass => {
      const equityPct = Math.round(won[handGridNames.indexOf(handClass)]! * 100);
      const advice = allIn?.isOnlyChoice
        ? preflopAdvice(facts.hand, facts.decision.actionIndex, allIn, handClass)
        : null;
      const equity = `${handClass} has **${equityPct}%** equity against the hands that call.`;
      if (subject === 'equity' || !allIn) return equity;
      // "Why not simply go all-in with it?"
      return [jamAnswer(facts, allIn, handClass) ?? advice?.sentence, equity].filter(Boolean).join(' ');
    })
    .join('\n\n');
}

const hasJammed = ({ action }: AskedDecision) => action.allin && action.type === 'raise';

/** "If I had made it 6 and he calls?" is about another raise than the all-in that was made. */
function isOfJam({ decision, question: { condition } }: Pick<PreflopFacts, 'decision' | 'question'>): boolean {
  const own = condition?.by === 'player' ? condition : condition?.after;
  return hasJammed(decision) && (own?.action === 'all-in' || !(own?.size || own?.isInstead));
}

/** "I could jam, and he folds AK maybe?" Over a raise that is asked before it is done, so it wants to know whether it pays. */
const ownWorth = ({ hand, decision }: Omit<PreflopFacts, 'charts'>, allIn: AllInAnswer) =>
  allIn.versus === null || hasJammed(decision)
    ? null
    : allInSentence({ ...allIn, opens: null, versus: null }, ownClass(hand));

/** "Why does he call that wide?" Null where the player can only call himself. */
export function priceOfCaller(hand: HandRecord, decision: AskedDecision, allIn: AllInAnswer | null): string | null {
  if (allIn?.play !== 'all-in' || (allIn.versus === null && allIn.seat === 'BB')) return null;
  const own = ownBetAt(decision, ownPlay('all-in'), hand);
  if (!own) return null;
  const { toCallBb: callBb, potBb } = own;
  return `Who calls from ${theSeat(allIn.versus ?? 'BB')} pays ${inBb(callBb)} for a pot of ${inBb(potBb)}, so **${percent(callBb / (potBb + callBb))}** equity against your hands is enough for him.`;
}

/** "Was his call with 64 suited ok?" Few chips have no chart for it, but the price tells. Null for any other than the BB. */
function callOfSmallRaise(
  { question, hand, decision, equities }: Omit<PreflopFacts, 'charts'>,
  { opens }: AllInAnswer,
  asked: readonly string[],
): string | null {
  const { actions, holdings, preflop, condition } = question;
  const toBb = decision.action.amountBB;
  const isOfRaise = condition === null || (condition.by === 'player' && condition.action === 'raise');
  const isCall = actions.join() === 'call' && holdings.length > 0 && isOfRaise;
  const seat = preflop?.seat && preflop.seat !== OPPONENT ? preflop.seat : opponentIn(decision.input);
  if (!isCall || normalizePositionName(seat) !== 'BB' || !isRaisedSmall(decision) || !toBb || !opens || !equities)
    return null;
  const potBb = decision.input.potOdds.potBB + toBb - blindOf(hand, decision);
  const needed = (toBb - 1) / (potBb + toBb - 1);
  const won = equitiesAgainst(opens, equities);
  return asked
    .map(name => {
      const equity = won[handGridNames.indexOf(name)]!;
      const verdict =
        equity >= needed + OUT_OF_POSITION ? 'A good call' : equity >= needed ? 'A close call' : 'A bad call';
      return `**${verdict}.** The BB pays ${inBb(toBb - 1)} for a pot of ${inBb(potBb)} and needs ${percent(needed)} equity. ${name} has **${percent(equity)}** against the hands that the charts open there.`;
    })
    .join(' ');
}
/** Who acts first on all later streets wins less than his share. */
const OUT_OF_POSITION = 0.1;

/** "How often must they fold?" An all-in that still wins when it is called needs fewer folds. Null for any other bet. */
export function foldsForAllIn(
  { question, hand, decision, equities }: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
): string | null {
  const { condition, actions, size } = question;
  const isOther = size !== null || [...actions, condition?.action ?? 'all-in'].some(type => type !== 'all-in');
  if (isOther || allIn?.play !== 'all-in' || !allIn.isOnlyChoice || !allIn.calledWith || !equities) return null;
  const { card1, card2 } = hand.preflopSummary.cards!;
  const own = handClassOfCombo(card1 + card2);
  const { evBb, unansweredPct } = allIn.hands[own]!;
  if (evBb === null || unansweredPct === null || unansweredPct > 99) return null;
  const equity = equitiesAgainst(allIn.calledWith, equities)[handGridNames.indexOf(own)]!;
  const { potBB } = decision.input.potOdds;
  const riskBb = allInBb(hand, decision);
  const shareOf = (lossBb: number) => Math.round((lossBb / (lossBb + potBB)) * 100);
  // What it wins on the whole is won by the folds, less what the calls cost.
  const unanswered = unansweredPct / 100;
  const lossBb = (unanswered * potBB - evBb) / (1 - unanswered);
  const needed = lossBb > 0 ? `**${shareOf(lossBb)}%** of the time` : '**Never**';
  return `${needed}, since ${own} still wins ${Math.round(equity * 100)}% when it is called. A hand that never wins needs ${shareOf(riskBb)}%.`;
}

/** With what the player's raise or all-in is called: each hand counts for as many as would. Null where nobody knows. */
function callingHands(
  facts: Omit<PreflopFacts, 'equities' | 'charts'>,
  allIn: AllInAnswer | null,
): ClassWeights | null {
  const { hand, decision, question } = facts;
  const { condition, actions } = question;
  const isAllIn = isOfJam(facts) || [...actions, condition?.after?.action ?? condition?.action].includes('all-in');
  if (isAllIn || allIn?.isOnlyChoice) return allIn?.calledWith ?? null;
  const isRaised = raisesBefore(hand, decision.actionIndex).length > 0;
  const answers = isRaised ? [answersToRaise(question, hand, decision)] : answersBehind(hand, decision);
  const calls = answers.flatMap(answer => answer?.plays.filter(({ play }) => play === 'call') ?? []);
  return Object.fromEntries(handGridNames.map(name => [name, sumOf(calls, ({ weights }) => weights[name] ?? 0)]));
}
