/*
 * Draws every entry of `ANALYSIS_CARDS` for the decision states, each in its own width, so a card
 * added there appears here too.
 */
import { ANALYSIS_CARDS } from '../../../interface/widgets';
import { Box } from '../examples/Box';
import { DecisionStates } from '../examples/DecisionStates';

export const room = 'width';

export const Scene = () => (
  <DecisionStates>
    {snapshot =>
      [...ANALYSIS_CARDS].map(([type, { Card, width }]) => (
        <Box key={type} name={type} className={width}>
          <Card snapshot={snapshot} />
        </Box>
      ))
    }
  </DecisionStates>
);
