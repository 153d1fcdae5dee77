import { roundTo } from '../../../figures/rounding';
import { type ActionKind, findActionKind } from '../../../poker/actionCodes';
import { isSameSize } from '../../../study/handLine';
import { LEFT_SOLVE, NO_GRADE_REASONS } from '../../../study/noGrade';
import { capitalized } from '../../../words/forms';
import type { GradedDecision } from './gradingEvents';
import type { RevealedGrade, StudyReveal } from './studyReveal';

/** "FLOP:1" */
export const decisionRowKey = (street: string | undefined, ordinal: number | null | undefined) =>
  `${(street ?? '').toUpperCase()}:${Number(ordinal) || 0}`;

const COUNTED = ['check', 'call', 'fold', 'bet', 'raise', 'allin', 'all-in'];

/** The number of each action among the decisions of its street. Null for what is none. */
export function heroStreetOrdinals(items: readonly { street: string; actionType: string }[]): (number | null)[] {
  const counts = new Map<string, number>();
  return items.map(({ street, actionType }) => {
    if (!COUNTED.includes(actionType.toLowerCase())) return null;
    const key = street.toUpperCase();
    const ordinal = counts.get(key) ?? 0;
    counts.set(key, ordinal + 1);
    return ordinal;
  });
}

export type DecisionTone = 'pending' | 'muted' | 'correct' | 'inaccuracy' | 'mistake';
export type DecisionLabel = { label: string; tone: DecisionTone; evLossBb: number | null };

// The first that holds decides.
const NOT_GRADED = 'Not graded';
const LABELS: { when: (row: GradedDecision) => boolean; label: string; tone: DecisionTone }[] = [
  { when: row => row.autoPlayed === true, label: 'Setup', tone: 'muted' },
  { when: row => row.graded === false, label: NOT_GRADED, tone: 'muted' },
  { when: row => row.mistake === true || row.label === 'mistake', label: 'Mistake', tone: 'mistake' },
  { when: row => row.label === 'inaccuracy', label: 'Inaccuracy', tone: 'inaccuracy' },
  { when: row => row.label === 'correct', label: 'Correct', tone: 'correct' },
];

export function decisionGradeLabel(row: GradedDecision | undefined): DecisionLabel {
  if (!row) return { label: 'Grading', tone: 'pending', evLossBb: null };
  const { label, tone } = LABELS.find(({ when }) => when(row)) ?? LABELS[1]!;
  const isGraded = tone !== 'muted' && Number.isFinite(row.evLossBb);
  return { label, tone, evLossBb: isGraded ? row.evLossBb! : null };
}

/** Null for a decision that has a grade or waits for it, and for one that was played for him. */
export const ungradedReason = (row: GradedDecision | undefined): string | null =>
  row && decisionGradeLabel(row).label === NOT_GRADED
    ? row.noGrade
      ? NO_GRADE_REASONS[row.noGrade]
      : LEFT_SOLVE
    : null;

export const findStudyDecision = <Decision extends GradedDecision>(
  row: RevealedGrade | undefined,
  decisions: readonly Decision[] | null,
): Decision | null =>
  (row &&
    decisions?.find(
      ({ street, heroOrdinal }) =>
        heroOrdinal != null && decisionRowKey(street, heroOrdinal) === decisionRowKey(row.street, row.heroOrdinal),
    )) ??
  null;

/** Also of a code that is written in another way. */
const kindOf = (actionId = '') => findActionKind(actionId.trim().toUpperCase());

/** An all-in is told without its size, and so is a call: the row above has the level at which the bet stands. */
const sizeBbOf = (kind: ActionKind | undefined, amountBb: number | null | undefined) =>
  kind !== 'all-in' && kind !== 'call' && amountBb! > 0 ? amountBb! : null;

const withSize = (words: string, sizeBb: number | null) => (sizeBb ? `${words} ${roundTo(sizeBb, 1)}bb` : words);

/** "bet 3.5bb" */
export function actionWordsFor(actionId: string | undefined, { actions = [] }: GradedDecision): string | null {
  const kind = kindOf(actionId);
  const amountBb = actions.find(action => action.actionId === actionId)?.amountBb;
  return kind ? withSize(kind, sizeBbOf(kind, amountBb)) : null;
}

export type SolverActionRow = {
  actionId: string;
  /** "Bet 3.5bb" */
  words: string;
  frequencyPct: number | null;
  evBb: number | null;
  /** What the player did, or the size of the solver that is nearest to his. */
  played: boolean;
  isOtherSize: boolean;
  best: boolean;
};

/** What the solver does with the hand, most frequent first, beside a play of so many big blinds. */
export function solverActionRows(
  { actions = [], playedActionId, bestActionId }: GradedDecision,
  playedBb: number,
): SolverActionRow[] {
  return actions
    .map(({ actionId, amountBb, frequency, evBb }) => {
      const kind = kindOf(actionId);
      const sizeBb = sizeBbOf(kind, amountBb);
      return {
        actionId,
        words: withSize(kind ? capitalized(kind) : actionId, sizeBb),
        frequencyPct: Number.isFinite(frequency) ? roundTo(frequency * 100, 1) : null,
        evBb: Number.isFinite(evBb) ? evBb : null,
        played: actionId === playedActionId,
        isOtherSize: sizeBb !== null && !isSameSize(playedBb, sizeBb),
        best: actionId === bestActionId,
      };
    })
    .sort((a, b) => (b.frequencyPct ?? 0) - (a.frequencyPct ?? 0));
}

export const evLossText = (bb: number) => `${roundTo(bb, 2)}bb`;

const STREETS = ['FLOP', 'TURN', 'RIVER'];
const isSolving = (status = '') => ['solving', 'waiting', 'running', 'queued'].includes(status.toLowerCase());
const solvingText = (street: string) => `Solving the ${street.toLowerCase()}`;

/** Beside a decision that has no grade yet. */
export function gradingStatusText(reveal: StudyReveal | null, street: string): string {
  const status = reveal?.streets[street.toUpperCase()];
  if (reveal?.outcome === 'study' || reveal?.outcome === 'failed' || status === 'failed') return 'Not graded';
  return isSolving(status) ? solvingText(street) : 'Grading';
}

/** The same of the whole hand. Null once it is graded. */
export function handGradingText(reveal: StudyReveal | null): string | null {
  if (!reveal || reveal.outcome) return null;
  const solving = STREETS.find(street => isSolving(reveal.streets[street]));
  return solving ? solvingText(solving) : 'Grading';
}

/** What came of the hand, and how many of its decisions from the flop on have a grade. What was played for him is none of them. */
export function countStudyErrors({ rows, mistakeCount, inaccuracyCount }: StudyReveal) {
  const all = Object.values(rows).filter(row => row !== undefined);
  const own = all.filter(row => !row.autoPlayed && row.street !== 'PREFLOP');
  const count = (wanted: DecisionTone, among = all) =>
    among.filter(row => decisionGradeLabel(row).tone === wanted).length;
  return {
    mistakes: mistakeCount ?? count('mistake'),
    inaccuracies: inaccuracyCount ?? count('inaccuracy'),
    gradedDecisions: own.length - count('muted', own),
    decisions: own.length,
  };
}
