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
  const timesTold = new Map<string, number>(); // a hand may have several moments
  return milestones.map(milestone => {
    const remoteId = remoteIdOf(milestone);
    const hand = (remoteId === null ? places.get(milestone.handIndex ?? -1) : found.get(remoteId)) ?? null;
    const about = remoteId ?? (hand ? `hand ${hand._id}` : String(milestone.type));
    const earlier = timesTold.get(about) ?? 0;
    timesTold.set(about, earlier + 1);
    const { handScore, mistakes = [], inaccuracies = [], snapshots = [], studyUnsupported } = hand?.analysis ?? {};
    return {
      key: `${about} ${earlier}`,
      milestone,
      kind: momentKind(milestone, hand?.analysis ?? null),
      hand,
      score: studyUnsupported ? null : (handScore ?? null),
      hasMistakes: mistakes.length > 0 || snapshots.some(({ mistake }) => mistake),
      hasInaccuracies: inaccuracies.length > 0,
      mistakes: mistakes.length,
      inaccuracies: inaccuracies.length,
      lossBb: lossOfHand(hand?.analysis),
    };
  });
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
  return { canChoose, hasInaccuracies, moments: ordered, biggest: biggestOf(ordered) };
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

/** The moment with which most was won or lost. */
function biggestOf(moments: Moment[]): Moment | null {
  let [biggest, mostBb]: [Moment | null, number] = [null, 0];
  for (const moment of moments) {
    const { type, value, handId } = moment.milestone;
    if (type === 'start' || type === 'end' || (handId == null && !moment.hand)) continue;
    const sizeBb = Math.abs(Number(String(value ?? '').replace(/[^\d.-]/g, '')));
    if (sizeBb > mostBb) [biggest, mostBb] = [moment, sizeBb];
  }
  return biggest;
}
