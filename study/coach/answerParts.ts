import { sumOf } from '../../figures/sums';
import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../poker/actionCodes';
import { allOf, capitalized } from '../../words/forms';
import type { AllInAnswer } from '../allIn/allInAnswer';
import { inBb } from '../commentRules';
import { hasResult, resultOf } from '../headline';
import { preflopAdvice } from '../preflop/advice';
import { whyUnchartedAt } from '../preflop/chartAtTable';
import { normalizePositionName } from '../seatLabels';
import type { HandAnalysis } from '../studyRecords';
import type { SolveQuestion } from './answers';
import { antesWords } from './beforeFlop/antes';
import { callNearPrizes } from './beforeFlop/callNearPrizes';
import { deepJamAsked } from './beforeFlop/deepJam';
import { foldsToOwnRaise } from './beforeFlop/foldedTooOften';
import { againstOtherRaiser } from './beforeFlop/otherRaiser';
import { preflopAnswer } from './beforeFlop/preflopAnswers';
import type { Equities } from './beforeFlop/preflopWorth';
import { ownSeatMeant, seatOutside } from './beforeFlop/seatOutside';
import { higherFlushWords, uncountedWords } from './cards/bestFive';
import { answerByBoard } from './cards/boardAlone';
import { boardAnswer } from './cards/boardAnswers';
import { oneOfRank } from './cards/flopChances';
import { drawChance } from './cards/outs';
import { chipsAfterCall } from './chipsAfter';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { askedDecisions, BEFORE, decisionsAsked, isLesson, isOfLyingCard, isWholeHand } from './decisionsAsked';
import { endedBefore } from './endedBefore';
import { withExamples } from './examples';
import { widthNeeded } from './namedShare';
import { afterOwnCall, callsInARow, callToFold, isOfLaterFold, LATER_FOLD } from './nextStreet/callsInARow';
import { ofInvitedBet } from './nextStreet/invitedBet';
import type { NextStreetAsked } from './nextStreet/nextStreetAsked';
import { planAsked } from './nextStreet/planAsked';
import {
  againstShown,
  equityByOuts,
  isOfHiddenHand,
  luckWords,
  matchWords,
  NOT_SHOWN,
  outcomeOf,
  shownBy,
} from './opponent/shownHand';
import { afterOwnBet, overOwnBet } from './ownBet';
import { sunkWords } from './paidBefore';
import { lineWords, MOST_WON, ofEachStreet, ofMoreWon } from './playedLine';
import { isBetweenTwo, leastDefence, PRICE_ANSWERS, priceForAnybody, stacksWords } from './priceAnswers';
import { isCardNamed, type NamedCard } from './question/cardNamed';
import type { AskedSubject, CoachQuestion, Condition } from './question/coachQuestion';
import { OPPONENT, PLAYER } from './question/coachQuestion';
import { type Holding, isHolding, isKind, startingKindOf } from './question/holdings';
import { STREET_WORDS } from './question/questionInWords';
import { type HandMatter, isOfFault } from './question/talk';
import { MISTAKES_OF_ALL } from './question/wording/reading';
import { questionsInView } from './questionsInView';
import { lostByRaise, resultInstead } from './resultInstead';
import { chipSource } from './source/chipSource';
import { preflopSource } from './source/preflopSource';
import { talkAnswer } from './talkAnswers';
import { atNamedPlay, atOtherStacks, atRealBet, isDepthOf, withoutPlayed, withSizesInBb } from './toldOfHand';
import { depthWords, unsolvedAnswer, unsolvedMistakes } from './unsolved/unsolvedAnswers';
import {
  cheaperWords,
  dearestWords,
  faultWords,
  givenUpWords,
  isMisstep,
  isMixedIn,
  mistakesIn,
  streetWords,
  verdictOn,
} from './verdicts';
import { foldsForAllIn, priceOfCaller } from './whenCalled';

/** A piece of the coach's reply. `heading` names the decision; what only a solve can answer comes without a text. */
export type AnswerPart = { heading: string } & (
  | { text: string }
  | { question: SolveQuestion; decision: SolvedDecision }
  /** What is played on the next street, which is still to be solved. */
  | Omit<NextStreetPart, 'heading'>
);
/** What is told of one decision. */
type Told = { text: string } | { question: SolveQuestion; decision: SolvedDecision };
/** What only the solve of the next street can answer. */
type NextStreetPart = { heading: string; nextStreet: NextStreetAsked; decision: SolvedDecision };
export type SolvedDecision = AskedDecision & { ref: NonNullable<AskedDecision['ref']> };

/** "Bad luck or bad play?" is told by the grades of a hand that is over. */
const hasGrades = (decisions: readonly AskedDecision[]) =>
  decisions.some(({ row }) => row.graded && row.label) && decisions.at(-1)!.row.played !== '';

const NOT_UNDERSTOOD = "That isn't about this hand, or I don't understand it.";
const KNOWN = 'I know only the cards, stacks and bets of this hand, and an opponent who plays as well as the solver.';
const PRIZES = "Prize money isn't counted. Near it a bust costs more than the chips say, so fold what is close.";
const UNKNOWN_CONDITION = `${KNOWN} So I can't answer that.`;
const WRONG_BEFORE = '**Before the flop you went wrong.**';
const OTHER_CARD = 'I can tell how to play after another card only when it lies there.';
const LEFT_SOLVE = 'The hand had left the lines that the solve knows by then, so I have no figures for this decision.';

/** Everything that a reply says, in order. Questions about several decisions get the figures of each. */
export function answerParts(
  read: readonly CoachQuestion[],
  hand: HandRecord,
  analysis: HandAnalysis,
  focusIndex: number | null,
  allIns: readonly (AllInAnswer | null)[] = [],
  equities: Equities | null = null,
): AnswerPart[] {
  const decisions = askedDecisions(hand, analysis);
  const inView = decisions[focusIndex ?? -1] ?? decisions.at(-1);
  const questions = inView
    ? read
        .map(question =>
          isOfFault(question) && !hasGrades(decisions) ? { ...question, ...MISTAKES_OF_ALL, talk: null } : question,
        )
        .flatMap(question => callToFold(question, decisions))
        .flatMap(question => questionsInView(question, hand, inView))
        .flatMap(question => ofInvitedBet(question, decisions, inView))
        .map(question => afterOwnCall(question, inView))
        .flatMap(callsInARow)
        .map(question => ofEachStreet(question, decisions))
        .flatMap(question => {
          const ofMore = ofMoreWon(question, decisions);
          return ofMore && question.talk && mistakeBefore(question) ? [ofMore, question] : [ofMore ?? question];
        })
        .map(question => atNamedPlay(question, hand, decisions))
    : read;
  const plans = questions.map(nextStreetPart);
  const parts = questions.flatMap((question, place) => {
    const plan = plans[place];
    const isOfStreet = !plan || question.condition?.after?.street === 'river';
    const betweenTwo = decisions.filter(one => isBetweenTwo(hand, one));
    const ended = inView && isOfStreet && endedBefore(question, betweenTwo, inView);
    if (ended) return [{ heading: '', text: ended }];
    if (plan) return [plan];
    if (isOfHiddenHand(question)) return [{ heading: '', text: NOT_SHOWN }];
    // Before the flop the charts tell of both hands, but who went all-in there asks what came after it.
    const isAfterFlop = [...decisions.map(({ street }) => street), ...question.streets].some(one => one !== 'preflop');
    const match = (isAfterFlop || question.subject === 'nextCards') && againstShown(question, hand);
    // All streets are told at once.
    const isMatchTold = questions.slice(0, place).some(one => againstShown(one, hand));
    if (match) return isMatchTold && question.subject === 'equity' ? [] : [{ heading: '', text: match }];
    const asked = withPreflopLesson(question, decisionsAsked(question, decisions, focusIndex)).filter(
      ({ street }) => street !== 'preflop' || !isOfMadeHands(question),
    );
    if (isToldByReason(question, questions[place + 1], asked)) return [];
    const ofLine = lineTold(question, asked);
    if (ofLine) return [{ heading: '', text: ofLine }];
    const missing =
      isWholeHand(question) || isLesson(question)
        ? []
        : question.streets.filter(street => !decisions.some(decision => decision.street === street));
    return [
      ...asked.flatMap(decision => [
        ...thisTime(question, decision),
        ...handNow(question, decision),
        ...[
          question,
          ...foldsBeside(question, decision),
          ...bluffsBeside(question, decision),
          ...afterCheck(question, decision),
          ...reasonBeside(question, decision),
          ...ofOwnPlay(question, decision),
        ].map(
          (one): AnswerPart => ({
            heading:
              question.talk || isOfAnyHand(question)
                ? ''
                : isElsewhere(one, decision, hand)
                  ? BEFORE_FLOP
                  : headingOf(decision),
            ...answerAbout(one, decision),
          }),
        ),
      ]),
      ...(asked.length === 0 || !TOLD_BEFORE.includes(question.explained ?? question.subject)
        ? missing.flatMap(
            street =>
              toCome(street, question) ??
              ofCards(street, question) ??
              (isMatchTold ? [] : withoutDecision(street, decisions.at(-1), question)),
          )
        : []),
    ];
  });
  if (parts.length === 0)
    return [{ heading: '', text: inView ? withExamplesAt(inView, NOT_UNDERSTOOD) : NOT_UNDERSTOOD }];
  // "Should I call? Or raise?" has one answer.
  const told = parts.filter((part, i) => !parts.slice(0, i).some(other => isSame(part, other)));
  const heard = questions.find(question => question.heard)?.heard;
  // Against the hand that he showed, it makes no difference how well he plays.
  const isHedged = read.some(one => one.isHedged) && !questions.every(question => againstShown(question, hand));
  return [
    ...(isHedged ? [{ heading: '', text: KNOWN }] : []),
    ...(heard ? [{ heading: '', text: `I take it that you ask ${heard}.` }] : []),
    ...(read.some(isOfLaterFold) ? [{ heading: '', text: LATER_FOLD }] : []),
    ...told.map((part, i) => (part.heading === told[i - 1]?.heading ? { ...part, heading: '' } : part)),
    ...(inView && questions.some((question, place) => !plans[place] && isOfLaterBet(question, inView))
      ? [{ heading: '', text: LATER_PRICE }]
      : []),
  ];

  /** "Would I have lost less if I had folded?" What this one hand would have brought stands before what a play wins on average. */
  function thisTime(question: CoachQuestion, decision: AskedDecision): AnswerPart[] {
    const isOver = decisions.at(-1)?.row.played !== '';
    const text = isOver && question.isOfResult && resultInstead(question, hand, decision);
    return text ? [{ heading: headingOf(decision), text }] : [];
  }

  /** "So my four is worth nothing now?" "Which hearts beat me?" The cards alone tell that, whoever has which hand. */
  function handNow({ subject, holdings, actions, isAboutOpponent, condition }: CoachQuestion, decision: AskedDecision) {
    const isOfHand = OF_HAND_NOW.includes(subject) && !isAboutOpponent && !condition && actions.length === 0;
    const { board } = decision.input;
    if (!isOfHand || board.length < 4 || !holdings.every(isKind)) return [];
    const { card1, card2 } = hand.preflopSummary.cards!;
    const higher = subject === 'standing' && higherFlushWords(card1 + card2, board);
    const text = [uncountedWords(card1 + card2, board), higher].filter(Boolean).join(' ');
    return text ? [{ heading: headingOf(decision), text }] : [];
  }

  /** "If I call and the turn is a brick, do I give up?" */
  function nextStreetPart(question: CoachQuestion): NextStreetPart | null {
    const { asked, decision } = planAsked(question, decisions, inView, hand) ?? {};
    if (!decision?.ref || !isDepthOf(question, hand, decision) || question.folded.length > 0) return null;
    return seatOutside(question, hand, decision)
      ? null
      : { heading: headingOf(decision), nextStreet: asked!, decision: { ...decision, ref: decision.ref } };
  }

  function ofCards(street: BettingStreet, question: CoachQuestion): AnswerPart | null {
    const text = answerByBoard(street, question, hand);
    return text ? { heading: '', text } : null;
  }

  /** "He calls, the turn is a blank. Fire again?" */
  function toCome(street: BettingStreet, question: CoachQuestion): AnswerPart | null {
    const last = decisions.at(-1);
    const isNext = last && last.row.played === '' && BEFORE[street] === last.street && !question.isAboutOpponent;
    if (!isNext) return null;
    const byCards = question.card && !last.ref && boardAnswer({ ...question, subject: 'nextCards' }, hand, last);
    const answer = byCards ? { text: byCards } : ifItComes(last, question);
    return answer && { heading: headingOf(last), ...answer };
  }

  /** "Should I call, and why?" The reason tells the play, too. */
  function isToldByReason(question: CoachQuestion, next: CoachQuestion | undefined, asked: readonly AskedDecision[]) {
    if (question.subject !== 'choice' || next?.subject !== 'comparison') return false;
    const isAlike = (key: 'holdings' | 'actions' | 'condition' | 'preflop') =>
      JSON.stringify(question[key]) === JSON.stringify(next[key]);
    return (
      isAlike('holdings') &&
      isAlike('condition') &&
      (next.actions.length === 0 || (isAlike('actions') && isAlike('preflop'))) &&
      decisionsAsked(next, decisions, focusIndex).every((decision, place) => decision === asked[place])
    );
  }

  function withExamplesAt(decision: AskedDecision, reason: string) {
    return withExamples(reason, decision, decision.street === 'preflop' && !whyUnchartedAt(hand, decision.actionIndex));
  }

  /** Null where it takes grades, and there are none, or where the hand goes on. */
  function ofWholeHand(matter: HandMatter, decision: AskedDecision, question: CoachQuestion): string | null {
    const { input } = decision;
    if (matter === 'result') return handResult();
    if (matter === 'putIn') return sunkWords(decision);
    if (matter === 'cards') return cardsTold(hand);
    if (matter === 'antes') {
      const opening = decisions.findLast(({ street }) => street === 'preflop');
      const changed = opening && antesWords(hand, opening, allIns[opening.snapshotIndex] ?? null);
      return changed ?? talkAnswer({ terms: [{ word: 'antes' }] });
    }
    if (matter === 'dearest') {
      // "Which street was my worst?" What waits can't be.
      const told = dearestWords(decisions.filter(({ row }) => row.played !== ''));
      return told && [told, mistakeBefore(question)].filter(Boolean).join('\n\n');
    }
    if (decisions.at(-1)?.row.played === '') return null;
    const shown = shownBy(opponentIn(input), hand);
    if (matter === 'luck') return luckWords(hand, shown);
    if (matter === 'fault') {
      const before = mistakeBefore(question);
      const fault = faultWords(decisions, before !== null, outcomeOf(hand, shown));
      return fault && [fault, before, shown && matchWords(hand, shown)].filter(Boolean).join('\n\n');
    }
    if (matter === 'street') return streetWords(decisions, question.actions);
    if (matter === 'winMore') return hasGrades(decisions) ? (mistakeBefore(question) ?? MOST_WON) : null;
    if (matter === 'givenUp') {
      const told = givenUpWords(decisions);
      return told && `${told} ${resultOf(hand)}`;
    }
    const raised = lostByRaise(hand, decisions.at(-1)!);
    const told = raised
      ? [raised, cheaperWords(decisions, decisions.at(-1)!.row.label ? 'On average' : 'Before that')]
          .filter(Boolean)
          .join(' ')
      : cheaperWords(decisions);
    // "Lost 67bb with KJ, where should I have got off?" What the charts fold was the cheapest way out.
    return told && [foldedBefore(question), told, shown && matchWords(hand, shown)].filter(Boolean).join('\n\n');
  }

  /** "How much did I lose in this hand?" */
  function handResult(): string {
    if (decisions.at(-1)?.row.played === '') return "This hand isn't over yet.";
    const lostBb = sumOf(decisions, ({ row }) => (row.label === 'correct' ? 0 : (row.evLossBb ?? 0)));
    const result = hasResult(hand) ? resultOf(hand) : "You didn't say who won.";
    return lostBb > 0 ? `${result} Your mistakes gave up **${inBb(lostBb)}**.` : result;
  }

  /** "Did I play it well?" Several plays are judged in one go. */
  function lineTold(question: CoachQuestion, asked: readonly AskedDecision[]): string | null {
    const played = asked.filter(({ street, row }) => street !== 'preflop' && row.played !== '');
    if (question.subject !== 'verdict' || question.size || question.holdings.length > 0 || played.length < 2)
      return null;
    const told = lineWords(played);
    const before = isWholeHand(question) && verdictBefore(question);
    return told && [told, before].filter(Boolean).join('\n\n');
  }

  /** Where nothing was wrong later, the mistake before the flop has the lesson. */
  function withPreflopLesson(question: CoachQuestion, asked: AskedDecision[]): AskedDecision[] {
    const isOfMistake = asked.some(({ row }) => row.played === '' || isMisstep(row));
    const opening = decisions.findLast(({ street }) => street === 'preflop');
    return question.subject === 'lesson' && !isOfMistake && opening && mistakeBefore(question) ? [opening] : asked;
  }

  /** What the charts would never have played has no grade, but belongs to what was wrong. */
  function mistakeBefore(question: CoachQuestion): string | null {
    const verdict = verdictBefore(question);
    return verdict?.startsWith(WRONG_BEFORE) ? verdict : null;
  }

  function verdictBefore(question: CoachQuestion): string | null {
    const opening = decisions.findLast(({ street, row }) => street === 'preflop' && row.played !== '');
    if (!opening) return null;
    const asked = { ...question, subject: 'verdict' as const, actions: [], streets: ['preflop' as const] };
    const verdict = preflopAnswer(asked, hand, opening, allIns[opening.snapshotIndex] ?? null, equities);
    const told = verdict.replace('**No.**', WRONG_BEFORE).replace('**Yes.**', 'Before the flop you were right.');
    return told === verdict ? null : told;
  }

  /** "Where did I go wrong?" in a pot that no solve knows. Null for any other. */
  function mistakesUnsolved(question: CoachQuestion): string | null {
    const after = decisions.at(-1)?.row.played === '' ? null : unsolvedMistakes(hand, decisions);
    return after && [mistakeBefore(question), after].filter(Boolean).join('\n\n');
  }

  function foldedBefore(question: CoachQuestion): string | null {
    const opening = decisions.findLast(({ street }) => street === 'preflop');
    const allIn = opening ? (allIns[opening.snapshotIndex] ?? null) : null;
    return opening && preflopAdvice(hand, opening.actionIndex, allIn)?.play === 'fold' ? mistakeBefore(question) : null;
  }

  function answerAbout(asked: CoachQuestion, decision: AskedDecision): Told {
    const { ref, street } = decision;
    const about = withoutLying(asked, decision);
    const told = ofAnswerGiven(
      ofHisShare(ofPreflopPrice(overOwnBet(atRealBet(afterOwnBet(about), decision), decision), decision), decision),
      hand,
      decision,
    );
    const question = withoutPlayed(withSizesInBb(told, hand, decision), hand, decision);
    const subject = isOfOtherHand(question, hand, decision) ? 'choice' : subjectFor(question, decision);
    if (subject === 'talk') {
      const talk = question.talk!;
      const text =
        'ofHand' in talk ? (ofWholeHand(talk.ofHand, decision, asked) ?? mistakesUnsolved(asked)) : talkAnswer(talk);
      return text ? { text } : answerAbout({ ...asked, talk: null, subject: 'mistakes' }, decision);
    }
    const unanswered = (reason: string) => ({ text: withExamplesAt(decision, reason) });
    if (question.card && !isOfAnyCard(question.card, subject, decision) && !liesThere(question, decision)) {
      const other = unsolvedAnswer({ ...question, subject }, hand, decision);
      return other ? { text: other } : (ifItComes(decision, question) ?? unanswered(OTHER_CARD));
    }
    const isUnknown = subject === 'unknown' || !isDepthOf(question, hand, decision) || isBettorOut(question, decision);
    if (isUnknown) {
      const atStacks = ref && atOtherStacks(question, hand, decision);
      if (atStacks) return { question: { ...question, subject: 'callWorth' }, decision: { ...atStacks, ref } };
      const unsolved = question.depthBb !== null && unsolvedAnswer({ ...question, subject }, hand, decision);
      if (unsolved) return { text: unsolved };
      // "Would anything change with 40 blinds?" No solve has these stacks, but what they leave beside the pot is known.
      const ofDepth = question.depthBb !== null && street !== 'preflop' && depthWords(hand, decision, question.depthBb);
      if (ofDepth) return { text: ofDepth };
      // "He only does that with a set or a flush. Still a call?", "He never folds a king. Can I bluff?"
      const isOfPrizes =
        question.isOfPrizes && hand.header.gametype !== 'cashgame' && decision.input.potOdds.isFacingBet;
      const isOfHisWay =
        question.hisWay !== null || isOfPrizes || (question.holdings.length > 0 && question.holdings.every(isKind));
      if (subject === 'unknown' && ref && isOfHisWay)
        return { question: { ...question, subject }, decision: { ...decision, ref } };
      const atBubble = isOfPrizes && street === 'preflop' && callNearPrizes(allIns[decision.snapshotIndex], hand);
      if (atBubble) return { text: atBubble };
      // "Nobody bluffs at my limit. Always fold?" The price holds against anybody.
      const ofRaiser = () =>
        againstOtherRaiser({ question, hand, decision, equities }, allIns[decision.snapshotIndex] ?? null);
      const price =
        subject === 'unknown' &&
        (street === 'preflop' ? question.hisWay && ofRaiser() : priceForAnybody(decision.input.potOdds, street));
      const prizes = hand.header.gametype === 'cashgame' ? null : PRIZES;
      if (price) return { text: [KNOWN, price, prizes].filter(Boolean).join(' ') };
      return prizes && subject === 'unknown' ? unanswered(`${KNOWN} ${prizes}`) : unanswered(UNKNOWN_CONDITION);
    }
    const ofDraw =
      subject === 'nextCards' &&
      street !== 'preflop' &&
      isOfAnyHand(question) &&
      drawChance(question.holdings[0] ?? '');
    if (ofDraw) return { text: ofDraw };
    const allIn = allIns[decision.snapshotIndex] ?? deepJamAsked(question, hand, decision, equities);
    const folds = subject === 'neededFolds' && foldsForAllIn({ question, hand, decision, equities }, allIn);
    if (folds) return { text: folds };
    const isOfWidth = subject === 'neededBluffs' && street === 'preflop';
    const width = isOfWidth && widthNeeded({ question, hand, decision, equities }, allIn);
    if (width) return { text: width };
    const ofAllIn = subject === 'neededFolds' && foldsOfAllIn(question, decision);
    if (ofAllIn) return ofAllIn;
    const ofBet = subject === 'neededFolds' && foldsOfOpenSize(question, decision);
    if (ofBet) return ofBet;
    const chips = (subject === 'commitment' || subject === 'pot') && chipsAfterCall(decision, question, hand);
    if (chips) return { text: chips };
    // A raise of no named size is one that the solve has.
    if (subject === 'pot' && question.condition?.action === 'call' && question.condition.after && decision.ref)
      return {
        question: { ...question, subject: 'commitment' as const },
        decision: { ...decision, ref: decision.ref },
      };
    const byOuts = equityByOuts(question, hand, street);
    const price = byOuts && PRICE_ANSWERS.enough(decision, { ...question, figures: [`${byOuts.pct}`] }, hand);
    if (price) return { text: `Against ${byOuts.against}: ${price}` };
    if (isExact(subject)) {
      const text = PRICE_ANSWERS[subject](decision, question, hand);
      const folded = subject === 'neededFolds' && foldsToOwnRaise({ hand, decision, question });
      if (text) return { text: [text, folded].filter(Boolean).join(' ') };
      // "How much do I lose with this call?"
      if (subject === 'difference' && street === 'preflop' && question.isPast)
        return { text: preflopAnswer({ ...question, subject: 'mistakes' }, hand, decision, allIn, equities) };
      // "If I bet and he shoves, what do I need?" The solve knows both sizes.
      const isAnswered = ref && subject === 'odds' && question.condition?.after;
      return isAnswered
        ? { question: { ...question, subject: 'callWorth' as const }, decision: { ...decision, ref } }
        : unanswered(UNKNOWN_CONDITION);
    }
    const byChips = subject === 'source' && chipSource(question, hand, decision);
    if (byChips) return { text: byChips };
    if (subject === 'source' && decision.street === 'preflop')
      return { text: preflopSource({ hand, decision, equities, question }, allIn) };
    const beforeFlop = (asked: AskedSubject) => {
      const isReason = asked === 'hisReason';
      const price = isReason && question.actions.includes('call') && priceOfCaller(hand, decision, allIn);
      const about = { ...question, subject: isReason ? ('reply' as const) : asked };
      return [preflopAnswer(about, hand, decision, allIn, equities), price].filter(Boolean).join(' ');
    };
    if (subject === 'lesson' && street === 'preflop')
      return {
        text: [
          mistakeBefore(question) ?? beforeFlop(allIn ? 'mistakes' : 'choice'),
          allIn && beforeFlop('preflopRange'),
        ]
          .filter(Boolean)
          .join('\n\n'),
      };
    if (subject === 'commitment' && !ref) return { text: stacksWords(decision, question, hand) };
    if (street !== 'preflop' && !ref) {
      const { potOdds } = decision.input;
      if (subject === 'defence' && potOdds.isFacingBet && isBetweenTwo(hand, decision))
        return { text: leastDefence(potOdds, opponentIn(decision.input)) };
      const reason = analysis.studyUnsupported?.reason ?? analysis.studyFailed?.message ?? LEFT_SOLVE;
      // The price is a lesson, too.
      const price = isLesson(question) && priceForAnybody(potOdds, street);
      if (price) return { text: `${reason} ${price}` };
      const wrong = subject === 'mistakes' && isWholeHand(question) && mistakesUnsolved(question);
      if (wrong) return { text: wrong };
      const byCards =
        unsolvedAnswer({ ...question, subject }, hand, decision) ??
        boardAnswer(question, hand, decision) ??
        priceOfOtherBet(question, hand, decision);
      return byCards ? { text: byCards } : unanswered(reason);
    }
    if (subject === 'mistakes') {
      const advice = street === 'preflop' && beforeFlop(question.size ? 'sizing' : 'mistakes');
      return {
        text: [advice, mistakesIn(question, decision, decisions), isWholeHand(question) && mistakeBefore(question)]
          .filter(Boolean)
          .join('\n\n'),
      };
    }
    // "Was my 3-bet to 11bb alright?" asks for the size, too.
    const isOfSize = subject === 'verdict' && question.size !== null && question.isPast;
    if (subject === 'preflopRange' || !ref) return { text: beforeFlop(isOfSize ? 'sizing' : subject) };
    if (subject === 'verdict') return { text: verdictOn(decision, question) };
    const ofOwnSeat = ownSeatMeant(question, hand);
    const otherSeat = ofOwnSeat ? null : seatOutside(question, hand, decision);
    // These are the stacks of the hand.
    const ofHand = { ...question, subject, depthBb: null, ...ofOwnSeat };
    return otherSeat ? { text: otherSeat } : { question: ofHand, decision: { ...decision, ref } };
  }
}

/** "Would he slowplay a set until the end?" Before the flop nobody has one. */
const isOfMadeHands = ({ streets, holdings }: CoachQuestion) =>
  isWholeHand({ streets }) && holdings.length > 0 && holdings.every(one => isKind(one) && !startingKindOf(one));

/** "Should I have called when the queen came?" asks for no card to come. */
const withoutLying = (question: CoachQuestion, decision: AskedDecision): CoachQuestion =>
  question.card && liesThere(question, decision) ? ofLyingCard(question) : question;

/** "What has he hit with that jack?" is about the jacks that he holds, beside all else. Any other question leaves the card out. */
function ofLyingCard({ card, ...question }: CoachQuestion): CoachQuestion {
  const isOfHisHands = question.subject === 'opponentRange' && question.holdings.length === 0;
  return isOfHisHands && card && /^[2-9TJQKA]/.test(card)
    ? { ...question, card: null, holdings: [oneOfRank(card.charAt(0))], isGuess: true }
    : { ...question, card: null };
}

/** "If he bets 3bb instead of 6?" Where no solve tells what to do, the price and the cards do. Null without such a bet. */
function priceOfOtherBet(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): string | null {
  const { subject, condition } = question;
  const isOfCall = subject === 'choice' || subject === 'callWorth' || subject === 'comparison';
  if (!isOfCall || condition?.by !== 'opponent' || !condition.size) return null;
  const price = PRICE_ANSWERS.odds(decision, { ...question, actions: [], size: null }, hand);
  const standing = boardAnswer({ ...question, subject: 'equity', condition: null }, hand, decision);
  return price && [price, standing].filter(Boolean).join(' ');
}

/** These tell what the player's own hand is worth on the board. */
const OF_HAND_NOW: readonly AskedSubject[] = ['equity', 'standing', 'review', 'board', 'cardForHand'];

/** What is asked of a street is told of the one before it. */
const TOLD_BEFORE: readonly AskedSubject[] = ['nextCards', 'commitment'];

/** "How often do you flop a set?", "How often does a flush draw get there?" */
const isOfAnyHand = ({ subject, streets, isOfCount, holdings }: CoachQuestion) =>
  subject === 'nextCards' && isOfCount && (streets.join() === 'preflop' || drawChance(holdings[0] ?? '') !== null);

/** "Which board do you see there?" */
function cardsTold({ board, preflopSummary }: HandRecord): string {
  const { card1, card2 } = preflopSummary.cards!;
  const { card1: first, card2: second, card3: third, card4: turn, card5: river } = board;
  const lying = [
    `You hold **${card1}${card2}**`,
    first && `the flop is **${first} ${second} ${third}**`,
    turn && `the turn **${turn}**`,
    river && `the river **${river}**`,
  ].filter(one => one !== undefined);
  return `${allOf(lying)}. If you have told one of them wrong, tell the hand once more, with "New hand".`;
}

/** "How often would he have to fold for the shove to be profitable?" The solve knows what the hand wins when it is called. */
function foldsOfAllIn(question: CoachQuestion, { ref, ...decision }: AskedDecision) {
  const { actions, condition, size, holdings } = question;
  // "How often must he fold for it to be ok?" beside the all-in that was made
  const isPlayed = decision.action.allin && isSizedAggression(decision.action.type) && !condition;
  const isNamed = [...actions, condition?.by === 'player' && condition.action].includes('all-in');
  const isMeant = (isNamed || isPlayed) && size === null;
  return ref && isMeant && holdings.length === 0 && decision.street !== 'preflop'
    ? {
        question: { ...question, subject: 'turningPoint' as const, actions: ['all-in' as const], condition: null },
        decision: { ...decision, ref },
      }
    : null;
}

/** "Does he fold enough?" Without a size the solve's own one is meant, and it knows both how often he must and how often he does. */
function foldsOfOpenSize(
  { condition, size, actions, ...question }: CoachQuestion,
  { ref, row, ...decision }: AskedDecision,
) {
  const isOpen = size === null && !condition?.size && ![...actions, condition?.action].includes('all-in');
  if (!isOpen || !ref || row.played !== '') return null;
  const action = decision.input.potOdds.isFacingBet ? ('raise' as const) : ('bet' as const);
  const bet = { raise: null, street: null, isInstead: false, seat: null, after: null, isTold: false, size: null };
  const asked = {
    ...question,
    subject: 'reply' as const,
    isAboutOpponent: true,
    actions: ['fold' as const],
    size: null,
  };
  return {
    question: { ...asked, condition: { ...bet, by: 'player' as const, action } },
    decision: { ...decision, row, ref },
  };
}

/** "If I bet half pot, does he fold enough?" is answered by what he must fold, and by what he does. */
function foldsBeside(question: CoachQuestion, decision: AskedDecision): CoachQuestion[] {
  const { subject, size, condition, actions } = question;
  const { ref, input } = decision;
  // "Is that enough?"
  const isOfBet = actions.some(isSizedAggression) || condition?.by === 'player';
  const isBet = size !== null || isOfBet;
  if (subject !== 'neededFolds' || !ref || !isBet || input.potOdds.isFacingBet) return [];
  // Without a size that is the answer already.
  if (foldsOfOpenSize(question, decision)) return [];
  const own = { raise: null, street: null, isInstead: false, seat: null, after: null, isTold: false, size };
  const bet: Condition = { by: 'player', action: actions.includes('all-in') ? 'all-in' : 'bet', ...own };
  return [
    {
      ...question,
      subject: 'reply',
      isAboutOpponent: true,
      actions: ['fold'],
      size: null,
      condition: condition ?? bet,
    },
  ];
}

/** "Is check-call a thing there?", "Am I done with it?" There is the check, and what to do against the bet that may follow it. */
function afterCheck(
  { subject, actions, condition, isPast, ...question }: CoachQuestion,
  { ref, input }: AskedDecision,
) {
  const isOpen = ref !== null && input.next_to_act === 'oop' && !input.potOdds.isFacingBet && !condition && !isPast;
  const answers = actions.filter(type => type !== 'check');
  const isOfAnswer = answers.length > 0 && answers.every(type => type === 'call' || type === 'fold');
  if (subject !== 'choice' || !isOpen || !isOfAnswer) return [];
  const deed = { raise: null, size: null, street: null, isInstead: false };
  const bet: Condition = {
    ...deed,
    ...{ by: 'opponent', action: 'bet', seat: null, isTold: false, after: { ...deed, action: 'check' } },
  };
  return [{ ...question, subject, isPast, actions: answers, size: null, condition: bet }];
}

/** "Are there enough bluffs for a call?" is answered by what it takes, and by what he has. */
const bluffsBeside = (question: CoachQuestion, { ref, noGrade, input, street }: AskedDecision): CoachQuestion[] =>
  question.subject === 'neededBluffs' &&
  !question.condition &&
  !question.size &&
  ref &&
  !noGrade &&
  input.potOdds.isFacingBet &&
  street !== 'preflop'
    ? [{ ...question, subject: 'bluffs', isAboutOpponent: true, actions: [], holdings: [] }]
    : [];

/**
 * "Where did I go wrong?" The dearest play, and why another one is better; or else why the last one was right. What the solver mixes in
 * has no reason of its own.
 */
const reasonBeside = (question: CoachQuestion, { ref, row }: AskedDecision): CoachQuestion[] =>
  question.subject === 'mistakes' && isWholeHand(question) && ref && row.played !== '' && !isMixedIn(row)
    ? [{ ...question, subject: row.graded ? 'comparison' : 'choice', actions: [], size: null, isPast: false }]
    : [];

/** "I had nothing, so I had to bet, no?" He has a reason of his own, so the verdict needs one, too. */
const ofOwnPlay = (question: CoachQuestion, decision: AskedDecision): CoachQuestion[] =>
  question.subject === 'choice' &&
  decision.street !== 'preflop' &&
  decision.ref &&
  decision.row.graded &&
  !decision.noGrade &&
  subjectFor(question, decision) === 'verdict'
    ? [{ ...withoutLying(question, decision), subject: 'playReason', actions: [], size: null, isPast: false }]
    : [];

/** How to play after a card nobody knows before it lies there, but what it changes. */
function ifItComes({ ref, ...decision }: AskedDecision, question: CoachQuestion) {
  // "If the turn was an ace" is about another hand than this one.
  const isToCome = decision.street !== 'river' && !question.streets.includes(decision.street);
  const asked = { ...question, subject: 'nextCards' as const, condition: null, holdings: [], streets: [] };
  return ref && isToCome ? { question: asked, decision: { ...decision, ref } } : null;
}

/** Why nothing is to be said about a street. A hand that waits for the player's decision goes on. */
function withoutDecision(
  street: BettingStreet,
  last: AskedDecision | undefined,
  { condition }: CoachQuestion,
): AnswerPart {
  const told = (text: string) => ({ heading: '', text });
  // "If I call and he bets the turn?"
  if (condition && !condition.isTold && last?.row.played !== '')
    return told(`The hand did not come to such a decision ${STREET_WORDS[street]}, and I know only what was played.`);
  if (last?.row.played !== '') return told(`You had nothing to decide ${STREET_WORDS[street]}.`);
  return told(`The hand has not come to the ${street} yet.`);
}

const isSame = (one: AnswerPart, other: AnswerPart) =>
  one.heading === other.heading &&
  ('text' in one
    ? 'text' in other && one.text === other.text
    : 'question' in one && 'question' in other && JSON.stringify(one.question) === JSON.stringify(other.question));

/** These are answered for cards that may still come. */
const OF_ANY_CARD: readonly AskedSubject[] = [
  ...(['nextCards', 'rangeAdvantage', 'impliedOdds', 'blockers', 'ownCards', 'board', 'opponentRange'] as const),
];

function isOfAnyCard(card: NamedCard, subject: AskedSubject, { street, input: { board } }: AskedDecision): boolean {
  if (street === 'river') return OF_ANY_CARD.includes(subject) && subject !== 'nextCards';
  // "Who likes the ace?" Before it lies there, only the player's own hand tells.
  const isThere = board.some((one, place) => isCardNamed(one, card, board.slice(0, place)));
  return OF_ANY_CARD.includes(subject) && (subject !== 'rangeAdvantage' || isThere);
}

/** "If the turn was an ace", and it was one. What "comes" is another card. */
function liesThere(question: CoachQuestion, decision: AskedDecision): boolean {
  const { card, streets, isPast, subject } = question;
  const { street, input } = decision;
  if (subject === 'ownCards') return false;
  if (isOfLyingCard(question, [decision])) return true;
  const newest = street === 'flop' ? input.board : input.board.slice(-1);
  const before = input.board.slice(0, -newest.length);
  // "Does the third heart matter?" None comes after the river.
  if (street === 'river' && input.board.some((one, place) => isCardNamed(one, card!, input.board.slice(0, place))))
    return true;
  return (
    (streets.includes(street) || (isPast && streets.length === 0)) &&
    newest.some(one => isCardNamed(one, card!, before))
  );
}

const isExact = (subject: AskedSubject): subject is keyof typeof PRICE_ANSWERS => subject in PRICE_ANSWERS;

/** Who has bet doesn't fold. Anybody else may, and leaves the decision as it was. */
const isBettorOut = ({ folded }: CoachQuestion, { input }: AskedDecision) =>
  input.potOdds.isFacingBet && folded.includes(normalizePositionName(opponentIn(input)));

/** "Was my call right? And with KQ?", "And if he bets 15?" What hasn't been played has no verdict. */
function isOfOtherHand(
  { subject, holdings, condition }: CoachQuestion,
  hand: HandRecord,
  { street, input }: AskedDecision,
) {
  const { card1, card2 } = hand.preflopSummary.cards!;
  const isJudged = subject === 'verdict' || subject === 'mistakes';
  const isOwn = (holding: Holding) => isKind(holding) || isHolding(holding, card1 + card2, input.board);
  const isOtherBet = condition?.by === 'opponent' && condition.size !== null && !condition.isTold;
  return isJudged && street !== 'preflop' && (isOtherBet || !holdings.every(isOwn));
}

/** "So he just had air?" "What did he have?" Who has folded, or called an all-in, is asked about the hands that do so. */
function ofAnswerGiven(
  question: CoachQuestion,
  { actionScript, info }: HandRecord,
  { actionIndex, action, street }: AskedDecision,
): CoachQuestion {
  const { subject, isAboutOpponent, condition, holdings } = question;
  if (!isAboutOpponent || condition || holdings.length > 0 || !isSizedAggression(action.type)) return question;
  const answers = actionScript
    .slice(actionIndex + 1)
    .flatMap(entry => (entry.isNewStreet || entry.playerIndex === info.heroSeatIndex ? [] : entry.action.type));
  if (subject === 'bluffs' && street !== 'preflop' && answers[0] === 'fold')
    return { ...question, subject: 'replyHands', actions: ['fold'] };
  const isCalled = street === 'preflop' && action.allin && answers.includes('call');
  return subject === 'opponentRange' && isCalled ? { ...question, subject: 'replyHands', actions: ['call'] } : question;
}

function subjectFor(
  { subject, streets, actions, size, isPast, holdings, condition }: CoachQuestion,
  { row, noGrade, action, input, street }: AskedDecision,
): AskedSubject {
  // The charts tell how often each is played.
  if (street === 'preflop' && subject === 'asGood') return 'choice';
  if (street === 'preflop' && subject === 'turningPoint') return 'comparison';
  if (street === 'preflop' && subject === 'ownCards') return holdings.length > 0 ? 'choice' : 'ownCards';
  // "Which hands do I fold out?" Without a bet to answer it is the other one who folds.
  const isHisFold = actions.includes('fold') && !input.potOdds.isFacingBet && street !== 'preflop';
  if (subject === 'bettingRange' && isHisFold) return 'replyHands';
  const isJudged = subject === 'mistakes' || subject === 'verdict';
  // Where it depends on what the opponent has, there is no verdict. Nor for a hand that he doesn't expect, but its plays have values.
  const isOfPlay = !isWholeHand({ streets });
  // "How much was that call worth in bb, then?" has its amounts.
  if (isJudged && isOfPlay && (noGrade === 'allIn' || noGrade === 'hand') && !row.label)
    return subject === 'mistakes' && action.type === 'call' ? 'callWorth' : 'choice';
  // "Should I have bet the flop?" A strong hand that waited has no grade, but there is something to say of it.
  if (isJudged && isOfPlay && (noGrade === 'waiting' || noGrade === 'raising') && !row.label) return 'comparison';
  // "What would a fold cost?" There is nothing to judge of what was not played, but it has its price.
  const isSized = isSizedAggression(action.type);
  const isPlayed = (type: ActionKind) =>
    type === 'all-in' ? action.allin : type === action.type || (isSized && isSizedAggression(type));
  const isOther = actions.length > 0 && (row.played === '' || !actions.some(isPlayed));
  // "Is this a good call?" can be asked before it is made.
  if (subject === 'verdict' && row.played === '')
    return actions.join() === 'call' ? 'callWorth' : size ? 'sizing' : 'choice';
  // "Should I have bet?" asks whether it was right, where he did.
  const isOfOwn = subject === 'choice' && isPast && holdings.length === 0 && condition === null;
  // "So I should have bet 34?" where he bet 18
  // "Should I have just shoved instead of 24?" asks for another play than that one.
  const isOtherJam = street === 'preflop' && actions.includes('all-in') && !action.allin;
  if (isOfOwn && size && isSized && !isOtherJam) return actions.includes('check') ? 'choice' : 'sizing';
  if (isOfOwn && actions.length > 0 && !isOther && row.label) return 'verdict';
  // "So I went wrong there. What did it cost me not to 4-bet?"
  const isRaiseMissed = street === 'preflop' && isPast && row.played !== '' && actions.every(isSizedAggression);
  if (isJudged && isOther) return isRaiseMissed ? 'mistakes' : 'comparison';
  if (row.played === '' && subject === 'mistakes') return 'choice';
  return subject;
}

/** "And if he bets again on a blank river?" The equity after such a card wants to be measured by something. */
function isOfLaterBet({ condition, card, streets, isPast }: CoachQuestion, { street, row }: AskedDecision): boolean {
  const isBet = condition?.by === 'opponent' && isSizedAggression(condition.action) && !condition.isInstead;
  const isLater = card !== null || streets.some(one => BEFORE[one] === street);
  return isBet && isLater && !isPast && street !== 'preflop' && street !== 'river' && row.played === '';
}
const LATER_PRICE = 'If he then bets half the pot, a call needs 25% equity, and against the whole pot 33%.';

/** "How tight must he be for a fold?", "How often must he fold for the all-in to be right?" Before the flop the price tells. */
function ofPreflopPrice(question: CoachQuestion, { street }: AskedDecision): CoachQuestion {
  const { subject, actions } = question;
  if (street !== 'preflop' || subject !== 'turningPoint' || actions.length === 0) return question;
  const isOfBet = actions.some(isSizedAggression);
  return {
    ...question,
    subject: isOfBet ? 'neededFolds' : 'neededBluffs',
    actions: isOfBet ? actions.filter(isSizedAggression) : [],
  };
}

/** "What if he only shoves the top 20%?" Before the flop that is no mystery. */
function ofHisShare(question: CoachQuestion, { street, input }: AskedDecision): CoachQuestion {
  const { subject, size, hisRange } = question;
  if (street !== 'preflop' || !input.potOdds.isFacingBet) return question;
  if (hisRange) return { ...question, subject: 'choice', holdings: [], condition: null };
  if (subject !== 'unknown' || size === null || !('isOpen' in size)) return question;
  const bet = { raise: null, street: null, isInstead: false, seat: null, after: null, isTold: false, size };
  return { ...question, subject: 'choice', size: null, condition: { ...bet, by: 'opponent', action: 'all-in' } };
}

/** "And against UTG?" is answered beside whoever has really raised. */
function isElsewhere({ preflop }: CoachQuestion, { street }: AskedDecision, { info }: HandRecord) {
  const isOther = (seat: string | null | undefined) =>
    Boolean(seat) && ![PLAYER, OPPONENT, normalizePositionName(info.heroPos)].includes(seat!);
  return street === 'preflop' && (isOther(preflop?.seat) || isOther(preflop?.versus));
}
export const BEFORE_FLOP = `**${capitalized(STREET_WORDS.preflop)}**`;

/** "**On the flop, against BTN's bet of 1.8bb**" */
function headingOf({ street, input }: AskedDecision): string {
  const { potOdds, stack_bb: leftBb } = input;
  const opponent = opponentIn(input);
  const isAllIn = potOdds.isFacingBet && leftBb === 0;
  const faced = !potOdds.isFacingBet
    ? // The blinds are a bet that he may have to call.
      `with no ${street === 'preflop' ? 'raise before you' : 'bet to call'}`
    : potOdds.isFacingRaise
      ? `against ${opponent}'s ${isAllIn ? 'all-in' : 'raise'} to ${inBb(potOdds.raiseToBB!)}`
      : `against ${opponent}'s ${isAllIn ? 'all-in' : 'bet'} of ${inBb(potOdds.betAmountBB)}`;
  return `**${capitalized(STREET_WORDS[street])}, ${faced}**`;
}
