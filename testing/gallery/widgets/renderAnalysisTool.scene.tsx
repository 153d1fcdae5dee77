/*
 * Draws each listed tool for the decision states, in a box that bears its name as a tag, just as
 * `renderAnalysisTool` gets it without the brackets.
 */
import { renderAnalysisTool } from '../../../interface/widgets';
import { Box } from '../examples/Box';
import { DecisionStates } from '../examples/DecisionStates';

export const room = 'width';

const TOOLS = ['mix', 'blockers', 'board_texture', 'optimal_action', 'equity', 'hero_range'];

export const Scene = () => (
  <DecisionStates>
    {snapshot =>
      TOOLS.map(tool => (
        <Box key={tool} name={`<${tool}>`}>
          {renderAnalysisTool(tool, snapshot)}
        </Box>
      ))
    }
  </DecisionStates>
);
