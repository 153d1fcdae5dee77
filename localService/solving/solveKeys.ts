import { createHash } from 'node:crypto';
import type { StreetProblem } from '../../solver/street';
import { SOLVER_VERSION } from '../../solver/version';

/** The same problem always has the same key. That is how nothing is solved twice. */
export const solveKeyOf = (problem: StreetProblem) => hashOf(problem).slice(0, 32);

/** The same for flops that differ in their stacks alone. */
export const flopNameOf = (problem: StreetProblem) => hashOf({ ...problem, stackChips: null });

const hashOf = (value: unknown) =>
  createHash('sha256')
    .update(JSON.stringify([SOLVER_VERSION, value]))
    .digest('hex');
