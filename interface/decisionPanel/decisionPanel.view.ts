/*
 * Judges whether a decision has anything to show and words the note when it doesn't.
 * `withoutFigures` serves the panel and accepts many kinds of content, while `insightEnding`
 * serves the coach's text and asks only for solver data. Both leave the wording to `unavailable`,
 * handing it the set of texts that fits the place. `equityOf` stands apart and gathers the inputs
 * of the equity panel.
 */
import { decisionStreetKey } from '../../study/decisionFacts';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import { LEFT_SOLVE, unknownReason } from '../../study/noGrade';
import type { HandAnalysisRecord } from '../replay';
import { knownEquity } from '../widgets';

/** Why a decision's figures are not those of the played line. */
export function snapshotGradeKind(snapshot: DecisionSnapshot | null | undefined): 'ungraded' | 'closest' | null {
  // Asked first, so an ungraded decision stays ungraded even when its solve is anchored to the
  // nearest node.
  if (snapshot?.ungraded) return 'ungraded';
  return snapshot?.solverRef?.anchor === 'nearest-node' ? 'closest' : null;
}

export type PanelNote = { variant: 'unavailable' | 'navigate'; title: string; text: string };

type Meta = {
  isMultiWay?: boolean;
  maxActivePlayers?: number;
  shouldSkipSolver?: boolean;
  solverSkipReason?: string | null;
};
const metaOf = (analysis: HandAnalysisRecord | null | undefined) => (analysis?.meta ?? {}) as Meta;

/**
 * Counts positions, not hands: a position with an empty chart is enough.
 */
const hasRanges = (analysis: HandAnalysisRecord | null | undefined) =>
  Object.keys(analysis?.playerRanges ?? {}).length > 0;

/**
 * A reason found by `unknownReason` outweighs a solver or a reference that is present.
 */
export const hasSolverData = ({ noGrade, solver, solverRef }: DecisionSnapshot) =>
  unknownReason(noGrade) === null && Boolean(solver || solverRef);

/** What stands in place of the figures of a decision. Null when there are some. */
export function withoutFigures(
  analysis: HandAnalysisRecord | null | undefined,
  snapshot: DecisionSnapshot | null | undefined,
): PanelNote | null {
  const { shouldSkipSolver, solverSkipReason } = metaOf(analysis);
  // Either field is enough, so a skip code without the flag also counts.
  const isSkipped = Boolean(shouldSkipSolver || solverSkipReason);
  const isPreflop = decisionStreetKey(snapshot) === 'PREFLOP';
  // Must come before the skip check, or a limped hand that does have a solve would lose its
  // figures. The hand's own ranges count only before the flop.
  if (snapshot && hasContent(snapshot, isPreflop && hasRanges(analysis))) return null;
  // Before the check for a missing snapshot, because sending someone through the timeline of a
  // skipped hand would lead nowhere.
  if (isSkipped) return unavailable(analysis, snapshot, SKIPPED);
  if (!snapshot) {
    return {
      variant: 'navigate',
      title: 'Navigate to a decision point',
      text: 'Use the timeline to select a spot for solver analysis',
    };
  }
  // An unsupported study falls through to `unavailable`, which can give its reason.
  if (isPreflop && !analysis?.studyUnsupported) {
    return {
      variant: 'navigate',
      title: 'Navigate through decision points',
      text: 'Use the timeline below to explore postflop actions and view solver analysis',
    };
  }
  return unavailable(analysis, snapshot, NOT_COVERED);
}

/**
 * Lists count by their length, so an empty array is no content.
 */
function hasContent(snapshot: DecisionSnapshot, hasOwnRanges: boolean): boolean {
  const { solver, exploitations, solverTags, uiAnalysis } = snapshot;
  return Boolean(
    hasSolverData(snapshot) ||
      exploitations?.length ||
      solverTags?.length ||
      solver?.comboStrategy?.topActions?.length ||
      uiAnalysis ||
      hasOwnRanges,
  );
}

/**
 * `reasons` goes by skip code, `unsupported` serves a study that names no reason, and `other` is
 * the last resort.
 */
type Texts = { reasons: Partial<Record<string, string>>; unsupported: string; other: string };

const SKIPPED: Texts = {
  reasons: {
    limped_pot: 'Limped pots do not have solver data covered at this time.',
    multi_way_pot: 'Multi-way pots are LLM only at this time.',
  },
  unsupported: 'Coach notes only for this hand.',
  other: "This spot doesn't have solver analysis available.",
};
/**
 * No reasons needed: `withoutFigures` gets this far only when there is no skip code.
 */
const NOT_COVERED: Texts = {
  reasons: {},
  unsupported: 'Coach notes only for this hand.',
  other: "This spot doesn't have solver analysis. This can happen with uncommon lines or multi-way pots.",
};
const INSIGHT: Texts = {
  reasons: {},
  unsupported: 'Coach notes only for this hand',
  other: "This spot doesn't have solver analysis available",
};

/** The study's own reason tells more than any general one. */
function unavailable(
  analysis: HandAnalysisRecord | null | undefined,
  snapshot: DecisionSnapshot | null | undefined,
  { reasons, unsupported, other }: Texts,
): PanelNote {
  const { studyUnsupported } = analysis ?? {};
  const isUngraded = snapshotGradeKind(snapshot) === 'ungraded';
  const title = isUngraded ? 'Not graded' : studyUnsupported ? 'No solver data available' : 'Solver data unavailable';
  // The most specific source wins, and `||` lets an empty string pass on to the next. For an
  // ungraded limped hand the code 'limped_pot' is found in `SKIPPED` before `LEFT_SOLVE` is
  // reached, so the text explains the pot under the title 'Not graded'.
  const text =
    unknownReason(snapshot?.noGrade) ||
    studyUnsupported?.reason ||
    reasons[metaOf(analysis).solverSkipReason ?? ''] ||
    (isUngraded ? LEFT_SOLVE : studyUnsupported ? unsupported : other);
  return { variant: 'unavailable', title, text };
}

/** Below the coach's words, where they have no figures behind them. */
export function insightEnding(
  analysis: HandAnalysisRecord | null | undefined,
  snapshot: DecisionSnapshot,
): { note: PanelNote } | { approximation: string } | null {
  if (hasSolverData(snapshot)) return null;
  const { isMultiWay, shouldSkipSolver, solverSkipReason, maxActivePlayers } = metaOf(analysis);
  // An approximation is only spoken of when the hand is multi-way or skipped. A skip code without
  // either flag still ends in a note.
  if (analysis?.studyUnsupported || !(isMultiWay || shouldSkipSolver)) {
    return { note: unavailable(analysis, snapshot, INSIGHT) };
  }
  // Before the multi-way case, so a limped pot with several players is described as limped.
  if (solverSkipReason === 'limped_pot') {
    return { approximation: 'Limped pot: Solver data unavailable for limped scenarios' };
  }
  if (solverSkipReason === 'multi_way_pot' || isMultiWay) {
    // A missing or zero count reads as 2 players.
    const players = maxActivePlayers || 2;
    return { approximation: `Multi-way approximation: Heads-up analysis for ${players}-player pot` };
  }
  return { approximation: 'Limited solver data: Analysis may use approximations' };
}

/** What the equity panel shows of a decision. Null where nothing is known. */
export function equityOf(decision: DecisionSnapshot) {
  const { rangeAdvantage, heroRange, comboStrategy } = decision.solver ?? {};
  // A missing figure becomes 0 and so passes the limit below.
  const { equityVsRange = 0 } = (rangeAdvantage || {}) as { equityVsRange?: number };
  const equity = knownEquity(decision);
  // Older analyses may hold a range that beats everything, which was a fault.
  if (!equity || equityVsRange >= 100) return null;
  return {
    equity,
    rangeAdvantage,
    potOdds: decision.snapshotInput?.potOdds,
    heroRange,
    comboStrategy,
    street: decisionStreetKey(decision),
  };
}
