import { roundTo } from '../../figures/rounding';
import type { HandRecord } from '../../handHistory/handRecord';
import { seatName } from '../../handHistory/positions';
import type { ActionKind } from '../../poker/actionCodes';
import type { ChartSeat } from '../../poker/preflopCharts';
import { type ClassWeights, writeRange } from '../../poker/rangeText';
import { handClassOfCombo } from '../../poker/startingHands';
import { capitalized } from '../../words/forms';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { allInHeadline, allInRanges, allInSentence, raiserRanges } from '../allIn/allInWords';
import { pastWords } from '../playWords';
import { neededEquity } from '../potOdds';
import { isAllInQuestion, type PreflopAdvice, preflopAdvice } from '../preflop/advice';
import {
  type PlayedChart,
  type PreflopPlay,
  playedChartAt,
  playedChartOf,
  preflopMix,
  whyUncharted,
} from '../preflop/chartAtTable';
import { chartsKnow, OTHER_GAME } from '../preflop/chartLimits';
import { rangeOfLine, shareOfDeals } from '../preflop/chartReading';
import { depthBbOf, preflopTable, raisersBefore, raisesBefore } from '../preflop/table';
import { theSeat } from '../seatLabels';
import { type AskedDecision, opponentIn } from './decisionSpot';
import type { Holding } from './holdings';
import type { CoachQuestion } from './readQuestions';
import type { Subject } from './subjects';

type Facts = { hand: HandRecord; decision: AskedDecision; charts: PlayedChart; question: CoachQuestion };
type Answer = (facts: Facts) => string;

/** The answer to a question about a decision before the flop: from the charts, or from what an all-in is worth. */
export function preflopAnswer(
  question: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
  allIn: AllInAnswer | null | undefined,
): string {
  if (question.condition?.by === 'opponent') {
    return 'Before the flop there are only charts, and none for a play that the hand did not have.';
  }
  const { holdings, seat } = question;
  if (holdings.length > 0 && holdings.flatMap(classesOf).length === 0)
    return `Before the flop nobody has ${holdings[0]}.`;
  const stackBb = depthBbOf(preflopTable(hand, decision.actionIndex), hand.info.heroSeatIndex);
  const table = { players: hand.playerChips.length, stackBb };
  const opening =
    question.subject === 'preflopRange' && seat && chartsKnow({ family: 'rfi', ...table }) ? openingFrom(seat) : null;
  if (opening) return opening;
  const charts = playedChartAt(hand, decision.actionIndex);
  if (question.subject === 'preflopRange' && seat && seat !== (charts ?? allIn)?.seat) return OTHER_GAME;
  const asked = classesAsked(question, hand);
  if (isAllInQuestion(allIn, charts, asked[0]!)) return allInReply(question, asked, allIn);
  if (!charts) {
    const advices = asked.flatMap(handClass => preflopAdvice(hand, decision.actionIndex, null, handClass) ?? []);
    if (advices.length > 0) return advices.map(inAnswer).join('\n\n');
    return [whyUncharted(hand, decision.actionIndex), neededEquity(decision.input.potOdds)].filter(Boolean).join(' ');
  }
  const answer = ANSWERS[question.subject];
  if (!answer) return NO_ANSWER;
  return [answer({ hand, decision, charts, question }), charts.note].filter(Boolean).join('\n\n');
}

const OWN_RANGE: readonly Subject[] = ['preflopRange', 'bettingRange', 'defence'];
const OPPONENT_RANGE: readonly Subject[] = ['opponentRange', 'replyHands', 'rangeAdvantage', 'rangeDuel'];

const inAnswer = ({ headline, sentence }: Pick<PreflopAdvice, 'headline' | 'sentence'>) =>
  `**${headline}.** ${sentence}`;

/** An all-in of his own has its worth in the sentence, and needs no headline. */
function allInReply({ subject }: CoachQuestion, asked: readonly string[], allIn: AllInAnswer): string {
  if (OPPONENT_RANGE.includes(subject)) return raiserRanges(allIn);
  const ranges = OWN_RANGE.includes(subject) && allInRanges(allIn);
  const answerFor = (handClass: string) => {
    const sentence = allInSentence(allIn, handClass);
    return allIn.play === 'call' ? inAnswer({ headline: allInHeadline(allIn, handClass), sentence }) : sentence;
  };
  return ranges || asked.map(answerFor).join('\n\n');
}

/** What the charts open from a seat, whoever sits there in this hand. */
function openingFrom(seat: string): string | null {
  const chart = { scenario: 'RFI', seat: CHART_NAMES[seat] ?? (seat as ChartSeat), versus: null } as const;
  const weights = rangeOfLine(chart);
  return (
    weights &&
    `From ${theSeat(seat)} the charts open **${percentOfDeals(weights)}%** of all hands: ${writeRange(weights)}.`
  );
}
/** The charts know the seats of a table of six alone. */
const CHART_NAMES: Partial<Record<string, ChartSeat>> = { 'UTG+1': 'MP', 'UTG+2': 'MP', LJ: 'UTG', HJ: 'MP' };

const NO_ANSWER =
  "Before the flop there are only charts. They tell which hands are played and how, and don't know what you ask.";

const hands: Answer = ({ charts }) =>
  charts.plays
    .map(
      ({ play, weights }) =>
        `${place(charts)} the charts ${play} **${percentOfDeals(weights)}%** of all hands: ${writeRange(weights) || 'none of them most of the time'}.`,
    )
    .join('\n\n');

const mostPlayed: Answer = facts =>
  forEachClass(facts, (handClass, mix) => {
    const [first, second] = mix as [(typeof mix)[number], (typeof mix)[number]?];
    const isEven = second && first.percent - second.percent <= 10;
    const verdict = isEven ? `${first.play} or ${second.play}` : first.play;
    return `**${capitalized(verdict)}.** With ${handClass} ${inWords(facts, mix)}`;
  });

const ANSWERS: Partial<Record<Subject, Answer>> = {
  choice: mostPlayed,
  comparison: mostPlayed,
  callWorth: mostPlayed,

  frequency: facts =>
    forEachClass(facts, (handClass, mix) => {
      const asked = facts.question.actions.map(type => {
        const share = mix.reduce((sum, { play, percent }) => sum + (TYPES[play] === typeOf(type) ? percent : 0), 0);
        return `With ${handClass} the charts ${type === 'bet' ? 'raise' : type} **${share}%** of the time.`;
      });
      return [...asked, `With ${handClass} ${inWords(facts, mix)}`].slice(0, Math.max(1, asked.length)).join(' ');
    }),

  options: facts =>
    forEachClass(facts, (handClass, mix) =>
      [
        `| With ${handClass} | How often |`,
        '|---|---|',
        ...mix.map(({ play, percent }) => `| ${capitalized(play)} | ${percent}% |`),
      ].join('\n'),
    ),

  review: facts => {
    const { decision, charts, question } = facts;
    const played = decision.row.played ? `You ${pastWords(decision.row.played)}. ` : '';
    const own = forEachClass(
      { ...facts, question: { ...question, holdings: [] } },
      (handClass, mix) => `With ${handClass} ${inWords(facts, mix)}`,
    );
    const shares = charts.plays.map(({ play, weights }) => `${play} ${percentOfDeals(weights)}%`);
    return `${played}${own} Of all hands they ${shares.join(' and ')}.`;
  },

  preflopRange: hands,
  bettingRange: hands,

  defence: ({ charts }) => {
    if (charts.versus === null) return 'Nobody has raised yet, so there is nothing to defend against.';
    const shares = charts.plays.map(({ play, weights }) => `${play} ${percentOfDeals(weights)}%`);
    const all = charts.plays.reduce((sum, { weights }) => sum + shareOfDeals(weights), 0);
    return `${place(charts)} the charts go on with **${roundTo(all * 100, 1)}%** of all hands: ${shares.join(', ')}.`;
  },

  opponentRange: facts => {
    const other = lastRaise(facts);
    if (!other) return 'Nobody has raised yet, so whoever sits behind you can still hold everything.';
    const asked = facts.question.holdings.flatMap(classesOf);
    if (asked.length > 0) {
      const shares = asked.map(handClass => `${handClass} ${Math.round((other.weights[handClass] ?? 0) * 100)}%`);
      return `${other.seat} ${other.verb} ${shares.join(' and ')} of the time by the charts.`;
    }
    return `${other.seat} ${other.verb} **${percentOfDeals(other.weights)}%** of all hands by the charts: ${writeRange(other.weights)}.`;
  },

  rangeAdvantage: facts => {
    const { charts } = facts;
    const own = roundTo(charts.plays.reduce((sum, { weights }) => sum + shareOfDeals(weights), 0) * 100, 1);
    const other = lastRaise(facts);
    if (!other)
      return `You are the first to come in, with ${own}% of all hands by the charts. Whose range is ahead shows against the one who answers.`;
    return `${other.seat} ${other.verb} ${percentOfDeals(other.weights)}% of all hands by the charts, and you go on with ${own}%. The fewer hands somebody plays, the stronger they are: ${own < percentOfDeals(other.weights) ? 'that is you' : `that is ${other.seat}`}.`;
  },

  reply: ({ hand, decision, charts }) => {
    const opponent = opponentIn(decision.input);
    const player = hand.playerChips.findIndex(({ pos }) => seatName(pos) === opponent);
    const hero = hand.info.heroSeatIndex;
    const answers = playedChartOf(hand, [...raisersBefore(hand, decision.actionIndex), hero], player);
    if (!answers) return `There is no chart for what ${opponent} answers to a raise of yours.`;
    const shares = answers.plays.map(({ play, weights }) => `${play} ${percentOfDeals(weights)}%`);
    return `Against a raise from ${theSeat(charts.seat)}, the charts ${shares.join(' and ')} of all hands from ${theSeat(opponent)}, and fold the rest.`;
  },
};
ANSWERS.rangeDuel = ANSWERS.rangeAdvantage;
/** "Which hands does he 3-bet?" asks for what he came with, "Which hands does he call?" for what is still to come. */
ANSWERS.replyHands = facts => {
  const { actions } = facts.question;
  const isPast = actions.includes('raise') || actions.includes('bet');
  return (isPast ? ANSWERS.opponentRange! : ANSWERS.reply!)(facts);
};

const TYPES: Partial<Record<string, ActionKind>> = {
  raise: 'raise',
  '3-bet': 'raise',
  '4-bet': 'raise',
  '5-bet': 'raise',
  call: 'call',
  fold: 'fold',
};
const typeOf = (type: ActionKind): ActionKind => (type === 'bet' || type === 'all-in' ? 'raise' : type);

const percentOfDeals = (range: ClassWeights) => roundTo(shareOfDeals(range) * 100, 1);

/** "From the BB against the CO" */
const place = ({ seat, versus }: PlayedChart) =>
  `From ${theSeat(seat)}${versus === null ? '' : ` against ${theSeat(versus)}`}`;

const inWords = ({ charts }: Facts, mix: ReturnType<typeof preflopMix>) =>
  `the charts ${mix.map(({ play, percent }) => `${play} ${percent}%`).join(', ')} of the time ${place(charts).replace('From', 'from')}.`;

const forEachClass = (
  { hand, charts, question }: Facts,
  write: (handClass: string, mix: ReturnType<typeof preflopMix>) => string,
) =>
  classesAsked(question, hand)
    .map(handClass => write(handClass, preflopMix(charts, handClass)))
    .join('\n\n');

/** The hands that the question names, or else the player's own. */
function classesAsked({ holdings }: CoachQuestion, { preflopSummary }: HandRecord): string[] {
  const { card1, card2 } = preflopSummary.cards!;
  return holdings.length > 0 ? holdings.flatMap(classesOf) : [handClassOfCombo(card1 + card2)];
}

/** "AK" is two classes, and "a flush draw" none. */
function classesOf(holding: Holding): string[] {
  if (holding.includes(' ') || holding === 'nothing') return [];
  if (holding.length === 4) return [handClassOfCombo(holding)];
  return holding.length === 3 || holding[0] === holding[1] ? [holding] : [`${holding}s`, `${holding}o`];
}

const VERBS: Partial<Record<PreflopPlay, string>> = { raise: 'opens', '3-bet': '3-bets', '4-bet': '4-bets' };

/** The hands with which the last raiser has raised. */
function lastRaise({ hand, decision }: Facts) {
  const last = raisesBefore(hand, decision.actionIndex).at(-1);
  const charts = last && playedChartAt(hand, last.index);
  const raise = charts?.plays.find(({ play }) => VERBS[play]);
  return charts && raise ? { seat: charts.seat, verb: VERBS[raise.play]!, weights: raise.weights } : null;
}
