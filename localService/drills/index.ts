/*
 * Puts the parts of the drills together and hands out what the rest of the service needs of them.
 * The order follows the dependencies: storage, boards and jams come first, then the study, the
 * spots and the dealer that build on them, and the endpoints last. The dealer and the work ahead
 * share the same boards, and stop ends that work.
 */
import type { State } from '../ground/state';
import type { SolveQueue } from '../solving/solveQueue';
import type { Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import { openBoards } from './boards';
import { openCoachReads } from './coachReads';
import { createDealer } from './dealing';
import { drillEndpoints } from './drillEndpoints';
import { openDrillStorage } from './drillStorage';
import { openJams } from './jams';
import { createAnswerJudge } from './judgeAnswer';
import { createNextSpots } from './nextSpots';
import { startSolvingAhead } from './solvingAhead';
import { createSpotStudy } from './spotStudy';
import { openSpots } from './spots';

type Parts = {
  state: State;
  solves: Solves;
  queue: SolveQueue;
  calls: StudyCalls;
  /**
   * Used only for the study behind judgeAnswer, which therefore gets a second study of its own.
   * Dealing and the endpoints go through calls.
   */
  quietCalls: StudyCalls;
  prepare: () => void;
};

/** Single decisions to practise, and what became of them. */
export function startDrills({ state, solves, queue, calls, quietCalls, prepare }: Parts) {
  const storage = openDrillStorage(state);
  const boards = openBoards({ state, solves, queue, calls });
  const jams = openJams(calls);
  const study = createSpotStudy({ solves, calls });
  const spots = openSpots({ storage, study });
  const deal = createDealer({ boards, solves, calls, jams, study });
  const ahead = startSolvingAhead({ boards, queue });
  const nextSpot = createNextSpots({ deal, ahead });
  const reads = openCoachReads(storage);
  return {
    spots,
    boards,
    endpoints: drillEndpoints({ storage, spots, nextSpot, boards, jams, reads, prepare }),
    judgeAnswer: createAnswerJudge({ storage, study: createSpotStudy({ solves, calls: quietCalls }) }),
    stop: ahead.stop,
  };
}
