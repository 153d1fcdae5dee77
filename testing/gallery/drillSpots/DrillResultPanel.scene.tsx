/*
 * Draws the verdict on an answer for several spots, with and without a session score. The last
 * spot has only an id and a street, so its panel must do without a solution.
 */
import { DrillResultPanel, SolverVerdictCard } from '../../../interface/drillSpots';
import { cbetSpot, riverSpot, threeBetSpot } from '../examples/drillSpots';

/**
 * Shared by two of the panels.
 */
const score = { correct: 3, total: 4, streak: 3 };

/** A right answer, one in the mix, a wrong size, and no solve. */
export const Scene = () => (
  <div className="space-y-12">
    <DrillResultPanel spot={threeBetSpot} selectedAction={{ action: 'Raise 100', sizeBB: 10 }} session={score} />
    <DrillResultPanel spot={riverSpot} selectedAction={{ action: 'Fold' }} />
    <SolverVerdictCard
      spot={cbetSpot}
      selectedAction={{ action: 'Bet 55', sizeBB: 5.5, sizingResult: 'wrong' }}
      session={score}
    />
    <DrillResultPanel spot={{ _id: 'unsolved', street: 'FLOP' }} selectedAction={{ action: 'Check' }} />
  </div>
);
