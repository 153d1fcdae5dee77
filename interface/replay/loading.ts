/*
 * Writes hands, analyses, solver results and key moments into the replay state. Opening a hand
 * sets the list, the place and the start of play in one change; later calls merge fresh data into
 * what is held. Lists and records are copied rather than altered, so a changed reference marks a
 * change. Calls that find nothing to merge into leave the state untouched.
 */
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import { isEarlierStudyStage } from './analysis/studyStatus';
import type { HandAnalysisRecord } from './hand/handAnalysis';
import { cardsOf, type ReplayHand } from './hand/replayHand';
import { EMPTY_REPLAY, type GetReplay, type ReplayState, type SessionMilestone, type SetReplay } from './replayState';
import { startOfPlay } from './stepping';

/** Bringing hands and their analyses into the replay, and keeping them up to date. */
export function createLoading(set: SetReplay, get: GetReplay) {
  return {
    /** Opens a hand with its cards dealt and nobody having acted. */
    initializeWithHand: (
      hand: ReplayHand,
      hands: ReplayHand[] = [],
      analysisData: HandAnalysisRecord | null = null,
    ) => {
      const place = hands.findIndex(({ _id }) => _id === hand._id);
      // A hand that is not in the list gets place 0 instead of -1.
      const currentHandIndex = Math.max(0, place);
      console.debug('[replayStore] initializeWithHand:', {
        hand: nameOf(hand),
        hands: hands.length,
        place,
        currentHandIndex,
        listed: hands[currentHandIndex] && nameOf(hands[currentHandIndex]),
      });
      // `startOfPlay` is spread last, so its fields win over those named before it.
      set({ hand, hands, currentHandIndex, analysisData, autoPlay: false, ...startOfPlay(hand) });
    },

    /** Takes over a hand that was read again. An analysis never goes back to an earlier stage of its study. */
    replaceHand: (hand: ReplayHand) => {
      const { hands, currentHandIndex, analysisData } = get();
      // Without an `_id`, or with one that is not in the list, nothing is replaced and nothing is
      // added.
      const place = hand._id ? hands.findIndex(({ _id }) => String(_id) === String(hand._id)) : -1;
      const old = hands[place];
      if (!old) return;
      // An incoming analysis is taken if there was none before or if its stage is not earlier. A
      // hand read without an analysis keeps the old one.
      const isNewer = hand.analysis && !(old.analysis && isEarlierStudyStage(hand.analysis, old.analysis));
      const merged = { ...old, ...hand, analysis: isNewer ? hand.analysis : old.analysis };
      const isShown = place === currentHandIndex;
      // The shown hand is held twice, in `hands` and in `hand`, so both must change together.
      // `analysisData` stays if the merged hand has no analysis.
      set({
        hands: hands.with(place, merged),
        ...(isShown && { hand: merged, analysisData: merged.analysis ?? analysisData }),
      });
    },

    appendHands: (added: ReplayHand[]) => {
      const { hands } = get();
      // A hand that is already held keeps its version; `replaceHand` is the way to renew it.
      const known = new Set(hands.map(({ _id }) => _id));
      set({ hands: [...hands, ...added.filter(({ _id }) => !known.has(_id))] });
    },

    // If no hand lies at `index`, the current place stays as it was. The shown `hand` isn't
    // exchanged here.
    updateHandsCollection: (hands: ReplayHand[], index = 0) =>
      set({ hands, ...(hands[index] && { currentHandIndex: index }) }),

    /** Adds what the solver found out since the analysis was read. */
    mergeSolverData: (incoming: DecisionSnapshot[], playerRanges: unknown = null) => {
      const { analysisData } = get();
      if (!analysisData?.snapshots) {
        console.warn('[ReplayStore] Cannot merge solver data: no analysis data');
        return;
      }
      const snapshots = analysisData.snapshots.map((held, place) => withSolverData(held, place, incoming));
      set({ analysisData: { ...analysisData, snapshots, ...(playerRanges ? { playerRanges } : {}) } });
    },

    /** An equal list changes nothing, so that nobody draws it again. */
    setMilestones: (milestones: SessionMilestone[] | null) => {
      const next = milestones ?? [];
      if (!areSameMilestones(next, get().milestones)) set({ milestones: next });
    },

    // Settings that `EMPTY_REPLAY` doesn't name, such as `playbackSpeed`, are not reset.
    resetStore: () => set(EMPTY_REPLAY),
  };
}

const nameOf = ({ _id, preflopSummary }: ReplayHand) => `${_id} ${cardsOf(preflopSummary?.cards).join('')}`;

function withSolverData(held: DecisionSnapshot, place: number, incoming: DecisionSnapshot[]): DecisionSnapshot {
  // The snapshot's own `index` decides first; its place in the list serves only when that finds
  // nothing.
  const numbered = held.index === undefined ? undefined : incoming.find(({ index }) => index === held.index);
  const match = numbered ?? incoming[place];
  if (!match?.solver && !match?.sre) return held;
  const { solver, sre, cascadeWinningRootId, _handId, _isPublic } = match;
  const found = { solver, sre, cascadeWinningRootId, _handId, _isPublic };
  // Empty fields are left out, so that a result with `solver` but no `sre` doesn't wipe an `sre`
  // already held.
  return { ...held, ...Object.fromEntries(Object.entries(found).filter(([, value]) => value != null)) };
}

/**
 * Order counts, and `value` is compared by identity, so two equal objects make the lists differ.
 */
const areSameMilestones = (list: ReplayState['milestones'], other: ReplayState['milestones']) =>
  list.length === other.length &&
  list.every((milestone, i) =>
    (['handId', 'title', 'value', 'severity'] as const).every(field => milestone[field] === other[i]![field]),
  );
