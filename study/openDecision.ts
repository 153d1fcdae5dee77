import { roundTo } from '../figures/rounding';
import type { BettingStreet, HandRecord, ScriptAction } from '../handHistory/handRecord';
import { capitalized, eitherOf } from '../words/forms';
import type { AllInAnswer } from './allIn/allInAnswer';
import { allInActions } from './allIn/allInWords';
import { bestPlayOf } from './bestPlay';
import { inBb } from './commentRules';
import { glossaryHitsOf } from './glossary/glossaryHits';
import { solvedAnalysis, unsolvedAnalysis } from './handAnalysis';
import { heroDecisions } from './heroDecisions';
import { NO_GRADE_REASONS, type NoGrade } from './noGrade';
import { infinitiveWords, nounWords } from './playWords';
import { whyUnchartedAt } from './preflop/chartAtTable';
import { preflopAdvice } from './preflopAdvice';
import { neededEquity } from './price/potOdds';
import type { Refusal } from './refusals';
import { slowPlayWords } from './slowPlay';
import type { AnsweredAction, StudyAnswer } from './studyAnswer';
import type { HandAnalysis } from './studyRecords';
import type { StudiedDecision } from './studyStreet';

/**
 * A hand that ends with the hero's turn, with a fold or a check put in its place: so his decision is found and solved like any
 * other. Whoever shows the hand leaves that action out.
 */
export function withOpenDecision(hand: HandRecord, street: BettingStreet): HandRecord {
  const { actionScript, info, playerChips, header } = hand;
  const onStreet = actionScript.filter((entry): entry is ScriptAction => !entry.isNewStreet && entry.street === street);
  const inFront = (player: number) =>
    onStreet.findLast(({ playerIndex }) => playerIndex === player)?.action.chipsInFront ?? 0;
  const hero = info.heroSeatIndex;
  const isFacing = playerChips.some((_, player) => inFront(player) > inFront(hero));
  const pot = onStreet.at(-1)?.action.potAfter ?? header.pots[street];
  const chips = playerChips[hero]!.chipsAfter;
  const action = { type: isFacing ? 'fold' : 'check', pot, potAfter: pot, chips, chipsAfter: chips };
  const opening = onStreet.length === 0 ? [{ isNewStreet: true as const, street }] : [];
  const open = { action: { ...action, chipsInFront: inFront(hero) }, playerIndex: hero, street };
  return { ...hand, actionScript: [...actionScript, ...opening, open] };
}

/** Nobody has decided yet, so there is nothing to grade. But the solve may know too little to give an answer. */
export const asOpen = ({ row, ...decision }: StudiedDecision, noGrade: NoGrade | null = null): StudiedDecision => {
  const { street, heroOrdinal, actionIndex } = row;
  return {
    ...decision,
    row: { street, heroOrdinal, actionIndex, graded: false, played: '' },
    grade: null,
    noGrade,
  };
};

/** The analysis of a hand that ends with a question. `hand` has the open decision in it. */
export function answeredAnalysis(
  hand: HandRecord,
  studied: readonly StudiedDecision[],
  { answer, headline, comment }: { answer: StudyAnswer; headline?: string; comment: string },
  allIns?: readonly (AllInAnswer | null)[],
): HandAnalysis {
  const analysis = solvedAnalysis(hand, studied, allIns);
  return {
    ...withoutOpenPlay(analysis),
    headline: headline ?? headlineOf(answer),
    tlDr: headline ? comment : summaryOf(answer),
    studyAnswer: answer,
  };
}

/**
 * The same for a hand that the solver doesn't know. Before the flop there may be another answer, and `likely` is what to do after it by what
 * the others are likely to hold.
 */
export function unsolvedQuestion(
  hand: HandRecord,
  refusal: Refusal,
  allIns: readonly (AllInAnswer | null)[] = [],
  likely: { headline: string; reason: string } | null = null,
): HandAnalysis {
  const { snapshotIndex, actionIndex, input } = heroDecisions(hand).at(-1)!;
  const analysis = withoutOpenPlay(unsolvedAnalysis(hand, refusal, allIns.slice(0, snapshotIndex)));
  const isPreflop = refusal.skipReason === 'open_preflop';
  const advice = isPreflop ? preflopAdvice(hand, actionIndex, allIns.at(-1)) : null;
  const headline = advice?.headline ?? likely?.headline ?? 'The solver has no answer to this one';
  const unknown =
    isPreflop && [whyUnchartedAt(hand, actionIndex), neededEquity(input.potOdds)].filter(Boolean).join(' ');
  const told = advice?.sentence ?? (likely ? `${likely.reason} ${refusal.reason}` : unknown);
  const tlDr = told || refusal.reason;
  const snapshots = analysis.snapshots.map((snapshot, i) =>
    told && i === snapshotIndex ? { ...snapshot, streetComment: told, glossaryHits: glossaryHitsOf(told) } : snapshot,
  );
  const [own, fold] = advice?.allIn ? allInActions(advice.allIn, advice.handClass) : [];
  if (!own || !fold) return { ...analysis, headline, tlDr, snapshots };
  const { potOdds, positions, next_to_act } = input;
  const raiser = positions[next_to_act === 'oop' ? 'ip' : 'oop'];
  const studyAnswer: StudyAnswer = {
    answered: true,
    street: 'preflop',
    facing:
      potOdds.isFacingBet && potOdds.isFacingRaise
        ? { seat: raiser, action: 'raise', amountBb: potOdds.raiseToBB }
        : {},
    actions: [own, fold],
    mostPlayedActionId: (own.frequency >= 0.5 ? own : fold).actionId,
    lineFrequency: null,
  };
  return { ...analysis, headline, tlDr, snapshots, studyAnswer };
}

/** Without the action that stands in for the decision. */
function withoutOpenPlay(analysis: HandAnalysis): HandAnalysis {
  const { ungraded: _, ...last } = analysis.snapshots.at(-1)!;
  return {
    ...analysis,
    snapshots: [...analysis.snapshots.slice(0, -1), { ...last, heroAction: '', decisionPoint: {} }],
    studyDecisions: analysis.studyDecisions.slice(0, -1),
    totalDecisionCount: analysis.totalDecisionCount - 1,
  };
}

/** "Call on the turn", "Check or bet 3.5bb on the flop" */
function headlineOf({ actions, street }: StudyAnswer): string {
  const { best, equals } = bestPlayOf(actions);
  if (!best) return `The solver can't judge this ${street}`;
  return `${capitalized(eitherOf([best, ...equals].map(({ words }) => infinitiveWords(words))))} on the ${street}`;
}

function summaryOf({ actions }: StudyAnswer): string {
  const { best } = bestPlayOf(actions);
  if (!best) return NO_GRADE_REASONS.question;
  const share = `${Math.round(best.frequency * 100)}% of the time`;
  return `${adviceOf(actions)} With your hand the solver would ${infinitiveWords(best.words)} ${share}.`;
}

/** What reads "0bb" is no reason to prefer anything. */
const besideNext = ({ lossBb, words }: AnsweredAction & { lossBb: number }) =>
  roundTo(lossBb, 1) > 0
    ? `: it earns ${inBb(lossBb)} more than ${nounWords(words)}`
    : `, and ${nounWords(words)} is worth nearly as much`;

/** What to do, and what that is worth against everything else. */
export function adviceOf(actions: readonly AnsweredAction[]): string {
  const { best, equals, next, slowPlay } = bestPlayOf(actions);
  const others =
    equals.length > 0
      ? `, and ${eitherOf(equals.map(({ words }) => nounWords(words)))} is no mistake either`
      : next
        ? besideNext(next)
        : '';
  const which = equals.length > 0 ? "The solver's choice" : 'The best play';
  const play = `${which} is to ${infinitiveWords(best!.words)}${others}.`;
  return slowPlay ? `${play} ${slowPlayWords(slowPlay.words)}` : play;
}
