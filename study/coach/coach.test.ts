/*
 * Asks the coach questions about played hands and matches the answer texts against patterns, on
 * real solves of a small spot. The flop, turn and river of one board are solved once when the
 * module loads, and the analyses of both sides are built on those three artifacts. A text then
 * goes one of two ways: ask and askOn read it as typed, while askMeant takes its meaning from the
 * half behind the tilde. Both end in answersTo, which answers with ready text, from the solve or
 * from a next street solved on the spot. Artifacts and analyses are shared, so tests that need
 * another state spread a changed copy.
 */
import { expect, test } from 'vitest';
import { roundTo } from '../../figures/rounding';
import type { HandRecord } from '../../handHistory/handRecord';
import type { ActionKind } from '../../poker/actionCodes';
import { isSizedAggression } from '../../poker/actionCodes';
import type { Card } from '../../poker/cards';
import { crewOfOne } from '../../solver/crew';
import { planStreet, solvePlan } from '../../solver/solve';
import type { StreetArtifact, StreetNode, StreetProblem, StreetReach } from '../../solver/street';
import type { SuitMap } from '../../solver/suits';
import { writeStreet } from '../../solver/writeStreet';
import { readShortHand, type ShortHand } from '../../testing/shortHand';
import { questionsIn } from '../../tools/questionReader/meanings';
import { cardsOf } from '../archetype';
import { inBb } from '../commentRules';
import { type FlopSpot, flopSpotOf } from '../flopSpot';
import type { GradeLabel, SolvedActions } from '../grading';
import { solvedAnalysis } from '../handAnalysis';
import { heroDecisions } from '../heroDecisions';
import { withOpenDecision } from '../openDecision';
import type { HandAnalysis, StudyDecision } from '../studyRecords';
import { type StudiedDecision, studyStreet } from '../studyStreet';
import { type AnswerPart, answerParts, type SolvedDecision } from './answerParts';
import { answerFromSolve } from './answers';
import { type DecisionSpot, decisionSpotOf } from './decisionSpot';
import { askedDecisions } from './decisionsAsked';
import { handBeside } from './handBeside';
import { answerNextStreet } from './nextStreet/nextStreetAnswer';
import { planNextStreet } from './nextStreet/nextStreetPlan';
import type { CoachQuestion } from './question/coachQuestion';
import { readQuestions, readTalk } from './question/readQuestions';
import { type AskedBefore, beforeNext } from './question/signsInTalk';
import { withSizesInBb } from './toldOfHand';

/** The hero checks and calls twice, then folds a pair of jacks. */
const shortHand: ShortHand = {
  hero: 'BB',
  cards: 'JhJd',
  board: 'Qs7s2c5h9d',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b1.8, BB c',
  turn: 'BB x, BTN b6, BB c',
  river: 'BB x, BTN b14, BB f',
};
/**
 * Many figures below follow from this line. The pot is 5.5bb on the flop (twice 2.5bb and the
 * small blind), 9.1bb after the flop call, 21.1bb after the turn call, 35.1bb once the river bet
 * lies there and 49.1bb if that is called. Behind are 97.5bb at the start of the flop and 89.7bb
 * at the start of the river.
 */
const hand = readShortHand(shortHand);
/** The same hand from the other side: he bets three times, and folds to a raise. */
const bettorsHand = readShortHand({
  hero: 'BTN',
  cards: 'AcAd',
  board: 'Qs7s2c5h9d',
  preflop: 'BTN r2.5, BB c',
  flop: 'BB x, BTN b1.8, BB c',
  turn: 'BB x, BTN b6, BB c',
  river: 'BB x, BTN b14, BB r43, BTN f',
});

/**
 * Turns a list of combos into pairs of combo and weight. Each weight is 1, so no hand of a side is
 * rarer than another when the street begins.
 */
const range = (text: string) => text.split(' ').map((combo): [string, number] => [combo, 1]);
/**
 * Shares of the pot in percent. On the flop 33 and 66 make bets of 1.8bb and 3.6bb, on the river
 * 7bb and 13.9bb, which is why the played 14bb is answered as 13.9bb in places. A raise of 60 over
 * 13.9bb adds 60% of the pot after a call: 13.9 + 0.6 × 48.9 gives the raise to 43.2bb that
 * several patterns name.
 */
const sizes = { bets: [33, 66], raisePcts: [60] };
const betSizes = { oop: sizes, ip: sizes };
/**
 * Maps each suit to itself, since the hands here lie in the same suits as the solved board. The
 * test with renamed suits passes another map to analysisOf.
 */
const SUITS = { c: 'c', d: 'd', h: 'h', s: 's' } as const;

/**
 * What the reader of a question is told of the hand beside it. isAskable is replaced by one that
 * says yes to everything, so no reading is turned down on that ground in these tests.
 */
const beside = (played: HandRecord) => ({ ...handBeside(played, false), isAskable: () => true });
/** Without what the question was taken for, which hangs on how sure the model is of it. */
const asUnderstood = (text: string, played: HandRecord) =>
  readQuestions(text, null, beside(played)).map(question => ({ ...question, heard: null }));

/** Each street solved by itself, for a few hands. */
const streets = (['flop', 'turn', 'river'] as const).map((street, i) => {
  // One bb is ten chips here, so the flop pot of 5.5bb becomes 55. Each player has paid half of
  // what the pot grew by since the flop, hence the factor 5: on the river 975 − (21.1 − 5.5) × 5
  // leaves 897 chips, or 89.7bb. Both ranges are the same on each street, so a turn or river solve
  // is not narrowed by the bets before it.
  const problem: StreetProblem = {
    board: ['Qs', '7s', '2c', '5h', '9d'].slice(0, i + 3),
    positions: { oop: 'BB', ip: 'BTN' },
    profile: 'srp',
    potChips: Math.round(hand.header.pots[street] * 10),
    stackChips: 975 - (hand.header.pots[street] - hand.header.pots.flop) * 5,
    ranges: {
      oop: range('JdJh JcJs QhTh QdTd 9s8s 7c6c 4s3s KsTs TcTd AdKd'),
      ip: range('AcAd QcKh QdAh 7d7h As2s KsJs 8c6c TsJs Ac5c KdJc 6s5s'),
    },
    betSizes: { flop: betSizes, turn: betSizes, river: betSizes },
  };
  // The street's name doubles as the solve key. artifactOf looks artifacts up by it, and the links
  // in analysisOf carry it, so the two must stay the same word. solve is a function declaration
  // and therefore usable here, above its own place in the module.
  return { street, artifact: solve(problem, street) };
});
function solve(problem: StreetProblem, solveKey: string): StreetArtifact {
  // The plan is made first because it tells how much memory the crew needs. The crew of one then
  // solves it within this process, and a constant elapsed time keeps the clock out of the
  // artifact. The next-street cards in answerPlan are solved by the same function.
  const plan = planStreet(problem);
  return writeStreet(plan, solvePlan(plan, crewOfOne(plan.byteLength)), { solveKey, elapsedMs: 1 });
}
/**
 * Studies a played hand on the three solved streets and joins the decisions into one analysis. The
 * hand may differ from the one at the top in its cards, its hero or its line, as long as its board
 * is the solved one, in the same suits or in those of suitMap. The match is given as exact and
 * without assumptions, so the answers bring no such reservations of their own.
 */
function analysisOf(played: HandRecord, suitMap: SuitMap = SUITS) {
  const studied = streets.flatMap(({ street, artifact }): StudiedDecision[] => {
    const link = { solveKey: street, street, suitMap, match: 'exact' as const, assumptions: [] };
    return studyStreet(played, flopSpotOf(played) as FlopSpot, artifact, link).decisions;
  });
  return solvedAnalysis(played, studied);
}
/**
 * Both are made once and read by many tests. Whoever changes a row in place would change the tests
 * that run after it, so the tests below map the rows to new ones and spread the rest.
 */
const analysis = analysisOf(hand);
const bettorsAnalysis = analysisOf(bettorsHand);
/** A decision with another grade than it got. */
function withGrade(row: StudyDecision, label: GradeLabel, evLossBb = 0, bestActionId = 'C'): StudyDecision {
  // A row that has no played action id counts as a call. The same default stands for the best
  // action in the parameters, so the two agree unless a test names another one.
  const playedActionId = row.playedActionId ?? 'C';
  // The value of a play is its loss below zero. With a loss of 2.9 and the best action F, the fold
  // is worth 0 and the played call −2.9, which is all that answers about lost chips need.
  const playOf = (actionId: string, lossBb: number, frequency: number) => ({
    actionId,
    amountBb: null,
    frequency,
    evBb: -lossBb,
    lossBb,
  });
  const actions: SolvedActions = [playOf(bestActionId, 0, 1), playOf(playedActionId, evLossBb, 0)];
  // A loss of zero keeps the actions that the solve gave the row, so a test can call a play
  // correct without losing its real figures. Any other loss puts the two invented plays in their
  // place, the best one at 100% and the played one at 0%.
  const isRight = evLossBb === 0;
  return {
    ...row,
    graded: true,
    best: '',
    playedActionId,
    bestActionId,
    mistake: label === 'mistake',
    label,
    evLossBb,
    actions: isRight ? (row.actions ?? actions) : actions,
  };
}
/**
 * Keeps only what says where the decision lies and what was played. Grade, best action and loss
 * fall away altogether, so the result looks like a row that never had them and not like one with a
 * loss of zero.
 */
const asUngraded = ({ street, heroOrdinal, actionIndex, played }: StudyDecision): StudyDecision => ({
  street,
  heroOrdinal,
  actionIndex,
  played,
  graded: false,
});
/**
 * A key that names none of the three streets throws here, at the access to the artifact, so a
 * wrong link fails the test before any text is compared.
 */
const artifactOf = (key: string): StreetArtifact => streets.find(({ street }) => street === key)!.artifact;

/** The decisions, preflop first: a call, then a check and an answer to a bet on each street. */
const [FLOP_CALL, TURN_CALL, RIVER_CHECK, RIVER_FOLD] = [2, 4, 5, 6] as const;
/** His first bet and the last, from the other side. */
const [FLOP_BET, RIVER_BET] = [1, 3] as const;

const spotOf = ({ ref, ...decision }: SolvedDecision, { preflopSummary }: HandRecord) => {
  // The cards come from the hand that is asked about and not from the artifact. That is how a test
  // can put KsTs or 6s5s in the player's place and still use the shared solves.
  const { card1, card2 } = preflopSummary.cards!;
  return decisionSpotOf(artifactOf(ref.solveKey), [card1, card2], { ref, ...decision })!;
};
/** Solves the next street as the service does. */
function answerPlan({ nextStreet: asked, decision }: Extract<AnswerPart, { nextStreet: object }>, played: HandRecord) {
  // A question about the next street carries the hand it means in held, where it names one;
  // without that the dealt cards stand. The spot is that of the street before, because the ranges
  // that reach the next card come out of it.
  const { card1, card2 } = played.preflopSummary.cards!;
  const spot = decisionSpotOf(artifactOf(decision.ref.solveKey), asked.held ?? [card1, card2], decision)!;
  const plan = planNextStreet(artifactOf(decision.ref.solveKey), spot, asked);
  // The planner may answer with words of its own in place of a plan, for instance that nobody has
  // anything left to decide after an all-in. Then nothing is solved and the words are the answer.
  if (typeof plan === 'string') return plan;
  // Each planned card is a street of its own and gets its own solve, with the card as its key.
  // Questions of this kind are therefore the slow ones here: three planned cards mean three solves
  // more.
  const solved = plan.cards.map(planned => ({ planned, artifact: solve(planned.problem, planned.card) }));
  return answerNextStreet(solved, plan, cardsOf(spot.combo), decision, asked);
}
/**
 * The way for texts that are read as typed, without earlier messages. The questions pass through
 * asUnderstood, which blanks what was heard, so the patterns don't hang on how sure the reader
 * was.
 */
const askOn = (played: HandRecord, about: HandAnalysis, text: string, focusIndex: number | null) =>
  answersTo(asUnderstood(text, played), played, about, focusIndex);
/**
 * The common end of every way to ask. One question can come back as several parts, such as one for
 * each street it names, and each part becomes one string, so the length of the result tells how
 * many answers there were.
 */
const answersTo = (
  questions: readonly CoachQuestion[],
  played: HandRecord,
  about: HandAnalysis,
  focusIndex: number | null,
) =>
  answerParts(questions, played, about, focusIndex).map(part => {
    // A part that is complete already needs no solve. Its heading can be empty, and the trim takes
    // away the blank that the join would leave in front, so patterns may begin with a caret.
    if ('text' in part) return [part.heading, part.text].join(' ').trim();
    if ('nextStreet' in part) return `${part.heading} ${answerPlan(part, played)}`;
    return `${part.heading} ${answerFromSolve(spotOf(part.decision, played), part.question)}`;
  });
/** Told what is meant, as the model says it: the last of these messages is answered. */
const askMeant = (messages: readonly string[], focusIndex: number, played = hand, about = analysis) => {
  // All messages but the last are only context. They are folded one after another, each read in
  // the light of what stood before it, as a talk would build up. With a single message the context
  // stays null.
  const before = messages.slice(0, -1).reduce<AskedBefore | null>((before, line) => {
    return beforeNext(line, questionsIn(line, before), before);
  }, null);
  const last = messages.at(-1)!;
  // Which decision it sounds like is heard as ever.
  const [heard] = readQuestions(last.split(' ~ ')[0]!, before, beside(played));
  // The meaning is read from the whole message, spelled out behind the tilde, but chancesAt is
  // taken from the spoken half alone. Without this the tests would miss which decision a sentence
  // such as "how many cards could have saved him" sounds like. A half in which nothing is heard
  // gives null.
  const asked = questionsIn(last, before).map(question => ({ ...question, chancesAt: heard?.chancesAt ?? null }));
  return answersTo(asked, played, about, focusIndex).join('\n');
};
/**
 * Looks at the answer to the flop bet unless a test names another place. A null is passed on as
 * null, and means that no decision is in view, because a default only fills in for undefined.
 */
const ask = (text: string, focusIndex: number | null = FLOP_CALL) => askOn(hand, analysis, text, focusIndex);

/**
 * The node at which the player of the first hand stood. It serves for decisions that have a solver
 * reference, so index 0, the call before the flop, is none for it: no street here solves that.
 */
const nodeOf = (snapshotIndex: number): StreetNode => {
  const { solveKey, nodeIndex } = analysis.snapshots[snapshotIndex]!.solverRef!;
  return artifactOf(solveKey).viewer.nodes[nodeIndex]!;
};
/**
 * How often a class such as TT takes one action, written as the answers write it. The expected
 * figure is read from the artifact and not typed in, so it may move when the solver does without
 * breaking a test.
 */
const shareOf = (snapshotIndex: number, handClass: string, code: string) => {
  const node = nodeOf(snapshotIndex);
  const pct = node.classes[handClass]![node.menu.indexOf(code)]! * 100;
  // From 0.05% up to 1% one decimal is kept, otherwise whole percents are told: 0.4 becomes
  // "0.4%", 0.03 becomes "0%" and 37.6 becomes "38%". Rounding all of them would call a rare play
  // one that is never made.
  return `${pct >= 0.05 && pct < 1 ? pct.toFixed(1) : Math.round(pct)}%`;
};

// Greetings, terms and figures from a tracker need neither cards nor a solve. The row about the
// set and the quads also shows that two terms in one message are both explained, in the order in
// which they were named.
test.each([
  ['Hi!', /^Hello/],
  ['ok thanks', /^You're welcome/],
  ['What is a c-bet?', /^\*\*Continuation Bet\.\*\* A flop bet/],
  ["no i mean what's a set and what's quads lol", /^\*\*Set\.\*\* .*\*\*Quads\.\*\* All four/s],
  ['what does the little s in K7s mean', /^\*\*Suited\.\*\* Both cards/],
  ['What does SPR mean?', /^\*\*SPR\.\*\* Stack-to-pot/],
  ['What are pot odds?', /^\*\*Pot Odds\.\*\*/],
  ['vpip means what?', /^\*\*VPIP\.\*\* How many hands .* Players in general have 26%/],
  ["What's the difference between a TAG and a LAG?", /^\*\*TAG\.\*\* Tight.*\*\*LAG\.\*\* Loose/s],
  ['I run 24/18, is that fine?', /VPIP of 24% is \*\*normal\*\*.*PFR of 18% is \*\*normal\*\*/],
  ['Is a VPIP of 52 too much?', /VPIP of 52% is \*\*high\*\*: players in general have 26%/],
  ['Soll ich callen?', /only English/],
  ['Что делать?', /only English/],
])('what needs no hand is answered without one: %s', (text, reply) => {
  // Comparing with an array of one string also pins the number of answers. A greeting that brought
  // a hand analysis along would fail here, even if its first part matched.
  expect(ask(text)).toEqual([expect.stringMatching(reply)]);
});

test.each<[messages: string[], reply: RegExp]>([
  [['which hands does he make this bet with ~ replyHands bet'], /BTN bets 13\.9bb with \d+% of his range/],
  [['what does he bet for value ~ valueBets his'], /For value:\n\n- Top pair: (?!.*high)/s],
  [
    ['the worst hand i can call with ~ bettingRange call'],
    /\*\*\w+ \(.*\)\*\* is the weakest hand with which the solver mostly calls\./,
  ],
  [['his better pairs ~ standing hands'], /BTN has a pair better than JhJd with \*\*\d+%\*\* of the hands .*\)\.$/],
  [['did the nine change anything ~ board'], /\*\*The 9d changed little\.\*\* .* It makes a straight possible\./],
  [
    ['does he fold if i raise to 30bb ~ reply fold if I raise size "30bb"'],
    /nearest that the solve has, BTN folds .* A bluff of 30bb must work 46% of the time/,
  ],
  [
    ['does he fold if i jam ~ reply fold if I all-in', 'what calls there ~ replyHands call'],
    /^.*After your all-in, BTN calls/,
  ],
  [
    ['is T9 a call ~ choice call hands'],
    /rather a (?:call|fold)\.\*\* T9 has \*\*\d+%\*\* equity .* never gets here with T9\./,
  ],
  [
    ['what if he bet 40bb ~ choice if he bet size "40bb" instead'],
    /\*\*Fold\.\*\* A call needs 39\.6% equity\. JhJd has 29% /,
  ],
  [['would QT call too ~ choice call hands'], /with QT .*With JhJd it (?:calls|folds) \d+% of the time\.$/],
  [
    ['would QT be a better call than TT ~ comparison call hands'],
    /\*\*(?:QT is better to call with|Neither is clearly better)\.\*\* The solver calls \d+% of the time with QT and \d+%/,
  ],
  [['would JsJc be better to hold ~ blockers hands'], /\*\*\n\n- With JsJc: .*\n- With JhJd: /],
  [
    ["what's the weakest queen i can call with ~ bettingRange call hands"],
    /\*\*Q\w+ \(top pair\)\*\* is the weakest of them with which the solver mostly calls\. Of the hands/,
  ],
  // Another hand of the player's, as he can hold it.
  [['say i had Qs Js here ~ choice call hands'], /The Qs lies on the board, so that is for QJs in other suits\.$/],
  [['does it matter if mine are spades ~ blockers'], /- With a spade: .*- Without a spade: /s],
  [['could i bluff raise, i block AK and AQ ~ choice raise hands'], /^(?!.*with A[KQ])/s],
  [['which hands do i call with if KK is a fold ~ bettingRange call hands'], /It calls most often with:/],
  [
    [
      'do i raise the flop ~ choice raise flop',
      'or preflop ~ choice 3-bet preflop',
      'if i had QT instead ~ again hands',
    ],
    /^\*\*On the river, against BTN's bet of 14bb\*\* .*QT/,
  ],
  [['do my jacks block his KJ ~ blockers hands'], /JhJd takes away \*\*\d+%\*\* of his hands with KJ/],
  [['why does QT call and my jacks fold ~ comparison call fold hands'], /QT has [\d.]+% and JhJd has [\d.]+% equity/],
  [['how big a bet can i call ~ sizing his call'], /\*\*Up to a bet of [\d.]+bb\*\*, by the price alone/],
  [
    ["so 6 is a call and 14 is a fold, where's the line ~ options"],
    /\*\*Up to a bet of .*weakest hand that mostly calls is/,
  ],
  // What is named is never left out: another bet, another hand behind a verdict, both at once.
  [['so i call 40, yes ~ choice call size "40"'], /If BTN bets 40bb: \*\*Fold\./],
  [
    ['was my fold ok ~ verdict past fold', 'and if he bets 40 ~ again if he bet size "40"'],
    /If BTN bets 40bb: \*\*Fold\./,
  ],
  [['was my fold ok ~ verdict past fold', 'and with KQ ~ again hands'], /T? ?with KQ|KQ has/],
  // Another hand is asked about beside the bet that he has made.
  [
    ['what if he bets 40 ~ choice if he bet size "40"', 'and with tens ~ again hands'],
    /^\*\*On the river, against BTN's bet of 14bb\*\* \*\*.* TT /,
  ],
  [
    ['what if he bets 40 ~ choice if he bet size "40"', 'would tens be the same call ~ again call hands'],
    /^\*\*On the river, against BTN's bet of 14bb\*\* \*\*/,
  ],
  [['is 14 a big bet here ~ sizing bet size "14"'], /\*\*A (?:usual size|big one)\.\*\* His bet is \d+% of the pot/],
  [
    ['i had the price to call 14 there ~ odds call past size "14"'],
    /call\.\*\* Against a fold, .* JhJd has [\d.]+% equity/,
  ],
  [
    ['how good must i be ~ odds', 'and did i have it ~ equity past'],
    /call\.\*\* Against a fold, .* asks for 28\.5% equity/,
  ],
  [['what if i had the jack of clubs and the jack of spades ~ choice hands'], /JsJc.* With JhJd it calls/],
  [
    ['what if he had jammed the river ~ choice river if he all-in instead'],
    /^\*\*On the river, .*If BTN goes all-in: \*\*Fold\.\*\* A call needs /,
  ],
  [['add up the 49 ~ source'], /21\.1bb lay there, 14bb came with the bet, and your call adds 14bb: \*\*49\.1bb/],
  // A bare rank is a hand of his.
  [['he has 7 how often ~ opponentRange hands'], /BTN has a seven with \*\*\d+%\*\* of the hands with which he bets/],
  [
    ['he has the queen more often than me no ~ rangeAdvantage hands'],
    /\*\* \*\*\w+ (?:have|has) it (?:more|about as) often\./,
  ],
  [['how many aces and kings has he there ~ opponentRange hands'], /\*\*\d+%\*\* of .* have an ace or a king\./],
  [['what bluffs does he have there, like KT ~ bluffs his bet hands'], /BTN bets [\d.]+bb with \d+% of his range/],
  [['was his bet with KJ a bluff ~ bluffs his bet hands'], /\*\*(?:For value|A bluff|Neither):\*\* .*with KJ/],
  [
    ['what did he need me to fold to make that bluff pay ~ neededFolds'],
    /His bluff must work \*\*39\.9%\*\* of the time: he risks 14bb for a pot of 21\.1bb/,
  ],
  [['what if he jams for 14 ~ choice if he bet size "14"'], /^\*\*On the river, against BTN's bet of 14bb\*\* \*\*/],
  [
    ['on what rivers do i call a shove ~ nextCards call river if he all-in'],
    /On the turn, .*After your call:.*goes all-in: /s,
  ],
])('the river tells what is asked in detail: %j', (messages, reply) => {
  // All these messages are asked beside the fold on the river. A pattern that starts with another
  // street, such as the question on which rivers to call a shove, therefore shows that the words
  // moved the answer away from there.
  expect(askMeant(messages, RIVER_FOLD)).toMatch(reply);
});

// Each row brings its own decision, because the same words have another answer where a card is
// still to come. How tight he must be is told on the turn by the hands he would have to hold, and
// on the river by how little he bluffs. The 1bb that a play gives up is 2.8% of 35.1bb, and a
// shove for 500bb shrinks to the 89.7bb that are there.
test.each<[decision: number, messages: string[], reply: RegExp]>([
  [
    RIVER_FOLD,
    ['do i want a club in my hand ~ blockers'],
    /^[^*]*\*\*On the river.*\*\*It matters a little: the solver goes on more often without a club[^*]*\*\*\n\n- With a club: fold .*\n- Without a club: call /s,
  ],
  [RIVER_FOLD, ['is TT any different from JJ here ~ comparison hands'], /\*\*\n\n- With TT: .*\n- With JhJd: /],
  [
    RIVER_FOLD,
    ['would you play tens the same way as my jacks ~ choice hands'],
    /^\*\*Before the flop.*On the flop.*- With TT: .*On the turn.*- With TT: .*On the river.*- With TT: /s,
  ],
  [RIVER_FOLD, ['no club in my hand, is the call worse for that ~ ownCards'], /- With a club: .*- Without a club: /s],
  [
    RIVER_FOLD,
    ['are red jacks better ~ ownCards'],
    /- With a heart or a diamond: .*\n- Without a heart or a diamond: /,
  ],
  [RIVER_FOLD, ['does my kicker matter ~ equity'], /\*\*No kicker counts here\.\*\* You have a middle pocket pair\./],
  [
    RIVER_FOLD,
    ['why fold ~ comparison fold', 'so 1bb, is that a lot ~ comparison'],
    /\*\*A little\.\*\* 1bb is 2\.8% of the pot of 35\.1bb\./,
  ],
  [
    RIVER_FOLD,
    ['and if he jams for 500 ~ choice if he all-in size "500" instead'],
    /Nobody can lose more than he has, so 500bb is no more than an all-in of 89\.7bb\. If BTN goes all-in: /,
  ],
  [
    TURN_CALL,
    ['how tight must he be for this to be a fold ~ unknown'],
    /\*\*Nothing but sets, overpairs and top pair\.\*\* A call needs [\d.]+% equity, and JhJd has \d+% against these alone\./,
  ],
  [RIVER_FOLD, ['how tight must he be for this to be a fold ~ unknown'], /\*\*When he bluffs too little\.\*\*/],
])('what would change the answer is told by the solve: %i %j', (decision, messages, reply) => {
  // Several patterns need two list entries under each other, with and without a card or a suit.
  // They guard that both sides are told, since one figure alone doesn't show whether the card
  // matters.
  expect(askMeant(messages, decision)).toMatch(reply);
});

// Here the answer is about the hands the player himself can hold. The first row ranks the jacks
// among those he has after the river bet, while the second asks how high up they are before that
// and must say "as it stands". Quads are no part of what he brings, and the last row wants that
// said instead of a blocker figure.
test.each<[decision: number, message: string, reply: RegExp]>([
  [
    RIVER_FOLD,
    'where am i in my own range ~ bettingRange',
    /\*\*JhJd is in the .* of your range\.\*\* \d+% of your hands/,
  ],
  [FLOP_CALL, 'how high up are my jacks in it ~ bettingRange hands', /\*\*JhJd is .* of your range as it stands\.\*\*/],
  [FLOP_CALL, 'which pairs do continue ~ bettingRange call hands', /the solver calls: JJ \d+%\./],
  [RIVER_CHECK, 'what do i need to bet 80 there ~ bettingRange bet size "80"', /^[^*]*\*\*.*\*\* \*\*None\.\*\* /],
  [
    RIVER_CHECK,
    'why does the bb check so much ~ comparison his check from BB',
    /With the whole range the solver plays check/,
  ],
  [RIVER_FOLD, 'my jack blocks his quads ~ blockers hands', /never gets here with four of a kind/],
])('what the player can have himself is told of his whole range: %i %s', (decision, message, reply) => {
  expect(askMeant([message], decision)).toMatch(reply);
});

// The comparisons go both ways: what he holds, what beats the jacks, and whose range gained by a
// card. Against a set the jacks have 0% on the river, as nothing more comes. On the turn, against
// aces, two jacks are left in the deck, hence the two outs.
test.each<[message: string, decision: number, reply: RegExp]>([
  ['could he have a set ~ opponentRange hands', RIVER_FOLD, /three of a kind with .* JhJd has \*\*0%\*\* equity/],
  [
    'what does he bet there, a set ~ replyHands bet hands',
    RIVER_FOLD,
    /Of all with which he bets [\d.]+bb, \*\*[\d.]+%\*\* is three of a kind.*Here BTN bets .*Above all:/s,
  ],
  ['which hands beat me, only sets ~ standing hands', RIVER_FOLD, /\*\*Not only three of a kind\.\*\* Of the hands/],
  [
    'did the river help him or me ~ rangeAdvantage river',
    RIVER_FOLD,
    /\*\*The 9d (?:helped BTN|changed little)\.\*\* /,
  ],
  [
    'does the nine help him more ~ rangeAdvantage',
    RIVER_FOLD,
    /\*\*The 9d changed little.* Your range had \d+% equity before it/,
  ],
  ['who has more sets ~ rangeAdvantage hands', RIVER_FOLD, /BTN has three of a kind with \*\*\d+%\*\* of the hands/],
  ['whose range is better ~ rangeAdvantage', RIVER_FOLD, /BTN has more often overpairs \(.* Your own hand, JhJd, has/],
  ['what are my outs if he has aces ~ equity hands', TURN_CALL, /\*\*2 outs\*\* put you ahead of AA: 2 jacks/],
  ['how often does his flush get there ~ nextCards his hands', FLOP_CALL, /has \*\*\d+ outs?\*\* against JhJd/],
  [
    'was the nine bad for me ~ nextCards past card "nine"',
    RIVER_FOLD,
    /\*\*The 9d changed little for you\.\*\* JhJd had [\d.]+% equity/,
  ],
  ['is a flush possible ~ board hands', RIVER_FOLD, /\*\*No\*\*, a flush isn't possible\. The board/],
  ['would the ace of clubs be better to have ~ blockers', RIVER_FOLD, /What JhJd blocks|With \w+ the solver plays/],
  ['do i block enough ~ blockers', RIVER_FOLD, /\*\* \*\*What JhJd blocks .*\.\*\* It takes away/],
])('the hands of both are told as they stand against each other: %s', (message, decision, reply) => {
  // The river rows about the nine accept that it helped him or changed little, because that hangs
  // on the solve. What they hold on to is that the card is named and that the equity before it is
  // told.
  expect(askMeant([message], decision)).toMatch(reply);
});

test('an equity when called is one against the hands that call', () => {
  // The condition at the end makes the difference. Without it the equity would be taken against
  // all that the big blind holds, and the aces would look better than they are once a worse hand
  // has folded.
  const asked = 'whats my equity when called ~ equity river if he call';
  expect(askMeant([asked], RIVER_BET, bettorsHand, bettorsAnalysis)).toMatch(
    /AdAc has \*\*\d+%\*\* equity against the hands that call\. After your bet of 14bb, BB calls/,
  );
});

// On the flop the solve knows 1.8bb and 3.6bb only. "1 or 4" is therefore answered with those two,
// and each gets its own share of folds. An all-in is no play of this solve at all, so its row
// expects the price instead: 97.5bb risked for a pot of 5.5bb.
test.each<[messages: string[], answer: RegExp]>([
  [
    ['was 1 or 4 better on the flop ~ comparison past bet size "1" flop'],
    /\*\*A bet of .*a bet of .*\*\*.* BB folds \*\*\d+%\*\* of his hands to a bet of 1\.8bb, and \*\*\d+%\*\* to a bet of 3\.\d/,
  ],
  [
    ['a third or full pot, which one ~ sizing bet size "a third"'],
    /^(?!.*- Bet).*\*\*A bet of .*BB folds \*\*\d+%\*\* of his hands to/,
  ],
  [['what if i had checked ~ comparison past check'], /\*\*A check .*a bet of 1\.8bb/],
  // The solve has no such play here.
  [
    ['should i have jammed ~ choice past all-in'],
    /A bet of 1\.8bb is better\.\*\* The solve has no all-in here: it would risk 97\.5bb for a pot of 5\.5bb/,
  ],
  [['45% and i need 46 ~ comparison past bet'], /^(?!.*The nearest)/],
])('two plays are set against each other: %j', (messages, answer) => {
  // Two of the patterns begin with a negative lookahead. They fail when a list of all sizes, or a
  // remark about the nearest size, slips into an answer that was to set just two plays against
  // each other.
  expect(askMeant(messages, FLOP_BET, bettorsHand, bettorsAnalysis)).toMatch(answer);
});

// The same question from two ends: which bet drives a hand out, and up to which bet it pays. Both
// are put from the bettor's side on the river, where the sizes in the solve are 7bb and 13.9bb, so
// either answer can end in "none does" or "even the largest".
test.each<[message: string, answer: RegExp]>([
  [
    'how much must I bet to get top pair to fold ~ sizing bet hands',
    /\*\*No size does that\.\*\*.*- Against a bet of 7bb: folds \d+%/s,
  ],
  ['how big a bet does second pair still pay ~ reply call hands', /\*\*Even a bet of 13\.9bb\.\*\*.*: goes on \d+%/s],
])('which size a hand of his folds to or pays: %s', (message, answer) => {
  expect(askMeant([message], RIVER_BET, bettorsHand, bettorsAnalysis)).toMatch(answer);
});

test('who asks for a size hears one, and that another play is better', () => {
  // The size is told although the play is not the best one. From 13.9bb the raise goes to 43.2bb,
  // as the sizes at the top give it, and the sentence behind it must still send the player to the
  // call.
  expect(askMeant(['how big would the raise be ~ sizing raise'], RIVER_FOLD)).toMatch(
    /\*\*Raise to 43\.2bb, if at all\*\* with JhJd\. But a call is better/,
  );
});

// These rows count chips that were really lost after the decision. A fold on the turn saves the
// 6bb of that call, for the river was folded anyway. A fold on the flop saves 1.8 + 6, or 7.8bb.
// The last row only asks what was better, and so must not get this sum.
test.each<[message: string, decision: number, answer: RegExp]>([
  [
    'how much would a fold have saved me ~ comparison past fold turn',
    RIVER_FOLD,
    /\*\*This time it would have saved you 6bb\*\*.*(?:fold|call)/s,
  ],
  ['would i have lost less with a fold ~ comparison past fold flop', RIVER_FOLD, /saved you 7\.8bb/],
  ['what would i have lost with a call ~ comparison past call river', RIVER_FOLD, /would have cost \*\*14bb\*\*/],
  ['was a fold better ~ comparison past fold turn', RIVER_FOLD, /^(?!.*This time)/s],
])('what another play would have brought this time: %s', (message, decision, answer) => {
  expect(askMeant([message], decision)).toMatch(answer);
});

// Makes a copy of the hand in which the button has shown two cards. The seat is written BU while
// the answers say BTN: both spellings are brought to one before they are compared, and the test
// leans on that.
test('a call that would have won is told by the hand that was shown', () => {
  const shownBy = (card1: Card, card2: Card): HandRecord => ({
    ...hand,
    spoilers: [{ pos: 'BU', cards: { card1, card2 } }],
  });
  const asked = ['what would i have won with a call ~ comparison past call river'];
  // Kings beat the jacks, so the call would have lost its 14bb. Ace-four has no pair on this board
  // and loses to them, so the call would have won the 35.1bb that lay there with the bet.
  expect(askMeant(asked, RIVER_FOLD, shownBy('Kh', 'Kc'))).toContain('**This time a call would have lost 14bb.**');
  expect(askMeant(asked, RIVER_FOLD, shownBy('Ah', '4c'))).toContain('**This time a call would have won.** 35.1bb');
});

// Checks the sum and not only the words. If he folds with share f, the raise wins the pot f of the
// time and its other result the rest of the time, and together this must equal what a call wins.
test('the folds at which a bet is as good as a call make both win the same', () => {
  const told = askMeant(['how often must he fold to be as good as the call ~ neededFolds raise'], FLOP_CALL);
  // Reads an amount out of the answer and gives it the sign of its verb, since the text writes a
  // loss as "loses 3bb" and never with a minus. An answer without the phrase makes the match null
  // and throws, which also fails the test.
  const bbAfter = (words: string) => {
    const [, verb, bb] = new RegExp(`${words} (wins|loses) (?:the )?([\\d.]+)bb`).exec(told)!;
    return verb === 'wins' ? Number(bb) : -Number(bb);
  };
  const folds = Number(/\*\*(\d+)%\*\* of the time/.exec(told)![1]) / 100;
  const [potBb, restBb] = [bbAfter('A raise to [\\d.]+bb'), bbAfter('and')];
  // A precision of 0 allows a difference of less than half a bb. The figures in the text are
  // rounded, the share to whole percents, so a sharper comparison would fail on rounding alone.
  expect(folds * potBb + (1 - folds) * restBb).toBeCloseTo(bbAfter('A call'), 0);
});

// A bet for value is explained by worse hands that go on, a bluff by the folds it gets. The aces
// and 65 stand on the two sides of that on the same flop, and the weakest value bet marks the
// border between them.
test.each([
  ['aces?? is that a bluff ~ comparison bet', /\*\*For value:\*\* of the hands that go on .* are worse than AdAc\./],
  ['or is 65 just a bluff ~ valueBets hands', /\*\*A bluff:\*\* BB folds \d+%.* bets with 65 \d+% of the time\./],
  ['the worst hand i bet ~ bettingRange bet', /^[^*]*\*\*[^*]*\*\* \*\*\w+ \(.*\)\*\* is the weakest .* for value\./],
])('what a bet is good for is told by the hands that go on, and by those that fold: %s', (message, reply) => {
  expect(askMeant([message], FLOP_BET, bettorsHand, bettorsAnalysis)).toMatch(reply);
});

test('where a figure comes from is told with the sums behind it', () => {
  const told = (...messages: string[]) => askMeant(messages, RIVER_FOLD);
  const asked = 'how do you get there ~ source';
  const sum = told('is a call ok ~ callWorth', asked);
  // The sum must hold by its own printed figures. A call puts 14bb into a pot that is 49.1bb then;
  // with 30% equity, say, the player's part is 14.7bb, and the 14bb taken off leave 0.7bb.
  const [, callBb, totalBb] = /puts ([\d.]+)bb into a pot that is ([\d.]+)bb then/.exec(sum)!.map(Number);
  const [, equityPct, partBb] = /\. ([\d.]+)% of [\d.]+bb is ([\d.]+)bb/.exec(sum)!.map(Number);
  expect([callBb, totalBb]).toEqual([14, 49.1]);
  // One decimal of precision allows just under 0.05bb. The equity is therefore printed with enough
  // digits for a reader to redo the multiplication, and the difference in the next check is
  // rounded in the same way as the text.
  expect(partBb).toBeCloseTo((equityPct! / 100) * totalBb!, 1);
  expect(sum).toContain(`a call wins ${roundTo(partBb! - callBb!, 1)}bb`);
  expect(askMeant(['why call if i have to fold the river anyway ~ comparison call'], TURN_CALL)).toMatch(
    /by that alone a call wins .* The bets still to come/,
  );
  // What folds win and what the rest costs make the whole.
  const ofBet = askMeant(['bet? ~ choice bet', asked], FLOP_BET, bettorsHand, bettorsAnalysis);
  const [, wonBb, verb, restBb] = /: ([\d.]+)bb on average\. The other times (cost|bring) ([\d.]+)bb/.exec(ofBet)!;
  // The other times can cost or bring chips, so the verb decides the sign. The sum of both parts
  // is then looked for in the answer itself, as a win or a loss of the same amount, which keeps
  // the last sentence in step with the ones before.
  const allBb = Number(wonBb) + (verb === 'cost' ? -1 : 1) * Number(restBb);
  expect(ofBet).toContain(`so a bet of 1.8bb **${allBb < 0 ? 'loses' : 'wins'} ${roundTo(Math.abs(allBb), 1)}bb**`);
  expect(told('what does he bet ~ replyHands bet', asked)).toMatch(/- Top pair: \d+%, of which he bets \d+%/);
});

// A question often leaves a hand open: "with that", "his AQ", "and with the jack of clubs". The
// blanks are filled from the cards the other one showed or from the player's own, and where
// neither helps, from his whole range.
test('what a question leaves to the cards is taken from the hand', () => {
  // KhQc makes top pair on the flop and stays ahead of the jacks on every street. With it the
  // equity answers end in "was beaten on the river", and his bets get judged as good ones.
  const shown: HandRecord = { ...hand, spoilers: [{ pos: 'BU', cards: { card1: 'Kh', card2: 'Qc' } }] };
  const told = (message: string, played = shown) => askMeant([message], TURN_CALL, played);
  expect(told('what was he doing with that ~ reply bet hands')).toMatch(/BTN bets \*\*\d+%\*\* of the time with KhQc/);
  // Asked beside the river fold, outs can't mean the river any more, so both wordings must go back
  // to the turn, where one card was still to come.
  for (const meant of ['turn', 'past turn'])
    expect(askMeant([`how many outs did i have on the turn ~ nextCards ${meant}`], RIVER_FOLD)).toMatch(
      /On the turn.*outs/s,
    );
  const match =
    /BTN showed KhQc\. Against it JhJd had \*\*\d+%\*\* on the flop and \*\*[\d.]+%\*\* on the turn, and was beaten on the river\./;
  // Three very different sentences get the same history of the match. Being ahead, bad luck and a
  // coin flip all ask who was in front when, and once a hand was shown that can be told street by
  // street.
  for (const asked of [
    'was i ahead ~ equity past',
    'or was it bad luck ~ mistakes all-streets',
    'a flip with KQ ~ equity hands',
  ])
    expect(told(asked)).toMatch(match);
  expect(told('did he play it well, or was he lucky ~ choice')).toMatch(
    /On the flop, .*A good bet\.\*\* .* with KhQc .*On the turn, .*A good bet\.\*\* .* with KhQc /s,
  );
  // The original hand has nobody's cards shown. The test compares the complete sentence, so no
  // guess about his range may stand in for the missing hand here.
  expect(told('did he play it well, or was he lucky ~ choice', hand)).toBe(
    'He showed no hand, so nobody can tell how well he played it. Ask me with which hands he bets or calls there.',
  );
  expect(told('would KQ call a raise ~ choice call hands if he raise')).toContain('with KhQc');
  // Of a hand that the solve never has, its kind tells.
  const unexpected: HandRecord = { ...hand, spoilers: [{ pos: 'BU', cards: { card1: 'Ah', card2: 'Qh' } }] };
  // AhQh is missing from the button's range in the solve, which holds QdAh and QcKh as its queens.
  // There is no frequency for it, so the share is that of its kind, top pair, and the answer says
  // "like" it.
  expect(told('would his AQ bet ~ reply bet hands', unexpected)).toMatch(
    /BTN bets \*\*\d+%\*\* of the time with top pair like AhQh\./,
  );
  expect(told('what was he doing with that ~ reply bet hands', hand)).toContain('of his range');
  expect(told('and with the jack of clubs ~ choice hands')).toContain('with JdJc');
  // A card that is named takes the place of one the player holds: the jack of clubs replaces the
  // heart and the diamond stays. The comparison is then told for both cases, with the card and
  // without it.
  expect(told('would it change with the jack of clubs in my hand? ~ again hands')).toMatch(
    /- With the Jc: fold .*\n- Without the Jc: call /,
  );
  // "Without a heart" names no ranks, so they come from the player's own hand. The two jacks turn
  // it into a class with a condition, which the answer repeats.
  expect(told('and the jacks without a heart ~ choice call hands')).toContain('with JJ without hearts');
});

// Each row gives the button other cards. KhQc is top pair and ahead of the jacks, AhTc has no pair
// and must catch up, and AhQh is a top pair that the solve never gives him. Who is behind decides
// who is told outs, so the same question about saving cards turns round with the shown hand.
test.each<[messages: string[], cards: [Card, Card], answer: RegExp]>([
  [['was that a bad bet by him ~ reply bet'], ['Kh', 'Qc'], /\*\*A good bet\.\*\* The solver does so with KhQc/],
  [['so his AQ bet is weird ~ reply bet hands'], ['Ah', 'Qh'], /\*\*An? \w+ bet.* top pair like AhQh/],
  [['would that be a bad call by him ~ reply call'], ['Kh', 'Qc'], /BTN calls \*\*\d+%\*\* of the time with KhQc/],
  [['what were his outs on the turn ~ nextCards turn past'], ['Kh', 'Qc'], /KhQc/],
  [['what was his chance to get there ~ odds'], ['Ah', 'Tc'], /AhTc has \*\*/],
  [
    ['what does he bet ~ replyHands bet', 'so many sets, which ones ~ standing hands'],
    ['Kh', 'Qc'],
    /three of a kind \(/,
  ],
  [['does he ever bluff there, people never do ~ unknown'], ['Kh', 'Qc'], /BTN bets [\d.]+bb with \d+% of his range/],
  [['what if he has queens ~ equity hands'], ['Kh', 'Qc'], /QQ is a set/],
  [
    ['was he ahead the whole time ~ equity all-streets'],
    ['Kh', 'Qc'],
    /^\*\*.* had the better hand .*\*\* BTN showed KhQc\.[^*]*.* He had .*\.$/,
  ],
  [['what did he have on the turn ~ opponentRange turn'], ['Kh', 'Qc'], /He had [^.]* on the flop.*BTN can hold/s],
  [['was his turn bet a bluff ~ bluffs his bet turn'], ['Kh', 'Qc'], /^\*\*No: he had [^*]* on the turn\.\*\*/],
  [['should he have checked the turn ~ choice past check turn'], ['Kh', 'Qc'], /On the turn.*\*\*A good bet\.\*\*/s],
  [["why didn't he check the turn ~ comparison his check turn"], ['Kh', 'Qc'], /On the turn.*\*\*A good bet\.\*\*/s],
  [['what ought he to have done instead of betting ~ reply turn'], ['Kh', 'Qc'], /On the turn.*\*\*A good bet\.\*\*/s],
  [
    ['he had a draw, how many cards did he have to hit ~ nextCards'],
    ['Ah', 'Tc'],
    /AhTc has \*\*\d+ outs?\*\* against/,
  ],
  // One play is judged where one is named, and all of them where he did it twice.
  [
    ['is KQ even a good bet ~ verdict bet hands'],
    ['Kh', 'Qc'],
    /^(?!.*On the flop).*\*\*A good bet\.\*\* .* with KhQc/s,
  ],
  [['he bet both streets, was that ok ~ reply his bet'], ['Kh', 'Qc'], /On the flop, .*On the turn, .* with KhQc/s],
  [['he should never have bet the turn ~ choice past bet turn'], ['Kh', 'Qc'], /On the turn.*\*\*A good bet\.\*\*/s],
  [['why did he bet twice ~ comparison his bet'], ['Kh', 'Qc'], /On the flop, .*KhQc has .*On the turn, .*KhQc has /s],
  [['how many cards could have saved him ~ nextCards'], ['Ah', 'Tc'], /AhTc has \*\*\d+ outs?\*\* against JhJd/],
  // Whoever was ahead needs none, and the other one has them.
  [
    ['how many outs did i have on the river ~ nextCards river'],
    ['Ah', 'Tc'],
    /^\*\*You were ahead of BTN on the turn\.\*\* AhTc has \*\*\d+ outs?\*\* against JhJd/,
  ],
  [['how many rivers were bad for me ~ nextCards river card "bad"'], ['Ah', 'Tc'], /^AhTc has \*\*\d+ outs?\*\*/],
  [
    ['what were his odds on the flop against my jacks ~ odds his flop'],
    ['Ah', 'Tc'],
    /^\*\*He had \d+% equity on the flop\.\*\*/,
  ],
  [
    ['how much did i have when he bet the turn ~ equity told he bet turn'],
    ['Kh', 'Qc'],
    /^\*\*You had \d+% equity on the turn\.\*\*/,
  ],
  [
    ['was i ahead ~ equity past', 'only that? why so little ~ comparison size "so little"'],
    ['Ah', 'Tc'],
    /AhTc has \*\*\d+ outs?\*\* against JhJd/,
  ],
  [['so i was 50 50 with jacks ~ equity hands'], ['Kh', 'Qc'], /BTN showed KhQc\. Against it JhJd had/],
  [['why did he bet with nothing ~ comparison his bet hands'], ['Kh', 'Qc'], /You fold \d+% .* KhQc has \d+% equity/],
  [
    ['he had top pair, can he ever fold that ~ reply fold hands if I raise'],
    ['Kh', 'Qc'],
    /folds .* with top pair\..*folds .* with KhQc\./s,
  ],
  [
    ['shouldnt he have called somewhere with his KQ ~ hisVerdict call all-streets hands'],
    ['Kh', 'Qc'],
    /^(?!.*Before the flop).*On the flop, .*On the turn, .* with KhQc/s,
  ],
  [['how much must i raise for KQ to fold ~ sizing raise hands'], ['Kh', 'Qc'], /BTN folds .* with KhQc\./],
])('%j: his play and his hand are judged from his side', (messages, [card1, card2], answer) => {
  // Only what was shown changes; the player keeps his jacks and the shared analysis. The decision
  // in view is the turn call, so a pattern that wants the flop as well checks that all his bets
  // were gone through.
  const shown: HandRecord = { ...hand, spoilers: [{ pos: 'BU', cards: { card1, card2 } }] };
  expect(askMeant(messages, TURN_CALL, shown)).toMatch(answer);
});

// After a call on one street the next card is dealt, so "after calling the flop" describes the
// hands that arrive on the turn. The second column is the street on which the answer must
// therefore stand. A call before the flop leads to the flop in the same way.
test.each([
  ['which queens does he have after calling the flop ~ opponentRange flop hands', 'turn'],
  ['he called the turn so does he have a queen ~ opponentRange turn hands', 'river'],
  ['how many queens does he have after calling my open ~ opponentRange hands', 'flop'],
  ['can he still have tens before the flop ~ opponentRange preflop hands', 'flop'],
])('what he holds after a call is what he comes to the next street with: %s', (message, street) => {
  // The pattern needs the s flag because the heading and the share may be parted by line breaks,
  // which a dot doesn't cross by itself.
  expect(askMeant([message], RIVER_BET, bettorsHand, bettorsAnalysis)).toMatch(
    new RegExp(`On the ${street}, .*of all hands with which he came to the ${street}`, 's'),
  );
});

// A share means little without its base, and for a hand he bets with the base is his betting
// range. Other rows guard against saying too much: a call that is questioned because of his queens
// gets no count of them, while one who asks how many he has gets it. Five named cards place a
// question on the river, even when it is asked beside the flop call.
test.each<[messages: string[], decision: number, answer: RegExp]>([
  [
    ['what does he bet besides a queen ~ replyHands bet'],
    RIVER_FOLD,
    /\*\*\d+%\*\* of it without a queen\. Of these hands(?!.*(?:AQ|KQ|QQ))/s,
  ],
  [
    ['what does he bet ~ replyHands bet', 'how many of those are pairs, like AQ ~ reply bet hands'],
    RIVER_FOLD,
    /Of all with which he bets [\d.]+bb, \*\*\d+%\*\* is a pair/,
  ],
  [
    ['how often has he a queen ~ opponentRange river hands'],
    RIVER_CHECK,
    /which he bets after your check it is \*\*\d+%/,
  ],
  [['what worse hand bets three times ~ standing bet all-streets'], RIVER_FOLD, /^\*\*On the river(?!.*\*\*On the)/s],
  [['why do i call if he has so many queens ~ comparison call'], RIVER_FOLD, /^(?!.*BTN has a queen)/s],
  [['he has a queen so many times ~ comparison'], RIVER_FOLD, /BTN has a queen with \*\*\d+%/],
  [['what bluffs has he on Q7259 ~ bluffs his'], FLOP_CALL, /^\*\*On the river/],
])('shares are those among the hands with which he bets: %j', (messages, decision, answer) => {
  expect(askMeant(messages, decision)).toMatch(answer);
});

test.each([
  [
    'what missed draws are there ~ opponentRange hands',
    /came here with a missed draw in .*can't tell how often he bluffs/,
  ],
  ['has he a missed flush or a set ~ opponentRange hands', /is three of a kind and none is a missed flush draw/],
  ['which of his hands do i beat ~ standing', /of which \*\*\d+%\*\* beats JhJd:.*\*\*\d+%\*\* is worse/s],
  ['what does he bet besides a seven ~ replyHands bet', /of which \*\*\d+%\*\* is without a seven:/],
])('where the solver never bets, what he came with tells: %s', (message, answer) => {
  // Only the first part is taken, and it must be one that needs the solve. The cast says so to the
  // compiler; a part of ready text would have no decision, and the test would break in spotOf.
  const [part] = answerParts(questionsIn(message, null), hand, analysis, RIVER_FOLD);
  const { decision, question } = part as Extract<typeof part, { question: object }>;
  const spot = spotOf(decision, hand);
  // Shrinks each reach by 100,000. The proportions between his hands stay as they were, but the
  // total becomes so small that this bet counts as one he doesn't make. The answer then has to
  // tell what he came to the river with.
  const seldom = (range: StreetReach[]) => range.map(one => ({ ...one, reach: one.reach / 1e5 }));
  const range_ip = seldom(spot.node.range_ip);
  // Spot and node are both spread, so the artifact that other tests read stays untouched. Only the
  // button's range at this node is exchanged for the thin one.
  expect(answerFromSolve({ ...spot, node: { ...spot.node, range_ip } }, question)).toMatch(answer);
});

test('whoever asks for a number of combos is told it first', () => {
  const told = (message: string) => askMeant([message], RIVER_FOLD);
  // Reads the full number of combos out of the first answer, to measure the split into better and
  // worse hands by it afterwards. The same question without the word "combos" must stay free of
  // them.
  const [, combos] = /\*\*(\d+) combos\.\*\*/.exec(told('how many combos is that ~ replyHands bet'))!;
  expect(told('what does he bet ~ replyHands bet')).not.toContain('combo');
  const [, better, worse] = /Better than JhJd: (\d+) combos?\. Worse: (\d+)/.exec(
    told('how many combos beat me ~ standing'),
  )!;
  // A precision of −1 allows a difference below 5. Better and worse are rounded each for itself,
  // and hands that tie with the jacks belong to neither, so the two needn't meet the total
  // exactly.
  expect(Number(better) + Number(worse)).toBeCloseTo(Number(combos), -1);
  // One queen lies on the board, which leaves three, and all four aces are free: 4 × 3 gives the
  // 12 combos. The player's jacks take none of them away.
  expect(told('how many combos of AQ ~ opponentRange hands')).toMatch(
    /AQ: \*\*\d+ combos?\*\* of the 12 that the cards allow, \d+% of the hands/,
  );
});

test('whoever has been told of another bet asks about that one', () => {
  const told = (...messages: string[]) => askMeant(messages, FLOP_BET, bettorsHand, bettorsAnalysis);
  const fold = 'what would he fold to that ~ replyHands fold if I bet';
  // The advised size is read from the answer and not typed in, since the solve picks it. The
  // follow-up must then speak of that bet, while the same words without the talk before them fall
  // back on the 1.8bb that was played.
  const [, advised] = /\*\*Bet ([\d.]+bb)\*\*/.exec(told('what size ~ sizing bet'))!;
  expect(told('what size ~ sizing bet', fold)).toContain(`After your bet of ${advised}`);
  expect(told(fold)).toContain('After your bet of 1.8bb');
});

test('a draw that has missed can be asked about like any kind of hand', () => {
  const shown: HandRecord = { ...hand, spoilers: [{ pos: 'BU', cards: { card1: 'Kh', card2: 'Qc' } }] };
  // On the river no draw can come in any more. The three questions ask for a bluff, a call and an
  // equity, and each has to take "flush draw" as one that missed instead of saying that there is
  // none.
  for (const asked of [
    'do I bluff with a flush draw ~ bluffs hands',
    'do I call with a flush draw ~ choice call hands',
    'how good is a flush draw ~ equity hands',
  ])
    expect(askMeant([asked], RIVER_FOLD, shown)).toContain('missed flush draw');
});

test('why the other one plays so is told by what it wins for him', () => {
  const asked = (message: string) => askMeant([message], RIVER_FOLD);
  // The value of his bet is set beside that of his check, both from his own side. The bet is named
  // by the size in the solve, 13.9bb, though he made it 14bb at the table.
  expect(asked('why would he bet AQ ~ comparison his bet hands')).toMatch(
    /BTN bets .* A bet of 13\.9bb wins [\d.]+bb and a check wins [\d.]+bb for him with AQ\./,
  );
  expect(asked('why does he check a pair ~ comparison his check hands')).toMatch(
    /Hand by hand he does so with \w+ \d+%/,
  );
  // A call can't be explained by folds, so it is measured by its price. The equity of the hands
  // that call is set against all with which the player bets there, seen from the big blind, who
  // has to pay.
  expect(askMeant(['why would he call ~ comparison his call'], FLOP_BET, bettorsHand, bettorsAnalysis)).toMatch(
    /A call needs [\d.]+% equity, and what calls has \*\*[\d.]+%\*\* against all hands with which you bet there/,
  );
});

// A short "why" takes its subject from the talk. After a supposed raise it stays at that raise,
// after a verdict about mistakes it explains how mistakes are measured, and a doubt about slow
// play is settled for the bets that were really made, on the flop and the turn.
test.each<[messages: string[], focusIndex: number, answer: RegExp]>([
  [
    ['if I bet and he raises ~ choice if I bet if he raise', 'why is a call better ~ comparison call raise'],
    FLOP_BET,
    /After your bet of [\d.]+bb, when BB raises/,
  ],
  [
    ['a mistake? ~ mistakes past bet', '0% but no mistake? how come ~ source'],
    FLOP_BET,
    /What counts is what a play gives up\*\*/,
  ],
  [['so slowplaying was right? ~ comparison past'], FLOP_BET, /^\*\*Your bets on the flop and turn were fine\.\*\*/],
])('a reason is told for what was spoken of: %j', (messages, focusIndex, answer) => {
  expect(askMeant(messages, focusIndex, bettorsHand, bettorsAnalysis)).toMatch(answer);
});

// All rows start beside the river fold, and the talk pulls at them. A bet of 5bb stays in force
// for the next question: it needs 5 / 31.1, or 16.1%, and not the 28.5% of the real bet. A size of
// 14bb is the bet that was made, so it wins over an earlier topic. An opponent named by his seat
// leads before the flop for 87, but not for AJ once "here" is said.
test.each<[messages: string[], answer: RegExp]>([
  [['should I have bet the turn myself ~ comparison past bet turn'], /^\*\*On the turn, with no bet/],
  // A bet that was made is meant, whatever was spoken of.
  [
    [
      'was my turn check ok ~ verdict past check turn',
      'what has he when he bets 14 ~ opponentRange told he bet size "14"',
    ],
    /^\*\*On the river, against BTN's bet of 14bb/,
  ],
  [
    ['was my flop call ok ~ verdict past call flop', 'and why fold ~ comparison past fold'],
    /^\*\*On the river, against/,
  ],
  // The talk stays at a bet that is supposed, also where only the call names it.
  [
    ['if he bets only 5 ~ choice if he bet size "5"', 'and do I call then ~ choice call'],
    /If BTN bets 5bb: \*\*Call\.\*\* A call needs 16\.1% equity\. JhJd has [\d.]+% against/,
  ],
  [
    ['so I call 5, yes? ~ choice call size "5"'],
    /If BTN bets 5bb: \*\*Call\.\*\* A call needs 16\.1% equity\. JhJd has [\d.]+% against/,
  ],
  [['so I call 14, yes? ~ choice call size "14"'], /bet of 14bb\*\*\s+\*\*/],
  // "Too" is said of the player's own fold.
  [['what can he have ~ opponentRange turn', 'do aces fold, too ~ choice fold hands'], /^\*\*On the river/],
  [['was my flop play ok ~ verdict past flop', 'how often is it a raise ~ frequency raise'], /^\*\*On the flop/],
  [['how much do I bet there ~ sizing bet flop', 'fold kings, too? ~ again fold hands'], /^\*\*On the flop/],
  [['do I even defend 87 against the button ~ choice call hands vs BTN'], /^\*\*Before the flop/],
  [['and AJ against the button here ~ choice call hands vs BTN'], /^\*\*On the river/],
])('the decision and the bet that most speaks for are meant: %j', (messages, answer) => {
  expect(askMeant(messages, RIVER_FOLD)).toMatch(answer);
});

test('a question that follows another one stays on its street, until another is named or possible', () => {
  // The first message puts the talk on the flop while the river fold stays in view, so the street
  // in the heading shows which of the two won.
  const after = (next: string) => askMeant(['was my flop call ok ~ verdict past call flop', next], RIVER_FOLD);
  expect(after('am i ahead ~ equity')).toContain('On the flop');
  // The flop was called, so there is no fold there to judge. The question moves on to the street
  // where the player did fold.
  expect(after('and was the fold right ~ verdict past fold')).toContain('On the river');
  const checked = [
    'was my turn check ok ~ verdict past check turn',
    'what worse hands would have called ~ standing call',
  ];
  // Index 0 is the call before the flop, and nothing there can be "called by worse". The talk
  // about the turn check must carry the question to the turn.
  expect(askMeant(checked, 0)).toMatch(/^\*\*On the turn, .*BTN calls/);
  // What the player looks at doesn't matter where he names a later street.
  const planned = 'my plan if an ace comes ~ choice turn card "ace" if I call';
  expect(askMeant([planned], 0)).toMatch(/like the A[cdhs]/);
  // A plain question about mistakes belongs to the street that was just judged. In the check below
  // it follows a talk about a range, which graded nothing, and there the decision in view counts
  // again.
  expect(after('did i make mistakes ~ mistakes past')).toContain('On the flop');
  expect(askMeant(['my range there ~ bettingRange flop', 'mistakes? ~ mistakes past'], RIVER_FOLD)).toContain(
    'On the river',
  );
});

/** The turn was the 5h, which the player saw for a call on the flop. The pot is 5.5bb, and a call makes it 9.1bb. */
test.each([
  [
    'an ace comes, do I give up ~ choice fold turn card "ace" if I call',
    /After your call: \*\*On such a turn, like the A[cdhs], /,
  ],
  [
    'he bets pot on a king ~ choice call turn card "king" if he bet size "pot"',
    /like the K[cdhs], if BTN bets 9\.1bb: \w+/,
  ],
  [
    'I raise and he calls ~ choice turn if I raise if he call',
    /After your raise to [\d.]+bb and BTN's call: \*\*On the 5h, /,
  ],
  ['I jam and he calls ~ choice turn if I all-in if he call', /nobody has anything left to decide/],
  ['a five comes, call again? ~ choice call turn card "five" if I call', /^(?!.*After your call)/s],
  // It begins where the street before was decided.
  ['and on an ace river ~ choice river card "ace" if I call flop', /^\*\*On the turn, .*like the A[cdhs]/s],
])('what is planned for the next street is solved, unless it was played so: %s', (message, reply) => {
  // The lookahead in the row with the five is the exception in this table. The turn really was a
  // five and the player really called, so that line is told as played and no call is put in front
  // of it.
  expect(askMeant([message], FLOP_CALL)).toMatch(reply);
});

// Each condition belongs to a certain moment, and the street is found by asking when it could
// still happen. A river that is a heart must be planned on the turn, as the real river was a
// diamond. "If he checks the turn" starts at the player's own turn check, before the river card.
test.each<[messages: string[], focusIndex: number, answer: RegExp]>([
  [['barrel or check ~ choice bet check'], RIVER_FOLD, /^\*\*On the river, with no bet to call/],
  [['was my bet ok ~ choice check', 'he bets 14, fold? ~ choice fold if he bet size "14"'], RIVER_FOLD, /bet of 14bb/],
  [
    ['am i ahead ~ equity turn', 'so i folded the best hand ~ equity'],
    RIVER_FOLD,
    /^\*\*On the river, against BTN's bet/,
  ],
  [
    ['on the river i check, he checks, what do i lose ~ comparison bet river if I check if he check'],
    RIVER_FOLD,
    /^\*\*On the river, .*(?:less|more)\*\* than .*When BTN checks behind, JhJd wins \d+%/s,
  ],
  [
    ['if he checks the turn, do i bet the river ~ choice bet river if he check turn'],
    RIVER_FOLD,
    /^\*\*On the turn, with no bet to call.*After your check and BTN's check: \*\*On the 9d, /s,
  ],
  [
    ['river is a heart, do i get paid ~ impliedOdds river card "heart"'],
    RIVER_FOLD,
    /^\*\*On the turn, .*On such a river, like the [^s]h/s,
  ],
  [
    ['fold the turn unless i see a five ~ choice fold turn card "five" if I call'],
    FLOP_CALL,
    /On such a turn, like the [^5]/,
  ],
  [
    ['he calls my turn raise, keep firing w air ~ choice bet turn hands if I raise if he call'],
    TURN_CALL,
    /BTN's call: \*\*On the 9d, /,
  ],
])('what is supposed tells its street: %j', (messages, focusIndex, answer) => {
  // The view is mostly on the river fold, from which some answers have to step back a street. The
  // headings at the start of the patterns are what this test is about.
  expect(askMeant(messages, focusIndex)).toMatch(answer);
});

// The player sits on the button in three of the lines and in the big blind in the other. In each
// the question changes the turn, and the river play that hangs on it has to be looked up behind
// that change, with the bet or check before it named in the answer.
test.each([
  [
    'if i call and its checked, do i bluff ~ choice bet river if I call if he check',
    { turn: 'BB b6, BTN c', river: 'BB b14, BTN c' },
    /^\*\*On the river, .*If BB checks: /s,
  ],
  [
    'does checking the turn invite that ~ reply his bet if I check turn instead',
    { turn: 'BB x, BTN x', river: 'BB b6, BTN c' },
    /^\*\*On the river, .*After your bet of .*the 9d, BB bets/s,
  ],
  [
    'if i check the turn and he bets ~ choice turn if I check if he bet',
    { turn: 'BB b6, BTN c', river: 'BB x, BTN x', hero: 'BB' },
    /^\*\*On the turn, .*After your check, when BTN bets/s,
  ],
  [
    'if i check and he shoves the river ~ choice river if I check if he all-in river',
    { board: 'Qs7s2c5h', turn: 'BB x, BTN b6, BB r20, BTN f', river: undefined },
    /^\*\*On the turn, with no bet .*After your check:.* if BB goes all-in: /is,
  ],
])('what the other one does on the river hangs on the turn: %s', (message, line, answer) => {
  // The order of the spreads matters. The line of the row comes last, so its hero and board win
  // over the button set here, and an undefined river removes the one from the base hand. The aces
  // stay in any case, also when the big blind holds them.
  const played = readShortHand({ ...shortHand, hero: 'BTN', cards: 'AcAd', ...line });
  // Index 3 is the river decision for a button who acts once on each street, the fold to a raise
  // where the turn was raised, and the turn bet for the big blind.
  expect(askMeant([message], 3, played, analysisOf(played))).toMatch(answer);
});

test('the next question is about the plan, until another one is meant', () => {
  // Begins with the plan for an ace on the turn and then asks the question that is tested. As long
  // as the answer names the ace, the plan is still the topic.
  const after = (next: string) =>
    askMeant(['an ace comes, do I bet ~ choice bet turn card "ace" if I call', next], FLOP_CALL);
  expect(after('how big then ~ sizing')).toMatch(/like the A[cdhs]/);
  expect(after('how big on the turn then ~ sizing bet turn')).toMatch(/like the A[cdhs]/);
  expect(after('can I check there ~ choice check')).toMatch(/like the A[cdhs]/);
  // A fold needs a bet, though none was mentioned for the ace. The plan is kept and the bet added
  // to it, instead of returning to the flop bet that was called.
  expect(after('why fold with 48% ~ comparison fold')).toMatch(/like the A[cdhs], if BTN bets/);
  // A past tense with street and action names a real decision, which ends the plan. This is the
  // counterpart without which the checks above would also pass if the ace stuck for good.
  expect(after('was the flop call ok ~ verdict past call flop')).not.toMatch(/like the A/);
});

// Suits count in three ways here. KsTs draws to a flush on two spades, and only a flush with the
// ace of spades would be higher. The jacks hold no spade, which speaks for a bluff: they take none
// of the missed spade draws away from him, and those are hands that fold.
test.each<[message: string, cards: [Card, Card], decision: number, answer: RegExp]>([
  // A draw is behind nearly everything, and what counts is who still beats it once it is there.
  [
    'what beats me ~ standing',
    ['Ks', 'Ts'],
    FLOP_CALL,
    /as it stands.*Your flush is .* When it comes, \*\*\d+%\*\*.*a higher flush/s,
  ],
  [
    'what if a spade comes ~ nextCards card "spade"',
    ['Ks', 'Ts'],
    FLOP_CALL,
    /helps you.*Your flush is .*a higher flush/s,
  ],
  // Those of his that missed would fold.
  [
    'do i want a spade in my hand ~ blockers',
    ['Jd', 'Jh'],
    RIVER_CHECK,
    /Without a spade: .*Having no spade speaks for a bluff\.\*\* You take away none/s,
  ],
])('what the suits of the player do: %s', (message, [card1, card2], decision, answer) => {
  // The cards are exchanged two levels deep, so both levels are spread and the first hand keeps
  // its jacks. The analysis is then made anew, because grades and snapshots belong to the cards
  // that were held.
  const held: HandRecord = { ...hand, preflopSummary: { ...hand.preflopSummary, cards: { card1, card2 } } };
  expect(askMeant([message], decision, held, analysisOf(held))).toMatch(answer);
});

// A new hand, card or bet replaces the one that was supposed before, so that they don't pile up:
// after a ten on the river, a question about a shove is about the real river again. A short "how
// big" or "so a call" supposes nothing new, and there the earlier one stays.
test.each<[messages: string[], answer: RegExp]>([
  [
    ['what if the river is a 4 ~ choice river card "4"', 'would you call with QT ~ choice call hands'],
    /^\*\*On the river, against BTN's bet of 14bb/,
  ],
  [
    [
      'what if the river is a ten ~ choice river card "ten"',
      'what if he shoves instead of 14 ~ again if he all-in instead',
    ],
    /^\*\*On the river, .*If BTN goes all-in: /s,
  ],
  [['what if he bets 5 ~ choice if he bet size "5"', 'with QT the same fold ~ choice fold hands'], /^(?!.*5bb: ).*QT/s],
  [['would QT be a call ~ choice call hands', 'and if he only bets 5 ~ again if he bet size "5"'], /bets 5bb: .*JhJd/s],
  // What names nothing else goes on from there.
  [['on a king river do I bet ~ choice bet river card "king"', 'how big ~ sizing'], /On such a river, like the K/],
  [
    ['on a king river, three streets? ~ choice bet all-streets card "king"', 'how big ~ sizing'],
    /On such a river, like the K/,
  ],
  [['what if he bets 5 ~ choice if he bet size "5"', 'so a call? ~ choice call'], /If BTN bets 5bb: /],
])('one thing is supposed at a time: %j', (messages, answer) => {
  // For the row with QT the lookahead rules out the 5bb of the message before. The bet to answer
  // is the real one again as soon as another hand is named.
  expect(askMeant(messages, RIVER_FOLD)).toMatch(answer);
});

// The button's turn bet was raised and he folded, so no river was dealt. Both questions suppose
// something on the turn that ends its betting, a check by the player or a call by the other one,
// and what follows must be told for a river card.
test.each<[message: string, answer: RegExp]>([
  ['if i check and he bets the river ~ choice if I check if he bet river', /After your check:.*if BB bets/s],
  ['he calls the turn and a king lands, bet? ~ choice bet turn card "king" if he call turn', /river, like the K/],
])('what comes before the next card ends the street: %s', (message, answer) => {
  // The board in the next line has four cards and the river is undefined, to match a hand that
  // ended on the turn. Index 3 is the fold to the raise, the button's last decision.
  const line = { flop: 'BB x, BTN b1.8, BB c', turn: 'BB x, BTN b6, BB r20, BTN f', river: undefined };
  const played = readShortHand({ ...shortHand, hero: 'BTN', cards: 'AcAd', board: 'Qs7s2c5h', ...line });
  expect(askMeant([message], 3, played, analysisOf(played))).toMatch(answer);
});

// The odds before the flop come from 50 unseen cards. A pair misses both its cards on 88.2% of
// flops, which leaves 12%, and finds both on 48 of 19,600, or 0.24%. Four aces are out, so one
// falls on 23%. A flush draw has 9 of 46 cards on the river, or 20%, and 35% over two cards; two
// outs make 8% from the flop.
test.each<[messages: string[], answer: RegExp]>([
  // Any flop is meant, though one lies there.
  [['how often do you flop a set anyway ~ nextCards flop'], /^A pocket pair makes three of a kind on \*\*12%\*\*/],
  [['chance to flop quads with a pocket pair ~ nextCards flop hands'], /four of a kind on \*\*0\.24%\*\*/],
  [['how often do i flop a flush draw ~ nextCards flop hands'], /^Two cards of a suit .* \*\*11%\*\*/],
  [
    ['how often does an ace come on the flop ~ nextCards flop card "ace"'],
    /^An ace comes on \*\*23%\*\* of all flops\.$/,
  ],
  [['how many outs do i have on the flop ~ nextCards flop'], /^\*\*On the flop, .*2 outs/s],
  [['how often do i hit by the river from that flop ~ nextCards river'], /^\*\*On the flop, .*turn or river \*\*8%/s],
  [
    ['how many cards save me on the river if he has a set ~ nextCards river hands'],
    /^\*\*On the turn, .*\*\*2 outs\*\* put you ahead of three of a kind: 2 jacks/s,
  ],
  [['so 22 percent, is that enough to call ~ odds call'], /\*\*No\.\*\* A call needs 28\.5% equity, and you have 22%/],
  [['I make it about 28% needed, correct? ~ odds'], /\*\*Yes: a call needs 28\.5% equity/],
  [['so i need 40%, right? ~ odds'], /\*\*No: a call needs 28\.5% equity/],
  [['how often does a flush draw hit on the last card ~ nextCards river hands'], /^A flush draw .*\*\*20%.*\*\*35%/],
  [
    ['if i call and he bombs the turn, am i committed ~ commitment flop if I call if he bet turn'],
    /^\*\*On the flop, .*After your call/s,
  ],
  [['how good must i be ~ odds', 'and am i? ~ equity'], /\*\*(?:Yes|No|Just about)\.\*\* A call needs 28\.5% equity/],
  [
    ['what if he bets 3 ~ choice if he bet size "3"', 'how good must i be to call 14 ~ odds call size "14"'],
    /You call \*\*14bb\*\*/,
  ],
  [['how much is still behind after his 14 ~ commitment told he bet size "14"'], /smaller stack has [\d.]+bb left/],
])('chances and chips are counted for what is meant: %j', (messages, answer) => {
  // Without a street of its own a question stays on the river, where 14 / 49.1 gives the 28.5%
  // that four rows measure a guess or an equity by. Those that ask for cards still to come have to
  // leave it.
  expect(askMeant(messages, RIVER_FOLD)).toMatch(answer);
});

test('what the hand brought is told beside what its mistakes gave up', () => {
  // "In this hand" asks for the result at the table, and gets the loss with the cards and the
  // seat. Without these words the question is about what the mistakes gave up, which is a
  // different sum, so the second check forbids the result.
  expect(ask('no, how much did I lose in this hand?')[0]).toMatch(/^Lost [\d.]+bb with JhJd from BB\./);
  expect(ask('How much did I lose?')[0]).not.toMatch(/^Lost/);
});

// A line told over several messages has to grow and not start anew. The third message corrects how
// the shove came about, yet ends in the same line as the second.
test('a play on the next street goes on from the bet that was spoken of', () => {
  const talk = [
    'i check, he bets half pot ~ choice if I check if he bet size "half pot"',
    'an ace comes and he shoves ~ choice fold turn card "ace" if he all-in',
    'no, I check, call, THEN he shoves ~ choice fold if I check if he all-in',
  ];
  const line =
    /After your check, BTN's bet of [\d.]+bb and your call: \*\*On such a turn, like the A[cdhs](?!.*itself)/s;
  // Runs the talk up to the second and up to the third message and expects the same opening from
  // both. The view is on the flop check, one before the call, because the line that is told begins
  // there.
  for (const length of [2, 3]) expect(askMeant(talk.slice(0, length), FLOP_CALL - 1)).toMatch(line);
});

// Being committed is a matter of what is left after a play. A raise on the flop leaves a turn and
// a river, so the pot behind it is worked out. A call on the river leaves nothing to decide, so
// there the stacks are set aside and the price of 28.5% is told.
test.each<[message: string, decision: number, answer: RegExp]>([
  [
    'is the raise then too committing ~ commitment raise',
    FLOP_CALL,
    /After your raise to [\d.]+bb and a call the pot is/,
  ],
  // Nothing comes after that call.
  [
    '14 is a lot with what i have left ~ commitment',
    RIVER_FOLD,
    /changes nothing here\.\*\*.* A call needs 28\.5% equity/,
  ],
])('what the stacks mean for a play is told behind it: %s', (message, decision, answer) => {
  expect(askMeant([message], decision)).toMatch(answer);
});

test('who asks how a smaller bet is answered hears whether it was better', () => {
  // Smaller than the 13.9bb that was bet leaves 7bb as the size on the river. More calls alone
  // don't make it better, so the pattern wants a second paragraph that sets the two bets against
  // each other.
  const asked = 'does a smaller bet get more calls ~ reply call if I bet size "smaller" instead';
  expect(askMeant([asked], RIVER_BET, bettorsHand, bettorsAnalysis)).toMatch(
    /After your bet of 7bb, BB calls .*\n\n\*\*A bet of 7bb .*a bet of 13\.9bb/s,
  );
});

test('a bet with a draw is called a semi-bluff once it was made', () => {
  // These two cards draw to a flush with the spades on the flop, and the big blind's folds come on
  // top of that. The outs in the answer are what tells a semi-bluff from a plain one. The casts
  // keep the literals in the card type when they are put into the hand.
  const cards = { card1: '6s' as Card, card2: '5s' as Card };
  const held: HandRecord = { ...bettorsHand, preflopSummary: { ...bettorsHand.preflopSummary, cards } };
  expect(askMeant(['was that a bluff ~ bluffs past'], FLOP_BET, held, analysisOf(held))).toMatch(
    /\*\*A semi-bluff:\*\* BB folds .*Called, you still have \d+ outs\./,
  );
});

test('who lost more by a raise on the river could have called', () => {
  const played = readShortHand({ ...shortHand, river: 'BB x, BTN b14, BB r43, BTN c' });
  // The loss of 53.3bb is everything the player put in: 2.5 before the flop, 1.8 on it, 6 on the
  // turn and 43 on the river. A call would have cost 14 of those 43, so 29bb less would have been
  // lost. Result and line have to fit together for that sum.
  const lost: HandRecord = { ...played, info: { ...played.info, heroWinningBB: -53.3 } };
  expect(askMeant(['any way to lose less ~ cheaper'], RIVER_FOLD, lost, analysisOf(lost))).toContain(
    '**With a call on the river you would have lost 29bb less this time.**',
  );
});

test('a call is measured by the outs that were counted against the hand that was shown', () => {
  const shown: HandRecord = { ...hand, spoilers: [{ pos: 'BU', cards: { card1: 'Qd', card2: 'Kd' } }] };
  const talk = ['how many cards saved me ~ nextCards past', 'and was the price enough for that ~ callWorth past call'];
  // Against top pair only the two other jacks help, out of the 44 cards that remain when both
  // hands and four board cards are known: 4.5%. The price is 6bb for a pot of 21.1bb, or 28.4%.
  // The second message doesn't mention the outs and has to take them from the first.
  expect(askMeant(talk, TURN_CALL, shown)).toMatch(
    /Against the KdQd that he showed: \*\*No\.\*\* A call needs 28\.4% equity, and you have 4\.5%/,
  );
});

test('what is left after a called bet is counted, whatever sizes the solve has', () => {
  const asked = 'if I raise to 10bb and he calls ~ commitment if I raise size "10bb" if he call';
  // Counted from the chips alone: 5.5 + 10 + 10 makes a pot of 25.5bb, and 97.5 − 10 leaves
  // 87.5bb. The flop solve has no raise to 10bb, and the answer must not round to a size that it
  // has.
  expect(askMeant([asked], FLOP_CALL)).toContain('the pot is **25.5bb**, and the smaller stack has **87.5bb** left');
  expect(askMeant([asked.replace('commitment', 'pot')], FLOP_CALL)).toContain('**25.5bb**');
});

test('the cards that hurt are counted as the solve has them, without those that the question leaves out', () => {
  // The spot is built by hand, to read the effect of each turn card straight from the solve. The
  // answers further down are then compared with these counts and not with typed ones.
  const spot = decisionSpotOf(artifactOf('flop'), ['Jh', 'Jd'], askedDecisions(hand, analysis)[FLOP_CALL]!)!;
  // A card is bad where it costs the jacks 10 points of equity or more. The test repeats that
  // limit, so it has to move along if the answer draws the line elsewhere.
  const bad = spot
    .block()
    .handFeatures!.nextStreetAnalysis!.cardImpacts.filter(({ equityDelta }) => equityDelta <= -10)
    .map(({ card }) => card);
  const others = bad.filter(card => !card.endsWith('s'));
  // Makes sure that at least one bad card is a spade. Otherwise leaving the spades out would
  // change nothing, and the last check would prove little.
  expect(bad.length).toBeGreaterThan(others.length);
  const asked = 'which turn cards are bad for me';
  expect(askMeant([`${asked} ~ nextCards turn`], FLOP_CALL)).toContain(`**${bad.length} of 47** cards on the turn`);
  // Of 52 cards two are held and three lie on the flop, which leaves 47. Two of the thirteen
  // spades are on the board and the jacks are none, so eleven more go and 36 remain as the base.
  expect(askMeant([`${asked}, apart from the spades ~ nextCards turn`], FLOP_CALL)).toContain(
    `**${others.length} of 36** other cards on the turn`,
  );
});

// The button acts last, so a check on the river closes the hand and no bet can follow. The same
// check on the turn only brings the next card, and then the big blind may well bet.
test.each<[message: string, answer: RegExp]>([
  [
    'if i check the river and he bets, do i fold ~ choice fold river if I check if he bet',
    /^\*\*No bet can come then\./,
  ],
  ['if i check the turn and he bets the river ~ choice if I check turn if he bet river', /After your check: /],
])('who acts last is told where no bet can follow his check: %s', (message, answer) => {
  // Two after the flop bet is the button's river bet. From there the second row has to go back to
  // the turn by its words alone.
  expect(askMeant([message], FLOP_BET + 2, bettorsHand, bettorsAnalysis)).toMatch(answer);
});

test('a check that was made before the bet supposes no other line', () => {
  // In the played hand the player did check before the bet came. Saying so adds nothing, so both
  // wordings must give the very same text; a check taken as a new condition would send the first
  // one down another path.
  const asked = 'if he bets 5bb ~ choice call if he bet size "5bb"';
  expect(askMeant(['if i check and he bets 5bb ~ choice call if I check if he bet size "5bb"'], RIVER_FOLD)).toBe(
    askMeant([asked], RIVER_FOLD),
  );
});

test('of two cards that are named each is solved', () => {
  const answer = askMeant(
    ['the Ah and the Kc, do i bet ~ choice bet turn card "the Ah and the Kc" if I call'],
    FLOP_CALL,
  );
  expect(answer).toMatch(/the Ah.*the Kc/s);
  // Which of the solved cards are bet on is counted by what is told of each.
  const which = askMeant(['which turns do i bet ~ nextCards bet turn if I call'], FLOP_CALL);
  // Looks whether any card was told with a bet as its play. Which cards those are is up to the
  // solve, so the test reads it from the details and derives the headline it has to find.
  const none = !/\*\*On [^*]*, (?:if BTN checks: )?bet/.test(which);
  // Compares in both directions: the headline "on none" must stand there when no card is bet on,
  // and must be missing when one is.
  expect(/\*\*On none\*\* of the 3 cards/.test(which)).toBe(none);
});

test('who still has to decide hears of a usual card, a good one and a bad one', () => {
  const begun = { ...shortHand, board: 'Qs7s2c', flop: 'BB x, BTN b1.8', turn: undefined, river: undefined };
  // The hand breaks off after the flop bet, with the player to act. The decision is added as an
  // open one, so the questions have a place although nothing was played there.
  const open = withOpenDecision(readShortHand(begun), 'flop');
  const known = analysisOf(open);
  // Takes off the last row, that of the open decision, so the analysis knows only what has been
  // played. The plan then has to come from the hand and the solve and not from a finished grade.
  const asked = { ...known, studyDecisions: known.studyDecisions.slice(0, -1) };
  const answer = askMeant(['my plan for the turn ~ choice turn'], FLOP_CALL, open, asked);
  const cards = [...answer.matchAll(/(?:an ordinary turn, such as|one of the best,|one of the worst,) the (\w\w)/g)];
  // The three descriptions have to name three different cards. With one card serving twice the
  // player would get two cases and believe he had heard three.
  expect(new Set(cards.map(([, card]) => card)).size).toBe(3);
  expect(answer).toMatch(/After your call:.*check\.\*\* If BTN bets 5\.5bb, /s);
  // "And then?" names neither card nor street. For a decision that is still open this means the
  // plan after the call.
  expect(askMeant(['call and then? ~ choice flop if I call'], FLOP_CALL, open, asked)).toContain('After your call:');
});

// Supposing another card doesn't undo the betting. With a deuce on the river the bet stays at
// about the 14bb that was made; for a heart no bet is named, and the answer assumes one and says
// so.
test.each<[message: string, answer: RegExp]>([
  [
    'what if the river was a 2, would you call ~ choice call river card "2"',
    /like the 2\w, if BTN bets 1[34][.\d]*bb: /,
  ],
  ['if i call and a heart comes, am i done ~ nextCards card "heart" if I call', /like the \wh, if BTN bets /],
  ['which rivers should slow me down ~ nextCards check river', /cards? on the river costs? you/],
])('another card is met with the bet that was made, or the usual one: %s', (message, answer) => {
  expect(askMeant([message], TURN_CALL)).toMatch(answer);
});

test('a card that may come is solved in the suits of the hand', () => {
  // A spade king is the card to try because it brings a third spade. It is named by suit, so its
  // suit has to be translated into the solve and back again for the answer.
  const message = 'Ks comes, how often do I bet ~ frequency bet turn card "Ks" if I call';
  const answer = askMeant([message], FLOP_CALL);
  expect(answer).toContain('On the Ks, ');
  // The keys are the suits of the solve and the values those of the renamed hand: the spade queen
  // of the solved board is a club in the hand, and the club deuce a diamond. No suit stays as it
  // was, so a forgotten translation shows.
  const otherSuits = { c: 'd', d: 'h', h: 's', s: 'c' } as const;
  const renamed = readShortHand({ ...shortHand, cards: 'JsJh', board: 'Qc7c2d5s9h' });
  const told = askMeant([message.replaceAll('Ks', 'Kc')], FLOP_CALL, renamed, analysisOf(renamed, otherSuits));
  // Apart from the names of the cards both answers have to be the same text. That covers the
  // frequencies as well, which would change if the king were solved in a suit that completes no
  // flush.
  expect(told).toBe(answer.replace('Ks', 'Kc').replaceAll('JhJd', 'JsJh'));
});

// The expected shares are read at each decision's own node. An answer that told the flop figure
// twice would pass the headings and fail on these.
test('one question about two decisions gets the figures of each', () => {
  const answers = ask('How often do I call with TT on the flop and on the turn?');
  expect(answers).toHaveLength(2);
  expect(answers[0]).toContain("On the flop, against BTN's bet of 1.8bb");
  expect(answers[0]).toContain(`calls **${shareOf(FLOP_CALL, 'TT', 'C')}**`);
  expect(answers[1]).toContain("On the turn, against BTN's bet of 6bb");
  expect(answers[1]).toContain(`calls **${shareOf(TURN_CALL, 'TT', 'C')}**`);
});

test('without a street it is the decision in view, and without a hand the own one', () => {
  for (const place of [FLOP_CALL, TURN_CALL, RIVER_FOLD]) {
    // The solve writes the jacks with the diamond first, while the answers write JhJd. The lookup
    // has to use the spelling of the solve, or it finds nothing.
    const own = Object.values(nodeOf(place).combos)
      .flat()
      .find(({ combo }) => combo === 'JdJh')!;
    // The second entry is the share of the call at these three nodes. The figure is that of the
    // exact combo and not of the class JJ, which can differ where the suits matter.
    const pct = own.frequencies[1]! * 100;
    expect(ask('How often do I call?', place)[0]).toContain(
      `With JhJd the solver calls **${pct >= 0.05 && pct < 1 ? pct.toFixed(1) : Math.round(pct)}%**`,
    );
  }
});

/**
 * Short questions that the page offers beside any decision. The test before the flop takes the
 * first four of them.
 */
const QUICK = [
  'Analyze this decision',
  "What's my range advantage?",
  'Should I bet or check?',
  'What are the pot odds?',
  "Show me opponent's range",
  'Any mistakes here?',
  'Best river cards for me?',
  'How should I size this bet?',
];
/**
 * Suggestions that fit a certain situation. They are asked here at decisions which they don't
 * describe, such as a low SPR beside deep stacks, and still need an answer. The fifth one is about
 * play before the flop and is used again there.
 */
const ABOUT_THE_SPOT = [
  'Getting 28% pot odds - is this a profitable call?',
  'Facing bet cost you 2.3BB - explore better options?',
  'Facing aggression out of position - range vs range?',
  'Checked to you in position - betting range opportunity?',
  "BB preflop - what's your opening/calling range here?",
  'Low SPR (1.5) - commitment threshold decisions',
  'Deep stacks (SPR 14.2) - implied odds in play',
  'Strong range advantage - value betting opportunity?',
  'Opponent has range advantage - defensive strategy needed?',
  'Flush draw on board - how does this change your strategy?',
];

test('every question that the page suggests has an answer of its own, on each street', () => {
  for (const place of [FLOP_CALL, TURN_CALL, RIVER_FOLD]) {
    const answers = [...QUICK, ...ABOUT_THE_SPOT].map(question => ask(question, place).join('\n'));
    // Two suggestions with the same answer would make one of them useless to the reader. The set
    // drops equal texts, so its size falls below the number of questions as soon as two coincide.
    expect(new Set(answers).size).toBe(answers.length);
    // Catches figures that were never computed and got into a sentence, as well as the reply that
    // a question was not understood.
    for (const answer of answers) expect(answer).not.toMatch(/understand|NaN|undefined|null|Infinity/);
  }
});

/** Beside the raise that he has folded to. */
test.each([
  [
    'Was my river bet right?',
    /no bet to call\*\* \*\*Your bet of 14bb was (?:right|no mistake|an inaccuracy|a mistake)\.\*\*/,
  ],
  [
    'Was my bet too small?',
    /no bet to call\*\* \*\*(?:The size was fine|(?:A little t|T)oo (?:small|big))\.\*\* You bet 14bb into a pot of .*- Bet .*- Bet /s,
  ],
  [
    'Was my river bet the right size?',
    /\*\*(?:The size was fine|(?:A little t|T)oo (?:small|big))\.\*\* You bet 14bb.*- Bet 7bb: .*- Bet 13\.9bb: /s,
  ],
  [
    'Should I have bet 7bb on the river? Why so small?',
    /\*\*A bet of 7bb wins roughly [\d.]+bb, [\d.]+bb less than a bet of 13\.9bb\.\*\*/,
  ],
  ['Was it better to bet small on the flop or check?', /On the flop, .* \*\*(?:Bet 3\.6bb|Check)\.\*\* The solver/],
  ['Should I have checked the river?', /no bet to call/],
  [
    'Was I right to fold?',
    /raise to 43bb\*\* \*\*Your fold was a mistake\.\*\* It gave up at least .* The price asks for a raise/,
  ],
  ['Which worse hands call my river bet?', /After your bet of 14bb, BB calls/],
  ['Was it time to slow down when the nine came?', /^\*\*On the river, /],
])('a question about what was played finds its decision: %s', (question, answer) => {
  // No decision is in view, so the words alone must find it: a bet, a fold or a street. The
  // comparison with a single string also rules out that a second decision is answered along with
  // the right one.
  expect(askOn(bettorsHand, bettorsAnalysis, question, null)).toEqual([expect.stringMatching(answer)]);
});

/** Beside his river bet of 14bb, or the raise over it. */
test.each([
  // Half the size that he chose is measured by his own.
  [
    'i made it 14. could it be 7 ~ mistakes past bet size "14" river',
    /\*\*A bet of 7bb wins .* less than a bet of 13\.9bb/,
  ],
  ['14 on the river feels kinda small ~ comparison bet size "14" river', /\*\* You bet 14bb into a pot of/],
  [
    'how much do i lose if i give up the river ~ comparison check river',
    /\*\*A bet of 13\.9bb wins .* more than a check/,
  ],
  ['why bet if i fold to a raise ~ comparison bet river', /more than a check.* BB raises a bet of 13\.9bb \d+/],
  // The verdict names the play, so that it fits however he asks.
  ['was the fold right or did he push me off it ~ verdict past fold river', /\*\*Your fold was a mistake\.\*\*/],
  ['feel like i got pushed around, did i ~ verdict past fold river', /\*\*Your fold was a mistake\.\*\*/],
  ['perhaps i should not have bet at all ~ choice past bet river', /\*\*Your bet of 14bb was right\.\*\*/],
  [
    'set of aces, where must i bet to win more ~ sizing bet',
    /^\*\*On the \w+\.\*\* There the solver bets with your hand/,
  ],
])('what a play is worth is measured by the one that stands against it: %s', (message, answer) => {
  // All rows look at the river bet. The verdicts about the fold have to move on to the raise that
  // followed, and they name the play, since a bare yes would be wrong for a question that is put
  // the other way round.
  expect(askMeant([message], RIVER_BET, bettorsHand, bettorsAnalysis)).toMatch(answer);
});

test('who asks what beats him is not told what he calls with', () => {
  // Keeps only the first part as the model. The two other wordings must bring exactly this one
  // part, so being dominated and losing mean the same thing as being beaten.
  const [better] = ask('What beats me?', RIVER_FOLD);
  expect(better).toContain('beats JhJd as it stands');
  for (const same of ['What hands am I losing to?', 'Am I dominated here?'])
    expect(ask(same, RIVER_FOLD)).toEqual([better]);
});

const roundPercent = (share: number) => `${Math.round(share * 100)}%`;

test('a question about the opponent is answered from his own decision', () => {
  const { solveKey, nodeIndex } = analysis.snapshots[RIVER_FOLD]!.solverRef!;
  const { nodes } = artifactOf(solveKey).viewer;
  // The player's node hangs below that of his opponent, so his decision is found backwards: it is
  // the node with an edge to the one where the player answers the bet.
  const his = nodes.find(({ edges }) => edges.some(({ child_node_index }) => child_node_index === nodeIndex))!;
  const checked = his.aggregate[his.menu.indexOf('X')]!;
  for (const question of ['Which hands does BTN bet here?', 'How often does he bet?', 'How often does he bluff?']) {
    // Everything that isn't a check is a bet here, whatever its size, so one minus the checks is
    // the share expected. All three questions have to name it, also the one about bluffs, as a
    // bluff rate needs to be seen beside how much he bets.
    expect(ask(question, RIVER_FOLD)[0]).toContain(roundPercent(1 - checked));
  }
  // The opponent's answer to a raise lies behind the player's own raise.
  const raise = nodeOf(RIVER_FOLD).edges.find(({ action }) => action.startsWith('R'))!;
  // Follows the raise to the node in which he has to answer it. His folds are read there for his
  // whole range, as the question names no hand.
  const answer = nodes.find(({ node_index }) => node_index === raise.child_node_index)!;
  expect(ask('Does he fold to a raise?', RIVER_FOLD)[0]).toContain(
    `folds **${roundPercent(answer.aggregate[answer.menu.indexOf('F')]!)}**`,
  );
});

test('another bet than the played one gets the answer to that bet', () => {
  const [answer] = ask('Should I call with JJ if he bets 3.6bb?', FLOP_CALL);
  const his = artifactOf('flop').viewer.nodes.find(({ history }) => history.join() === 'X')!;
  // Codes are in chips, ten to a bb, so this is the bet of 3.6bb, the larger of the two flop
  // sizes. The hand itself was played against 1.8bb.
  const bet = his.edges.find(({ action }) => action === 'B 36')!;
  const node = artifactOf('flop').viewer.nodes[bet.child_node_index!]!;
  const [fold, call] = ['F', 'C'].map(code => node.classes.JJ![node.menu.indexOf(code)]!) as [number, number];
  // The advice is whichever of fold and call the class plays more at that node. The test works
  // this out from the frequencies and so doesn't fix what the right play is, only that it belongs
  // to the larger bet.
  expect(answer).toContain(`If BTN bets 3.6bb: **${fold > call ? 'Fold' : 'Call'}.**`);
  // The shove stands in place of his bet, and not over a raise of the player's.
  expect(ask('What if he had shoved?', FLOP_CALL)[0]).toMatch(/If BTN goes all-in: .* needs 48.6% equity/);
  // The condition puts a raise in between, and the shove answers that. For the shove in place of
  // his bet the price was 97.5 of 200.5bb, or 48.6%; after a raise the player has part of it in
  // already and needs a little less.
  expect(ask('If I raise and he goes all-in, do I call?', FLOP_CALL)[0]).toMatch(
    /After your raise to [\d.]+bb, when BTN goes all-in: .* needs 4\d(?:\.\d)?% equity/,
  );
  // The solve has no such raise, but knows who goes on against its largest.
  expect(ask('What if I go all-in?', FLOP_CALL)[0]).toMatch(
    /\*\*A call is better\.\*\* The solve has no all-in here: it would risk [\d.]+bb .* a raise to [\d.]+bb/,
  );
  expect(ask('What should I do on the river if he checks?')[0]).toContain('nothing to decide');
});

test('a bet against which the answer of the nearest size is wrong has a price, and no answer', () => {
  // The bet of 14bb is close to the 13.9bb of the solve, so its call can be passed on. For 20bb
  // that same call would be wrong: the price rises to 20 / 61.1, or 32.7%, and the answer is
  // judged by equity against it.
  expect(ask('Should I call if he bets 14bb?', RIVER_FOLD)[0]).toContain('**Call.**');
  expect(ask('Should I call if he bets 20bb?', RIVER_FOLD)[0]).toMatch(
    /If BTN bets 20bb: \*\*Fold\.\*\* A call needs 32\.7% equity\. JhJd has [\d.]+% against the hands/,
  );
});

test('a bet several times as large as the nearest gets no raise that is smaller than itself', () => {
  // The raise in the solve goes to 43.2bb, which is no legal raise over 60bb. Neither it nor the
  // remark about a nearest size may appear.
  expect(ask('What if he bets 60bb?', RIVER_FOLD)[0]).not.toMatch(/nearest that the solve has|Raise to/);
});

// All of it follows from the 21.1bb before his bet and the 35.1bb with it. A pot-sized bluff risks
// as much as it wins, hence 50%; a raise to 60bb needs 60 / 95.1, or 63.1%. Calling a pot-sized
// bet takes one part of three, or 33.3%.
test('what a play needs to pay follows from the chips', () => {
  // A bet of 14bb into 21.1bb
  for (const [question, answer] of [
    ['How often must he bluff for me to call?', '**28.5%** of the time'],
    ['How often do I need him to fold if I bet pot?', '**50%** of the time'],
    ['How often must he fold if I raise to 60bb?', '**63.1%** of the time'],
    ['How much equity do I need if he bets pot?', 'needs **33.3%** equity'],
    ['How big is the pot?', 'The pot is **35.1bb**'],
    ['How big will the pot be if I call?', '**49.1bb**'],
  ] as const) {
    expect(ask(question, RIVER_FOLD)[0]).toContain(answer);
  }
});

// Here the bettor's side is asked. On the turn 6bb buy a pot of 15.1bb, so the caller needs 6 /
// 21.1, or 28.4%. Folding the river leaves 75.7bb, as 2.5, 1.8, 6 and 14 have gone in, together
// 24.3 of the 100bb.
test.each<[question: string, focusIndex: number, answer: string]>([
  [
    'What odds did I give him on the turn?',
    FLOP_BET,
    'BB calls **6bb** for a pot of 15.1bb: **2.5:1**. So he needs **28.4%**',
  ],
  ['What does he need to win if I shove?', FLOP_BET, 'BB calls **97.5bb** for a pot of 103bb'],
  // 95.7bb into the 5.5bb, both bets and the rest of his stack
  ['What price would I have got if he had shoved over my flop bet?', FLOP_BET, 'needs **47.7%** equity'],
  ['If I shove and he calls, am I broke?', FLOP_BET, 'If you lose, your stack is gone'],
  ['How much do I have left if I fold the river?', 4, 'After a fold you keep **75.7bb**. You have put **24.3bb**'],
])('prices and stacks are those of the bet that is meant: %s', (question, focusIndex, answer) => {
  expect(askOn(bettorsHand, bettorsAnalysis, question, focusIndex).join()).toContain(answer);
});

test('who asks whether a hand is too good to fold is told of that hand, and of the whole range', () => {
  // Overfolding is a matter of a whole range, while the question names one hand. The pattern wants
  // both: whether jacks go on, and how much of the range should.
  expect(ask("So I'm overfolding if I fold JJ?", RIVER_FOLD)[0]).toMatch(
    /\*\*JJ (?:goes on|is a fold)\*\*: it folds [\d.]+% of the time\. Against this bet a range goes on with/,
  );
});

// A refusal offers questions, and this test asks them. It does so before the flop and on it, since
// an offer that works with the charts may fail with the solve and the other way round.
test('who says that he has no answer offers questions that have one', () => {
  for (const place of [0, 1]) {
    const [refusal] = ask('Should I fold if I am tired?', place) as [string];
    expect(refusal).toContain("can't answer that");
    const offered = [...refusal.matchAll(/"([^"]+)"/g)].map(([, question]) => question!);
    // Exactly three are offered, taken from between the quotation marks. Each is then asked at the
    // same place and must not end in another refusal.
    expect(offered).toHaveLength(3);
    for (const question of offered) expect(ask(question, place)[0]).not.toMatch(/can't|no answer|Ask me/);
  }
});

test('what is told of the hand is no other line when it was played', () => {
  const answer = ask('Should I call?', RIVER_FOLD);
  // A bet that is told as it happened changes nothing, so the whole answer is compared. The next
  // line tells something that didn't happen, and there the player has to hear it, because advice
  // for his hand would answer a different one.
  expect(ask('He bet 14bb on the river. Should I call?', RIVER_FOLD)).toEqual(answer);
  expect(ask('He checked the flop. Should I call?', RIVER_FOLD)[0]).toContain("isn't how this hand went");
});

// The solver both calls and folds here, so a fold is allowed. The advice gives its share, and the
// reason gives what it wins less: the same fact, told in the measure that each question asks for.
test('a fold that the solver mixes in is no mistake, but worth a little less', () => {
  expect(ask('Should I call?', RIVER_FOLD)[0]).toMatch(
    /A fold is no mistake either: the solver does so \d+% of the time\.$/,
  );
  expect(ask('Why call?', RIVER_FOLD)[0]).toMatch(/A fold is no mistake either: .* wins [\d.]+bb less/);
});

test('an action that was not played is compared, though no size is named', () => {
  // The player folded, so a raise has to be set against two plays: the fold he made and the call
  // that is best. Its value is only rough, since the solver hardly ever raises here.
  expect(ask('What if I raise?', RIVER_FOLD)[0]).toMatch(
    /A raise to [\d.]+bb loses roughly .* But a call is better than both/,
  );
  // "Just" marks no size and must not be taken for a small raise. Equal answers show that the word
  // was passed over.
  expect(ask('What if I just raise?', RIVER_FOLD)).toEqual(ask('What if I raise?', RIVER_FOLD));
});

test('how to play after another card is solved for that card, and not told by those that lie there', () => {
  const turn = ask('If the turn was an ace, do I still call?', TURN_CALL)[0];
  // The heading goes back to the flop although the turn call is in view, because a new turn card
  // is dealt after the flop is over. The ace is then solved as a street, with a bet for the player
  // to call.
  expect(turn).toMatch(/^\*\*On the flop, .* \*\*On such a turn, like the A[cdhs], if BTN bets [\d.]+bb: \w+/);
  // This question supposes a card and no play. It gets the equity after such cards, from the
  // street before, and no street has to be solved for it.
  expect(ask('What if the river was an ace?', RIVER_FOLD)[0]).toMatch(/^\*\*On the turn, .*A[cdhs] \([\d.]+%\)/);
});

// A card told by its suit, by pairing the board or as a blank stands for a group. The answer gives
// the average with the worst and the best of the group, and the patterns check that both ends
// belong to it: hearts for a heart, a queen, seven or deuce for a paired board.
test.each([
  [
    'Do I call if a heart comes?',
    /after such a card \*\*[\d.]+%\*\* on average, from [2-9TJQKA]h \([\d.]+%\) to [2-9TJQKA]h/,
  ],
  ['What if the turn pairs the board?', /after such a card \*\*[\d.]+%\*\* on average, from [Q72][cdhs] /],
  ['What if the turn is a blank?', /after such a card \*\*[\d.]+%\*\* on average, from [2-9][cdhs] .* to [2-9][cdhs] /],
])('a card that is still to come is answered with what it does to the hand: %s', (text, answer) => {
  expect(ask(text, FLOP_CALL)[0]).toMatch(answer);
});

// Naming a hand or a reply narrows what is told. A question about aces gets their share alone, and
// after a raise and a call the comparison runs against the hands that called and no longer against
// all he has.
test.each([
  ['Does he bet AA here?', /Here BTN bets \*\*\d+%\*\* of the time with AA\./],
  ['Am I ahead of KQ?', /KQ beats JhJd as it stands/],
  ['If I raise and he calls, am I ahead?', /BTN calls \d+% of his range\. Of that, .* beats JhJd as it stands/],
])('who names a hand or an answer of the other one is told of that alone: %s', (text, answer) => {
  expect(ask(text, FLOP_CALL)[0]).toMatch(answer);
});

// He holds many pairs, but what counts on the turn is how many of them beat the jacks. In the
// second row a bet and a fold follow each other, so the fold is looked for behind the player's
// raise, the only thing on the turn that he could fold to.
test.each<[message: string, decision: number, answer: RegExp]>([
  [
    'how many pairs does he have ~ opponentRange hands',
    TURN_CALL,
    /BTN has a pair .* \*\*\d+%\*\* of these beat JhJd \(/,
  ],
  ['what does he bet and then fold ~ replyHands bet fold', TURN_CALL, /^.*After your raise to [\d.]+bb.*, BTN folds/],
])('what is asked of his hands is told of those that matter: %s', (message, decision, answer) => {
  expect(askMeant([message], decision)).toMatch(answer);
});

test('who asks whether a certain hand folds is told up to which bet it goes on', () => {
  // One hand and one street are named, and the answer goes beyond the bet that was played. It
  // tells the size at which the hand turns to folding, or that no size of the solve gets it to
  // fold.
  expect(
    askMeant(['would QT fold on the flop ~ reply fold flop hands'], FLOP_BET, bettorsHand, bettorsAnalysis),
  ).toMatch(/BB folds .* with QT\..*(?:He mostly folds it to \*\*a bet of|No size that the solve has)/s);
});

test('where the player has no bet to call, the other one is meant', () => {
  // The big blind folds on the flop, so the button never had a bet to call. "Calls this" can
  // therefore only mean the other one, although the message names nobody.
  const flop = 'BB x, BTN b1.8, BB f';
  const won = readShortHand({ hero: 'BTN', cards: 'AcAd', board: 'Qs7s2c', preflop: 'BTN r2.5, BB c', flop });
  expect(
    askMeant(
      ['a hand like QT never calls this on the flop ~ frequency call flop hands'],
      FLOP_BET,
      won,
      analysisOf(won),
    ),
  ).toMatch(/After your bet of 1\.8bb, BB calls .* with QT/);
});

test('who has no bet to answer folds nothing out but hands of the other one', () => {
  // One before the turn call is the player's check on the turn. "Folding out" needs a bet, so the
  // one of 6bb is supposed, and the folds are those of the button.
  expect(ask('Which hands am I folding out?', TURN_CALL - 1)[0]).toMatch(
    /After your bet of 6bb, BTN folds \d+% of his/,
  );
});

test('who asks why not bigger is told what a bigger bet wins, or that there is none', () => {
  const askBettor = (text: string) => askOn(bettorsHand, bettorsAnalysis, text, FLOP_BET)[0];
  // The bettor chose 1.8bb, the smaller size of the solve, so there is a bigger one to compare
  // with. Asked about a smaller one, he hears the best size beside his own. The raise on the river
  // has one size only, 43.2bb, and there the answer must say that nothing smaller exists.
  expect(askBettor('Why not bigger?')).toMatch(/A bet of 3\.6bb wins .* more than a bet of 1\.8bb/);
  expect(askBettor('Why not smaller?')).toMatch(/Bet 3\.6bb\*\* with AdAc\. .*1\.8bb/);
  expect(ask('What about a smaller raise?', RIVER_FOLD)[0]).toMatch(
    /no smaller raise here\*\* than a raise to 43\.2bb, which loses roughly .* BTN would fold less often/,
  );
});

test('a bet that the player could have made was his to make before the other one bet', () => {
  // The fold is in view, where a bet isn't possible any more. The only place for it was the check
  // before, so the answer moves there and judges the check that was made.
  const [heading] = askOn(hand, analysis, 'Should I have bet the river myself?', RIVER_FOLD);
  expect(heading).toMatch(
    /^\*\*On the river, with no bet to call\*\* \*\*Your check was better\.\*\* It wins [\d.]+bb, .* more than a bet/,
  );
});

test('who asks whether he should have done what he did is told whether it was right', () => {
  expect(askOn(bettorsHand, bettorsAnalysis, 'Should I have bet the turn?', 2)[0]).toMatch(
    /\*\*Your bet of 6bb was right/,
  );
});

test('a bet that is made larger is another bet, and no raise', () => {
  // "Makes it" is also said of raises. With no bet of the player's on the flop to raise, it can
  // only be another size for his bet.
  expect(ask('What if he makes it 3bb instead?', FLOP_CALL)[0]).toMatch(/If BTN bets [\d.]+bb/);
});

test('a size that the solve lacks is answered with its nearest, and by that name', () => {
  // A single raise size is known at this node, so "small" can't be served. The answer says which
  // raise its figures belong to. With a bet he never made, in the last check, the facts of the
  // hand are set right first.
  expect(ask('What if I raise small?', RIVER_FOLD)[0]).toMatch(
    /^.*The nearest that the solve has is a raise to [\d.]+bb\. /,
  );
  expect(ask('Would a smaller raise get called?', RIVER_FOLD)[0]).toMatch(
    /After your raise to [\d.]+bb, the nearest that the solve has, BTN calls/,
  );
  expect(ask('He bet 3bb. Should I call?', RIVER_FOLD)[0]).toContain("isn't how this hand went");
});

test('what is practically never played has no certain value', () => {
  const answer = ask('What are my options?', FLOP_CALL)[0]!;
  const { menu, aggregate } = nodeOf(FLOP_CALL);
  // Below half a percent of the range a play counts as practically never made. Its value is then
  // one that the solver had little reason to learn well, and the table marks it "roughly".
  const isRare = (code: string) => aggregate[menu.indexOf(code)]! < 0.005;
  const raise = menu.find(code => code.startsWith('R'))!;
  // States what the test rests on: the raise is rare at this node and the call is not. Should
  // another solve change that, this line fails and names the reason, before the patterns do.
  expect([isRare(raise), isRare('C')]).toEqual([true, false]);
  expect(answer).toMatch(/Raise [\d.]+bb \| .* roughly /);
  expect(answer).toMatch(/Call \| (?!.*roughly)/);
});

test('before the flop the charts answer at each decision', () => {
  // A hand with two decisions before the flop: first the open, then the answer to a 3-bet. The
  // charts have to tell them apart, as the same cards get other advice in each.
  const opened = readShortHand({
    hero: 'CO',
    cards: 'AhQh',
    board: 'Ks7d2c',
    preflop: 'UTG f, MP f, CO r2.5, BTN r8, SB f, BB f, CO c',
    flop: 'CO x, BTN x',
  });
  const tell = (question: string, focusIndex: number) => {
    // The list of studied decisions is empty, so no solve can help. Whatever comes back is taken
    // from the charts and from the chips in the pot.
    const [part] = answerParts(readQuestions(question), opened, solvedAnalysis(opened, []), focusIndex);
    return (part as { text: string }).text;
  };
  const offered = [...QUICK.slice(0, 4), ABOUT_THE_SPOT[4]!];
  for (const place of [0, 1]) {
    const answers = offered.map(question => tell(question, place));
    // The five suggestions must give five texts at either decision. Had they all ended in one
    // general sentence about the chart, the check for forbidden words would still pass, and only
    // this one would notice.
    expect(new Set(answers).size).toBe(offered.length);
    for (const answer of answers) expect(answer).not.toMatch(/understand|NaN|undefined|no chart|don't know/);
  }
  expect(tell('What should I do?', 0)).toContain('**Raise.** With AQs from the CO the charts raise 100% of the time.');
  expect(tell('How often do I fold JJ?', 1)).toContain('With JJ the charts fold **0%**');
  expect(tell('Which hands does BTN 3-bet?', 1)).toMatch(/BTN .*3-bets? \*\*/);
  expect(tell('Was that a mistake?', 0)).toContain('With AQs from the CO the charts raise 100%');
});

test('a card that lies there is none to come', () => {
  // The queen came with the flop, so "when the queen came" names a street that was played. Read as
  // a card still to come, it would be answered with the figures of a card that can't fall that
  // way.
  const [reply, ...others] = ask('Should I have called when the queen came?', null);
  expect(reply).toMatch(/^\*\*On the flop, .*\*\*Your call was/s);
  expect([reply, ...others].join()).not.toContain('Such a card');
});

test('each hand that a message names is told of once', () => {
  // The talk is read as two messages in a row. Its second one names kings and queens in two halves
  // of a sentence, and each of them makes a question of its own.
  const asked = readTalk(['What bluffs does he have?', 'So KK is just a fold, what about QQ?']);
  const reply = answersTo(asked, hand, analysis, RIVER_FOLD).join('\n');
  // The global match collects every mention that opens a figure. One entry for each hand, in the
  // order they were named, shows that none is repeated and none is lost.
  expect(reply.match(/\b(?:KK|QQ) has/g)).toEqual(['KK has', 'QQ has']);
});

test('what can not be answered is said', () => {
  expect(ask('Who wins the world cup?')).toEqual([expect.stringContaining("don't understand")]);
  // One card of the named hand lies on the board, so nobody can hold it. The answer says so, since
  // a frequency of 0% would look like advice to fold it.
  expect(ask('How often do I call with QsQd?')[0]).toContain('The Qs lies on the board');
  // Beside the check, the bet that came is called.
  expect(ask('How often do I call?', 1)[0]).toMatch(/^\*\*On the flop, against .*the solver calls/s);
  expect(
    askMeant(['how often do I call there ~ frequency call flop'], FLOP_BET, bettorsHand, bettorsAnalysis),
  ).toContain('There is no call to choose here.');
  expect(ask('Which hands does CO bet here?')[0]).toContain('CO has no part in this decision. Your opponent is BTN.');
  // What happened in other pots is unknown to the coach. It says so and still gives the measure
  // for this one: 28.5% bluffs make the call pay, and with none of them it loses its 14bb.
  expect(ask('I lost three pots before this, so fold?', RIVER_FOLD)[0]).toMatch(
    /I know only .* a call if at least \*\*28\.5%\*\* of his bets are bluffs\. If he never bluffs, it loses the 14bb/,
  );
  // Takes the river actions out of the script while the analysis stays the same. A question that
  // names the river must then find no decision there, and may not slip back to the turn.
  const folded = { ...hand, actionScript: hand.actionScript.filter(({ street }) => street !== 'river') };
  const parts = answerParts(readQuestions('What are the pot odds on the river?'), folded, analysis, 2);
  // The heading is an empty string and the part is ready text. The whole list is compared, so
  // nothing about another street may follow the sentence.
  expect(parts).toEqual([{ heading: '', text: 'You had nothing to decide on the river.' }]);
});

test('who opens the pot has no raise to answer, but the blinds to pay', () => {
  const opened = readShortHand({ hero: 'CO', cards: 'AsKs', preflop: 'CO r3, BTN f, SB f, BB f' });
  // The pot of 1.5bb is the two blinds. The analysis passed in belongs to the other hand, which
  // does no harm as the answer draws on the opened hand alone: without a raise there is no price
  // to set against an equity.
  expect(answerParts(readQuestions('What are the pot odds?'), opened, analysis, 0)).toEqual([
    {
      heading: '**Before the flop, with no raise before you**',
      text: 'Nobody has raised, so you pay a big blind at most. The pot is 1.5bb.',
    },
  ]);
});

// A verdict invites doubt, and each doubt needs the figure behind it. The measure on the river is
// 28.5%, so what he would have to bluff is told by that. A message that names several plays in a
// row is given back street by street, and so is one that sets the turn call against the river
// fold.
test.each<[message: string, answer: RegExp]>([
  ['what does it depend on then ~ comparison fold call', /On how often he bluffs.*beat \*\*28\.5%\*\* of the hands/],
  [
    'which bluffs is he missing for a call ~ bluffs his',
    /You beat [\d.]+% of the hands with which BTN bets, and a call needs 28\.5%/,
  ],
  ['so a fold is fine too ~ choice fold', /^\*\*On the river, .*\*\*Yes\.\*\*/],
  ['you said fold, but now its a call ~ source', /^\*\*On the river, against .*\*\*Your fold was no mistake/s],
  [
    'so the line is call, call, fold ~ choice call fold',
    /On the flop.*A call .*On the turn.*The solver calls.*On the river.*\*\*Yes\.\*\* A fold/s,
  ],
  [
    'why call the turn but fold the river ~ comparison call fold river',
    /On the turn.*equity\. A call needs .*On the river, .*A call needs 28\.5%/s,
  ],
])('what follows from a verdict is told with its measure: %s', (message, answer) => {
  expect(askMeant([message], RIVER_FOLD)).toMatch(answer);
});

test('whether a bet is fine, too, is told of its best size', () => {
  const TURN_CHECK = 3;
  // The size comes out of the table of options, because the solver may favour either bet. The
  // group is read from a row of that table, written with a capital and without "of", hence the
  // replacement in the expected text.
  const [, bet] = /\| (Bet [\d.]+bb) \|/.exec(askMeant(['what does each win ~ options'], TURN_CHECK))!;
  expect(askMeant(['a bet is fine too ~ choice bet'], TURN_CHECK)).toContain(
    `**No.** A ${bet!.replace('Bet', 'bet of')} wins roughly 1.5bb less than a check`,
  );
});

/** His check on the turn. */
const TURN_CHECK_BEFORE = 3;
// Here the player claims something about his opponent, and the solver's range is bent to fit.
// Without bluffs the jacks have 16.1% and the call needs 28.5%, so it turns into a fold. Against
// one who never folds, bluffing ends, and against one who folds 95% the player is told to bet. The
// wording must show the claim, so that nobody takes the figure for the solver's own.
test.each<[message: string, place: number, answer: RegExp]>([
  [
    'he never bluffs ~ unknown',
    RIVER_FOLD,
    /\*\*Fold\.\*\* If he never bluffs, JhJd has \*\*16\.1%\*\*.* needs 28\.5%/,
  ],
  ['he bluffs twice as often ~ unknown', RIVER_FOLD, /If he bluffs twice as often as the solver, JhJd has \*\*[\d.]+%/],
  ['he only bets sets ~ unknown', RIVER_FOLD, /\*\*Fold\.\*\* Against three of a kind alone JhJd has \*\*0%/],
  [
    'he only calls with top pair ~ reply call hands',
    TURN_CHECK_BEFORE,
    /If he only goes on with top pair, BTN folds \d+%/,
  ],
  ['what if he always calls ~ unknown', TURN_CHECK_BEFORE, /Who never folds can't be bluffed/],
  ['and if he folds 95% ~ reply fold', TURN_CHECK_BEFORE, /\*\*Bet .* and you reckon with 95%/],
  ['he is a station ~ unknown', TURN_CHECK_BEFORE, /folds too little/],
])('who plays otherwise than the solver is answered otherwise: %s', (message, place, answer) => {
  // Two decisions are enough: the river, where his bluffs decide a call, and the turn check, where
  // his folds decide a bet.
  expect(askMeant([message], place)).toMatch(answer);
});

test('the cards that he reckons with, his phrases and what his figures leave open are told', () => {
  // Someone who doubts the cards gets all of them, his own and the five of the board, so he can
  // compare them with what he wrote down.
  expect(ask('I think I wrote the flop wrong, what flop do you see there?')[0]).toMatch(
    /^You hold \*\*JhJd\*\*, the flop is \*\*Qs 7s 2c\*\*, the turn \*\*5h\*\* and the river \*\*9d\*\*/,
  );
  expect(ask('What do you mean by "the bets still to come"?')[0]).toContain('Equity says what a hand wins');
  expect(ask('What does "gave nothing up" mean?')[0]).toContain('a good call can lose');
  expect(ask('Thank you, now I go to sleep')).toEqual(["You're welcome."]);
  // The word "again" and a named street look much like a question about the cards. The check makes
  // sure that this one is still taken as a question about the bet.
  expect(ask('Should I have bet the turn again?', 3)[0]).not.toContain('You hold');
});

test('what the whole hand gave up, and what would have been cheaper, is told by its grades', () => {
  const told = (message: string, losses: Record<number, number>, shown = '') => {
    // Losses are given by the index of the decision. Rows without one keep the grade from the
    // solve, and those with one become mistakes for which a fold would have been best.
    const studyDecisions = analysis.studyDecisions.map((row, i) =>
      losses[i] ? withGrade(row, 'mistake', losses[i], 'F') : row,
    );
    const [card1, card2] = cardsOf(shown);
    const played = card1 && card2 ? { ...hand, spoilers: [{ pos: 'BU' as const, cards: { card1, card2 } }] } : hand;
    // The grades are put into a copy of the analysis. Snapshots and solver links stay those of the
    // shared one, so the answers can still go to the solve for anything that isn't a grade.
    return askMeant([message], RIVER_FOLD, played, { ...analysis, studyDecisions });
  };
  const all = 'all my mistakes added up ~ mistakes';
  // The total is the sum of the two losses, 1.1 and 2.9, and the places are named in the order of
  // play. The figures are invented, which makes the sum independent of the solver.
  expect(told(all, { [FLOP_CALL]: 1.1, [TURN_CALL]: 2.9 })).toMatch(
    /^\*\*4bb\*\* .*1\.1bb when you called on the flop and 2\.9bb when you called on the turn/,
  );
  const cheaper = 'could i have lost less ~ mistakes past';
  expect(told(cheaper, { [TURN_CALL]: 2.9 })).toMatch(
    /^\*\*On the turn you could have lost less\.\*\* .*a fold was better by 2\.9bb/,
  );
  const off = 'where should i have gotten off ~ choice past fold flop';
  expect(told(off, { [TURN_CALL]: 2.9 })).toMatch(/^\*\*On the turn you could have lost less\.\*\*/);
  // The larger loss leads, with the smaller one behind it. The flop comes first in the hand, so an
  // answer in the order of play would fail here.
  expect(told('which street was the worst ~ mistakes past', { [FLOP_CALL]: 1.1, [TURN_CALL]: 2.9 })).toMatch(
    /^\*\*The turn\.\*\* You called there and gave up 2\.9bb\. The solver would fold\. You gave up 1\.1bb when you called on the flop\./,
  );
  expect(told('why did i call the flop if i fold the turn anyway ~ comparison past call flop', {})).toMatch(
    /^\*\*A later fold doesn't make the call wrong\.\*\*/,
  );
  const calledDown = 'i called down like a donkey. how bad ~ mistakes past call';
  expect(told(calledDown, { [FLOP_CALL]: 1.1, [TURN_CALL]: 2.9 })).toMatch(
    /^\*\*Your call on the turn was a mistake\.\*\* .*gave up 2\.9bb\..*\*\*Your call on the flop was a mistake\.\*\*/,
  );
  const ofLastCall = 'called him down. was the turn call bad ~ mistakes past call turn';
  expect(told(ofLastCall, { [FLOP_CALL]: 1.1, [TURN_CALL]: 2.9 })).toMatch(/^\*\*On the turn, against/);
  expect(told('how do i get paid with these ~ winMore', { [TURN_CALL]: 2.9 })).toMatch(/^\*\*On the turn, against/);
  const luck = 'so he got lucky on the last card ~ equity his river';
  // Nines became a set on the last card, so the jacks were ahead until then and the luck was real.
  // KhQc had top pair from the flop on, which makes the same complaint untrue. Without a shown
  // hand the question can't be decided, and the sentence says just that.
  expect(told(luck, {}, '9c9h')).toMatch(/^\*\*Yes, you had the better hand until the river\.\*\* BTN showed 9h9c/);
  expect(told(luck, {}, 'KhQc')).toMatch(/^\*\*No\.\*\* He had the better hand from the flop on/);
  expect(told(luck, {})).toBe('He showed no hand, so nobody can tell who was ahead.');
});

// A lesson has to be of use in another hand, so it speaks of a kind of hand or board and a play.
// The row about ace-high boards asks for what this hand can't teach: the flop is queen-high, which
// is said first. The last row wants the mistakes themselves, and must get no rule.
test.each([
  ['what do i take away from this hand', /^\*\*With an overpair against a raise on the river: raise with AdAc\.\*\*/],
  ['one sentence on the turn for my notebook', /^\*\*.*an overpair\.\*\* The solver does so with .* these hands\. /],
  ['one rule for flush draws', /^\*\*.*a flush draw\.\*\* All the solver does with a flush draw: /],
  [
    'what do i remember for ace-high boards',
    /^I know .* it is queen-high\. \*\*On a queen-high flop such as Qs 7s 2c, /,
  ],
  [
    'one thing for queen high boards',
    /^\*\*On a queen-high flop such as Qs 7s 2c, (?:bet|check) (?:most|many) hands\.\*\*/,
  ],
  ['which mistakes did i make', /^\*\*Your \w+ was a mistake/],
])('a lesson is a rule for the next such hand: %s', (message, answer) => {
  const told = askMeant([`${message} ~ mistakes all-streets`], FLOP_BET, bettorsHand, bettorsAnalysis);
  // The heading with the street is cut off before the comparison. It depends on the decision that
  // the lesson comes from, while the patterns are about how the rule itself begins.
  expect(told.replace(/^\*\*On the \w+, (?:with no bet|against BTN|against BB)[^*]*\*\* /, '')).toMatch(answer);
});

// Two things are crossed: how the play was graded and when the other hand took the lead. A pair of
// nines caught its set on the river, so the aces were ahead till then; sevens were a set from the
// flop on. A grade against the flop bet moves the blame step by step, from mostly luck to not luck
// alone, and with no hand shown only the play is left to judge.
test.each([
  ['9c9h', null, /^\*\*Bad luck\.\*\* .*BB showed 9h9c/s],
  ['7d7h', null, /^\*\*No mistake, only the worse hand\.\*\*/],
  [
    '9c9h',
    'inaccuracy',
    /^\*\*Mostly bad luck\.\*\* On the flop you bet 1\.8bb and gave up 2\.9bb: a check was better\./,
  ],
  ['9c9h', 'mistake', /^\*\*Not luck alone\.\*\* On the flop you bet/],
  ['', 'mistake', /^\*\*Your own play\.\*\* On the flop you bet/],
] as const)('luck or fault is told by the grades and by the hand that was shown: %s, %s', (shown, label, answer) => {
  // The other rows are set to correct, so the verdict hangs on the flop bet alone. Real grades
  // would bring in the river fold, which counts as a mistake in the tests above.
  const studyDecisions = bettorsAnalysis.studyDecisions.map((row, i) =>
    i === FLOP_BET && label ? withGrade(row, label, 2.9, 'X') : withGrade(row, 'correct'),
  );
  const [card1, card2] = cardsOf(shown);
  const spoilers = card1 && card2 ? [{ pos: 'BB' as const, cards: { card1, card2 } }] : [];
  const asked = 'my fault or the cards ~ mistakes all-streets';
  const about = { ...bettorsAnalysis, studyDecisions };
  expect(askMeant([asked], FLOP_BET, { ...bettorsHand, spoilers }, about)).toMatch(answer);
});

test('mistakes are those of the grades, also elsewhere in the hand', () => {
  // One mistake is planted on the turn, and then the question is asked from two places. On the
  // turn it is the answer itself; on the flop it has to be mentioned as lying elsewhere, for the
  // player asked about "here".
  const misplayed = analysis.studyDecisions.map((row, i) =>
    i === TURN_CALL ? withGrade(row, 'mistake', 2.9, 'F') : row,
  );
  const tell = (focusIndex: number) => {
    const [part] = answerParts(
      readQuestions('Any mistakes here?'),
      hand,
      { ...analysis, studyDecisions: misplayed },
      focusIndex,
    );
    return (part as { text: string }).text;
  };
  expect(tell(TURN_CALL)).toContain('**Your call was a mistake.** It gave up 2.9bb. The solver would fold.');
  expect(tell(FLOP_CALL)).toContain('Elsewhere in this hand: on the turn you called and gave up 2.9bb');
  // Takes the grade away from the river fold and from every row that had none. With a part of the
  // hand unjudged the answer may speak only of the plays that have a grade, and the wording has to
  // show that limit.
  const played = analysis.studyDecisions.map((row, i) =>
    row.graded && i !== RIVER_FOLD ? withGrade(row, 'correct') : asUngraded(row),
  );
  const [last] = answerParts(readQuestions('Any mistakes here?'), hand, { ...analysis, studyDecisions: played }, null);
  expect((last as { text: string }).text).toContain('**No mistake** in the plays that have a grade.');
});

/**
 * Asks one question at the flop call and lets the test alter the spot before it is answered. Spots
 * of a rare kind can be tried this way without a solve that produces them. Reading and routing run
 * as usual, so the change touches the answer alone.
 */
const askOf = (text: string, change: (found: DecisionSpot) => DecisionSpot) => {
  const [part] = answerParts(readQuestions(text), hand, analysis, FLOP_CALL);
  const { decision, question } = part as Extract<typeof part, { question: object }>;
  return answerFromSolve(change(spotOf(decision, hand)), question);
};

// In both rows the call wins 4bb less than the raise. What differs is how much is left: 150 chips
// are 15bb and more than the pot, 10 chips are just 1bb. The same gap is a slow play in the first
// case and a mistake in the second.
test.each([
  ['7d7h', 150, /^\*\*A slow play, but the solver would raise to .*a call wins 4bb less .* so that is no mistake\.$/],
  // Less than its pot was a mistake, and no waiting.
  ['7d7h', 10, /^\*\*A bad call\.\*\* All that the solver does/],
])('his play is judged by what it gives up: %s whose call wins %s chips', (combo, callChips, answer) => {
  const [part] = answerParts(
    [
      {
        ...readQuestions('Was his call good?')[0]!,
        subject: 'hisVerdict',
        isAboutOpponent: true,
        actions: ['call'],
        holdings: [combo],
        streets: ['flop'],
      },
    ],
    bettorsHand,
    bettorsAnalysis,
    FLOP_BET,
  );
  const { decision, question } = part as Extract<typeof part, { question: object }>;
  const found = spotOf(decision, bettorsHand);
  const nodeAfter: DecisionSpot['nodeAfter'] = (code, from) => {
    const his = found.nodeAfter(code, from);
    // Only nodes in which he can fold, and so has a bet to answer, are changed. The others are
    // handed on as they are, or the answer would lose the way that leads to his decision.
    if (!his?.menu.includes('F')) return his;
    const raise = his.menu.findIndex(isSizedAggression);
    // Invents one hand that always raises. A fold is worth 0, the raise 40 chips more than the
    // call, which makes the 4bb of the first pattern. Weight and blank fields come from a real
    // entry, so the shape stays that of the solve.
    const held = {
      ...Object.values(his.combos).flat()[0]!,
      combo,
      input_weight: 1,
      frequencies: his.menu.map((_, i) => Number(i === raise)),
      action_ev: his.menu.map((code, i) => (code === 'F' ? 0 : callChips + (i === raise ? 40 : 0))),
    };
    // The invented hand is the only one at the node, so his whole play is this hand's. The actions
    // of the range are spread evenly, which keeps each of them from counting as one that is hardly
    // ever made.
    return { ...his, combos: { [combo]: [held] }, aggregate: his.menu.map(() => 1 / his.menu.length) };
  };
  expect(answerFromSolve({ ...found, nodeAfter }, question)).toMatch(answer);
});

test.each(['What should I do?', 'What about calling?'])('no price is told of a call that waits: %s', text => {
  // The spot is told that a call is the slow play of this hand. The solver's figures for it would
  // seem to speak against the call, so the answer allows it in words and leaves the amounts out.
  const answer = askOf(text, found => ({ ...found, slowPlay: () => 'C' }));
  expect(answer).toContain('A call is no mistake either');
  expect(answer).not.toMatch(/ (?:wins|loses|more) /);
});

test('advice for a hand that nobody expects says why the page has no grade for it', () => {
  const unexpected = (found: DecisionSpot): DecisionSpot => ({
    ...found,
    decision: { ...found.decision, noGrade: 'hand' },
  });
  // The missing grade is one for the hand that was dealt. It is explained when advice is asked for
  // that hand, but not for QTs, which is the player's supposition and was never to be graded.
  expect(askOf('What should I do?', unexpected)).toContain("doesn't reckon with it");
  expect(askOf('What should I do with QTs?', unexpected)).not.toContain('reckon');
});

test('where only the price tells, a raise and the play that was made are judged by it, too', () => {
  const unexpected =
    (played: string) =>
    (found: DecisionSpot): DecisionSpot => ({
      ...found,
      decision: { ...found.decision, noGrade: 'hand', row: { ...found.decision.row, played } },
    });
  // With no figures for this hand the price has to do. For the raise that means the equity against
  // what would go on against it, which is worse than against his whole bet.
  expect(askOf('Can I raise?', unexpected(''))).toMatch(
    /^\*\*Call, and don't raise.* A raise is worse: .* has \d+%\.$/s,
  );
  // The question hints at a fold, but the row says that the player called. The verdict is then on
  // the call, by the same price, and not on the fold he asks about.
  expect(askOf('Should I have folded?', unexpected('call'))).toMatch(/^\*\*Your call was right\.\*\*/);
});

test('where the solve has no play to advise, the equity against his bet is the same in the advice and in its sum', () => {
  const unlearned = (found: DecisionSpot): DecisionSpot => ({
    ...found,
    decision: { ...found.decision, noGrade: 'line' },
  });
  // Reads the equity from the advice, so the second answer can be held against it. Where the line
  // wasn't solved well enough for advice, this figure carries the whole verdict, and two versions
  // of it would leave the player without any.
  const [, advised] = /\*\*(\d+%)\*\* against the hands with which/.exec(askOf('What should I do?', unlearned))!;
  const sum = askOf('Where does that equity come from?', unlearned);
  expect(sum).toContain(`**${advised}** equity`);
  // The usual explanation of a gap between equity and value has no place here: the value isn't
  // told at all, so there is nothing for later bets to explain.
  expect(sum).not.toMatch(/bets still to come|two figures/);
});

test.each(['What beats me?', 'Am I ahead?', 'What can he have?'])(
  'figures from a line that is hardly ever played are called rough: %s',
  text => {
    // A share of 0.001 means that the line is reached once in a thousand times. The same question
    // on the unchanged spot follows, so the warning is shown to come from that share and not to
    // stand in every answer.
    expect(askOf(text, found => ({ ...found, lineShare: 0.001 }))).toContain('take its figures as rough');
    expect(askOf(text, found => found)).not.toContain('rough');
  },
);

test('outs need no solve, so a line without figures has them too', () => {
  const rare = (found: DecisionSpot): DecisionSpot => ({
    ...found,
    decision: { ...found.decision, noGrade: 'rare' },
  });
  // Counting outs takes the cards alone. The two remaining jacks make a set, and the answer must
  // not be held back by the missing figures of the line.
  expect(askOf('How many outs do I have?', rare)).toMatch(/^You have \*\*2 outs\*\*: 2 jacks make a set/);
});

test('who asks whether he is ahead hears what he beats now, and then his equity', () => {
  const { combos, range_ip } = nodeOf(FLOP_CALL);
  // The class has to be in the solve for the comparison to mean anything. If the jacks were
  // dropped from the ranges at the top, this would fail first.
  expect(combos.JJ).toBeDefined();
  // A pair of jacks on Q-7-2 beats what has no pair, an eight or a six with it, and no queen.
  const all = range_ip.filter(({ combo }) => !/Jh|Jd/.test(combo));
  // On Q-7-2 the jacks lose to a queen, to the set of sevens and to aces. Removing these by their
  // letters leaves the hands they beat. It works for the few combos listed at the top; a pair of
  // kings or a deuced two pair in the range would need a word of its own here.
  const beaten = all.filter(({ combo }) => !/Q|7|AcAd|AdAc/.test(combo));
  // Hands are weighed by reach and not counted, since he bets some of them less often than others.
  // The share of beaten hands has to come from the same weights as the answer.
  const weigh = (some: typeof all) => some.reduce((sum, { reach }) => sum + reach, 0);
  expect(ask('Am I ahead?')[0]).toContain(
    `Now it beats **${roundPercent(weigh(beaten) / weigh(all))}** of the hands with which BTN bets here, and with the cards to come`,
  );
});

const threeHanded = readShortHand({
  hero: 'BTN',
  cards: '7c7h',
  board: '9h7d2h',
  preflop: 'UTG r2.5, BTN c, BB c',
  flop: 'BB x, UTG b5, BTN c',
});
// With three players in the pot no solve applies, and the charts say what each brings to the flop.
// Only nines make a higher set than the sevens. The outs are one seven, three nines and three
// deuces, together 7, for quads or a full house. Where neither cards nor charts help, as for a
// raise, the coach names questions it can answer.
test.each([
  [
    'Can he have a set?',
    /\*\*1%\*\* of the hands that BB brings .* \*\*1%\*\* of UTG's \(22, 99\)\. Of these, 99 beat you\./,
  ],
  ['Can he have a straight?', /nobody brings a straight to this flop\./],
  ['Am I ahead?', /You have a set\. \*\*0\.5%\*\* of the hands that BB .* sets \(99\)/],
  ['Am I behind a bigger set a lot?', /beat it as it stands: sets \(99\)/],
  ['How many outs do I have?', /\*\*7 outs\*\*.* cards to fear are hearts, .* and eights/],
  ['What if a heart comes?', /the 3h\. You have a set and a flush draw\. .* flushes/],
  ['If BTN raises, am I beaten?', /By the charts nobody brings|has one of them far more often/],
  ['What does the BB have?', /What BB brings to this flop by the charts.*- Middling pocket pair: /s],
  ['Should I raise?', /Ask me, for instance/],
])('where no solve is, the cards and charts tell what they can: %s', (question, answer) => {
  // The analysis is made from an empty list, as it would be for a hand without solves. Index 1 is
  // the call on the flop, after the one before it.
  expect(askOn(threeHanded, solvedAnalysis(threeHanded, []), question, 1)).toEqual([expect.stringMatching(answer)]);
});

// The hand draws to a flush with 9 cards and to a straight with 8, of which two are hearts and
// count once: 15 outs. The pot is 8.5bb when 2.5bb are to be paid, so the call needs 2.5 / 11, or
// 22.7%. A raise or another hand can't be judged by that price, and the last rows show where it
// stops.
test.each([
  ['Should I call?', /^\S.*\*\*A call pays by its price alone\.\*\* A call needs 22\.7% equity\. You have \*\*15 outs/],
  ['Do I have the odds to call with my flush draw?', /\*\*A call pays by its price alone/],
  ['Should I call or raise?', /\*\*A call pays by its price alone.* A raise is not compared\.$/],
  ['Should I call with JJ?', /Ask me, for instance/],
  ['Should I raise?', /Ask me, for instance/],
])('a draw is called by its price where no solve is: %s', (question, answer) => {
  const drawing = readShortHand({
    hero: 'BB',
    cards: 'Th9h',
    board: 'Jh8c3h',
    preflop: 'CO c, BTN c, SB f, BB x',
    flop: 'BB x, CO b2.5, BTN c, BB c',
  });
  expect(askOn(drawing, solvedAnalysis(drawing, []), question, null)).toEqual([expect.stringMatching(answer)]);
});

test('in a limped pot, which has no charts, it is all that somebody can hold', () => {
  const limped = readShortHand({
    hero: 'BB',
    cards: '7c7h',
    board: '9h7d2h',
    preflop: 'CO c, BTN c, BB x',
    flop: 'BB x, CO b2, BTN c, BB c',
  });
  // Without charts any two unseen cards are possible. Five cards are known, which leaves 1,081
  // pairs, and three of them are nines: 0.3%. The seat of an opponent is missing from the
  // sentence, as it holds for anybody.
  expect(askOn(limped, solvedAnalysis(limped, []), 'What beats me?', null)).toEqual([
    expect.stringContaining('**0.3%** of all hands that somebody can hold beat it as it stands: sets (99)'),
  ]);
});

test('a bet that no solve knows is measured by the pot, and by what a flush draw pays', () => {
  const limped = readShortHand({
    hero: 'BB',
    cards: '7c7h',
    board: '9h7d2h',
    preflop: 'CO c, BTN c, SB f, BB x',
    flop: 'BB b2, CO c, BTN f',
  });
  const reply = askMeant(['was 2 too small ~ mistakes past bet size "2"'], 1, limped, solvedAnalysis(limped, []));
  // The limped pot is 3.5bb, so 2bb are 57% of it. A caller needs 2 / 7.5, or 27%, while nine
  // hearts among 47 cards come 19% of the time on the next one. That difference is what makes the
  // size good against a draw.
  expect(reply).toMatch(
    /\*\*A usual size\.\*\* 2bb is 57% of the pot\. A flush draw needs 27% .* 19% of the time, so it pays more/,
  );
});

test('a 3-bet against a bet after the flop is a raise there, unless another street or hand is named', () => {
  // Facing a bet on the flop, the word can only mean a raise there, so both questions share one
  // answer. It goes before the flop once the street is named, the tense points back or a hand is
  // set against a seat.
  expect(ask('Should I 3-bet?')).toEqual(ask('Should I raise?'));
  for (const question of ['Should I 3-bet before the flop?', 'Should I have 3-bet?', 'Is AQo a 3-bet against UTG?'])
    expect(ask(question)[0]).toContain('Before the flop');
});

test('who asks for a play and its reason hears the play once', () => {
  const [answer, ...more] = ask('Should I call? Why?', RIVER_FOLD);
  // The reason belongs to the play, so the two sentences make one answer. A second part would tell
  // the call once more with the same figures.
  expect(more).toEqual([]);
  expect(answer).toMatch(/\*\*Call\.\*\* .* equity against/);
});

test('pot, stacks and their ratio are the same in every answer', () => {
  // Takes pot and stack from the decision itself. The two answers come from different parts of the
  // coach, and both have to print these numbers and the ratio made of them, rounded to one
  // decimal.
  const { pot_bb: potBb, stack_bb: stackBb } = heroDecisions(hand)[TURN_CALL]!.input;
  for (const question of ['Do I have the implied odds?', 'Am I committed?'])
    expect(ask(question, TURN_CALL)[0]).toContain(
      `${inBb(stackBb)} left and the pot is ${inBb(potBb)}, an SPR of ${roundTo(stackBb / potBb, 1)}`,
    );
});

test('on which cards to bet is more than this solve knows', () => {
  const [part] = answerParts(readQuestions('Which turn cards are good for me?'), hand, analysis, FLOP_CALL);
  const { decision, question } = part as Extract<typeof part, { question: object }>;
  const answerTo = (actions: ActionKind[]) => answerFromSolve(spotOf(decision, hand), { ...question, actions });
  // The flop solve ends before the turn card, so it knows what a card does to the equity but not
  // whether to bet on it. The answer says that first and then repeats, word for word, the one
  // without a bet.
  expect(answerTo(['bet'])).toBe(
    `On which cards you bet then, this solve can't tell: it ends before they come. ${answerTo([])}`,
  );
});

test('what is bet in a game for money may be told in money', () => {
  // A big blind of 2 makes the bet of 14bb one of 28 in money. Only the copy has it: the question
  // is read and placed with the usual hand, and the conversion is the one step that sees the
  // price.
  const dear = { ...hand, header: { ...hand.header, bb: 2 } };
  const sizeOf = (text: string) => {
    const [question] = asUnderstood(text, hand);
    const { decision } = (answerParts([question!], hand, analysis, RIVER_FOLD) as { decision: SolvedDecision }[])[0]!;
    return withSizesInBb(question!, dear, decision).condition!.size;
  };
  // A bare 30 is close to the 28 that lie there in money, so it becomes 15bb. Written with its
  // unit it stays 30bb, whatever the blinds are. A bare 12 is taken as bb, near the 14bb of the
  // bet, so not every number without a unit is halved.
  expect(sizeOf('What if he bets 30?')).toEqual({ bb: 15 });
  expect(sizeOf('What if he bets 30bb?')).toEqual({ bb: 30 });
  expect(sizeOf('What if he bets 12?')).toEqual({ bb: 12 });
});
