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
