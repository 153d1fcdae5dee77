/*
 * Draws the badge for the states that `DecisionStates` hands to its child; a state without a
 * mistake passes an empty object.
 */
import { MistakeBadge } from '../../../interface/table/analysis/MistakeBadge';
import { DecisionStates } from '../examples/DecisionStates';

export const room = 'width';

export const Scene = () => (
  <DecisionStates>
    {({ mistake }) => (
      <div className="w-[280px]">
        <MistakeBadge mistake={mistake ?? {}} isVisible />
      </div>
    )}
  </DecisionStates>
);
