import type { BoardSlice, PatternsContext, PositionRow, StreetRow } from '../patternsContext';

/** What is known of an opponent when his habits are looked for. What is left out is not known. */
export type OpponentRows = Pick<PatternsContext, 'spots'> &
  Partial<Pick<PatternsContext, 'showdownProfile' | 'lineData' | 'showdownByLine' | 'potFamilySlices'>> & {
    streetAggression: StreetAggression[];
    boardBreakdown?: BoardRow[];
    positionProfile?: PositionRow[];
  };

/** How he acts in one spot on flops of one family. `activePct`: neither fold nor check. */
export type BoardRow = Pick<
  BoardSlice,
  'spotTypeId' | 'displayName' | 'street' | 'texture' | 'paired' | 'opps' | 'foldPct' | 'callPct' | 'raisePct'
> & { boardTier: BoardSlice['tier']; activePct: number };

export type StreetAggression = Pick<
  StreetRow,
  'street' | 'totalActions' | 'aggressionFactor' | 'betsAndRaises' | 'calls'
>;
