import type { Boards } from '../drills/boards';
import type { Channels } from '../ground/channels';
import type { State } from '../ground/state';
import type { HandStorage } from '../hands/handStorage';
import type { HandStudy } from '../hands/handStudy';
import type { SolveQueue } from '../solving/solveQueue';
import type { Solves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import { createHandDealer } from './dealing';
import { drillPlayEndpoints } from './drillPlayEndpoints';
import { openDrillPlayStorage } from './drillPlayStorage';
import { createHandSolves } from './handSolves';
import { startHandStudies } from './handStudies';
import { createOpponentTurns } from './opponentTurns';
import { createPlay } from './play';

type Parts = {
  state: State;
  channels: Channels;
  solves: Solves;
  queue: SolveQueue;
  calls: StudyCalls;
  hands: HandStorage;
  study: HandStudy;
  boards: Boards;
  prepare: () => void;
};

/** Whole hands, played against an opponent who plays as the solver does. */
export function startDrillPlay({ state, channels, solves, queue, calls, hands, study, boards, prepare }: Parts) {
  const storage = openDrillPlayStorage(state);
  const studies = startHandStudies({ storage, channels, hands, study, solves, calls });
  for (const hand of storage.unstudiedHands()) studies.start(hand, storage.session(hand.sessionId)!.userId);
  const deal = createHandDealer({ boards, solves, calls });
  const opponent = createOpponentTurns({ handSolves: createHandSolves({ solves, queue, calls }), queue, calls });
  const play = createPlay({ state, channels, storage, hands, deal, opponent, studies });
  return {
    endpoints: drillPlayEndpoints({ storage, hands, play, studies, prepare }),
    takeGrades: studies.takeGrades,
    stop: studies.stop,
  };
}
