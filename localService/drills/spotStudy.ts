/*
 * Turns a dealt spot and the keys of its solves into the answered spot and an analysis of its
 * hand. The facts become a hand with an open decision, then its streets are graded in the order of
 * the keys, each linked to the one before. The street that holds the open decision supplies the
 * advice and the tags. The result is null when none does, or when `answeredSpot` gives nothing.
 */
import type { DrillSpot } from '../../bridge/service';
import { answeredSpot } from '../../drills/solvedSpot';
import { spotRecordOf } from '../../drills/spotHand';
import { spotStreetOf } from '../../drills/spotPlay';
import type { DecisionAdvice } from '../../study/adviseDecision';
import { flopProblemOf } from '../../study/flopProblem';
import { flopSpotOf, isRefusal } from '../../study/flopSpot';
import { heroDecisions } from '../../study/heroDecisions';
import { answeredAnalysis, asOpen, withOpenDecision } from '../../study/openDecision';
import type { HandAnalysis } from '../../study/studyRecords';
import type { StreetLink, StudiedDecision } from '../../study/studyStreet';
import type { Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';

export type SpotStudy = ReturnType<typeof createSpotStudy>;

/** What the solves of a spot say about it. */
type StudiedSpot = { spot: DrillSpot; analysis: HandAnalysis };

const STREETS = ['flop', 'turn', 'river'] as const;

/** Reads a spot after the flop like any hand that stops at the player's turn. */
export const createSpotStudy =
  ({ solves, calls }: { solves: Solves; calls: StudyCalls }) =>
  async (facts: DrillSpot, solveKeys: readonly string[]): Promise<StudiedSpot | null> => {
    const hand = withOpenDecision(spotRecordOf(facts), spotStreetOf(facts));
    const spot = flopSpotOf(hand);
    if (isRefusal(spot)) throw new Error(`Spot ${facts._id} can't be read: ${spot.reason}`);
    const { suitMap, assumptions } = flopProblemOf(spot);
    // The open decision is taken to be the player's last: with three decisions its index is 2.
    const openIndex = heroDecisions(hand).length - 1;

    const studied: StudiedDecision[] = [];
    let advice: DecisionAdvice | null = null;
    let solverTags: string[] = [];
    let parent: StreetLink['parent'];
    // The place of a key chooses its street: of two keys, the first is the flop without a parent,
    // the second the turn, whose parent is the flop's key and closing node. The streets can't be
    // graded side by side, because each link needs what the grading before it answered.
    for (const [place, solveKey] of solveKeys.entries()) {
      const { artifact } = solves.readArtifact(solveKey)!;
      const link: StreetLink = {
        street: STREETS[place]!,
        solveKey,
        suitMap,
        match: 'exact',
        assumptions: [...spot.assumptions, ...assumptions],
        ...(parent && { parent }),
      };
      const street = { hand, spot, artifact, link };
      const { decisions, next } = await calls.gradeStreet(street);
      const open = decisions.find(({ snapshotIndex }) => snapshotIndex === openIndex);
      if (open)
        [advice, solverTags] = await Promise.all([calls.adviseDecision(street, open), calls.tagDecision(street, open)]);
      // Compared by identity, so the open decision alone goes through `asOpen`.
      studied.push(...decisions.map(decision => (decision === open ? asOpen(decision) : decision)));
      parent = next ? { solveKey, nodeIndex: next.closingNode } : undefined;
    }
    // Where there is advice, its street has pushed at least the open decision, so `studied` isn't
    // empty.
    const answered = advice && answeredSpot({ ...facts, solverTags }, advice, studied.at(-1)!.ref);
    return answered && { spot: answered, analysis: answeredAnalysis(hand, studied, advice!) };
  };
