/**
 * Counted up when anything in this folder changes what a solve answers. Stored solves of older versions then no longer
 * stand in for new ones.
 */
export const SOLVER_VERSION = 3;
