import { setTimeout as wait } from 'node:timers/promises';
import type { HandRecord } from '../../handHistory/handRecord';
import { flopProblemOf } from '../../study/flopProblem';
import { flopSpotOf, isRefusal } from '../../study/flopSpot';
import { heroDecisions } from '../../study/heroDecisions';
import { answeredAnalysis, asOpen } from '../../study/openDecision';
import type { HandAnalysis } from '../../study/studyRecords';
import { playedFlop, type StreetLink } from '../../study/studyStreet';
import type { SolveQueue } from '../solving/solveQueue';
import { RANK, type Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';

/** A whole flop takes longer than the cards of the next street. What is solved later is there when he asks again. */
const LONGEST_WAIT_MS = 60_000;

/**
 * Has the flop solved to which a supposed hand comes, and reads the decision with which it ends. "unsolved" where that takes too long, and
 * null for a pot that no solve knows.
 */
export async function studyFlop(
  hand: HandRecord,
  { solves, queue, calls }: { solves: Solves; queue: SolveQueue; calls: StudyCalls },
): Promise<HandAnalysis | 'unsolved' | null> {
  const spot = flopSpotOf(hand);
  if (isRefusal(spot)) return null;
  const { problem, suitMap, assumptions } = flopProblemOf(spot);
  const solveKey = queue.request(playedFlop(hand, spot, problem), RANK.watched);
  await Promise.race([queue.finished(solveKey), wait(LONGEST_WAIT_MS, undefined, { ref: false })]);
  const { artifact } = solves.readArtifact(solveKey) ?? {};
  if (!artifact) return 'unsolved';
  const link: StreetLink = {
    solveKey,
    street: 'flop',
    suitMap,
    match: 'exact',
    assumptions: [...spot.assumptions, ...assumptions],
  };
  const street = { hand, spot, artifact, link };
  const { decisions } = await calls.gradeStreet(street);
  const open = decisions.find(({ snapshotIndex }) => snapshotIndex === heroDecisions(hand).length - 1);
  if (!open) return null;
  const advice = await calls.adviseDecision(street, open);
  return answeredAnalysis(
    hand,
    decisions.map(one => (one === open ? asOpen(one, advice.noGrade) : one)),
    advice,
  );
}
