/** One fact of a decision in brackets: "[ACTION:BET:VALUE_STRONG]". The first part is its family. */
export type SolverTag = `[${TagFamily}:${string}]`;

export type TagFamily =
  | 'ACTION'
  | 'BETSIZE'
  | 'RAISESIZE'
  | 'HAND'
  | 'BOARD'
  | 'RANGE'
  | 'SPR'
  | 'POTODDS'
  | 'POSITION'
  | 'BLOCKER'
  | 'UNBLOCKER'
  | 'STRAT'
  | 'MIX'
  | 'REASONING'
  | 'EXACT';

type MaybeTag = SolverTag | false | null;

/** The first tag that holds, or none. */
export const firstOf = (...tags: MaybeTag[]): SolverTag[] => allOf(...tags).slice(0, 1);

/** Every tag that holds. */
export const allOf = (...tags: MaybeTag[]): SolverTag[] => tags.filter(tag => tag !== false && tag !== null);
