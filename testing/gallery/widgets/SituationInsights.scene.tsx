/*
 * Draws the insights and the action bars together for the decision states; where there is no
 * solver result, both get undefined in its place.
 */
import { ActionFrequencyBars, SituationInsights } from '../../../interface/widgets';
import { Box } from '../examples/Box';
import { DecisionStates } from '../examples/DecisionStates';

export const room = 'width';

export const Scene = () => (
  <DecisionStates>
    {snapshot => (
      <Box name="insights">
        <SituationInsights solver={snapshot.solver} snapshot={snapshot} />
        <ActionFrequencyBars mix={snapshot.solver?.comboStrategy?.topActions} />
      </Box>
    )}
  </DecisionStates>
);
