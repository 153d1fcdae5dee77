import type { HandAnalysis, LibraryMatch, StudyStep } from '../../bridge/service';
import { chipsToBb } from '../../poker/numberFormats';
import { otherSide } from '../../poker/solverNode';
import type { SolvedStreet, StreetProblem } from '../../solver/street';
import type { SuitMap } from '../../solver/suits';
import { type DecisionAdvice, unanswered } from '../../study/adviseDecision';
import { inBrief } from '../../study/decisionComment';
import { flopProblemOf } from '../../study/flopProblem';
import { type FlopSpot, flopSpotOf, isRefusal } from '../../study/flopSpot';
import { glossaryHitsOf } from '../../study/glossary/glossaryHits';
import { failedAnalysis, solvedAnalysis, unsolvedAnalysis } from '../../study/handAnalysis';
import { heroDecisions } from '../../study/heroDecisions';
import { answeredAnalysis, asOpen, unsolvedQuestion, withOpenDecision } from '../../study/openDecision';
import { opponentFacts } from '../../study/opponent/opponentFacts';
import { preflopComments } from '../../study/readDecision';
import { type Refusal, refusalOf } from '../../study/refusals';
import { playedStreets } from '../../study/spotRecord';
import { playedFlop, type StreetLink, type StudiedDecision } from '../../study/studyStreet';
import { isDiskFull } from '../ground/state';
import { allInAnswersOf } from '../solving/allIns';
import { flopNameOf } from '../solving/solveKeys';
import type { SolveQueue } from '../solving/solveQueue';
import type { Rank, Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import type { StoredStreet } from '../solving/studyWork';
import type { HandStorage, StoredHand } from './handStorage';
import { beginStudyProgress, refusedSnapshots } from './studyProgress';

type Parts = {
  hands: HandStorage;
  solves: Solves;
  queue: SolveQueue;
  calls: StudyCalls;
  /** Throws where a test wants the comments on a hand to fail. */
  beforeComment?: () => void;
};
/** Where the steps of a grading are kept. */
type GradeStore = Pick<HandStorage, 'storeStudy'> & { storeAnalysis: (id: string, analysis: HandAnalysis) => void };
const NOWHERE: GradeStore = { storeAnalysis() {}, storeStudy() {} };

export type HandStudy = ReturnType<typeof createHandStudy>;

/** How the grading of a hand ends. Its stored analysis says the same. */
export type StudyEnd = GradedHand | { status: 'unsupported' | 'failed'; message: string };

/** A hand whose decisions are graded, with all that their comments need. */
export type GradedHand = {
  status: 'graded';
  handId: string;
  spot: FlopSpot;
  analysis: HandAnalysis;
  studied: readonly StudiedDecision[];
  streets: StoredStreet[];
  /** For a hand that ends with a question. */
  advice: DecisionAdvice | null;
};

type Grading = {
  rank: Rank;
  tell: (step: StudyStep) => void;
  /** Ends the study with an error, and the solves that only it needs. */
  signal?: AbortSignal;
};

type Narration = {
  /** Also stores what the solver says behind the words. */
  keepsFigures: boolean;
  isBrief?: boolean;
  tell: (snapshotIndex: number, streetComment: string) => void;
};

/** The solves from which a hand was graded. */
type NamedSolves = Partial<Record<SolvedStreet, { key: string; suitMap: SuitMap; library: LibraryMatch }>>;

/** A solve serves a hand whose stacks differ by no more than this. */
const CLOSE_STACK = 0.1;
const FAILED = 'The solver could not solve this flop. Try again later.';

/** Takes hands through the solves of their streets, and stores what is found out on the way. */
export function createHandStudy({ hands, solves, queue, calls, beforeComment }: Parts) {
  return {
    grade: (hand: StoredHand, grading: Grading) => grade(hand, grading, hands),
    /**
     * The same for a hand that was graded before, from the solves that it names: today's charts and sizes may ask for others.
     * What is kept of it stays as it is.
     */
    gradeAgain: (hand: StoredHand, grading: Grading) => grade(hand, grading, NOWHERE, solvesNamedBy(hand)),

    /** Comments on each decision, with the figures behind it when they are to be kept too. Answers whether that worked. */
    async narrate(
      { handId, spot, analysis, studied, streets, advice }: GradedHand,
      { keepsFigures, isBrief, tell }: Narration,
    ): Promise<boolean> {
      const startedAt = Date.now();
      const snapshots = analysis.snapshots.map(snapshot => ({ ...snapshot }));
      const store = (status: 'running' | 'ready' | 'failed') =>
        hands.storeAnalysis(handId, {
          ...analysis,
          snapshots,
          narration: { ...analysis.narration, status, startedAt },
        });
      const comment = (snapshotIndex: number, text: string) => {
        const told = isBrief ? inBrief(text) : text;
        Object.assign(snapshots[snapshotIndex]!, {
          streetComment: told,
          glossaryHits: glossaryHitsOf(told),
          knowsPairs: true,
        });
        tell(snapshotIndex, told);
      };

      store('running');
      try {
        const record = streets[0]!.hand;
        const { name } = record.playerChips[spot.players[otherSide(spot.heroSide)].index]!;
        const opponent = hands.findOpponent(handId, name);
        for (const decision of heroDecisions(record)) {
          Object.assign(snapshots[decision.snapshotIndex]!, opponentFacts(record, spot, decision, opponent));
        }
        const allIns = await allInAnswersOf(record, calls);
        for (const [place, text] of preflopComments(record, spot, allIns).entries()) if (text) comment(place, text);
        for (const decision of studied) {
          const street = streets.find(({ link }) => link.street === decision.row.street);
          beforeComment?.();
          const isOpen = advice !== null && decision.snapshotIndex === snapshots.length - 1;
          const read = isOpen ? advice : street && (await calls.readDecision(street, decision));
          if (!read) continue;
          const snapshot = snapshots[decision.snapshotIndex]!;
          if (keepsFigures && read.solver) snapshot.solver = read.solver;
          if (read.exploitations.length > 0) snapshot.exploitations = read.exploitations;
          comment(decision.snapshotIndex, read.comment);
        }
      } catch (error) {
        if (isDiskFull(error)) throw error;
        // The grades of the hand stay.
        console.error(`[LocalService] Hand ${handId} could not be put into words:`, error);
        store('failed');
        return false;
      }
      store('ready');
      return true;
    },
  };

  async function grade(
    hand: StoredHand,
    { rank, tell, signal }: Grading,
    store: GradeStore,
    named: NamedSolves = {},
  ): Promise<StudyEnd> {
    const { id: handId, told } = hand;
    const openStreet = told?.openStreet ?? null;
    const record = openStreet ? withOpenDecision(hand.record, openStreet) : hand.record;
    const spot = openStreet === 'preflop' ? refusalOf('open_preflop') : flopSpotOf(record);
    if (isRefusal(spot)) return refuse({ ...hand, record }, spot, store);

    const { problem, suitMap, assumptions } = flopProblemOf(spot);
    const { key, library } = named.flop ?? findFlop(playedFlop(record, spot, problem), rank);
    const progress = beginStudyProgress({ ...hand, record }, spot, library, { hands: store, tell });
    const link = {
      suitMap: named.flop?.suitMap ?? suitMap,
      match: library.result === 'close' ? ('near' as const) : ('exact' as const),
    };

    const openIndex = openStreet ? heroDecisions(record).length - 1 : null;
    const streets: StoredStreet[] = [];
    let advice: DecisionAdvice | null = null;
    let solve: Pick<StreetLink, 'solveKey' | 'parent' | 'assumptions'> | null = {
      solveKey: key,
      assumptions: [...spot.assumptions, ...assumptions],
    };
    for (const street of playedStreets(record)) {
      if (solve) progress.solving(street);
      const artifact = solve && (await finishedArtifact(solve.solveKey, signal));
      if (!solve || !artifact) {
        progress.unsolved(street, solve !== null);
        solve = null;
        continue;
      }
      const stored: StoredStreet = { hand: record, spot, artifact, link: { ...link, ...solve, street } };
      const { decisions, next } = await calls.gradeStreet(stored);
      streets.push(stored);
      const open = decisions.find(({ snapshotIndex }) => snapshotIndex === openIndex);
      if (open) advice = await calls.adviseDecision(stored, open);
      progress.graded(
        street,
        decisions.map(decision => (decision === open ? asOpen(decision, advice!.noGrade) : decision)),
      );
      solve = next && {
        solveKey: (street === 'flop' ? named.turn : named.river)?.key ?? queue.request(next.problem, rank),
        parent: { solveKey: solve.solveKey, nodeIndex: next.closingNode },
        assumptions: next.assumptions,
      };
    }
    if (streets.length === 0) {
      store.storeAnalysis(handId, failedAnalysis(record, FAILED));
      return { status: 'failed', message: FAILED };
    }
    const narration = { status: 'queued' as const, queuedAt: Date.now() };
    if (openStreet) advice ??= unanswered(heroDecisions(record).at(-1)!);
    const graded = advice
      ? answeredAnalysis(record, progress.studied, advice)
      : solvedAnalysis(record, progress.studied);
    const analysis: HandAnalysis = { ...graded, narration };
    store.storeAnalysis(handId, analysis);
    return { status: 'graded', handId, spot, analysis, studied: progress.studied, streets, advice };
  }

  /** Solves that are gone are asked for anew. */
  function solvesNamedBy({ analysis }: StoredHand): NamedSolves {
    const named: NamedSolves = {};
    for (const { street, solverRef } of analysis?.snapshots ?? []) {
      if (!solverRef || !solves.readArtifact(solverRef.solveKey)) continue;
      const { solveKey, suitMap, match, used, actual } = solverRef;
      named[street.toLowerCase() as SolvedStreet] ??= {
        key: solveKey,
        suitMap,
        library: {
          result: match === 'near' ? 'close' : 'exact',
          usedStackBb: used.stackOopBb,
          actualStackBb: actual.stackOopBb,
        },
      };
    }
    return named;
  }

  async function refuse({ id, record, told }: StoredHand, refusal: Refusal, store: GradeStore): Promise<StudyEnd> {
    const allIns = await allInAnswersOf(record, calls);
    const snapshots = refusedSnapshots(heroDecisions(record), refusal.reason);
    store.storeStudy(id, { solver: { version: 'v3', snapshots, player_ranges: {} }, spot: { spot: null } });
    const analyse = told?.openStreet ? unsolvedQuestion : unsolvedAnalysis;
    store.storeAnalysis(id, analyse(record, refusal, allIns));
    return { status: 'unsupported', message: refusal.reason };
  }

  /** Null when the solve has failed, also because it was withdrawn. */
  async function finishedArtifact(key: string, signal?: AbortSignal) {
    await new Promise<void>(resolve => {
      const withdraw = () => {
        queue.withdraw(key);
        resolve();
      };
      if (signal?.aborted) return withdraw();
      signal?.addEventListener('abort', withdraw);
      void queue.finished(key).then(() => {
        signal?.removeEventListener('abort', withdraw);
        resolve();
      });
    });
    signal?.throwIfAborted();
    return solves.readArtifact(key)?.artifact ?? null;
  }

  /** A stored solve whose stacks are near enough, or else one of its own. */
  function findFlop(problem: StreetProblem, rank: Rank): { key: string; library: LibraryMatch } {
    const name = flopNameOf(problem);
    const gapTo = ({ stackChips }: { stackChips: number }) => Math.abs(stackChips / problem.stackChips - 1);
    const [nearest] = solves.solvedFlops(name).sort((a, b) => gapTo(a) - gapTo(b));
    const actualStackBb = chipsToBb(problem.stackChips);
    if (nearest && gapTo(nearest) <= CLOSE_STACK) {
      const result = gapTo(nearest) === 0 ? 'exact' : 'close';
      return { key: nearest.key, library: { result, usedStackBb: chipsToBb(nearest.stackChips), actualStackBb } };
    }
    const key = queue.request(problem, rank);
    solves.nameFlop(name, problem.stackChips, key);
    return { key, library: { result: 'new', usedStackBb: actualStackBb, actualStackBb } };
  }
}
