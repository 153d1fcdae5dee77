/*
 * Draws the make-up of the villain's range for the decision states; without a solver result the
 * categories are undefined.
 */
import { RangeComposition } from '../../../interface/widgets';
import { Box } from '../examples/Box';
import { DecisionStates } from '../examples/DecisionStates';

export const room = 'width';

export const Scene = () => (
  <DecisionStates>
    {({ solver }) => (
      <Box name="villain">
        <RangeComposition categories={solver?.villainRange?.categories} title="Villain" />
      </Box>
    )}
  </DecisionStates>
);
