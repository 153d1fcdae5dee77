import { OwnTable } from '../examples/OwnTable';
import { useSolvedHand } from '../examples/solvedDecision';

export const room = 'width';

/** Of a graded hand: the decision that cost money is marked. */
export const Scene = () => <OwnTable hand={useSolvedHand()} />;
