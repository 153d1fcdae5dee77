import { setTimeout as wait } from 'node:timers/promises';
import { type DrilledHand, playDrilled, recordOfDrilled } from '../../drills/drilledHand';
import { otherSide } from '../../poker/solverNode';
import { ALL_IN_FROM } from '../../solver/betting';
import { flopProblemOf } from '../../study/flopProblem';
import { flopSpotOf, isRefusal } from '../../study/flopSpot';
import { streetMoves } from '../../study/handLine';
import { playedSizes } from '../../study/playedSizes';
import type { StreetLink } from '../../study/studyStreet';
import { flopNameOf } from '../solving/solveKeys';
import type { SolveQueue } from '../solving/solveQueue';
import { RANK, type Rank, type Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import type { StoredStreet } from '../solving/studyWork';

type Parts = { solves: Solves; queue: SolveQueue; calls: StudyCalls };
export type HandSolves = ReturnType<typeof createHandSolves>;

const STREETS = ['flop', 'turn', 'river'] as const;

/**
 * The solves from which the opponent plays. He reckons with a range and never with the player's cards, and with the usual sizes,
 * since the street is solved before the player bets. Only an all-in that the solver never makes is answered from a solve that has it. The study of the hand asks for the very same ones, so nothing is solved twice,
 * unless the player has left the solver's line or bet in a size of his own: then his grades come from solves in which his class of
 * hands is put back into his range, and which have that size.
 */
export function createHandSolves({ solves, queue, calls }: Parts) {
  /** The solved streets before the one on which the hand stands, and what is asked for this one. Null beyond what is solved. */
  async function follow(hand: DrilledHand, rank: Rank) {
    const record = recordOfDrilled(hand);
    const spot = flopSpotOf(record);
    if (isRefusal(spot)) throw new Error(`A drilled hand can't be solved: ${spot.reason}`);
    const { problem, suitMap, assumptions } = flopProblemOf(spot);
    const solveKey = queue.request(problem, rank);
    // Its study looks the flop up by this name.
    solves.nameFlop(flopNameOf(problem), problem.stackChips, solveKey);

    const earlier: StoredStreet[] = [];
    let toSolve = problem;
    let link: StreetLink = { street: 'flop', solveKey, suitMap, match: 'exact', assumptions };
    const read = ({ solveKey }: StreetLink): StoredStreet | null => {
      const { artifact } = solves.readArtifact(solveKey) ?? {};
      return artifact ? { hand: record, spot, artifact, link } : null;
    };
    const { street: current } = playDrilled(hand);
    for (const next of STREETS.slice(1, STREETS.indexOf(current as StreetLink['street']) + 1)) {
      await queue.finished(link.solveKey);
      const solved = read(link);
      if (!solved) return { earlier, link: null, read };
      earlier.push(solved);
      const problem = await calls.continueHand(solved);
      if (!problem) return { earlier, link: null, read };
      toSolve = problem;
      link = { ...link, street: next, solveKey: queue.request(problem, rank) };
    }
    const { street } = link;
    const players = { oop: spot.players.oop.index, ip: spot.players.ip.index };
    const moves = streetMoves(record, street, players);
    const hasMovedIn = (moves.at(-1)?.stackShare ?? 0) >= ALL_IN_FROM;
    const betSizes =
      hasMovedIn && playedSizes(toSolve, street, moves, { judged: otherSide(spot.heroSide), isDrilled: true });
    const withAllIn = betSizes ? { ...link, solveKey: queue.request({ ...toSolve, betSizes }, rank) } : null;
    return { earlier, link, withAllIn, read };
  }

  return {
    /** Has the street solved on which the hand stands. Answers the key, or null beyond what is solved. */
    request: async (hand: DrilledHand, rank: Rank): Promise<string | null> =>
      (await follow(hand, rank)).link?.solveKey ?? null,

    /** The solve of that street or, when there is none in time, the last one before it. */
    async lastSolved(hand: DrilledHand, untilMs: number): Promise<StoredStreet> {
      const { earlier, link, withAllIn, read } = await follow(hand, RANK.played);
      const wanted = withAllIn ?? link;
      if (wanted) {
        const leftMs = Math.max(0, untilMs - Date.now());
        await Promise.race([queue.finished(wanted.solveKey), wait(leftMs, undefined, { ref: false })]);
      }
      const last = (wanted && read(wanted)) ?? (link && read(link)) ?? earlier.at(-1);
      if (!last) throw new Error('Not even the flop of a drilled hand was solved in time');
      return last;
    },
  };
}
