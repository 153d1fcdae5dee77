/*
 * Takes a hand street by street through solves, grades the hero's decisions with them and later
 * adds comments. `grade` looks for a stored flop solve or queues one, and each graded street
 * yields the problem of the next, so the streets can't be worked out side by side. After each
 * change the state is stored and told, and the graded analysis is stored as queued for narration.
 * `narrate` takes what `grade` returned, since it needs the solve of the street behind each
 * decision. Both work on what is handed to them and share only the storage and the calls.
 */
import { createHash } from 'node:crypto';
import type { HandAnalysis, LibraryMatch, StudyStep } from '../../bridge/service';
import { chipsToBb } from '../../poker/numberFormats';
import { flopProblemOf } from '../../solver/flopProblem';
import { type FlopSpot, flopSpotOf, isRefusal } from '../../solver/flopSpot';
import { solvedAnalysis, unsolvedAnalysis } from '../../solver/handAnalysis';
import { heroDecisions } from '../../solver/heroDecisions';
import { preflopComment } from '../../solver/readDecision';
import { playedStreets, playerRangesOf, studySpotOf } from '../../solver/spotRecord';
import type { StreetProblem } from '../../solver/street';
import { type StreetLink, type StudiedDecision, unsolvedDecision } from '../../solver/studyStreet';
import type { HandStorage, StoredHand } from '../handStorage';
import type { SolveQueue } from './solveQueue';
import { refusedSnapshots, type StreetStatuses, solvedSnapshots } from './solverState';
import type { Solves } from './solves';
import type { StudyCalls } from './studyCalls';
import type { StoredStreet } from './studyWork';

type Parts = { hands: HandStorage; solves: Solves; queue: SolveQueue; calls: StudyCalls };
type Options = {
  /** A player is waiting for it. */
  isUrgent: boolean;
  tell: (step: StudyStep) => void;
};
export type HandStudy = ReturnType<typeof createHandStudy>;

/** A hand whose decisions are graded, with all that their comments need. */
export type GradedHand = {
  handId: string;
  spot: FlopSpot;
  analysis: HandAnalysis;
  /**
   * Each decision keeps the street it was graded on, because `readDecision` needs that solve again
   * for the comment.
   */
  decisions: { studied: StudiedDecision; street: StoredStreet }[];
};

/** A solve serves a hand whose stacks differ by less than this. */
const CLOSE_STACK = 0.1;

/** Takes hands through the solves of their streets, and stores what is found out on the way. */
export function createHandStudy({ hands, solves, queue, calls }: Parts) {
  return {
    /** Null for a hand that is not solved: its stored analysis says why. */
    async grade({ id: handId, record }: StoredHand, { isUrgent, tell }: Options): Promise<GradedHand | null> {
      const spot = flopSpotOf(record);
      const decisions = heroDecisions(record);
      if (isRefusal(spot)) {
        // A refused hand still gets snapshots and an analysis with the reason, so its record is
        // complete without any solve.
        const snapshots = refusedSnapshots(decisions, spot.reason);
        hands.storeStudy(handId, { solver: { version: 'v3', snapshots, player_ranges: {} }, spot: { spot: null } });
        hands.storeAnalysis(handId, unsolvedAnalysis(record, spot));
        return null;
      }

      const studySpot = studySpotOf(record, spot);
      tell({ handId, step: 'spot', ...studySpot });
      const { problem, suitMap, assumptions } = flopProblemOf(spot);
      // This may already put the flop into the queue. The loop below only waits for it.
      const { key, library } = findFlop(problem, isUrgent);
      tell({ handId, step: 'library', ...library });

      const graded: GradedHand['decisions'] = [];
      const studied: StudiedDecision[] = [];
      const statuses: StreetStatuses = {};
      const { card4: turn, card5: river } = record.board;
      // Stores first and tells afterwards, so whoever reads the hand on being told finds the new
      // state. `statuses` is copied for the message because the loop goes on changing it.
      const tellStreets = () => {
        const snapshots = solvedSnapshots(decisions, studied, statuses);
        const solver = { version: 'v3' as const, snapshots, player_ranges: playerRangesOf(spot) };
        hands.storeStudy(handId, { solver, spot: { spot: { ...studySpot, library } } });
        tell({ handId, step: 'streets', streets: { ...statuses }, cards: { turn, river } });
      };

      // The solve that the next street rests on. Once it is null it stays null, and the remaining
      // streets go unsolved.
      let solve: Pick<StreetLink, 'solveKey' | 'parent'> | null = { solveKey: key };
      for (const street of playedStreets(record)) {
        if (solve) {
          statuses[street] = 'solving';
          tellStreets();
          const { error } = await queue.finished(solve.solveKey);
          const artifact = solves.readArtifact(solve.solveKey)?.artifact;
          // Without the flop nothing can be graded, so the whole hand fails. When a later street
          // is missing, the grades before it are kept and only that street counts as failed.
          if (!artifact && street === 'flop') throw new Error(error?.message ?? 'The solve is gone.');
          if (artifact) {
            // A flop solved for somewhat different stacks makes the later streets inexact as well,
            // since their problems come out of it. A new solve counts as exact.
            const match = library.result === 'close' ? 'near' : 'exact';
            const link: StreetLink = {
              ...solve,
              street,
              suitMap,
              match,
              assumptions: [...spot.assumptions, ...assumptions],
            };
            const stored: StoredStreet = { hand: record, spot, artifact, link };
            const result = await calls.gradeStreet(stored);
            studied.push(...result.decisions);
            graded.push(...result.decisions.map(decision => ({ studied: decision, street: stored })));
            statuses[street] = 'ready';
            tellStreets();
            tell({ handId, step: 'graded', street, decisions: result.decisions.map(({ row }) => row) });
            // The next problem follows from how this street was played, and `parent` notes the
            // solve and the node where it ended. Without a next problem the loop goes on to the
            // unsolved branch, but the streets there get no status.
            solve = result.next && {
              solveKey: queue.request(result.next.problem, isUrgent),
              parent: { solveKey: solve.solveKey, nodeIndex: result.next.closingNode },
            };
            continue;
          }
          statuses[street] = 'failed';
          solve = null;
        }
        // Reached by a street that failed and by those after it. If the turn fails, it is marked
        // as failed, and the decisions of turn and river are both added here as unsolved, which
        // keeps `studied` in the order of play.
        studied.push(...decisions.filter(decision => decision.street === street).map(unsolvedDecision));
        tellStreets();
      }
      const analysis: HandAnalysis = {
        ...solvedAnalysis(record, studied),
        narration: { status: 'queued', queuedAt: Date.now() },
      };
      hands.storeAnalysis(handId, analysis);
      return { handId, spot, analysis, decisions: graded };
    },

    /** Comments on each decision, with the figures behind it when they are to be kept too. */
    async narrate(
      { handId, spot, analysis, decisions }: GradedHand,
      { keepsFigures, tell }: { keepsFigures: boolean; tell: (snapshotIndex: number, streetComment: string) => void },
    ) {
      const startedAt = Date.now();
      // Copies, so that comments and figures are not written into the analysis that was passed in.
      const snapshots = analysis.snapshots.map(snapshot => ({ ...snapshot }));
      const store = (status: 'running' | 'ready') =>
        hands.storeAnalysis(handId, { ...analysis, snapshots, narration: { status, startedAt } });
      // A comment is told at once but stored only with the last `store`. If the narration breaks
      // off, the stored analysis still says "running" and has none of the new comments.
      const comment = (snapshotIndex: number, text: string) => {
        snapshots[snapshotIndex]!.streetComment = text;
        tell(snapshotIndex, text);
      };

      store('running');
      // The comment covers the whole play before the flop, so it goes to the last of those
      // snapshots. The index is -1 when the hero decided nothing there.
      const lastPreflop = snapshots.findLastIndex(({ street }) => street === 'PREFLOP');
      if (lastPreflop >= 0) comment(lastPreflop, preflopComment(spot));
      for (const { studied, street } of decisions) {
        const read = await calls.readDecision(street, studied);
        // A decision about which nothing can be read keeps its snapshot as it is, and the others
        // still get their comments.
        if (!read) continue;
        if (keepsFigures) snapshots[studied.snapshotIndex]!.solver = read.solver;
        comment(studied.snapshotIndex, read.comment);
      }
      store('ready');
    },
  };

  /** A stored solve whose stacks are near enough, or else one of its own. */
  function findFlop(problem: StreetProblem, isUrgent: boolean): { key: string; library: LibraryMatch } {
    // The name is a hash of the problem with its stacks set to null, so the same flop with 100 and
    // with 105 chips has one name. Any other difference gives another name.
    const name = flopNameOf(problem);
    // The gap is relative to the stack that is wanted: 108 stored chips for 100 are a gap of 0.08
    // and serve as "close", 120 are a gap of 0.2 and lead to a new solve.
    const gapTo = ({ stackChips }: { stackChips: number }) => Math.abs(stackChips / problem.stackChips - 1);
    // The smallest gap comes first. With no stored solve of this name `nearest` is undefined.
    const [nearest] = solves.solvedFlops(name).sort((a, b) => gapTo(a) - gapTo(b));
    const actualStackBb = chipsToBb(problem.stackChips);
    if (nearest && gapTo(nearest) <= CLOSE_STACK) {
      const result = gapTo(nearest) === 0 ? 'exact' : 'close';
      return { key: nearest.key, library: { result, usedStackBb: chipsToBb(nearest.stackChips), actualStackBb } };
    }
    const key = queue.request(problem, isUrgent);
    // Files the new solve under its name and stack, the two things by which later hands look for
    // it above.
    solves.nameFlop(name, problem.stackChips, key);
    return { key, library: { result: 'new', usedStackBb: actualStackBb, actualStackBb } };
  }
}

/** The same for flops that differ in their stacks alone. */
const flopNameOf = (problem: StreetProblem) =>
  createHash('sha256')
    .update(JSON.stringify({ ...problem, stackChips: null }))
    .digest('hex');
