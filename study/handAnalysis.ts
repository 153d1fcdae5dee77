import { roundTo } from '../figures/rounding';
import type { HandRecord } from '../handHistory/handRecord';
import { capitalized } from '../words/forms';
import type { AllInAnswer } from './allIn/allInAnswer';
import { glossaryHitsOf } from './glossary/glossaryHits';
import { handScoreOf, LEAST_LOSS_PCT } from './grading';
import { actionsOn } from './handActions';
import { solvedHeadline, solvedSummary, unsolvedHeadline, unsolvedSummary } from './headline';
import { type HeroDecision, heroDecisions } from './heroDecisions';
import { JUDGEMENT_VERSION } from './judgeMove';
import { playedKind } from './playWords';
import { commentOf, playedHeadline, preflopAdvice } from './preflopAdvice';
import { reviewPreflop } from './preflopReview';
import type { Refusal } from './refusals';
import { actionLabel } from './strategyAction';
import type { AnalysisSnapshot, HandAnalysis, Misstep } from './studyRecords';
import { type StudiedDecision, unsolvedDecision } from './studyStreet';

const MODEL = 'Ostelvan solver';

/** The analysis of a hand whose decisions from the flop on were set against a solve. */
export function solvedAnalysis(
  hand: HandRecord,
  studied: readonly StudiedDecision[],
  allIns: readonly (AllInAnswer | null)[] = [],
): HandAnalysis {
  const decisions = heroDecisions(hand);
  const missteps = studied.flatMap(one => misstepOf(decisions[one.snapshotIndex]!, one) ?? []);
  const graded = studied.flatMap(({ grade }) => grade ?? []);
  const totalEvLossBb = roundTo(
    graded.reduce((sum, { evLossBb }) => sum + evLossBb, 0),
    2,
  );
  const preflop = reviewPreflop(hand, decisions, allIns);
  const lossPcts = [...graded.map(({ lossPct }) => lossPct), ...preflop.mistakes.map(() => LEAST_LOSS_PCT.mistake)];
  const score = graded.length > 0 ? handScoreOf(lossPcts) : undefined;
  const ownDecisions = studied.filter(({ row }) => !row.autoPlayed);
  const substitutions = studied.flatMap(({ snapshotIndex, row, isNearest }) =>
    isNearest && row.playedActionId ? [{ snapshotIndex, playedActionId: row.playedActionId }] : [],
  );
  return {
    ...ofAnyHand(hand, decisions, studied),
    pipeline: 'study-v3',
    headline: solvedHeadline(decisions, missteps, ownDecisions, preflop),
    tlDr: solvedSummary(hand, decisions, missteps, studied, preflop.mistakes),
    ...(score !== undefined && { handScore: score }),
    mistakes: missteps.filter(({ label }) => label === 'mistake'),
    inaccuracies: missteps.filter(({ label }) => label === 'inaccuracy'),
    sizeSubstitutions: substitutions,
    substitutedDecisionCount: substitutions.length,
    studySummary: {
      ...(score !== undefined && { score }),
      scoredDecisionCount: graded.length,
      decisionCount: ownDecisions.filter(({ row }) => row.played).length,
      ...(preflop.mistakes.length > 0 && { preflopMistakeCount: preflop.mistakes.length }),
      totalEvLossBb,
    },
    scoredDecisionCount: graded.length,
    totalEvLossBb,
    evLossVersion: JUDGEMENT_VERSION,
  };
}

/**
 * The analysis of a hand that the solver doesn't know: what the hand itself tells, and before the flop what it was worth to go
 * all-in.
 */
export function unsolvedAnalysis(
  hand: HandRecord,
  { skipReason, reason }: Refusal,
  allIns: readonly (AllInAnswer | null)[] = [],
): HandAnalysis {
  const decisions = heroDecisions(hand);
  const analysis = ofAnyHand(hand, decisions, []);
  const advices = decisions.map(({ actionIndex, street }, place) =>
    street === 'preflop' ? preflopAdvice(hand, actionIndex, allIns[place]) : null,
  );
  const lastAdvice = advices.at(-1);
  const told = lastAdvice && playedHeadline(lastAdvice, playedKind(decisions.at(-1)!.action));
  return {
    ...analysis,
    snapshots: analysis.snapshots.map((snapshot, place) => {
      const advice = advices[place];
      return advice ? { ...snapshot, ...commented(commentOf(advice)) } : snapshot;
    }),
    headline: told ?? unsolvedHeadline(hand),
    tlDr: unsolvedSummary(hand, [lastAdvice?.sentence, reason].filter(Boolean).join(' ')),
    studyUnsupported: { llmOnly: true, reason },
    meta: { ...analysis.meta, shouldSkipSolver: true, solverSkipReason: skipReason },
  };
}

/** The analysis of a hand whose solve broke. */
export const failedAnalysis = (hand: HandRecord, message: string): HandAnalysis => ({
  ...ofAnyHand(hand, heroDecisions(hand), []),
  headline: unsolvedHeadline(hand),
  tlDr: unsolvedSummary(hand, message),
  studyFailed: { message },
});

const commented = (streetComment: string) => ({ streetComment, glossaryHits: glossaryHitsOf(streetComment) });

function ofAnyHand(hand: HandRecord, decisions: HeroDecision[], studied: readonly StudiedDecision[]): HandAnalysis {
  const studiedAt = new Map(studied.map(one => [one.snapshotIndex, one]));
  const onFlop = new Set(actionsOn(hand, 'flop').map(({ playerIndex }) => playerIndex)).size;
  return {
    headline: '',
    tlDr: '',
    modelUsed: MODEL,
    snapshots: decisions.map(decision => snapshotOf(hand, decision, studiedAt.get(decision.snapshotIndex))),
    decisionPointIndices: decisions.map(({ actionIndex, street, snapshotIndex }) => ({
      actionIndex,
      snapshotIndex,
      street: street.toUpperCase(),
    })),
    mistakes: [],
    inaccuracies: [],
    sizeSubstitutions: [],
    substitutedDecisionCount: 0,
    studyDecisions: decisions.map(
      decision => (studiedAt.get(decision.snapshotIndex) ?? unsolvedDecision(decision)).row,
    ),
    totalDecisionCount: decisions.length,
    meta: { isMultiWay: onFlop > 2, maxActivePlayers: onFlop, shouldSkipSolver: false, solverSkipReason: null },
  };
}

function snapshotOf(
  { preflopSummary }: HandRecord,
  { snapshotIndex, street, action, input }: HeroDecision,
  studied: StudiedDecision | undefined,
): AnalysisSnapshot {
  const { card1, card2 } = preflopSummary.cards ?? {};
  const code = studied?.row.playedActionId;
  const size = action.amountBB === null ? '' : ` ${action.amountBB}`;
  const ownWords = capitalized(action.type) + size;
  return {
    index: snapshotIndex,
    street: street.toUpperCase(),
    heroCards: [card1, card2].filter(card => card !== undefined),
    heroAction: code && !studied.isNearest ? actionLabel(code) : ownWords,
    decisionPoint: { heroAction: { action } },
    solverRef: studied?.ref ?? null,
    ...(studied && !studied.grade && { ungraded: true }),
    ...(studied?.noGrade && { noGrade: studied.noGrade }),
    snapshotInput: input,
  };
}

function misstepOf({ street, action }: HeroDecision, studied: StudiedDecision): Misstep | null {
  const { snapshotIndex, grade, row, isNearest } = studied;
  if (!grade || grade.label === 'correct') return null;
  return {
    snapshotIndex,
    street: street.toUpperCase(),
    playedActionId: row.playedActionId!,
    bestActionId: grade.bestCode,
    evLoss: grade.evLossBb,
    severity: grade.lossPct,
    label: grade.label,
    ...(isNearest && { sizeSubstitution: { played: action.amountBB! } }),
  };
}
