/*
 * Answers a question about a decision before the flop as finished text. The entry function reads
 * what is asked, turns away lines that this hand's figures don't cover, and then tries its sources
 * in a fixed order: comparisons with named hands, charts of another spot, the chart of this
 * decision and the worth of an all-in. The first source with something to say ends the search, so
 * moving a check changes which answer wins. Two tables keyed by subject hold the chart answers,
 * one for a single hand class and one for whole ranges. Some entries are assigned below their
 * table while the module loads and build on earlier ones.
 */
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import type { ActionKind } from '../../poker/actionCodes';
import { CHART_SETTING } from '../../poker/preflopCharts';
import type { ClassWeights } from '../../poker/rangeText';
import { handClassOfCombo } from '../../poker/startingHands';
import { allOf, capitalized, eitherOf } from '../../words/forms';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { allInRanges, allInVerdict, raiserRanges } from '../allIn/allInWords';
import { inBb } from '../commentRules';
import { pastWords } from '../playWords';
import { chartAdvice, isAllInQuestion, isOffCharts, type PreflopAdvice, preflopAdvice } from '../preflop/advice';
import { type PlayedChart, playedChartAt, whyUnchartedAt } from '../preflop/chartAtTable';
import { mixWords, playedMix, playName } from '../preflop/chartPlays';
import { type ChartFamily, shareOfDeals } from '../preflop/chartReading';
import { raisesBefore } from '../preflop/table';
import { neededEquity } from '../price/potOdds';
import { normalizePositionName, theSeat } from '../seatLabels';
import { rangesBeyond } from './beyondRanges';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { withExamples } from './examples';
import { answerForFlop, answerForKind, NOBODY_RAISED } from './kindAnswers';
import { percent } from './mix';
import { answerForShare } from './namedShare';
import { chartsAsked, OF_OWN_PLAY, opensFromEverySeat } from './preflopCharts';
import {
  foldedPercent,
  nameOfPlay,
  percentOfDeals,
  place,
  RAISES,
  rangesOf,
  rangeWords,
  shareOfPlay,
  whoPlays,
} from './preflopRanges';
import {
  allFoldWords,
  answersToRaise,
  crushedWords,
  type Equities,
  equityWords,
  foldsToRaise,
  lastRaise,
  matchWords,
  type PreflopFacts,
  priceReason,
  shareHeld,
  usualSize,
  whyNotRaise,
} from './preflopWorth';
import { allInBb } from './priceAnswers';
import { type AskedSubject, type CoachQuestion, OPPONENT } from './question/coachQuestion';
import { type Holding, OFFSUIT, SUITED, startingKindOf } from './question/holdings';
import { answerWhenCalled } from './whenCalled';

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
  // His own play is asked about, and the call is only what might follow. The second pass has no
  // condition, so this test fails there and the function calls itself once at the most.
  if (OF_OWN_PLAY.includes(question.subject) && condition?.action === 'call' && !condition.seat && isOwnRaise) {
    return preflopAnswer({ ...question, condition: null, preflop: null }, hand, decision, allIn, equities);
  }
  const isOwnJam = condition?.by === 'player' && condition.action === 'all-in';
  // Reads the subject as it was asked, because subjectAsked turns a reply with a named hand into
  // 'choice'. Which hands call a jam is known only where the all-in was worked out with
  // `calledWith`.
  if (question.subject === 'reply' && isOwnJam && question.holdings.length > 0 && !allIn?.calledWith)
    return `There is no chart for what ${opponentIn(input)} answers to an all-in.`;
  // From here on `subject` is the adjusted one. Where a check below reads `question.subject`
  // instead, it needs to know what was asked before a named hand made it a 'choice'.
  const subject = subjectAsked(question);
  // "What if he 4-bets?" "And if he just calls?"
  const isCalled = condition?.by === 'opponent' && condition.action === 'call' && !condition.seat;
  if (isCalled && !condition.isInstead && !condition.isTold && OF_OWN_PLAY.includes(subject))
    return `Then the flop comes, and how to go on hangs on it. ${answerForFlop({ hand, decision, question }, allIn)}`;
  // Without a named hand this is the player's own class, so the list is empty only when something
  // was named that is no starting hand.
  const asked = classesAsked(question, hand);
  const [holding] = question.holdings;
  if (subject === 'nextCards') return answerForFlop({ hand, decision, question }, allIn);
  // "And with it suited?" is about his own ranks, "The suited ones, too?" about a whole range.
  const isOfOwnRanks = (holding === SUITED || holding === OFFSUIT) && !isOfRange(question);
  // A bare "suited" or "offsuit" has been turned into a class of his own ranks by classesAsked, so
  // it must not be taken for a kind of hand as well.
  const kinds = isOfOwnRanks ? [] : question.holdings.flatMap(one => startingKindOf(one) ?? []);
  if (kinds.length > 0) return kinds.map(kind => answerForKind({ hand, decision, question }, allIn, kind)).join(' ');
  if (asked.length === 0) {
    // "What are his bluffs?"
    return holding === 'nothing' ? withExamples(NO_ANSWER, decision, true) : `Before the flop nobody has ${holding}.`;
  }

  // What an all-in is worth was worked out against whoever made it.
  const isOtherShove =
    condition?.action === 'all-in' &&
    condition.seat !== null &&
    condition.seat !== normalizePositionName(opponentIn(input));
  // Null when the only hand named is his own. Then the question goes on to the ordinary equity
  // answers further down.
  const match = subject === 'equity' && equities && matchAsked(question, hand, equities);
  if (match) return match;
  const ofShare = answerForShare({ hand, decision, question, equities }, allIn, asked);
  if (ofShare) return ofShare;
  const called = answerWhenCalled({ hand, decision, question, equities }, allIn, asked);
  if (called) return called;
  const isOtherSize = condition?.by === 'opponent' && condition.action === 'raise' && condition.size;
  // Another size, a shove from another seat or a call in between makes a different spot. It has to
  // be turned away before the charts and the all-in figures of this one are read, or their numbers
  // would answer for a line they don't belong to.
  if (isOtherSize || isOtherShove || (condition && question.preflop?.isCalled)) return NO_LINE;

  // Either nobody raised at the table, or the question itself sets the raises to zero. A question
  // without `preflop` doesn't count as the second.
  const isFirstIn = raisesBefore(hand, actionIndex).length === 0 || question.preflop?.raises === 0;
  const isOfNoSeat = !question.preflop?.seat && !question.preflop?.versus;
  // With a holding named, `subject` is already 'choice', so only the raw subject still tells that
  // this asks where a hand is opened. A named seat leaves it to the charts of that seat below.
  if (question.subject === 'preflopRange' && holding && isFirstIn && isOfNoSeat && !allIn?.isOnlyChoice) {
    const charts = opensFromEverySeat(hand, decision);
    if (charts.length > 0)
      return withNotes(
        asked.map(handClass => opensWith(charts, handClass)),
        charts,
      );
  }
  // "How often do the blinds fold if I open?"
  const isOfOpen = subject === 'reply' && isFirstIn && condition?.by === 'player' && condition.action === 'raise';
  const isOfAll = !question.preflop?.seat || question.preflop.seat === OPPONENT;
  // Only a question about folds with no hand named is answered for all players behind at once.
  // Where allFoldWords has nothing, the other sources are tried.
  const folds = isOfOpen && isOfAll && actions.includes('fold') && !holding && allFoldWords(hand, decision);
  if (folds) return folds;
  // There are three outcomes: charts of another spot, a text in their place, or nothing when the
  // question is about this very decision. The next two checks replace the text where the all-in
  // figures or the usual size can answer better, so they must come before it is returned.
  const others = chartsAsked(question, hand, decision);
  if (typeof others === 'string' && allIn && isAboutRaiser(question, allIn, raisesBefore(hand, actionIndex).length)) {
    return raiserRanges(allIn);
  }
  // The next raise is the player's own, whatever he calls it.
  if (typeof others === 'string' && subject === 'sizing') return usualSize({ hand, decision });
  if (others)
    return typeof others === 'string'
      ? others
      : [
          answerElsewhere(others, { ...question, subject, actions: actionsMeant(question) }, asked),
          subject === 'comparison' && opensCompared(others[0]!, question, hand, decision),
        ]
          .filter(Boolean)
          .join('\n\n');
  const isFacedAllIn = condition?.action === 'all-in' && allIn?.play === 'call';
  // A plain raise may pass, since one with a size was turned away above. An all-in that he can
  // call passes too, because its worth is known.
  if (condition?.by === 'opponent' && condition.action !== 'raise' && !isFacedAllIn) return NO_LINE;

  // From here both `charts` and `allIn` can be missing, separately or together. Each step below
  // has to say which of the two it rests on.
  const charts = playedChartAt(hand, actionIndex);
  // What crushes a hand is told against one range, so this needs a single opponent in the all-in.
  // With more of them the later sources answer.
  if (subject === 'standing' && allIn?.play === 'call' && allIn.opponents === 1 && equities) {
    const { words, range } = allIn.against[0]!;
    return crushedWords(range, `the hands of this range (${words})`, ownClass(hand), equities);
  }
  // The all-in figures speak for a range only where nothing else can be played or no chart exists.
  // For a question about one hand allInRangeOf gives null and the search goes on.
  const allInRange = allIn && (allIn.isOnlyChoice || !charts) && allInRangeOf(allIn, subject);
  if (allInRange) return allInRange;
  // "Which hands do I call a shove with?"
  if (allIn && OWN_RANGE.includes(subject)) {
    // Tried before the chart's own range answer, which would otherwise win for the same subject
    // and leave out the hands for the all-in.
    const ranges = rangesBeyond(hand, decision, allIn, question);
    if (ranges) return ranges;
  }
  // When the all-in is the only choice a chart is passed over even if there is one, since its
  // small raises and calls can't be played.
  const byRange = charts && !allIn?.isOnlyChoice && BY_RANGE[subject];
  if (byRange) return withNotes([byRange({ hand, decision, charts, question, equities })], [charts]);

  // Nobody's range is answered with the play of one hand.
  if (!charts && OWN_RANGE.includes(subject)) return rangesBeyond(hand, decision, allIn, question) ?? NO_ANSWER;
  if (!charts && OPPONENT_RANGE.includes(subject)) return whyUnchartedAt(hand, actionIndex) ?? NO_ANSWER;

  const isJam = decision.action.allin && decision.action.type === 'raise' && !allIn?.isOnlyChoice;
  // This must come before the chart answers. The verdict there takes every raise for the usual
  // raise of its chart, so a huge shove with a hand that the chart raises would be told it was
  // right.
  if (isJam && (subject === 'verdict' || subject === 'mistakes')) return jamVerdict(hand, decision, charts, asked);

  // Hands that the chart answers, as against those left to the worth of an all-in. One question
  // can have both, and the list is used again below to decide on the chart's note and on the size.
  const charted = asked.filter(handClass => charts && !isAllInQuestion(allIn, charts, handClass));
  const answers = asked.flatMap(handClass => {
    if (charts && charted.includes(handClass)) {
      // A hand off the charts gets the plain advice whatever was asked. A subject without an entry
      // in the table adds nothing, and if no hand gets an answer the fallback at the end speaks.
      const answer = isOffCharts(charts, handClass) ? BY_HAND.choice : BY_HAND[subject];
      return answer?.({ hand, decision, charts, question, equities }, handClass) ?? [];
    }
    const advice = preflopAdvice(hand, actionIndex, allIn, handClass);
    const isJudged = subject === 'verdict' || subject === 'mistakes';
    const isOpened = isJudged && decision.action.type === 'raise' && !decision.action.allin;
    // "Was my open good?" An all-in is another play.
    if (isOpened && allIn?.opens) return openVerdict(allIn.opens[handClass] ?? 0, handClass, subject);
    // The verdict on what he really did takes the place of the one that comes with the advice,
    // while the sentence behind it stays.
    const verdict = isJudged && allIn && allInVerdict(allIn, handClass, decision.action);
    const equity = subject === 'equity' && !allIn && equityWords({ hand, decision, equities }, handClass);
    // The remark on limping hangs on the advice: where there is none, nothing is said at all.
    const answer = advice && inAnswer(verdict ? { ...advice, verdict } : advice) + notCompared(question, allIn);
    return answer ? [equity ? `${equity} ${answer}` : answer] : [];
  });
  const isSmallRaise = asked.some(one => preflopAdvice(hand, actionIndex, allIn, one)?.play === 'raise');
  // The chart's own sizing answer already starts with the usual size. It is put in front here only
  // when no class came from the chart, or it would be told twice.
  const isSized = subject === 'sizing' && charted.length === 0 && (isSmallRaise || !allIn?.isOnlyChoice);
  const size = isSized && usualSize({ hand, decision });
  // The chart's note belongs to the answer only if at least one class was read from it.
  if (answers.length > 0)
    return withNotes(size ? [size, ...answers] : answers, charts && charted.length > 0 ? [charts] : []);
  // No hand got an answer. With a chart the subject is the trouble, and without one the reason for
  // that is told, with the equity that the price demands where there is one.
  return charts
    ? withExamples(NO_ANSWER, decision, true)
    : [whyUnchartedAt(hand, actionIndex), neededEquity(input.potOdds)].filter(Boolean).join(' ');
}

/** "What does he open?" With few chips no chart tells, but the worth of an all-in was worked out against it. */
const isAboutRaiser = ({ isAboutOpponent, preflop, actions }: CoachQuestion, { play }: AllInAnswer, raises: number) =>
  isAboutOpponent && (play === 'call' ? actions.includes('all-in') : preflop?.raises === raises - 1);

/** "Was the shove ok?" With many chips behind it wins a small pot, and is called by what beats it. */
function jamVerdict(
  hand: HandRecord,
  decision: AskedDecision,
  charts: PlayedChart | null,
  [handClass]: readonly string[],
): string {
  const { potBB: potBb } = decision.input.potOdds;
  const riskBb = allInBb(hand, decision);
  // Only the first hand asked about is compared with the chart. Without a chart the verdict stands
  // on the price alone.
  const usual = charts && handClass ? ` ${adviceWith(charts, handClass).sentence}` : '';
  // The share is the risk over the risk plus the pot: 100bb into 1.5bb is 100 / 101.5, so it has
  // to work more than 98% of the time.
  return `**No.** You risk ${inBb(riskBb)} for a pot of ${inBb(potBb)}. An all-in as large as that has to work ${percent(riskBb / (riskBb + potBb))} of the time, or to win when it is called, and mostly stronger hands call it.${usual}`;
}

/** With few chips the charts for more of them are all that there is for a small raise. */
function openVerdict(share: number, handClass: string, subject: AskedSubject): string {
  // The share runs from 0 to 1. A hand opened 20% of the time gets "No", and one at exactly 25%
  // already gets "Yes", or "No mistake" if that was the question.
  const lead = share < 0.25 ? 'No' : subject === 'mistakes' ? 'No mistake' : 'Yes';
  return `**${lead}.** With ${handClass} the charts for ${CHART_SETTING.stackBb}bb raise ${percent(share)} of the time, and with fewer chips the worst of these hands are given up.`;
}

/** "Can I limp?" asks for more than an all-in and a fold. */
const notCompared = ({ actions }: CoachQuestion, allIn: AllInAnswer | null) =>
  allIn?.play === 'all-in' && allIn.versus === null && actions.includes('call') ? ' A limp is not compared.' : '';

/** "If he 3-bets, has he aces?" is about those raises alone. */
const actionsMeant = ({ actions, isAboutOpponent, condition }: CoachQuestion): ActionKind[] =>
  actions.length === 0 && isAboutOpponent && condition?.by === 'opponent' ? [condition.action] : actions;

/** From the charts of a decision that isn't the hand's own. */
function answerElsewhere(all: readonly PlayedChart[], question: CoachQuestion, asked: readonly string[]): string {
  const { subject } = question;
  if (!BY_HAND[subject] && !BY_RANGE[subject]) return NO_ANSWER;
  // 'reply' stands in neither list of range subjects, but its answer is about all hands too, so it
  // is added here. Everything else gets one answer for each hand class.
  const isRange = OWN_RANGE.includes(subject) || OPPONENT_RANGE.includes(subject) || subject === 'reply';
  const answers = isRange
    ? all.map(charts => rangesOf(charts, question))
    : asked.map(handClass => adviceAgainst(all, handClass));
  // The heading tells what he really faced.
  const faced = FACED[all[0]!.spot.family];
  // An answer that starts with a bar is a Markdown table and needs an empty line between it and
  // the heading, or it would be shown as running text.
  return withNotes(
    faced && !isRange ? answers.map(answer => `${faced}:${answer.startsWith('|') ? '\n\n' : ' '}${answer}`) : answers,
    all,
  );
}
/** "Why do I 3-bet less against UTG?" Null where nobody else's open is meant. */
function opensCompared(
  { spot, versus }: PlayedChart,
  question: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
) {
  const here = lastRaise({ hand, decision });
  // The sentence sets two opens side by side. So the chart must be one against an open, the last
  // raise at the table must be an open as well, and the two must come from different seats.
  if (spot.family !== 'open' || versus === null || here?.verb !== 'opens' || here.seat === versus) return null;
  // Describes the spot in which `versus` is first to act: no raise yet and nobody to answer. With
  // that chartsAsked looks up this seat's own opening chart.
  const preflop = { raises: 0, seat: versus, versus: null, isRaised: false, isCalled: false, isStreetNamed: false };
  const there = chartsAsked({ ...question, preflop, isAboutOpponent: false, condition: null }, hand, decision);
  // The first play that isn't a call is taken as the open. If a text came back in place of charts,
  // the comparison is left out.
  const opens = typeof there === 'string' ? null : there?.[0]?.plays.find(({ play }) => play !== 'call');
  return (
    opens &&
    `${capitalized(theSeat(versus))} opens ${percentOfDeals(opens.weights)}% of all hands, and ${theSeat(here.seat)} ${percentOfDeals(here.weights)}%. The fewer somebody opens, the stronger his hands are.`
  );
}

/**
 * Families that aren't listed get no heading, so answers from those charts stand alone.
 */
const FACED: Partial<Record<ChartFamily, string>> = { '3bet': 'Against a 3-bet', '4bet': 'Against a 4-bet' };

/** "When can I play 72?" */
const opensWith = (charts: readonly PlayedChart[], handClass: string) =>
  [
    `| ${handClass}, with no raise before you | The charts |`,
    '|---|---|',
    ...charts.map(chart => `| From ${theSeat(chart.seat)} | ${mixWords(playedMix(chart, handClass))} |`),
  ].join('\n');

/** Null for a question about one hand. */
function allInRangeOf(allIn: AllInAnswer, subject: AskedSubject): string | null {
  if (OPPONENT_RANGE.includes(subject) || (subject === 'reply' && allIn.play === 'call')) return raiserRanges(allIn);
  // Over a raise a call is another play, which each hand is compared with.
  if (!OWN_RANGE.includes(subject) || !allIn.isOnlyChoice || (allIn.play === 'all-in' && allIn.versus)) return null;
  const { opens } = allIn;
  const small =
    allIn.play === 'all-in' &&
    opens &&
    `With a small raise the charts for ${CHART_SETTING.stackBb}bb open ${percentOfDeals(opens)}%: ${rangeWords(opens)}.`;
  // An empty text becomes null, which tells the caller to try its next source.
  return [allInRanges(allIn), small].filter(Boolean).join(' ') || null;
}

/** "Do I defend A9o?" asks for one hand. And what somebody bluffs with is part of all that he plays. */
function subjectAsked({ subject, holdings, isAboutOpponent }: CoachQuestion): AskedSubject {
  // This comes before the look at the holdings, so that bluffs and value bets stay questions about
  // a range even when a hand is named.
  if (subject === 'bluffs' || subject === 'valueBets') return isAboutOpponent ? 'opponentRange' : 'bettingRange';
  return holdings.length > 0 && (OWN_RANGE.includes(subject) || subject === 'reply') ? 'choice' : subject;
}

/**
 * Looks at the subject as asked. After subjectAsked a range question with "suited" in it would be
 * a 'choice', and would be taken for one about his own two ranks.
 */
const isOfRange = ({ subject }: CoachQuestion) => OWN_RANGE.includes(subject) || OPPONENT_RANGE.includes(subject);

const OWN_RANGE: readonly AskedSubject[] = ['preflopRange', 'bettingRange', 'defence'];
/**
 * These are about the other player's hands. When no chart exists they end with the reason for
 * that, while the player's own range can still be answered from beyond the charts.
 */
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

const inAnswer = ({ verdict, sentence }: PreflopAdvice) => (verdict ? `**${verdict}.** ${sentence}` : sentence);
/** What there is to know of the charts is said once, however many hands are answered. */
const withNotes = (answers: readonly string[], all: readonly PlayedChart[]) =>
  [...answers, ...new Set(all.flatMap(({ note }) => note ?? []))].join('\n\n');
/**
 * The note is taken out because withNotes adds it. Left in, it could be repeated for each hand
 * that is answered.
 */
const adviceWith = (charts: PlayedChart, handClass: string) => chartAdvice({ ...charts, note: null }, handClass);

/** Where it isn't said whose raise is answered, the answer can be another one for each. */
function adviceAgainst(all: readonly PlayedChart[], handClass: string): string {
  // One chart gives a sentence, and several give a table with a row for each raiser. The heading
  // takes the seat of the first, so all charts passed in must be for the same seat, and each of
  // several needs a `versus`.
  const [first, second] = all;
  if (!second) return inAnswer(adviceWith(first!, handClass));
  return [
    `| ${handClass} from ${theSeat(first!.seat)} | The charts |`,
    '|---|---|',
    ...all.map(charts => `| Against ${theSeat(charts.versus!)} | ${mixWords(playedMix(charts, handClass))} |`),
  ].join('\n');
}

/** What is done with a hand. */
const BY_HAND: Partial<Record<AskedSubject, (facts: PreflopFacts, handClass: string) => string>> = {
  choice: (facts, handClass) => {
    const { charts, question } = facts;
    const advice = inAnswer(adviceWith(charts, handClass));
    // Anything but a call or a fold counts as a raise, whatever the chart calls it. The usual size
    // is told only where the chart raises this hand at least sometimes.
    const raises = playedMix(charts, handClass).some(({ play }) => play !== 'call' && play !== 'fold');
    // "Jam or 4-bet small?"
    const isOfSize = question.size !== null || question.actions.includes('all-in');
    const either = question.actions.length > 1 ? mixedWords(charts, handClass) : null;
    return [advice, isOfSize && raises && usualSize(facts), either].filter(Boolean).join(' ');
  },

  // When no action is named the joined text is empty, and the chart's ordinary sentence is given
  // instead.
  frequency: ({ charts, question }, handClass) =>
    question.actions
      .map(type => {
        const share = shareOfPlay(charts, handClass, type);
        return `With ${handClass} the charts ${nameOfPlay(charts, type)} **${share}%** of the time.`;
      })
      .join(' ') || adviceWith(charts, handClass).sentence,

  options: ({ charts }, handClass) =>
    [
      `| With ${handClass} | How often |`,
      '|---|---|',
      ...playedMix(charts, handClass).map(({ play, percent }) => `| ${capitalized(play)} | ${percent}% |`),
    ].join('\n'),

  /** "Was my open right?" */
  verdict: ({ charts, decision }, handClass) => {
    const { verdict, sentence } = adviceWith(charts, handClass);
    // The chart has its own name for a raise in each family. The player's raise is put into that
    // name, or it would match neither the mix nor the verdict.
    const played = decision.action.type === 'raise' ? playName(charts.spot.family, 'raise') : decision.action.type;
    // If the verdict names "raise or fold", a fold is in it and gets "Yes". A play outside the
    // verdict gets "No" at 0%, but at 10% the verdict itself leads the answer.
    const percent = sumOf(playedMix(charts, handClass), ({ play, percent }) => (play === played ? percent : 0));
    // What the charts do now and then is neither.
    const lead = verdict!
      .toLowerCase()
      .split(/, | or /)
      .includes(played)
      ? 'Yes'
      : percent === 0
        ? 'No'
        : verdict;
    return `**${lead}.** ${sentence}`;
  },

  review: ({ charts, decision }, handClass) => {
    const { sentence, ranges } = adviceWith(charts, handClass);
    return [decision.row.played && `You ${pastWords(decision.row.played)}.`, sentence, ranges]
      .filter(Boolean)
      .join(' ');
  },
};

/** "Was folding a mistake?" */
BY_HAND.mistakes = (facts, handClass) => {
  // Works on the finished text, so the leads "**No.**" and "**Yes.**" must be spelled just as the
  // verdict entry writes them. Where the chart's own verdict leads, neither is found and the text
  // stays as it is.
  const verdict = BY_HAND.verdict!(facts, handClass);
  return verdict.startsWith('**No.**')
    ? `${verdict.replace('**No.**', '**A mistake.**')} What it cost, the charts don't tell.`
    : verdict.replace('**Yes.**', '**No mistake.**');
};

BY_HAND.sizing = (facts, handClass) => `${usualSize(facts)} ${adviceWith(facts.charts, handClass).sentence}`;

/** "Why not always 3-bet?" Nobody would mix what isn't as good. */
const mixedWords = (charts: PlayedChart, handClass: string) =>
  playedMix(charts, handClass).filter(({ percent }) => percent >= 25).length > 1
    ? 'What they mix is worth about the same, so any of it will do.'
    : null;

/** "Why?" and "Is a fold too nitty?" The charts have no reasons, but figures speak for them. */
BY_HAND.comparison = (facts, handClass) => {
  const { charts, question } = facts;
  // The first play named in the question that the chart gives this hand 0%. It makes the lead a
  // flat "never", where otherwise the usual advice leads.
  const never = question.actions.find(type => shareOfPlay(charts, handClass, type) === 0);
  const lead = never
    ? `**The charts never ${nameOfPlay(charts, never)} ${handClass} here.** They ${mixWords(playedMix(charts, handClass))} of the time.`
    : inAnswer(adviceWith(charts, handClass));
  const isRaiseMissed = question.actions.some(type => RAISES.includes(type)) && !!never;
  const price = priceReason(facts, handClass);
  // If he asks about a raise and one of the plays he names is never made, the reason against
  // raising is looked for. In other cases it is how often a raise makes others fold.
  const folds = isRaiseMissed ? whyNotRaise(facts, handClass) : foldsToRaise(facts, handClass);
  // Only the price and the folds count as reasons here. Equity or a mixed play may still be told
  // beside the admission that the charts give none.
  const unknown = price || folds ? null : 'The charts tell what is played, and not why.';
  const reasons = [mixedWords(charts, handClass), unknown, equityWords(facts, handClass), price, folds];
  return `${lead}\n\n${reasons.filter(Boolean).join(' ')}`;
};
BY_HAND.callWorth = BY_HAND.choice;
/** "Is it a coin flip?", "Is my hand any good?" */
BY_HAND.equity = (facts, handClass) => {
  const { sentence } = adviceWith(facts.charts, handClass);
  return `${equityWords(facts, handClass) ?? `The charts don't tell how often ${handClass} wins.`} ${sentence}`;
};
BY_HAND.impliedOdds = BY_HAND.choice;

/** What is done with all hands, and by the others. */
const BY_RANGE: Partial<Record<AskedSubject, (facts: PreflopFacts) => string>> = {
  preflopRange: ({ charts, question }) => rangesOf(charts, question),
  bettingRange: ({ charts, question }) => rangesOf(charts, question),

  defence: ({ charts }) => {
    if (charts.versus === null) return 'Nobody has raised yet, so there is nothing to defend against.';
    const shares = charts.plays.map(
      ({ play, weights }) => `${play} ${percentOfDeals(weights)}% (${rangeWords(weights)})`,
    );
    // The total is summed from the raw shares and rounded once, not added up from the percentages
    // in the list, so the two can differ a little in the last digit.
    const all = sumOf(charts.plays, ({ weights }) => shareOfDeals(weights));
    return `${place(charts)} ${whoPlays(charts)} go on with **${roundTo(all * 100, 1)}%** of all hands and fold the rest: ${shares.join(', ')}.`;
  },

  opponentRange: facts => {
    const other = lastRaise(facts);
    if (!other) return NOBODY_RAISED;
    // "AK" becomes AKs and AKo here. A holding that is no starting hand gives no class, and then
    // the whole range is told.
    const asked = facts.question.holdings.flatMap(classesOf);
    if (asked.length > 0) {
      const { card1, card2 } = facts.hand.preflopSummary.cards!;
      const share = shareHeld(other.weights, asked, [card1, card2]);
      // This is another figure than the share before it. The share tells how much of his range
      // these hands make up, and this one how often he plays each of them so. A weight of 0.5
      // reads 50%, and a class that is missing 0%.
      const does = asked.map(one => `${one} ${Math.round((other.weights[one] ?? 0) * 100)}%`);
      return `**${roundTo(share * 100, 1)}%** of the hands with which ${theSeat(other.seat)} ${other.verb} ${asked.length > 1 ? 'are' : 'is'} ${eitherOf(asked)}. By the charts he ${other.verb} ${allOf(does)} of the time.`;
    }
    return `${other.seat} ${other.verb} **${percentOfDeals(other.weights)}%** of all hands by the charts: ${rangeWords(other.weights)}.`;
  },

  rangeAdvantage: facts => {
    const { charts } = facts;
    const own = roundTo(sumOf(charts.plays, ({ weights }) => shareOfDeals(weights)) * 100, 1);
    const other = lastRaise(facts);
    if (!other)
      return `You are the first to come in, with ${own}% of all hands by the charts. Whose range is ahead shows against the one who answers.`;
    // The smaller percentage is called the stronger range: 12% against 15% is "you". With equal
    // figures the other seat is named.
    return `${other.seat} ${other.verb} ${percentOfDeals(other.weights)}% of all hands by the charts, and you go on with ${own}%. The fewer hands somebody plays, the stronger they are: ${own < percentOfDeals(other.weights) ? 'that is you' : `that is ${other.seat}`}.`;
  },

  reply: facts => {
    const { hand, decision, charts, question } = facts;
    const { actions, condition } = question;
    const opponent = opponentIn(decision.input);
    if (condition?.action === 'all-in') return `There is no chart for what ${opponent} answers to an all-in.`;
    // "Why did he raise?"
    if (!condition && charts.versus !== null && actions.some(type => RAISES.includes(type))) {
      return BY_RANGE.opponentRange!(facts);
    }
    // While nobody has raised and no seat is named, everybody behind can answer, so the folds of
    // all of them are told together. 'replyHands' goes past this, since it wants the hands listed.
    const behind = charts.versus === null && !question.preflop?.seat ? allFoldWords(hand, decision) : null;
    const isOfFolds = actions.length === 0 || actions.includes('fold');
    if (behind && isOfFolds && question.subject === 'reply') return behind;
    const answers = answersToRaise(question, hand, decision);
    if (!answers) return `There is no chart for what ${opponent} answers to a raise of yours.`;
    // "Which hands go on?"
    const listed = (weights: ClassWeights) => (question.subject === 'replyHands' ? ` (${rangeWords(weights)})` : '');
    const shares = answers.plays.map(({ play, weights }) => `${play} ${percentOfDeals(weights)}%${listed(weights)}`);
    // The two figures have different bases. The plays are shares of all hands, while the folds are
    // measured on those hands that get to this point.
    return `Against a raise from ${theSeat(charts.seat)}, the charts ${shares.join(' and ')} of all hands from ${theSeat(opponent)}, and fold the rest: **${foldedPercent(answers)}%** of what gets there.`;
  },
};
// Added after the table because it calls the rangeAdvantage entry. The sentence on position is
// left out where positionWords has none.
BY_RANGE.rangeDuel = facts => {
  const { next_to_act } = facts.decision.input;
  const last = next_to_act === 'ip' ? 'you act' : `${opponentIn(facts.decision.input)} acts`;
  return [`After the flop ${last} last.`, positionWords(facts), BY_RANGE.rangeAdvantage!(facts)]
    .filter(Boolean)
    .join(' ');
};
/** "Does position matter that much?" What the charts play from the button and from the small blind tells. */
function positionWords({ hand, decision, charts, question }: PreflopFacts): string | null {
  const { versus } = charts;
  if (versus === null || lastRaise({ hand, decision })?.verb !== 'opens') return null;
  // The order matters: the sentence below ends in "who acts first", which must follow the small
  // blind.
  const told = ['BTN', 'SB'].flatMap(seat => {
    const preflop = { raises: 1, seat, versus, isRaised: true, isStreetNamed: false, isCalled: false };
    // His own seat already has its chart at hand. The other one is looked up as if he sat there
    // and faced the same open.
    const there = seat === charts.seat ? [charts] : chartsAsked({ ...question, preflop }, hand, decision);
    if (typeof there === 'string' || !there?.[0]) return [];
    const share = sumOf(there[0].plays, ({ weights }) => shareOfDeals(weights));
    return `${roundTo(share * 100, 1)}% from ${theSeat(seat)}`;
  });
  // A seat without a chart has dropped out of the list, and one figure alone shows nothing about
  // position.
  return told.length === 2 ? `Against ${theSeat(versus)} the charts go on with ${allOf(told)}, who acts first.` : null;
}
/** "What beats me?" */
BY_RANGE.standing = facts => {
  const raiser = lastRaise(facts);
  // Without equities nobody can tell what is ahead of his hand, so the raiser's range is listed
  // instead. With no raiser that same entry says that nobody raised.
  if (!raiser || !facts.equities) return BY_RANGE.opponentRange!(facts);
  const those = `the hands with which ${theSeat(raiser.seat)} ${raiser.verb}`;
  return crushedWords(raiser.weights, those, ownClass(facts.hand), facts.equities);
};
/** "Which hands does he 3-bet?" asks for what he came with, "Which hands does he call?" for what is still to come. */
BY_RANGE.replyHands = facts => {
  const { actions } = facts.question;
  // A raise or bet named in the question has been made already, so its range is known. Any other
  // action, or none, is read as the answer still to come.
  const isPast = actions.includes('raise') || actions.includes('bet');
  return (isPast ? BY_RANGE.opponentRange! : BY_RANGE.reply!)(facts);
};

function ownClass({ preflopSummary }: HandRecord): string {
  // The hand must have its two cards recorded. Put together they make a combo such as AhKh, from
  // which the class is read.
  const { card1, card2 } = preflopSummary.cards!;
  return handClassOfCombo(card1 + card2);
}

/** "Is it a flip against QQ?", "What has 22 against AK?" */
function matchAsked({ holdings }: CoachQuestion, hand: HandRecord, equities: Equities): string | null {
  // Each holding is resolved on its own and kept apart, so that two of them can be set against
  // each other below.
  const classes = holdings.map(holding => classesAsked({ holdings: [holding] }, hand));
  const own = ownClass(hand);
  const others = classes.flat().filter(other => other !== own);
  if (others.length === 0) return null;
  const [ones, against] = classes;
  // Two named hands are compared with each other only if neither is his own. If he holds QJs and
  // asks about 22 against AK, that makes 22 against AKs and AKo, and then QJs against all three.
  const between = classes.length === 2 && !classes.flat().includes(own) ? ones! : [];
  return [
    ...between.flatMap(one => against!.map(other => matchWords(one, other, equities))),
    ...others.map(other => matchWords(own, other, equities)),
  ].join(' ');
}

/** The hands that the question names, or else the player's own. */
function classesAsked({ holdings }: Pick<CoachQuestion, 'holdings'>, hand: HandRecord): string[] {
  const own = ownClass(hand);
  // "A9" is the one that he holds.
  const isPair = own.length === 2;
  const named = holdings.flatMap(holding => {
    // With AKo, "suited" means AKs. A pair can't be suited, so it stays what it is.
    if (holding === SUITED || holding === OFFSUIT)
      return isPair ? own : own.slice(0, 2) + (holding === SUITED ? 's' : 'o');
    // With A9o in hand "A9" is A9o alone, but with KQs it is both A9s and A9o.
    return holding.length === 2 && own.startsWith(holding) ? own : classesOf(holding);
  });
  // A named holding that fits no class leaves an empty list and doesn't fall back to his own hand.
  // The caller relies on that to say that nobody has it before the flop.
  return holdings.length > 0 ? named : [own];
}

/** "AK" is two classes, and "a flush draw" none. */
function classesOf(holding: Holding): string[] {
  if (holding.includes(' ') || holding === 'nothing') return [];
  // Four characters are two exact cards, which are reduced to their class.
  if (holding.length === 4) return [handClassOfCombo(holding)];
  // "A9s" and "99" are classes already. Two different ranks stand for the suited and the offsuit
  // one.
  return holding.length === 3 || holding[0] === holding[1] ? [holding] : [`${holding}s`, `${holding}o`];
}
