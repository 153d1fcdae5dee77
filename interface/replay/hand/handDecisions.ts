import type { BettingStreet, ScriptAction } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import { scriptWithSizes } from './chipsInFront';
import { type HandAnalysisRecord, isStudyAnalysis } from './handAnalysis';
import { oncePerHand } from './oncePerHand';
import { bigBlindOf, isAction, type ReplayHand } from './replayHand';

export type HandDecision = {
  /** Its place in the script. The table before it is shown at the place in front. */
  index: number;
  street: BettingStreet;
  /** Where its street begins in the script. */
  dealtAt: number;
  /** How many decisions of the street are listed before it. */
  depth: number;
  playerIndex: number;
  hero: boolean;
  /** "BTN" for the button. */
  seat: string;
  kind: DecisionKind;
  allin: boolean;
  /** A raise in total. Null for a fold or a check. */
  sizeBb: number | null;
};
type DecisionKind = 'fold' | 'check' | 'call' | 'bet' | 'raise';

const KINDS: ReadonlyMap<string, DecisionKind> = new Map([
  ['fold', 'fold'],
  ['check', 'check'],
  ['call', 'call'],
  ['bet', 'bet'],
  ['raise', 'raise'],
  ['allin', 'raise'],
  ['all-in', 'raise'],
]);

/** The decisions worth stepping to: the hero's, and those of everybody who did more than fold. */
export const getHandDecisions = oncePerHand((hand): HandDecision[] => {
  const seats = hand.playerChips ?? [];
  const { script, sizes } = scriptWithSizes(hand);
  const decisions = script.flatMap((entry, index): Omit<HandDecision, 'depth'>[] => {
    const kind = isAction(entry) && entry.street !== 'showdown' && KINDS.get(entry.action.type.toLowerCase());
    if (!kind) return [];
    const { playerIndex, street, action } = entry as ScriptAction & { street: BettingStreet };
    const { hero = false, pos = '' } = seats[playerIndex] ?? {};
    const sizeBb = kind === 'fold' || kind === 'check' ? null : sizes[index]! / bigBlindOf(hand) || null;
    const dealtAt = script.findLastIndex((marker, place) => place < index && marker.isNewStreet);
    const { allin = false } = action;
    return [{ index, street, dealtAt, playerIndex, hero, seat: seatName(pos), kind, allin, sizeBb }];
  });

  const active = new Set(decisions.filter(({ kind }) => kind !== 'fold').map(({ playerIndex }) => playerIndex));
  const listed = decisions.filter(({ hero, playerIndex }) => hero || active.has(playerIndex));
  return listed.map((decision, place) => ({
    ...decision,
    depth: place - listed.findIndex(({ street }) => street === decision.street),
  }));
});

/**
 * The place in the list of the decision that comes next after an entry of the script, or else of the last one. That one counts
 * also between two streets: what the next card asks can't be told while the table doesn't show it.
 */
export function findDecisionAt(decisions: HandDecision[], scriptIndex: number): number {
  const next = decisions.findIndex(({ index }) => index > scriptIndex);
  if (next === -1) return decisions.length - 1;
  return next > 0 && decisions[next]!.dealtAt > scriptIndex ? next - 1 : next;
}

const KIND_WORDS = { fold: 'Fold', check: 'Check', call: 'Call', bet: 'Bet', raise: 'Raise to' };

/** "Call 2.5bb", "Raise to 9bb, all-in" */
export function formatDecisionLabel({ kind, sizeBb, allin }: HandDecision): string {
  if (kind === 'fold' || kind === 'check') return KIND_WORDS[kind];
  const size = sizeBb === null ? '' : ` ${Number(sizeBb.toFixed(1))}bb`;
  return `${KIND_WORDS[kind]}${size}${allin ? ', all-in' : ''}`;
}

/** Hands of the trainer that come with solver data are stepped by the hero's decisions alone. */
export function isDrillHandWithSolver(hand: ReplayHand | null, analysis: HandAnalysisRecord | null): boolean {
  if (hand?.source !== 'drill-play' || isStudyAnalysis(hand.analysis)) return false;
  const { snapshots = [] } = analysis ?? hand.analysis ?? {};
  return snapshots.some(({ solver, solverRef, hasSolverData }) => solver?.heroRange || solverRef || hasSolverData);
}
