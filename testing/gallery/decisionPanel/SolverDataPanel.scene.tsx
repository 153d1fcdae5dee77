/*
 * Draws the solver data panel for each state of a decision, inside a replay that points at that
 * decision. The panel gets no analysis of its own, only the hand.
 */
import type { DecisionSnapshot } from '../../../bridge/service';
import { SolverDataPanel } from '../../../interface/decisionPanel';
import { Box } from '../examples/Box';
import { DecisionReplay } from '../examples/DecisionReplay';
import { DecisionStates } from '../examples/DecisionStates';

export const room = 'width';

/**
 * Added only where the snapshot has a solver, so the state without data stays empty.
 */
const KNOWN: Partial<DecisionSnapshot> = {
  villainContext: {
    exploitAdvice: 'Folds to 75% of continuation bets on the flop, far more than most.',
    adjustments: 'Never raises without two pair. Calls too much before the flop.',
  },
};

export const Scene = () => (
  <DecisionStates>
    {snapshot => (
      <Box name="insight" className="w-[400px]">
        <DecisionReplay snapshot={snapshot.solver ? { ...snapshot, ...KNOWN } : snapshot}>
          {hand => <SolverDataPanel currentHand={hand} analysisData={null} />}
        </DecisionReplay>
      </Box>
    )}
  </DecisionStates>
);
