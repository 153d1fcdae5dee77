import type { DecisionSnapshot } from '../../../study/decisionSnapshot';
import type { GradedDecision } from './gradingEvents';

/** The grade of one decision. Grey is none. */
export type GradePill = { label: string; tone: 'green' | 'yellow' | 'red' | 'grey' };

/** What the hero did or the solver does, as the older pipelines tell it. */
export type DrillAction = {
  actionType?: string;
  action?: unknown;
  type?: string;
  sizing?: { bb?: number | string } | null;
  /** In percent. */
  frequency?: number;
};

/** A decision on its way to its grade: a place for it, then what is told during the analysis, at last the analysis itself. */
export type DrillDecision = Omit<DecisionSnapshot, 'heroAction' | 'decisionPoint' | 'mistake' | 'snapshotInput'> & {
  heroAction?: DrillAction | string | null;
  decisionPoint?: { heroAction?: DrillAction | string | null } | null;
  snapshotInput?: { street?: string } | null;
  /** The solver's actions for the hero's hand, best first. */
  comboTopActions?: DrillAction[];
  comboStrategy?: { topActions?: DrillAction[] };
  /** From a severity of 50 on it is a leak. */
  mistake?: { severity?: number | string } | null;
  severity?: unknown;
  ungraded?: boolean;
  isPending?: boolean;
  studyDecision?: GradedDecision | null;
  _skeleton?: boolean;
  _fromRealtime?: boolean;
  _fromAnalysis?: boolean;
};

const grey = (label: string): GradePill => ({ label, tone: 'grey' });
const CORRECT: GradePill = { label: 'Correct', tone: 'green' };

export function decisionGradeFor(decision: DrillDecision | null | undefined): GradePill | null {
  if (!decision) return null;
  if (decision._skeleton) return grey('Pending');
  if (hasStudyRef(decision)) return gradeByStudyDecision(decision.studyDecision);
  if (decision._fromAnalysis || decision.mistake || 'severity' in decision) return gradeByMistake(decision);
  return decision.comboTopActions ? gradeBySolverMix(decision) : gradeByMistake(decision);
}

export const hasStudyRef = ({ solverRef }: DrillDecision) => solverRef?.version === 'v3';

const STUDY_LABEL_PILLS: Partial<Record<string, GradePill>> = {
  correct: CORRECT,
  inaccuracy: { label: 'Inaccuracy', tone: 'yellow' },
  mistake: { label: 'Mistake', tone: 'red' },
};

export function gradeByStudyDecision(decision: GradedDecision | null | undefined): GradePill {
  if (decision?.autoPlayed) return grey('Setup');
  return STUDY_LABEL_PILLS[decision?.label ?? ''] ?? grey('Not graded');
}

const LEAK_FROM_SEVERITY = 50;

export function gradeByMistake({ ungraded, mistake }: DrillDecision): GradePill {
  if (ungraded) return grey('Not graded');
  if (!mistake) return CORRECT;
  const isLeak = typeof mistake.severity === 'number' && mistake.severity >= LEAK_FROM_SEVERITY;
  return { label: 'Misstep', tone: isLeak ? 'red' : 'yellow' };
}

/** The hero's size in relation to the solver's. Outside it is another bet. */
const SAME_SIZE = { from: 0.75, to: 1.4 };
const IN_MIX_FROM_PCT = 15;

/** By what the solver does with the hand, as long as nothing else is known. */
export function gradeBySolverMix({ heroAction, comboTopActions: solver = [] }: DrillDecision): GradePill {
  if (!heroAction) return grey('Pending');
  const [best] = solver;
  if (!best) return grey('No solver data');
  const kinds = solver.map(kindOf);
  const isSized = (kind: string | null) => kind === 'bet' || kind === 'raise';
  // Where the solver only shoves, whoever bets or raises means that.
  const isShove = isSized(kindOf(heroAction)) && kinds.includes('allin') && !kinds.some(isSized);
  const played = isShove ? 'allin' : kindOf(heroAction);
  if (played === kinds[0]) {
    const ratio = isSized(played) ? sizeOf(heroAction) / sizeOf(best) : 1;
    return ratio < SAME_SIZE.from || (ratio > SAME_SIZE.to && ratio < Infinity)
      ? { label: 'Size off', tone: 'yellow' }
      : CORRECT;
  }
  const same = solver[kinds.indexOf(played)];
  if (!same) return { label: 'Misstep', tone: 'red' };
  return (same.frequency ?? 0) >= IN_MIX_FROM_PCT
    ? { label: 'In mix', tone: 'green' }
    : { label: 'Misstep', tone: 'yellow' };
}

function kindOf(action: DrillAction | string): string | null {
  if (typeof action === 'string') return normalizeDrillAction(action);
  const text = action.actionType ?? action.action ?? action.type;
  return typeof text === 'string' ? normalizeDrillAction(text) : null;
}

/** In big blinds. NaN where it isn't told. */
const sizeOf = (action: DrillAction | string) =>
  typeof action === 'string' ? Number.NaN : Number(action.sizing?.bb ?? Number.NaN);

const KINDS: [string, string[]][] = [
  ['bet', ['b', 'bet']],
  ['raise', ['r', 'raise']],
  ['check', ['x', 'check']],
  ['call', ['c', 'call']],
  ['fold', ['f', 'fold']],
  ['allin', ['a', 'allin', 'all-in', 'all']],
];

/** By its first word: "bet 3.5bb" is a "bet". One that nobody knows stays as it is. */
export function normalizeDrillAction(text: string | null | undefined): string | null {
  const word = text?.trim().toLowerCase().split(/\s+/)[0];
  return KINDS.find(([, words]) => words.includes(word ?? ''))?.[0] ?? (word || null);
}

/** It comes from the stored analysis of the hand. */
export const isAnalysedDecision = (decision: DrillDecision) =>
  !decision._fromRealtime &&
  !decision._skeleton &&
  (Boolean(decision.decisionPoint?.heroAction) || decision.mistake !== undefined);
