import type { HandRecord } from '../../../handHistory/handRecord';
import type { ActionKind } from '../../../poker/actionCodes';
import { CHART_SETTING } from '../../../poker/preflopCharts';
import { allOf, capitalized } from '../../../words/forms';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { allInRanges, allInSentence, allInVerdict, raiserRanges } from '../../allIn/allInWords';
import { isAllInQuestion, preflopAdvice, SMALL_RAISE_FROM_BB } from '../../preflop/advice';
import {
  gameOf,
  notesOn,
  offCharts,
  type PlayedChart,
  playedChartAt,
  whyUnchartedAt,
} from '../../preflop/chartAtTable';
import { adviceWords, mixWords, playedMix } from '../../preflop/chartPlays';
import type { ChartFamily } from '../../preflop/chartReading';
import { isPreflopMistake } from '../../preflop/mistake';
import { decisionsBefore, raisesBefore } from '../../preflop/table';
import { neededEquity } from '../../price/potOdds';
import { normalizePositionName, theSeat } from '../../seatLabels';
import { rangesBeyond } from '../beyondRanges';
import { type AskedDecision, opponentIn } from '../decisionSpot';
import { withExamples } from '../examples';
import { answerForFlop, answerForKind } from '../kindAnswers';
import { largestRaise } from '../largestRaise';
import { answerForShare } from '../namedShare';
import { ANY_SEAT, type AskedSubject, type CoachQuestion, OPPONENT } from '../question/coachQuestion';
import { anyOf, asPocketPair, OFFSUIT, SUITED, startingKindOf } from '../question/holdings';
import { answerWhenCalled } from '../whenCalled';
import { callWinsWords, jamAnswer, TOO_SHORT } from './jamAnswer';
import { limpAnswer } from './limpAnswer';
import { limpBesideAllIn } from './limps';
import { preflopBlockers } from './preflopBlockers';
import { adviceWith, BY_HAND, inAnswer, isJamAsked, jamVerdict, openVerdict } from './preflopByHand';
import { BY_RANGE } from './preflopByRange';
import { chartsAsked, OF_OWN_PLAY, opensFromEverySeat } from './preflopCharts';
import { classesAsked, classesOf, matchAsked, ownClass } from './preflopClasses';
import { matterAnswer } from './preflopMatters';
import {
  lowestWords,
  nameOfPlay,
  percentOfDeals,
  place,
  RAISES,
  rangesOf,
  rangeWords,
  shareOfPlay,
  whoPlays,
} from './preflopRanges';
import { sizeOfHis, usualRaise, usualSize } from './preflopSizes';
import {
  allFoldWords,
  bluffsRaised,
  crushedWords,
  type Equities,
  equityWords,
  heldWords,
  lastRaise,
} from './preflopWorth';

/** The answer to a question about a decision before the flop: from the charts, or from what an all-in is worth. */
export function preflopAnswer(
  question: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
  allIn: AllInAnswer | null = null,
  equities: Equities | null = null,
): string {
  const { condition, actions } = question;
  const { actionIndex, input } = decision;
  // "Can't I stick it in, and if he calls, oh well?" asks for his own play all the same.
  const isOwnRaise = condition?.after || actions.some(type => RAISES.includes(type));
  if (OF_OWN_PLAY.includes(question.subject) && condition?.action === 'call' && !condition.seat && isOwnRaise) {
    return preflopAnswer({ ...question, condition: null, preflop: null }, hand, decision, allIn, equities);
  }
  const isOwnJam = condition?.by === 'player' && condition.action === 'all-in';
  if (question.subject === 'reply' && isOwnJam && question.holdings.length > 0 && !allIn?.calledWith)
    return `There is no chart for what ${opponentIn(input)} answers to an all-in.`;
  const subject = subjectAsked(question, allIn);
  // "What if he 4-bets?" "And if he just calls?"
  const isCalled = condition?.by === 'opponent' && condition.action === 'call' && !condition.seat;
  if (isCalled && !condition.isInstead && !condition.isTold && OF_OWN_PLAY.includes(subject))
    return `Then the flop comes, and how to go on hangs on it. ${answerForFlop({ hand, decision, question }, allIn)}`;
  const matter = matterAnswer({ hand, decision, question, equities }, allIn);
  if (matter) return matter;
  const asked = classesAsked(question, hand);
  const [holding] = question.holdings;
  if (subject === 'nextCards') return answerForFlop({ hand, decision, question }, allIn);
  if (subject === 'blockers') return preflopBlockers({ hand, decision, question });
  // "And with it suited?" is about his own ranks, "The suited ones, too?" about a whole range.
  const isOfOwnRanks = (holding === SUITED || holding === OFFSUIT) && !isOfRange(question);
  // "What about small pairs, 22 or 33?" names the ones that are meant.
  const isOfNamed = isOfOwnRanks || question.holdings.some(one => classesOf(one).length > 0);
  const kinds = isOfNamed ? [] : question.holdings.flatMap(one => startingKindOf(one) ?? []);
  // "How many kings and aces does he have?"
  const told = question.isAboutOpponent && kinds.length > 1 ? [anyOf(kinds)] : kinds;
  if (told.length > 0) return told.map(kind => answerForKind({ hand, decision, question }, allIn, kind)).join(' ');
  if (asked.length === 0) {
    // "Should I worry about queens?" There is no single one to pair yet.
    const pairs = question.holdings.map(asPocketPair);
    if (pairs.join() !== question.holdings.join())
      return preflopAnswer({ ...question, holdings: pairs }, hand, decision, allIn, equities);
    // "What are his bluffs?"
    return holding === 'nothing' ? withExamples(NO_ANSWER, decision, true) : `Before the flop nobody has ${holding}.`;
  }

  // What an all-in is worth was worked out against whoever made it.
  const isOtherShove =
    condition?.action === 'all-in' &&
    condition.seat !== null &&
    condition.seat !== normalizePositionName(opponentIn(input));
  const match = subject === 'equity' && equities && matchAsked(question, hand, equities);
  if (match) return match;
  const limped = limpAnswer({ hand, decision, question: { ...question, subject }, equities }, allIn, asked);
  if (limped) return limped;
  const ofShare = answerForShare({ hand, decision, question, equities }, allIn, asked);
  if (ofShare) return ofShare;
  const largest = subject === 'sizing' && question.isAboutOpponent && largestRaise(question, hand, decision, asked[0]!);
  if (largest) return largest;
  const isOfRaise =
    question.preflop?.raises == null || question.preflop.raises === raisesBefore(hand, actionIndex).length - 1;
  const isOfBluffs = question.subject === 'bluffs' && question.isAboutOpponent && !holding && !condition && isOfRaise;
  const bluffs = isOfBluffs && !allIn && bluffsRaised({ hand, decision, equities });
  if (bluffs) return bluffs;
  const called = answerWhenCalled({ hand, decision, question, equities }, allIn, asked);
  if (called) return called;
  const isOtherSize = condition?.by === 'opponent' && condition.action === 'raise' && condition.size;
  if (isOtherSize || isOtherShove || (condition && question.preflop?.isCalled)) return NO_LINE;

  const isFirstIn = raisesBefore(hand, actionIndex).length === 0 || question.preflop?.raises === 0;
  const isOfNoSeat = !question.preflop?.seat && !question.preflop?.versus;
  const isOfEverySeat = question.preflop?.seat === ANY_SEAT;
  const isOfHand = question.subject === 'preflopRange' && holding && isFirstIn && isOfNoSeat;
  if (isOfEverySeat || (isOfHand && !allIn?.isOnlyChoice)) {
    const charts = opensFromEverySeat(hand, decision);
    if (charts.length > 0)
      return withNotes(
        asked.map(handClass => opensWith(charts, handClass)),
        charts.flatMap(one => notesOn(one)),
      );
  }
  // "How often do the blinds fold if I open?"
  const isOfOpen = subject === 'reply' && isFirstIn && condition?.by === 'player' && condition.action === 'raise';
  const isOfAll = !question.preflop?.seat || question.preflop.seat === OPPONENT;
  const folds = isOfOpen && isOfAll && actions.includes('fold') && !holding && allFoldWords(hand, decision);
  if (folds) return folds;
  const hisSize = subject === 'sizing' && sizeOfHis({ hand, decision, question });
  if (hisSize) return hisSize;
  const others = chartsAsked(question, hand, decision);
  if (typeof others === 'string' && allIn && isAboutRaiser(question, allIn, raisesBefore(hand, actionIndex).length)) {
    return raiserRanges(allIn);
  }
  // The next raise is the player's own, whatever he calls it.
  if (typeof others === 'string' && subject === 'sizing') return usualSize({ hand, decision, question });
  if (others)
    return typeof others === 'string'
      ? others
      : [
          heldElsewhere(others, { ...question, subject }, hand) ??
            answerElsewhere(others, { ...question, subject, actions: actionsMeant(question) }, asked),
          raisersCompared(others[0]!, { ...question, subject }, hand, decision),
        ]
          .filter(Boolean)
          .join('\n\n');
  const isFacedAllIn = condition?.action === 'all-in' && allIn?.play === 'call';
  if (condition?.by === 'opponent' && condition.action !== 'raise' && !isFacedAllIn) return NO_LINE;

  const charts = playedChartAt(hand, actionIndex);
  if (subject === 'standing' && allIn?.play === 'call' && allIn.opponents === 1 && equities) {
    const { words, range } = allIn.against[0]!;
    return crushedWords(range, `the hands of this range (${words})`, ownClass(hand), equities);
  }
  const allInRange = allIn && (allIn.isOnlyChoice || !charts) && allInRangeOf(allIn, subject, question);
  if (allInRange) return allInRange;
  // "Which hands do I call a shove with?"
  if (allIn && OWN_RANGE.includes(subject)) {
    const ranges = rangesBeyond(hand, decision, allIn, question);
    if (ranges) return ranges;
  }
  const byRange = charts && !allIn?.isOnlyChoice && BY_RANGE[subject];
  if (byRange) return withNotes([byRange({ hand, decision, charts, question, equities })], notesOn(charts));

  // Nobody's range is answered with the play of one hand.
  if (!charts && OWN_RANGE.includes(subject)) return rangesBeyond(hand, decision, allIn, question) ?? NO_ANSWER;
  if (!charts && OPPONENT_RANGE.includes(subject)) return whyUnchartedAt(hand, actionIndex) ?? NO_ANSWER;

  // Where a usual raise takes most of the chips, an all-in is judged like any raise.
  const isRaise = usualRaise(hand, decision)?.isMost;
  const isJam = decision.action.allin && decision.action.type === 'raise' && !allIn?.isOnlyChoice && !isRaise;
  if (isJam && (subject === 'verdict' || subject === 'mistakes')) return jamVerdict(hand, decision, charts, asked);

  if (charts && !allIn?.isOnlyChoice && isJamAsked(question, hand, decision, allIn?.play === 'all-in')) {
    if (allIn?.play !== 'all-in') return jamVerdict(hand, decision, charts, asked, question.isPast ? 'No' : "Don't");
    const worth = asked.map(one => jamAnswer({ hand, decision, question }, allIn, one));
    return [...worth, ...asked.map(one => adviceWith(charts, one).sentence)].filter(Boolean).join(' ');
  }

  const charted = asked.filter(handClass => charts && !isAllInQuestion(allIn, charts, handClass));
  const answers = asked.flatMap(handClass => {
    if (charts && charted.includes(handClass)) {
      const answer = offCharts(charts, handClass) ? BY_HAND.choice : BY_HAND[subject];
      return answer?.({ hand, decision, charts, question, equities }, handClass) ?? [];
    }
    const advice = preflopAdvice(hand, actionIndex, allIn, handClass);
    const isJudged = subject === 'verdict' || subject === 'mistakes';
    const isOpened = isJudged && decision.action.type === 'raise' && !decision.action.allin;
    // "Is K9 suited not a little loose to open with only 18 blinds?"
    const isOpen = subject === 'choice' && actions.join() === 'raise' && !question.size && !condition;
    if (isOpen && allIn?.opens && gameOf(hand, actionIndex).stackBb > SMALL_RAISE_FROM_BB) {
      const share = allIn.opens[handClass] ?? 0;
      if (share > 0.5 || allIn.hands[handClass]!.best === 'fold') return openVerdict(share, handClass, subject);
    }
    // "Was my open good?" An all-in is another play.
    if (isOpened && allIn?.opens) {
      const isShort = gameOf(hand, actionIndex).stackBb <= SMALL_RAISE_FROM_BB;
      const share = allIn.opens[handClass] ?? 0;
      // What the charts for more chips fold is no mistake where it wins by an all-in.
      if (allIn.hands[handClass]!.best === 'all-in' && (isShort || share === 0)) {
        const sentence = allInSentence({ ...allIn, opens: null }, handClass);
        return `**All-in was better.** ${isShort ? `${TOO_SHORT} ` : ''}${sentence}`;
      }
      return openVerdict(share, handClass, subject);
    }
    const verdict = isJudged && allIn && allInVerdict(allIn, handClass, decision.action);
    // "Why squeeze?"
    const isReasoned = subject === 'equity' || subject === 'comparison';
    const equity = isReasoned && !allIn && equityWords({ hand, decision, equities }, handClass);
    const isOfAllIn = allIn && advice && advice.verdict === null;
    const jam = isOfAllIn && jamAnswer({ hand, decision, question }, allIn, handClass);
    // "If he'd 4-bet me to 25, am I getting it in?"
    const isIn = !allIn && advice?.play === 'raise' && usualRaise(hand, decision)?.isMost;
    const allTheWay = isIn && {
      verdict: `All-in with ${handClass}`,
      sentence: `${advice.sentence} ${usualSize({ hand, decision, question: { ...question, size: null } })}`,
    };
    const told = advice && inAnswer({ ...advice, ...(verdict && { verdict }), ...allTheWay });
    const isFirst = decisionsBefore(hand, actionIndex).every(({ action }) => action.type === 'fold');
    const limp = isFirst && limpBesideAllIn(question, allIn);
    const wins = callWinsWords(question, allIn, handClass);
    const worth = jam || [limp, wins, wins ? advice?.sentence : told].filter(Boolean).join(' ');
    return told ? [(subject === 'equity' ? [equity, worth] : [worth, equity]).filter(Boolean).join(' ')] : [];
  });
  const isSmallRaise = asked.some(one => preflopAdvice(hand, actionIndex, allIn, one)?.play === 'raise');
  const hasRaisedSmall = decision.row.played !== '' && decision.action.type === 'raise' && !decision.action.allin;
  const canRaiseSmall =
    hasRaisedSmall || isSmallRaise || !allIn?.isOnlyChoice || gameOf(hand, actionIndex).stackBb > SMALL_RAISE_FROM_BB;
  const isSized = subject === 'sizing' && charted.length === 0 && canRaiseSmall;
  const size = isSized && usualSize({ hand, decision, question });
  if (answers.length > 0) return withNotes(size ? [size, ...answers] : answers, charted.flatMap(notesWith));
  return charts
    ? withExamples(NO_ANSWER, decision, true)
    : [whyUnchartedAt(hand, actionIndex), neededEquity(input.potOdds)].filter(Boolean).join(' ');

  /** What is a mistake by every chart needs no word about which one it was. */
  function notesWith(handClass: string): string[] {
    const isJudged = subject === 'verdict' || subject === 'mistakes';
    return isJudged && isPreflopMistake(charts!, handClass, decision.action.type) ? [] : notesOn(charts!, handClass);
  }
}

/** "What does he open?" With few chips no chart tells, but the worth of an all-in was worked out against it. */
const isAboutRaiser = ({ isAboutOpponent, preflop, actions }: CoachQuestion, { play }: AllInAnswer, raises: number) =>
  isAboutOpponent && (play === 'call' ? actions.includes('all-in') : preflop?.raises === raises - 1);

/** "If he 3-bets, has he aces?" is about those raises alone. */
const actionsMeant = ({ actions, isAboutOpponent, condition }: CoachQuestion): ActionKind[] =>
  actions.length === 0 && isAboutOpponent && condition?.by === 'opponent' ? [condition.action] : actions;

/** "How often does he have aces when he 4-bets?" Null for any other question. */
function heldElsewhere(
  [charts, ...others]: readonly PlayedChart[],
  { subject, holdings, actions }: CoachQuestion,
  hand: HandRecord,
): string | null {
  const asked = holdings.map(asPocketPair).flatMap(classesOf);
  const play = charts!.plays.find(one => (one.play === 'call') === (actions.join() === 'call'));
  return subject === 'opponentRange' && asked.length > 0 && others.length === 0 && play
    ? heldWords({ seat: charts!.seat, verb: `${play.play}s`, weights: play.weights }, asked, hand)
    : null;
}

/** From the charts of a decision that isn't the hand's own. */
function answerElsewhere(all: readonly PlayedChart[], question: CoachQuestion, asked: readonly string[]): string {
  const { subject } = question;
  if (!BY_HAND[subject] && !BY_RANGE[subject]) return NO_ANSWER;
  const isRange = OWN_RANGE.includes(subject) || OPPONENT_RANGE.includes(subject) || subject === 'reply';
  const answers = isRange
    ? all.map(charts => rangesOf(charts, question))
    : all.length === 1 && asked.length > 2
      ? [playsOfSeveral(all[0]!, asked)]
      : asked.map(handClass =>
          [neverWords(all, question, handClass), adviceAgainst(all, handClass)].filter(Boolean).join(' '),
        );
  // The heading tells what he really faced.
  const faced = FACED[all[0]!.spot.family];
  return withNotes(
    faced && !isRange ? answers.map(answer => `${faced}:${answer.startsWith('|') ? '\n\n' : ' '}${answer}`) : answers,
    all.flatMap(charts => notesOn(charts)),
  );
}

/** "Would he not reraise AK? So it is only AQ and AJ?" */
function playsOfSeveral(charts: PlayedChart, asked: readonly string[]): string {
  const plays = asked.map(name => ({ name, play: adviceWords(playedMix(charts, name)) }));
  const told = [...new Set(plays.map(({ play }) => play))].map(
    play => `**${play}** ${allOf(plays.flatMap(one => (one.play === play ? one.name : [])))}`,
  );
  return `${capitalized(whoPlays(charts))} mostly ${told.join('; ')}, ${place(charts).replace('From', 'from')}.`;
}

/** "And if I just shove over the 4-bet?" */
function neverWords(
  [charts, ...others]: readonly PlayedChart[],
  { subject, actions }: CoachQuestion,
  handClass: string,
) {
  const never = actions.find(type => shareOfPlay(charts!, handClass, type) === 0);
  const isAsked = subject === 'comparison' && others.length === 0 && never;
  return isAsked ? `**The charts never ${nameOfPlay(charts!, never)} ${handClass} there.**` : null;
}

/** "Why do I 3-bet less against UTG?" "What if the 3-bet came from the big blind?" Null where nobody else's raise is meant. */
function raisersCompared(
  { spot, versus, seat }: PlayedChart,
  question: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
) {
  const here = lastRaise({ hand, decision });
  const isOpen = spot.family === 'open' && here?.verb === 'opens' && question.subject === 'comparison';
  const isReraise = spot.family === '3bet' && here?.verb === '3-bets' && OF_OWN_PLAY.includes(question.subject);
  if (!(isOpen || isReraise) || versus === null || here!.seat === versus || question.isAboutOpponent) return null;
  const raise = { raises: isOpen ? 0 : 1, seat: versus, versus: isOpen ? null : seat };
  const preflop = { ...raise, isRaised: isReraise, isCalled: false, isStreetNamed: false };
  const there = chartsAsked({ ...question, preflop, condition: null }, hand, decision);
  const raises = typeof there === 'string' ? null : there?.[0]?.plays.find(({ play }) => play !== 'call');
  if (!raises) return null;
  const verb = here!.verb;
  const last = isReraise && BLINDS.includes(versus) && !BLINDS.includes(here!.seat);
  return [
    last && `Against ${theSeat(versus)} you act last after the flop, which makes a call easier.`,
    `${capitalized(theSeat(versus))} ${verb} ${percentOfDeals(raises.weights)}% of all hands, and ${theSeat(here!.seat)} ${percentOfDeals(here!.weights)}%. The fewer somebody ${isOpen ? 'opens' : 'raises'}, the stronger his hands are.`,
  ]
    .filter(Boolean)
    .join(' ');
}
const BLINDS: readonly string[] = ['SB', 'BB'];

const FACED: Partial<Record<ChartFamily, string>> = { '3bet': 'Against a 3-bet', '4bet': 'Against a 4-bet' };

/** "When can I play 72?" */
const opensWith = (charts: readonly PlayedChart[], handClass: string) =>
  [
    `| ${handClass}, with no raise before you | The charts |`,
    '|---|---|',
    ...charts.map(chart => `| From ${theSeat(chart.seat)} | ${mixWords(playedMix(chart, handClass))} |`),
  ].join('\n');

/** Null for a question about one hand. */
function allInRangeOf(allIn: AllInAnswer, subject: AskedSubject, { isOfWeakest }: CoachQuestion): string | null {
  if (OPPONENT_RANGE.includes(subject) || (subject === 'reply' && allIn.play === 'call')) return raiserRanges(allIn);
  // Over a raise a call is another play, which each hand is compared with.
  if (!OWN_RANGE.includes(subject) || !allIn.isOnlyChoice || (allIn.play === 'all-in' && allIn.versus)) return null;
  const { opens } = allIn;
  const small =
    allIn.play === 'all-in' &&
    opens &&
    `With a small raise the charts for ${CHART_SETTING.stackBb}bb open ${percentOfDeals(opens)}%: ${rangeWords(opens)}.`;
  const played = Object.fromEntries(Object.entries(allIn.hands).map(([name, { share }]) => [name, share ?? 0]));
  const lowest = isOfWeakest && lowestWords(played).trim();
  return [lowest, allInRanges(allIn), small].filter(Boolean).join(' ') || null;
}

/** "Do I defend A9o?" asks for one hand. And what somebody bluffs with is part of all that he plays. */
function subjectAsked(
  { subject, holdings, isAboutOpponent, size, actions, follows }: CoachQuestion,
  allIn: AllInAnswer | null,
): AskedSubject {
  // "Why three times the raise and not four?" With few chips it matters more whether to go all-in.
  const isSizeMeant = size && ('than' in size || follows?.size || follows?.subject === 'sizing');
  const isOfSize = subject === 'comparison' && isSizeMeant && actions.join() === 'raise';
  if (isOfSize && !allIn?.isOnlyChoice && holdings.length === 0) return 'sizing';
  if (subject === 'bluffs' || subject === 'valueBets') return isAboutOpponent ? 'opponentRange' : 'bettingRange';
  return holdings.length > 0 && (OWN_RANGE.includes(subject) || subject === 'reply') ? 'choice' : subject;
}

const isOfRange = ({ subject }: CoachQuestion) => OWN_RANGE.includes(subject) || OPPONENT_RANGE.includes(subject);

const OWN_RANGE: readonly AskedSubject[] = ['preflopRange', 'bettingRange', 'defence'];
const OPPONENT_RANGE: readonly AskedSubject[] = [
  'opponentRange',
  'standing',
  'replyHands',
  'rangeAdvantage',
  'rangeDuel',
];

const NO_ANSWER =
  "Before the flop there are only charts. They tell which hands are played and how, and don't know what you ask.";
/** Another hand that is told well enough is played, and answered like this one. */
const NO_LINE =
  'That is another hand than this one. Tell me who does what in it, for instance: "What if the CO raises to 4bb?"';

/** What there is to know of the charts is said once, however many hands are answered. */
const withNotes = (answers: readonly string[], notes: readonly string[]) =>
  [...answers, [...new Set(notes)].join(' ')].filter(Boolean).join('\n\n');

/** Where it isn't said whose raise is answered, the answer can be another one for each. */
function adviceAgainst(all: readonly PlayedChart[], handClass: string): string {
  const [first, second] = all;
  if (!second) return inAnswer(adviceWith(first!, handClass));
  return [
    `| ${handClass} from ${theSeat(first!.seat)} | The charts |`,
    '|---|---|',
    ...all.map(charts => `| Against ${theSeat(charts.versus!)} | ${mixWords(playedMix(charts, handClass))} |`),
  ].join('\n');
}
