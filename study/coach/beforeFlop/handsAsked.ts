import type { HandRecord } from '../../../handHistory/handRecord';
import { orderedCombo } from '../../../solver/hands';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { allInSpotAt } from '../../allIn/allInSpot';
import { unsolvedQuestion } from '../../openDecision';
import { refusalOf } from '../../refusals';
import { normalizePositionName } from '../../seatLabels';
import type { HandAnalysis } from '../../studyRecords';
import { type AnswerPart, answerParts, BEFORE_FLOP } from '../answerParts';
import { type AskedDecision, opponentIn } from '../decisionSpot';
import { askedDecisions, decisionsAsked } from '../decisionsAsked';
import { fromHisSeat } from '../opponent/fromHisSeat';
import { shownBy } from '../opponent/shownHand';
import { type CoachQuestion, type Condition, type Deed, SEATS_BEFORE } from '../question/coachQuestion';
import { asPocketPair, SHOWN } from '../question/holdings';
import { asLaterRange } from '../questionsInView';
import { endsOnFlop, supposedFlop } from '../supposedFlop';
import { type SupposedHand, supposedHand } from '../supposedHand';
import { isDepthOf, withoutPlayed, withSizesInBb } from '../toldOfHand';
import { ofPlayBeforeFlop } from './playedBeforeFlop';
import { verdictAtPrice } from './preflopPrice';
import { answerForStacks, type StackTried, stacksTried } from './preflopStacks';
import type { Equities } from './preflopWorth';

/** Questions and the hand that they are about. */
export type HandAsked = {
  questions: readonly CoachQuestion[];
  hand: HandRecord;
  analysis: HandAnalysis;
  focusIndex: number | null;
  /** What is other than in the hand that was played. Null for that one. */
  supposed: Omit<SupposedHand, 'hand'> | null;
  /** "Up to how many blinds is it a jam?" It is answered by what is right with these. Empty for any other question. */
  stacks: readonly StackTried[];
};

/** The hand that was played, and any other that a question supposes before the flop: "And with 20bb?" */
export function handsAsked(
  read: readonly CoachQuestion[],
  hand: HandRecord,
  analysis: HandAnalysis,
  focusIndex: number | null,
): HandAsked[] {
  const decisions = askedDecisions(hand, analysis);
  const inView = decisions[focusIndex ?? -1] ?? decisions.at(-1);
  const questions = read
    .map(question =>
      question.isDepthInMoney && question.depthBb !== null
        ? { ...question, isDepthInMoney: false, depthBb: question.depthBb / hand.header.bb }
        : question,
    )
    .map(question => ofPlayBeforeFlop(ofPair(ofSeatBefore(question, hand), hand), hand, decisions))
    .map(question => (inView ? asLaterRange(question, inView) : question))
    .map(question => (focusIndex === null && inView?.row.played !== '' ? ofWholeHand(question) : question));
  const asPlayed = { hand, analysis, focusIndex, supposed: null, stacks: [] };
  const asked = questions.map(asSmallRaise).flatMap(question => {
    const onFlop = supposedFlop(question, hand, decisions);
    if (onFlop) return ofOther({ ...question, card: null, flop: null }, onFlop, onFlop.bet);
    const [decision] = decisionsAsked(question, decisions, focusIndex);
    const isOfSmallRaise = decision?.street === 'preflop' && isSmallRaise(question, hand, decision);
    return [
      ...[question, ...(isOfSmallRaise ? [ifShoved(question)] : []), ...atOwnStack(question, hand)].map(one =>
        handOf(one, decision),
      ),
      ...hisAllIn(question, decision),
    ];
  });
  if (!asked.some(({ supposed, stacks }) => supposed || stacks.length > 0)) return [{ ...asPlayed, questions }];
  // "Has he sixes, or would he have moved in with them?" has one answer.
  const different = asked.filter(
    (one, place) => !one.supposed || asked.findIndex(other => JSON.stringify(other) === JSON.stringify(one)) === place,
  );
  // What the whole message was taken for is told once.
  return different.map((one, place) =>
    place === 0
      ? one
      : { ...one, questions: one.questions.map(question => ({ ...question, heard: null, isHedged: false })) },
  );

  function handOf(question: CoachQuestion, decision: AskedDecision | undefined): HandAsked {
    const stacks = question.isOfStacks && decision?.street === 'preflop' ? stacksTried(question, hand, decision) : [];
    if (stacks.length > 0) return { ...asPlayed, questions: [question], stacks };
    const his = decision?.street === 'preflop' && fromHisSeat(question, hand, decision);
    if (his) {
      // "Wouldn't he have reraised AQ?" With few chips that is an all-in.
      const isOfRaise = question.actions.join() === 'raise' && question.preflop?.raises !== 0;
      const ofHand = { subject: 'choice' as const, actions: isOfRaise ? (['all-in', 'fold'] as const).slice() : [] };
      const ofRange = { subject: 'preflopRange' as const };
      const about = question.holdings.length > 0 ? ofHand : ofRange;
      const asked = { ...question, ...about, isAboutOpponent: false, follows: null };
      return ofOther({ ...asked, holdings: question.holdings.map(asPocketPair), figures: [] }, his);
    }
    const other = decision?.street === 'preflop' && supposedHand(withoutTold(question, decision), hand, decision);
    if (!other) return { ...asPlayed, questions: [question] };
    // "If he shoves over my 4-bet, am I stuck?"
    const subject = question.subject === 'commitment' ? 'choice' : question.subject;
    return ofOther({ ...question, subject }, other);
  }

  /** "Why does he just call with 55? I'd jam that." With few chips it can be told what an all-in is worth from his seat. */
  function hisAllIn(question: CoachQuestion, decision: AskedDecision | undefined): HandAsked[] {
    const { subject, condition, isAboutOpponent } = question;
    const isOfHisPlay = isAboutOpponent && !condition && (subject === 'hisReason' || subject === 'hisVerdict');
    if (
      !isOfHisPlay ||
      hand.info.effStack > MOST_JAMMED_BB ||
      decision?.street !== 'preflop' ||
      !(question.streets.includes('preflop') || question.actions.includes('all-in'))
    )
      return [];
    const shown = shownBy(opponentIn(decision.input), hand)?.cards;
    const holdings = question.holdings.flatMap(one =>
      one !== SHOWN ? one : shown ? orderedCombo(shown.card1 + shown.card2) : [],
    );
    const asked: CoachQuestion = {
      ...question,
      subject: 'choice',
      holdings: holdings.slice(0, 1),
      actions: ['all-in'],
    };
    const his = holdings.length > 0 && fromHisSeat(asked, hand, decision);
    return his ? [ofOther({ ...asked, isAboutOpponent: false, follows: null, figures: [] }, his)] : [];
  }

  function ofOther(question: CoachQuestion, other: SupposedHand, bet: Condition | null = null): HandAsked {
    return {
      questions: [
        {
          ...question,
          streets: [],
          // "What calls my shove? And with 25bb?"
          condition: isOwnJam(question) ? question.condition : bet,
          preflop: null,
          seat: null,
          depthBb: null,
          isPast: false,
          follows: null,
          figures: [],
          // It pointed at a decision of the hand that was played.
          chancesAt: null,
        },
      ],
      hand: other.hand,
      analysis: unsolvedQuestion(other.hand, refusalOf(endsOnFlop(other.hand) ? 'other_flop' : 'open_preflop')),
      focusIndex: null,
      supposed: other,
      stacks: [],
    };
  }

  /** "He raised to 2.5bb and I have 100bb. Call?" tells the hand that was played. */
  function withoutTold(question: CoachQuestion, decision: AskedDecision): CoachQuestion {
    const { condition } = withoutPlayed(withSizesInBb(question, hand, decision), hand, decision);
    const isDepth = isDepthOf(question, hand, decision);
    return { ...question, condition: condition && question.condition, depthBb: isDepth ? null : question.depthBb };
  }
}

/** With more nobody thinks of going all-in over a raise. */
const MOST_JAMMED_BB = 40;

/** "Is A7 still a raise two places earlier?" Nobody sits before the first to act. */
function ofSeatBefore(question: CoachQuestion, { playerChips, info }: HandRecord): CoachQuestion {
  const { preflop } = question;
  if (!preflop?.seat?.startsWith(SEATS_BEFORE)) return question;
  const players = playerChips.length;
  const turn = (info.heroSeatIndex - 2 + players) % players;
  const earlier = Math.max(0, turn - Number(preflop.seat.slice(SEATS_BEFORE.length)));
  const seat = normalizePositionName(playerChips[(earlier + 2) % players]!.pos);
  return { ...question, heard: null, isHedged: false, seat, preflop: { ...preflop, seat } };
}

/** "If he jams 55 pre, do I call?" Nobody has so much, so it is what he holds. */
function ofPair(question: CoachQuestion, { info }: HandRecord): CoachQuestion {
  const { condition } = question;
  const size = condition?.action === 'all-in' ? condition.size : null;
  const isPair = size && 'bb' in size && size.unit === 'open' && size.bb % 11 === 0 && size.bb > 1.5 * info.effStack;
  return isPair ? { ...question, heard: null, condition: { ...condition!, size: null } } : question;
}

/** "With 10 blinds instead of 14, how many more hands can I push?" compares them with those at the stack that he has. */
function atOwnStack(question: CoachQuestion, { info }: HandRecord): CoachQuestion[] {
  const { subject, depthBb, figures } = question;
  const isOfBoth = depthBb !== null && depthBb !== info.effStack && figures.includes(`${info.effStack}`);
  return subject === 'preflopRange' && isOfBoth ? [{ ...question, depthBb: null }] : [];
}

const isOwnJam = ({ condition }: CoachQuestion) => condition?.by === 'player' && condition.action === 'all-in';

/** "So I lost, but played it fine?" Who looks at no decision, and has spoken of none, asks about all of them. */
function ofWholeHand(question: CoachQuestion): CoachQuestion {
  const { subject, streets, actions, holdings, follows, condition, card } = question;
  const isJudged = subject === 'verdict' || subject === 'mistakes';
  const isOpen = streets.length + actions.length + holdings.length === 0 && !follows && !condition && !card;
  return isJudged && isOpen
    ? { ...question, subject: 'mistakes', streets: ['preflop', 'flop', 'turn', 'river'] }
    : question;
}

/** "Can't I just min-raise?" With so few chips that depends on what follows when somebody goes all-in over it. */
function isSmallRaise(
  { subject, actions, condition, size }: CoachQuestion,
  hand: HandRecord,
  { actionIndex }: AskedDecision,
) {
  const isOfPlay = subject === 'choice' || subject === 'comparison' || subject === 'sizing';
  if (!isOfPlay || condition || !actions.includes('raise') || !(size || actions.includes('all-in'))) return false;
  const spot = allInSpotAt(hand, actionIndex);
  return spot?.play === 'all-in' && spot.isOnlyChoice && spot.versus === null;
}

/** "Raise small and fold to a reraise, is that an option?" With few chips that is one question: whether to raise small at all. */
function asSmallRaise(question: CoachQuestion): CoachQuestion {
  const { subject, actions, size, condition, isAboutOpponent } = question;
  const isReraise = condition?.by === 'opponent' && condition.action === 'raise' && !condition.size;
  const isBoth = actions.includes('raise') && actions.includes('fold') && size !== null && !isAboutOpponent;
  return (subject === 'options' || subject === 'choice') && isBoth && isReraise
    ? { ...question, subject: 'choice', actions: ['raise', 'all-in'], condition: null, preflop: null }
    : question;
}

const ifShoved = (question: CoachQuestion): CoachQuestion => {
  const deed = { raise: null, size: null, street: null, isInstead: false };
  const after: Deed = { ...deed, action: 'raise', size: question.size };
  const condition: Condition = { ...deed, action: 'all-in', by: 'opponent', seat: null, after, isTold: false };
  return { ...question, subject: 'choice', actions: [], size: null, condition };
};

/** What is said about one of these hands. */
export function partsAbout(
  { questions, hand, analysis, focusIndex, supposed, stacks }: HandAsked,
  allIns: readonly (AllInAnswer | null)[],
  equities: Equities | null,
  atStacks: readonly (AllInAnswer | null)[] = [],
): AnswerPart[] {
  if (stacks.length > 0)
    return [{ heading: BEFORE_FLOP, text: answerForStacks(stacks, questions[0]!, hand, atStacks) }];
  const parts = answerParts(questions, hand, analysis, focusIndex, allIns, equities);
  if (!supposed) return parts;
  const { words, note } = supposed;
  return parts.map(part => {
    const heading = part.heading && `**${words}**`;
    if (!('text' in part) || !note || !/\bthe charts\b/i.test(part.text)) return { ...part, heading };
    // What is right at a usual size needn't be here.
    const verdict = verdictAtPrice(questions[0]!, hand);
    return { heading, text: `${verdict}${part.text.replace(VERDICT, '')} ${note}` };
  });
}
const VERDICT = /^\*\*[^*]+\.\*\* /;
