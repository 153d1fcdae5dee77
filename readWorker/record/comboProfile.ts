import type { HandAnalysis } from '../../poker/handAnalysis';
import type { Kicker } from '../../poker/pairAnalysis';

/** What the hero's hand is on the board, apart from any solve. */
export type ComboProfile = {
  made: Pick<HandAnalysis['made'], 'category' | 'subtype' | 'description' | 'isNuts'>;
  pair: Pick<
    HandAnalysis['pair'],
    'pocketPair' | 'matchedBoardRanks' | 'kind' | 'pairedRankLabel' | 'boardPosition'
  > & { kicker: Pick<Kicker, 'rankLabel' | 'class' | 'nutRank'> | null };
  highCard: Pick<HandAnalysis['highCard'], 'overcardCount' | 'overcardRankLabels' | 'holeHighRankLabel'>;
  draws: Pick<HandAnalysis['draws'], 'labels' | 'isComboDraw' | 'immediateOutCount'> & {
    straightDraw: { type: string; outCount: number; completionRankLabels: string[] } | null;
    flushDraw: { type: string; label: string; outCount: number } | null;
    backdoorFlushDraw: { label: string; nutRank: number; runnerRunnerCombinationCount: number } | null;
    backdoorStraightDraw: { cardCombinationCount: number } | null;
  };
  relative: { percentile: number; isNuts: boolean; rankClassFromNuts: number };
  contribution: { usedHoleCardCount: number; boardPlays: boolean };
};
