/*
 * Draws the decision panel for each state of a decision, once narrow and once wide. Each box has a
 * replay of its own, so moving through one leaves the other alone.
 */
import { SolverDecisionPanel } from '../../../interface/decisionPanel';
import { Box } from '../examples/Box';
import { DecisionReplay } from '../examples/DecisionReplay';
import { DecisionStates } from '../examples/DecisionStates';

export const room = 'width';

/**
 * These replace any tags the snapshot already has.
 */
const TAGS = [
  '[ACTION:CALL:POT_ODDS]',
  '[HAND:TYPE:VALUE_PREMIUM]',
  '[RANGE:ADVANTAGE:VILLAIN_SLIGHT]',
  '[POSITION:OOP]',
  '[REASONING:HAND:STRENGTH:RANGE_TOP]',
  '[BOARD:WETNESS:DRY]',
  '[BOARD:NEXT_STREET:LIKELY_STATIC]',
  '[MIX:FREQ:60/40]',
  '[POTODDS:EXCELLENT]',
  '[BLOCKER:VALUE:GOOD_BLUFF]',
  '[HAND:FEATURES:BACKDOOR_POTENTIAL]',
  '[STRAT:GOAL:EXTRACT_VALUE]',
  '[MIX:REASON:GTO_BALANCE]',
];

export const Scene = () => (
  <DecisionStates>
    {snapshot => {
      // A snapshot without a solver keeps its own tags, or none, so the empty state stays empty.
      const told = snapshot.solver ? { ...snapshot, solverTags: TAGS } : snapshot;
      return ['w-[300px]', 'w-[480px]'].map(width => (
        <Box key={width} name={width} className={width}>
          <DecisionReplay snapshot={told}>
            {hand => <SolverDecisionPanel currentHand={hand} analysisData={null} />}
          </DecisionReplay>
        </Box>
      ));
    }}
  </DecisionStates>
);
