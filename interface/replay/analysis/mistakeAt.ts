/*
 * Finds what the solver holds against one decision and words it for the reader. A mistake stored
 * on the snapshot is returned as it is; otherwise the flags of the analysis are searched and a
 * text is built from the action ids. Sizes in those ids are chips of the solve, so the same scale
 * is used for the played and the best action.
 */
import { roundTo } from '../../../figures/rounding';
import { findActionKind } from '../../../poker/actionCodes';
import { SOLVER_CHIPS_PER_BB } from '../../../poker/numberFormats';
import type { DecisionMistake, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { capitalized } from '../../../words/forms';
import { getSnapshotAt, type HandAnalysisRecord, type MistakeFlag } from '../hand/handAnalysis';

/** What the solver holds against a decision. Null when it holds nothing. */
export function mistakeAt(analysis: HandAnalysisRecord | null, snapshotIndex: number): DecisionMistake | null {
  const snapshot = getSnapshotAt(analysis?.snapshots, snapshotIndex);
  if (snapshot?.mistake) return snapshot.mistake;
  // A flag without a best action gives nothing to recommend and is passed over, which also makes
  // the `!` on `bestActionId` below hold.
  const isMeant = (flag: MistakeFlag) => flag.snapshotIndex === snapshotIndex && flag.bestActionId;
  const mistake = analysis?.mistakes?.find(isMeant);
  const flag = mistake ?? analysis?.inaccuracies?.find(isMeant);
  if (!flag) return null;

  const chipsPerBb = chipsPerBbOf(snapshot);
  const best = formatSolverActionId(flag.bestActionId!, chipsPerBb);
  const played = playedWords(flag, chipsPerBb);
  // A missing or unreadable loss becomes 0, and the sentence about it is left out.
  const evLoss = Number(flag.evLoss) || 0;
  const loss = evLoss > 0 ? ` It gives up ${evLoss.toFixed(2)} BB.` : '';
  return {
    severity: mistake ? 'Mistake' : 'Inaccuracy',
    street: flag.street,
    played,
    best,
    text: `You played ${played}. The solver ${mistake ? 'prefers' : 'mostly prefers'} ${best}.${loss}`,
    recommendation: best,
    evLoss,
  };
}

/** "B 66" is "Bet 6.6 BB" at 10 chips to the big blind. */
export function formatSolverActionId(actionId: string, chipsPerBb: number): string {
  const [letter = '', chips] = actionId.trim().split(/\s+/);
  // A letter that stands for no known action is shown itself. An id without a positive size, such
  // as "X", gives the bare word.
  const word = capitalized(findActionKind(letter) ?? letter);
  return Number(chips) > 0 ? `${word} ${roundedBb(Number(chips) / chipsPerBb)}` : word;
}

function playedWords({ playedActionId = '', sizeSubstitution }: MistakeFlag, chipsPerBb: number): string {
  const playedBb = sizeSubstitution?.played;
  // `Number.isFinite` converts nothing, so a missing size falls back to the id and its chips. A
  // size given here is in big blinds already and is not divided.
  if (!Number.isFinite(playedBb)) return formatSolverActionId(playedActionId, chipsPerBb);
  return `${capitalized(findActionKind(playedActionId) ?? 'bet')} ${roundedBb(playedBb!)}`;
}

const roundedBb = (bb: number) => `${roundTo(bb, 1)} BB`;

const chipsPerBbOf = (snapshot: DecisionSnapshot | null) =>
  Number(snapshot?.solverRef?.bbSizeChips) || SOLVER_CHIPS_PER_BB;
