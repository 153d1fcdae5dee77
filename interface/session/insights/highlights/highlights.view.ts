import { lossOfHand } from '../../../../study/lossOfHand';
import type { ReplayHand } from '../../../replay/hand/replayHand';
import type { SessionMilestone } from '../../../replay/replayState';
import { type MomentKind, momentKind } from './momentKind';

/** A key moment with the hand that it is about. */
export type Moment = {
  key: string;
  milestone: SessionMilestone;
  kind: MomentKind;
  hand: ReplayHand | null;
  /** From 0 to 100. Null also where the solver knows no such hand. */
  score: number | null;
  hasMistakes: boolean;
  hasInaccuracies: boolean;
  mistakes: number;
  inaccuracies: number;
  /** What both cost together. */
  lossBb: number;
  /** Nowhere in the session was more won or lost. */
  isBiggest: boolean;
};

export type HighlightsChoice = { order: 'mistakes' | 'chrono'; onlyMistakes: boolean; withInaccuracies: boolean };

/**
 * Finds the hands of the moments. The service knows a hand by its own id, which says nothing about ours. One that it doesn't know is
 * found by its place.
 */
export function momentsOf(milestones: SessionMilestone[], hands: ReplayHand[]): Moment[] {
  const wanted = new Set(milestones.map(remoteIdOf));
  const found = new Map(
    hands.filter(({ remote_id = null }) => wanted.has(remote_id)).map(hand => [hand.remote_id, hand]),
  );
  const places = new Map(
    hands.flatMap(hand => (hand.index_in_session == null ? [] : [[hand.index_in_session, hand] as const])),
  );
  const biggest = biggestOf(hands);
  const timesTold = new Map<string, number>(); // a hand may have several moments
  return milestones.map(milestone => {
    const remoteId = remoteIdOf(milestone);
    const hand = (remoteId === null ? places.get(milestone.handIndex ?? -1) : found.get(remoteId)) ?? null;
    const about = remoteId ?? (hand ? `hand ${hand._id}` : String(milestone.type));
    const earlier = timesTold.get(about) ?? 0;
    timesTold.set(about, earlier + 1);
    const { handScore, mistakes = [], inaccuracies = [], snapshots = [], studyUnsupported } = hand?.analysis ?? {};
    const kind = momentKind(milestone, hand?.analysis ?? null);
    return {
      key: `${about} ${earlier}`,
      milestone,
      kind,
      hand,
      score: studyUnsupported ? null : (handScore ?? null),
      hasMistakes: mistakes.length > 0 || snapshots.some(({ mistake }) => mistake),
      hasInaccuracies: inaccuracies.length > 0,
      mistakes: mistakes.length,
      inaccuracies: inaccuracies.length,
      lossBb: lossOfHand(hand?.analysis),
      isBiggest: hand !== null && hand === biggest && kind !== 'start' && kind !== 'end',
    };
  });
}

/** The hand with which most was won or lost, whether it was studied or not. */
function biggestOf(hands: ReplayHand[]): ReplayHand | null {
  const sizeOf = ({ info }: ReplayHand) => Math.abs(info?.heroWinningBB ?? 0);
  return hands.reduce<ReplayHand | null>(
    (most, hand) => (sizeOf(hand) > (most ? sizeOf(most) : 0) ? hand : most),
    null,
  );
}

export const remoteIdOf = ({ handId }: SessionMilestone) => (handId == null ? null : String(handId));

const FLAGGED_BELOW = 60;

/** The moments as the player wants to see them, and what there is to choose. */
export function highlightsView(moments: Moment[], isStudyRunning: boolean, choice: HighlightsChoice) {
  const hasInaccuracies = moments.some(moment => moment.hasInaccuracies);
  const isFlagged = moments.some(
    ({ hasMistakes, score }) => hasMistakes || hasInaccuracies || (score !== null && score < FLAGGED_BELOW),
  );
  const flagged = moments.filter(moment => moment.hasMistakes || (choice.withInaccuracies && moment.hasInaccuracies));
  const shown = choice.onlyMistakes && flagged.length > 0 ? flagged : moments;
  // A list to which moments are still added keeps the order in which they were played.
  const canChoose = isFlagged && !isStudyRunning;
  const ordered = canChoose && choice.order === 'mistakes' ? worstFirst(shown) : shown;
  return { canChoose, hasInaccuracies, moments: ordered };
}

/** The beginning and the end of the session stay where they belong. */
function worstFirst(moments: Moment[]): Moment[] {
  const ofKind = (kind: MomentKind) => moments.filter(moment => moment.kind === kind);
  const others = moments.filter(({ kind }) => kind !== 'start' && kind !== 'end');
  return [
    ...ofKind('start'),
    ...others.toSorted((a, b) => b.lossBb - a.lossBb || rankOf(a) - rankOf(b)),
    ...ofKind('end'),
  ];
}

/** What a moment without a hand counts as. */
const MOMENT_SEVERITY_RANK: ReadonlyMap<string | undefined, number> = new Map([
  ['critical', 10],
  ['warning', 45],
  ['info', 80],
]);
/** Among those that have no price. Hands without a grade stand last. */
const rankOf = ({ score, hand, milestone }: Moment) =>
  score ?? (hand ? undefined : MOMENT_SEVERITY_RANK.get(milestone.severity)) ?? 999;
