/*
 * Builds the list of the hero's postflop decisions from stored analysis, study grades and what was
 * told during play. Stored analysis comes first and is filled up from the real-time decisions;
 * without it those stand alone, and without either the hand's script gives placeholders. The
 * sources are matched by street and by order within the street, so each list has to be in the
 * order of play.
 */
import { chipsPerBb, heroIndexOf } from '../../../drills/liveBetting';
import { decisionStreetKey } from '../../../study/decisionFacts';
import type { DrillHand } from '../../drillPlay/drillTable';
import { type DrillDecision, hasStudyRef, isAnalysedDecision } from '../../drillPlay/grading/decisionGrade';
import { decisionRowKey } from '../../drillPlay/grading/decisionTexts';
import type { GradedDecision } from '../../drillPlay/grading/gradingEvents';

type Sources = {
  /** Of the stored analysis. */
  analysed: readonly DrillDecision[];
  studyDecisions: readonly GradedDecision[] | null;
  /** What was told before there was one. */
  realtime: readonly DrillDecision[];
};

/** The hero's decisions from the flop on, by the best that is known of them. */
export function revealDecisionsOf(hand: DrillHand, { analysed, studyDecisions, realtime }: Sources): DrillDecision[] {
  // These are copies with a mark, so the cached decisions stay unchanged; the mark lets the
  // verdict fall back on the hand score.
  const told = realtime
    .filter(decision => decision.heroAction && !decision.isPending && isPostflop(decision))
    .map(decision => ({ ...decision, _fromRealtime: true }));
  const known = analysed.filter(
    decision => (decision.heroAction || isAnalysedDecision(decision)) && isPostflop(decision),
  );
  if (known.length > 0) return attachStudyDecisions(mergeRealtimeDecisions(known, told), studyDecisions);
  return told.length > 0 ? told : skeletonDecisionsOf(hand);
}

const isPostflop = (decision: DrillDecision) => decisionStreetKey(decision) !== 'PREFLOP';

/** Each with its street and its number there, by which decisions of different sources are the same. */
export function numbered(decisions: readonly DrillDecision[]): [key: string, decision: DrillDecision][] {
  // Counting starts anew on each street: flop, flop, turn get the ordinals 0, 1, 0. A decision
  // left out of the middle of a street would shift the numbers of those after it.
  const counts = new Map<string, number>();
  return decisions.map(decision => {
    const street = decisionStreetKey(decision);
    const ordinal = counts.get(street) ?? 0;
    counts.set(street, ordinal + 1);
    return [decisionRowKey(street, ordinal), decision];
  });
}

/** What the analysis leaves out stays as it was told before. */
export function mergeRealtimeDecisions(
  analysed: readonly DrillDecision[],
  realtime: readonly DrillDecision[],
): DrillDecision[] {
  // Only analysed decisions come out; a real-time one without a partner is dropped. The analysis
  // is spread last and so wins, even with a null, which is why the hero's action and the top
  // actions are then chosen again with a fallback.
  const twins = new Map(numbered(realtime));
  return numbered(analysed).map(([key, decision]) => {
    const twin = twins.get(key);
    return {
      ...twin,
      ...decision,
      heroAction: decision.heroAction ?? decision.decisionPoint?.heroAction ?? twin?.heroAction ?? null,
      comboTopActions: decision.comboTopActions ?? twin?.comboTopActions,
      _fromRealtime: false,
      _fromAnalysis: true,
    };
  });
}

export function attachStudyDecisions(
  decisions: readonly DrillDecision[],
  studyDecisions: readonly GradedDecision[] | null,
): DrillDecision[] {
  // Graded decisions without a whole ordinal cannot be matched and are skipped. With no graded
  // decisions at all the map is empty.
  const studied = new Map(
    studyDecisions?.flatMap(decision =>
      Number.isInteger(decision.heroOrdinal)
        ? [[decisionRowKey(decision.street, decision.heroOrdinal), decision] as const]
        : [],
    ),
  );
  // Ordinals are counted only among decisions with a study reference, and the map is keyed by the
  // objects themselves. The loop below must therefore go over the same objects, not copies.
  const keys = new Map(numbered(decisions.filter(hasStudyRef)).map(([key, decision]) => [decision, key]));
  return decisions.map(decision => {
    const key = keys.get(decision);
    return key ? { ...decision, studyDecision: studied.get(key) ?? null } : decision;
  });
}

/** Places for grades that are still to come. */
export function skeletonDecisionsOf(hand: DrillHand): DrillDecision[] {
  const hero = heroIndexOf(hand);
  return (hand.actionScript ?? []).flatMap(entry => {
    // Street markers, other players, preflop entries and forced bets are no decisions of the hero.
    // An amount of 150 chips at 100 chips per big blind becomes 1.5.
    if (entry.isNewStreet || entry.playerIndex !== hero || entry.street === 'preflop') return [];
    const { type, chipsInFront = 0 } = entry.action;
    if (['sb', 'bb', 'ante', 'post'].includes(type)) return [];
    const heroAction = { actionType: type, sizing: { bb: chipsInFront / chipsPerBb(hand) } };
    return [{ street: entry.street.toUpperCase(), heroAction, mistake: null, _skeleton: true }];
  });
}
